/*
 * Runs the screen over the funfair, which has two faces: the platform with prize and tickets, and
 * a machine with the cards of both players. Signals change the face, and the close button at a
 * machine only sends such a signal too. FitScreen works out where the parts belong on the current
 * screen, and Switch moves them there or out of sight. Leaving is locked while a full piggy
 * returns and freed by the signal that ends the return. Once the event is completed, the claim
 * button replaces the tickets and the leave button.
 */
#include "features/carnival_catch/carnival_catch_gameplay_popup.h"

#include <algorithm>

#include "app/app_manager.h"
#include "app/audio_manager.h"
#include "app/collection_source.h"
#include "app/game_event_types.h"
#include "app/haptic_helper.h"
#include "app/item_types.h"
#include "app/profile_save_data.h"
#include "economy/chests.h"
#include "engine/canvas/canvas.h"
#include "engine/canvas/text.h"
#include "engine/core/application.h"
#include "engine/data/localisation.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "engine/motion/particles.h"
#include "events/framework/mini_game_event_signals.h"
#include "features/carnival_catch/carnival_catch_event_manager.h"
#include "features/carnival_catch/carnival_catch_level.h"
#include "features/carnival_catch/carnival_catch_signals.h"
#include "features/carnival_catch/carnival_catch_tooltip.h"
#include "features/carnival_catch/carnival_catch_ui_player_card.h"
#include "features/mini_games/mini_game_screens.h"
#include "features/mini_games/mini_game_signals.h"
#include "features/mini_games/mini_game_widgets.h"
#include "ui/frame/ui_signals.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/timer_text.h"

