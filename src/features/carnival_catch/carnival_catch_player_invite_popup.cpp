/*
 * Lets the player answer invitations and invite others from two lists of rows. A row only reports
 * Accepted or Refused with the bot it shows; the popup passes this to the invite manager, which
 * keeps the pools, and then lets the row shrink away. Accepting an invitation or inviting at
 * random closes the popup, while the other answers leave it open. Rows are matched to the pools
 * only in Fill, on opening and after a refresh.
 */
#include "features/carnival_catch/carnival_catch_player_invite_popup.h"

#include "app/game_event_types.h"
#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/tween.h"
#include "features/carnival_catch/carnival_catch_event_manager.h"
#include "features/mini_games/mini_game_screens.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"
#include "ui/widgets/custom_button.h"

namespace UI {

COMPONENT(CarnivalCatchInviteListItem)
COMPONENT(CarnivalCatchPlayerInvitePopup)

using Engine::Ease;
using Game::CarnivalCatchBotInviteData;
using Pools = Game::CarnivalCatchEventBotManagementSaveData;

// A row

void CarnivalCatchInviteListItem::OnCreate() {
  // Taken once, since DisappearAnimation brings the height down to 0 and a row that is used again
  // needs it back.
  fullSize = Self().Size();
  Listen(acceptButton->Clicked, [this] {
    // A row that is shrinking can still be tapped; without this check the same bot could be
    // answered twice.
    if (!isLeaving) Accepted(botInviteData);
  });
  Listen(rejectButton->Clicked, [this] {
    if (!isLeaving) Refused(botInviteData);
  });
}

void CarnivalCatchInviteListItem::SetInviteProperties(const CarnivalCatchBotInviteData& who, bool isInviting) {
  // A refresh can reuse a row that is still leaving. Its old tween would go on shrinking it and,
  // at the end, hide the new bot.
  Engine::KillTweens(Self());
  Engine::KillTweens(*content);
  isLeaving = false;
  botInviteData = who;
  Self().SetActive(true);
  Self().SetSize(fullSize);
  content->SetLocalScale({1, 1, 1});
  const Game::CarnivalCatchBotInfo& bot = who.carnivalCatchBotInfo;
  playerName->UpdateName(bot.playerName, bot.IsGolden());
  profileFrame->UpdateAvatar(bot.profileAvatar);
  profileFrame->UpdateFrame(bot.profileFrame);
  acceptText->SetTerm(isInviting ? "CarnivalCatch/Accept" : "CarnivalCatch/Invite");
  stateText->SetTerm(who.isOnline ? "CarnivalCatch/Online" : "CarnivalCatch/Offline");
  stateImage->SetSprite(who.isOnline ? greenLightSprite : grayLightSprite);
}

void CarnivalCatchInviteListItem::DisappearAnimation() {
  isLeaving = true;
  // The content is gone after 0.25 seconds, before the row's height reaches 0 at 0.45, so the gap
  // closes after the picture has vanished.
  Engine::ScaleTo(*content, 0, 0.25f).SetEase(Ease::OutSine);
  Engine::SizeTo(Self(), {fullSize.x, 0}, 0.45f).SetEase(Ease::Linear).OnComplete([this] {
    Self().SetActive(false);
  });
}

// All of them

Game::CarnivalCatchBotInviteManager& CarnivalCatchPlayerInvitePopup::Invites() {
  // The event must be there while this popup is used: the result is dereferenced unchecked, and
  // the cast to a reference throws if the type is another.
  return dynamic_cast<Game::CarnivalCatchEventManager&>(*FindMiniGame(Game::MiniGameType::CarnivalCatch)).Invites();
}

void CarnivalCatchPlayerInvitePopup::OnCreate() {
  PopupScreen::OnCreate();
  for (const auto& row : inviteListItems) {
    Listen(row->Accepted, [this](const CarnivalCatchBotInviteData& who) {
      UI_Close();
      Invites().Accept(who);
    });
    Listen(row->Refused, [this, row](const CarnivalCatchBotInviteData& who) {
      Invites().Reject(who);
      row->DisappearAnimation();
      // After the manager's call, so that the changed pool is what counts.
      ShowWhatIsMissing();
    });
  }
  for (const auto& row : availableListItems) {
    Listen(row->Accepted, [this, row](const CarnivalCatchBotInviteData& who) {
      Invites().Invite(who);
      row->DisappearAnimation();
      ShowWhatIsMissing();
    });
    Listen(row->Refused, [this, row](const CarnivalCatchBotInviteData& who) {
      Invites().Dismiss(who);
      row->DisappearAnimation();
      ShowWhatIsMissing();
    });
  }
  Listen(randomInviteButton->Clicked, [this] {
    if (!IsShown()) return;  // the second of two quick taps
    UI_Close();
    Invites().InviteRandom();
  });
  Listen(refreshButton->Clicked, [this] {
    Invites().Refresh();
    // Refresh comes first, because Fill reads the pool as it is at that moment.
    Fill(availableListItems, Pools::WaitingBotsData, false);
    ShowWhatIsMissing();
  });
}

void CarnivalCatchPlayerInvitePopup::On_UIOpen() {
  Fill(inviteListItems, Pools::BotInvitesData, true);
  Fill(availableListItems, Pools::WaitingBotsData, false);
  ShowWhatIsMissing();
}

// Row i shows entry i. Rows without an entry are hidden, and entries beyond the last row aren't
// shown: 2 entries in 3 rows hide the third.
void CarnivalCatchPlayerInvitePopup::Fill(const Rows& rows, const std::vector<CarnivalCatchBotInviteData>& pool,
                                          bool isInviting) {
  for (std::size_t i = 0; i < rows.size(); ++i) {
    if (i < pool.size())
      rows[i]->SetInviteProperties(pool[i], isInviting);
    else
      rows[i]->Self().SetActive(false);
  }
}

// Goes by the pools and not by the rows, so a row that is still shrinking doesn't count.
void CarnivalCatchPlayerInvitePopup::ShowWhatIsMissing() {
  noMoreInviteText->SetActive(Pools::BotInvitesData.empty());
  refreshButton->Self().SetActive(Pools::WaitingBotsData.empty());
}

}  // namespace UI