namespace UI {

COMPONENT(CarnivalCatchGameplayPopup)

using Engine::Dispatch;
using Engine::Ease;

// The mini game must exist when this is called. A manager of another type would make the reference
// cast throw std::bad_cast.
Game::CarnivalCatchEventManager& CarnivalCatchGameplayPopup::Manager() const {
  return dynamic_cast<Game::CarnivalCatchEventManager&>(*FindMiniGame(Game::MiniGameType::CarnivalCatch));
}

void CarnivalCatchGameplayPopup::OnCreate() {
  // Taken before anything has moved, since FitScreen starts from these values each time. Reading
  // them later could catch a part outside the screen or in its wide layout.
  upright = {.reward = rewardArea->AnchoredPosition(),
             .tickets = ticketCountArea->AnchoredPosition(),
             .cards = playerCardArea->AnchoredPosition(),
             .timer = timerWidget->Self().AnchoredPosition(),
             .timerAtMachine = {12, -203},  // between the two cards
             .claim = claimButton->Self().AnchoredPosition(),
             .rewardScale = 1,
             .timerScaleAtMachine = 0.76f,
             .cardsWidth = playerCardArea->Size().x};
  Listen<Engine::ScreenResized>([this] {
    if (IsShown()) FitScreen();
  });
  // Before the base's answer, which shows the notice.
  Listen<Game::MiniGameNoTickets>([this](bool) {
    // With 2 tickets left the notice says that they are too few, with 0 that there are none.
    noticeText->SetTerm(Manager().GetTicketCount() > 0 ? "CarnivalCatch/TooFewTickets" : "CarnivalCatch/NoTickets");
  });
  MiniGameGameplayPopup::OnCreate();
  Listen(chestButton->Clicked, &CarnivalCatchGameplayPopup::ShowWhatIsInChest);
  Listen(frameButton->Clicked,
         [this] { ShowCarnivalCatchTooltip(*frameButton, Engine::Localise("CarnivalCatch/FrameInfo"), {}, true); });
  Listen(ticketButton->Clicked,
         [this] { ShowCarnivalCatchTooltip(*ticketButton, Engine::Localise("CarnivalCatch/TicketInfo")); });
  Listen(claimButton->Clicked, &CarnivalCatchGameplayPopup::Claim);
  // The great chest in the world acts like the claim button once that is there, and before that
  // like the chest button of this screen.
  Listen<Game::CarnivalCatchGreatChestTapped>([this] {
    if (claimButton->Self().IsActive())
      Claim();
    else
      ShowWhatIsInChest();
  });
  Listen<Game::CarnivalCatchOnMultiplierCantChange>([this] { Tell("CarnivalCatch/FreeFirst"); });
  Listen<Game::CarnivalCatchMachineScreenUIRequested>(&CarnivalCatchGameplayPopup::ShowMachineScreen);
  Listen<Game::CarnivalCatchMachineScreenExitRequested>(&CarnivalCatchGameplayPopup::ShowPlatformScreen);
  Listen<Game::CarnivalCatchUpdateScores>([this](int gain) { playerCard->UpdatePlayerScore(gain); });
  Listen<Game::CarnivalCatchPlatformMoveInCompleted>([this] { AllowLeaving(true); });
  Listen<Game::CarnivalCatchChestGlassDissolved>(&CarnivalCatchGameplayPopup::ShowClaim);
  Listen<Game::MiniGameTicketCountUpdated>([this](Game::MiniGameType, int) {
    if (IsShown()) ShowTickets();
  });
}

void CarnivalCatchGameplayPopup::On_UIOpen() {
  // Only a fresh opening resets the screen. When it is seen again, the face, the claim button and
  // the prize stay as they were.
  if (IsSeenAgain()) return MiniGameGameplayPopup::On_UIOpen();
  // This has to come before FitScreen, which ends by placing the parts for the face named here.
  // Likewise the claim button is hidden before AllowLeaving, which shows the leave button only
  // without it.
  isMachineScreen = false;
  claimButton->Self().SetActive(false);
  ticketCountArea->SetActive(true);
  FitScreen();
  ShowTickets();
  ShowGreatPrize();
  AllowLeaving(true);
  MiniGameGameplayPopup::On_UIOpen();
  if (Manager().IsCurrentEventCompleted()) ShowClaim();
}

void CarnivalCatchGameplayPopup::ShowTickets() { ticketCountText->SetNumber(Manager().GetTicketCount()); }

void CarnivalCatchGameplayPopup::ShowGreatPrize() {
  auto* album = Game::AppManager::GetManager<Game::ICollectionAlbum>();
  // What the last piggy has brought already is still the prize of this cycle.
  if (album && !Manager().IsCurrentEventCompleted())
    frameId =
        album->GetRewardIdByCollectionElementUnlockType(Game::CollectionElementUnlockType::CarnivalCatchFinish);
  frameParts->SetActive(frameId >= 0);
  if (frameId >= 0) {
    framePicture->UpdateAvatar(Game::ProfileSaveData::playerSpriteId);
    framePicture->UpdateFrame(frameId);
  }
  constexpr float BesideFrame = -130;
  Engine::Object& chest = chestButton->Self();
  // With a frame the chest moves 130 units to the left to make room, without one it stands in the
  // middle. Its height stays as it is.
  chest.SetAnchoredPosition({frameId >= 0 ? BesideFrame : 0, chest.AnchoredPosition().y});
}

// Sets the text before the shared notice appears, which otherwise would still show the term of the
// last one.
void CarnivalCatchGameplayPopup::Tell(std::string_view term) {
  Game::HapticHelper::Play(Game::HapticType::Warning);
  noticeText->SetTerm(std::string(term));
  notEnoughTicketAnimation->Show();
}

// Its two faces

void CarnivalCatchGameplayPopup::OnCloseClicked() {
  // The face isn't changed here. The level hears the same signal and closes the machine, while
  // ShowPlatformScreen brings back the other parts; `false` means that no full piggy returns.
  if (isMachineScreen) return Dispatch<Game::CarnivalCatchMachineScreenExitRequested>(false);
  MiniGameGameplayPopup::OnCloseClicked();
}

// Both cards start from the points already in the piggy. What the partner has newly brought is
// left out at first and counted up on the card afterwards.
void CarnivalCatchGameplayPopup::ShowMachineScreen(int partner) {
  isMachineScreen = true;
  const Game::CarnivalCatchSingleStageData& piggy = Manager().Piggy(partner);
  using Player = Game::ProfileSaveData;
  playerCard->Initialize(Player::ShownName(), ProfileName::IsPlayersGolden, Player::playerSpriteId,
                         Player::playerFrameId, piggy.playerPoints);
  const Game::CarnivalCatchCoopBotInfo& bot = piggy.BotInfo;
  botCard->Initialize(bot.playerName, bot.IsGolden(), bot.profileAvatar, bot.profileFrame, piggy.botPoints);
  // The cards wait 0.25 seconds for the other parts to go and need 0.25 to arrive. The partner's
  // new points follow at 0.7, when the card stands still.
  Switch(true, 0.25f);
  // Before the machine takes them.
  if (const int brought = piggy.botPointsToAdd; brought > 0)
    Engine::CallLater(0.7, [this, brought] { botCard->UpdatePlayerScore(brought); }, {.owner = this});
}

void CarnivalCatchGameplayPopup::ShowPlatformScreen(bool isFull) {
  isMachineScreen = false;
  notEnoughTicketAnimation->Hide();
  // What a bubble tells of the machine goes with it.
  Dispatch<RequestHideRewardMiniPopup>();
  Dispatch<RequestHideExplanationMiniPopup>();
  ShowTickets();
  Switch(false, 0.25f);
  // A key flies: nobody leaves before it has arrived.
  AllowLeaving(!isFull);
}

void CarnivalCatchGameplayPopup::FitScreen() {
  // Starting again from the upright places lets a screen that was wide and has become narrow get
  // its old layout back.
  places = upright;
  if (const float room = Game::CarnivalCatchLevel::RoomBeside(); room > 0) {
    constexpr float FromTop = 400, FromBottom = 300, Margin = 36, BelowPrize = 70;
    const Engine::Vec2 screen = Engine::ScreenCanvas::Get().Size(), sign = rewardArea->Size();
    // The middle of a side strip, measured from the middle of the screen. A screen 2560 wide with
    // 848 free on either side gives 856, as 1280 - 424 does.
    const float aside = (screen.x - room) / 2;
    // The prize shrinks until it fits the strip with 36 units free on both sides, but it is never
    // enlarged.
    places.rewardScale = std::min(1.f, (room - 2 * Margin) / sign.x);
    places.reward = {-aside, -FromTop};
    // The time hangs below the prize, so its distance follows the prize's scaled height. It has
    // the same place on both faces, because here the cards don't need its room.
    places.timer = places.timerAtMachine = {-aside, -FromTop - places.rewardScale * sign.y / 2 - BelowPrize};
    places.timerScaleAtMachine = 1;
    places.tickets = {aside, screen.y - FromTop};
    places.claim = {aside, FromBottom};
    places.cards = {0, -FromTop};
    // Widened so that two cards at the ends of the area have their middles in the middles of the
    // strips.
    places.cardsWidth = 2 * aside + playerCard->Self().Size().x;
  }
  rewardArea->SetLocalScale({places.rewardScale, places.rewardScale, 1});
  playerCardArea->SetSize({places.cardsWidth, playerCardArea->Size().y});
  claimButton->Self().SetAnchoredPosition(places.claim);
  // Puts the parts of the current face in place without motion, also when a resize comes during a
  // switch.
  Switch(isMachineScreen, 0);
}

void CarnivalCatchGameplayPopup::Switch(bool toMachine, float seconds) {
  constexpr float Above = 322, Below = -302;
  const auto move = [seconds](Engine::Object& part, Engine::Vec2 to, float delay) {
    // A tween still running would pull the part away from its new place. This also ends an older
    // scaling of the timer, so the new scaling must be started after the move.
    Engine::KillTweens(part);
    if (seconds == 0)
      part.SetAnchoredPosition(to);
    else
      Engine::AnchorTo(part, to, seconds).SetEase(Ease::InOutSine).SetDelay(delay);
  };
  // Parts that leave go at once, and those that come wait until the others are gone. With 0.25
  // seconds the whole switch takes 0.5.
  const float first = 0, second = seconds;
  move(*rewardArea, {places.reward.x, toMachine ? Above : places.reward.y}, toMachine ? first : second);
  move(*ticketCountArea, {places.tickets.x, toMachine ? Below : places.tickets.y}, toMachine ? first : second);
  move(*playerCardArea, {places.cards.x, toMachine ? places.cards.y : Above}, toMachine ? second : first);
  Engine::Object& timer = timerWidget->Self();
  move(timer, toMachine ? places.timerAtMachine : places.timer, toMachine ? first : second);
  const float scale = toMachine ? places.timerScaleAtMachine : 1;
  if (seconds == 0)
    timer.SetLocalScale({scale, scale, 1});
  else
    Engine::ScaleTo(timer, scale, seconds);
}

void CarnivalCatchGameplayPopup::ShowWhatIsInChest() {
  // A copy, so the frame can be put in front without changing the chest's own rewards.
  std::vector<Game::RewardData> prizes = Manager().FinalChest().chestRewardData.slots;
  if (frameId >= 0)
    prizes.insert(prizes.begin(),
                  Game::NonConsumableRewardData(Game::NonConsumableItemType::Frame, std::to_string(frameId)));
  ShowCarnivalCatchTooltip(*chestButton, "", prizes, true);
}

// The end

void CarnivalCatchGameplayPopup::Claim() {
  eventCompletedParticles->Play();
  Dispatch<Game::MiniGameExitRequested>();
}

void CarnivalCatchGameplayPopup::AllowLeaving(bool to) {
  infoButton->SetInteractable(to);
  leaveButton->SetInteractable(to);
  // Leave and claim button exclude each other, so this must be called after the claim button has
  // been switched on or off.
  leaveButton->Self().SetActive(!claimButton->Self().IsActive());
}

void CarnivalCatchGameplayPopup::ShowClaim() {
  // The signal may arrive while the screen is closed. On_UIOpen asks for completion itself and
  // catches up on it.
  if (!IsShown()) return;
  Game::PlaySound(Game::AudioEnum::CC_EventWin);
  // Who comes back after a crash has opened the chest on the menu already.
  const auto isGreatChest = [this](const Game::DiffedChestData& chest) {
    return chest.chestData.chestType == Manager().FinalChest().chestType;
  };
  // Without a great chest among the saved ones there is nothing left to claim, so the button only
  // offers to continue.
  const bool isWaiting = std::ranges::any_of(Game::ChestSaveData::SavedChests(), isGreatChest);
  claimButton->Self().GetInChildren<Engine::Text>()->SetTerm(isWaiting ? "CarnivalCatch/Claim"
                                                                       : "LevelSuccess/Continue");
  claimButton->Self().SetActive(true);
  ticketCountArea->SetActive(false);
  Engine::ScaleTo(claimButton->Self(), 1, 0.35f).From(0).SetEase(Ease::OutBack);
  eventCompletedParticles->Play();
  AllowLeaving(true);
}

}  // namespace UI
