/*
 * Puts the funfair's button on the menu and lets cards come out beside it. The button's badge is
 * built from what the event manager says about brought points and tickets. Enabling the cards
 * starts a routine that shows the partners and then an invitation, all on one card object whose
 * face is swapped. A tap on the card starts a second routine, which enters the gameplay and, from
 * the invitation, goes on to the invite popup.
 */
#include "app/app_manager.h"
#include "app/game_event_types.h"
#include "app/screen_id.h"
#include "engine/canvas/text.h"
#include "engine/core/task.h"
#include "engine/data/register.h"
#include "engine/motion/tween.h"
#include "features/carnival_catch/carnival_catch_event_manager.h"
#include "features/mini_games/mini_game_floating_button.h"
#include "menu/floating/floating_button_parts.h"
#include "ui/frame/screen_requests.h"
#include "ui/frame/ui_frame.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"
#include "ui/widgets/custom_button.h"

namespace UI {

using Engine::Ease;
using Engine::Task;
using Partner = Game::CarnivalCatchCoopBotInfo;

namespace {

Game::CarnivalCatchEventManager* Funfair() {
  return Game::AppManager::GetManager<Game::CarnivalCatchEventManager>();
}

/// Points that the player hasn't seen yet count more than tickets.
class CarnivalCatchEventDataProvider : public MiniGameEventDataProvider {
 public:
  CarnivalCatchEventDataProvider() : MiniGameEventDataProvider(Game::MiniGameType::CarnivalCatch) {}

 protected:
  NotifierData BuildNotifier() const override {
    return Funfair()->WhoBroughtPoints().empty() ? NotifierData::WithCount(Funfair()->GetTicketCount())
                                                 : NotifierData::Gift();
  }
};

class CarnivalCatchFloatingButton : public EarnableFloatingButton<CarnivalCatchEventDataProvider> {
  BOOST_DESCRIBE_CLASS(CarnivalCatchFloatingButton, (CustomFloatingButton), (), (), ())
};

/// When the menu is there, a card comes out of the button: one for each partner who has brought points, and then
/// one that invites others while there is room for them.
class CarnivalCatchFloatingCards : public Engine::Component, public ISideSettable {
 public:
  // The pivot lies on the edge next to the button, so the card also grows out of that edge. On the
  // right side the pivot is x = 1 and the position -62, which puts the card's right edge 62 units
  // inwards.
  void SetSide(FloatingButtonSide side) override {
    const float inwards = side == FloatingButtonSide::Right ? -1.f : 1.f;
    Engine::Object& moved = card->Self();
    moved.SetPivot({side == FloatingButtonSide::Right ? 1.f : 0.f, 0.5f});
    moved.SetAnchoredPosition({inwards * BesideButton, 0});
  }

 protected:
  void OnCreate() override {
    Listen(card->Clicked, [this] {
      // A second tap replaces the entry under way. The face is read at the tap, because ShowCards
      // may swap it while Enter still waits.
      entering.Stop();
      entering = StartTask(Enter(inviteFace->IsActive()));
    });
  }
  void OnEnable() override { StartRoutine(ShowCards()); }
  // A show can be cut off halfway, so its tween is killed and the card hidden here.
  void OnDisable() override {
    Engine::KillTweens(card->Self());
    card->Self().SetActive(false);
  }

 private:
  static constexpr float BesideButton = 62;

  Task<> ShowCards() {
    co_await Engine::Seconds(2);
    const auto* funfair = Funfair();
    if (!funfair || !funfair->IsEventOnGoing() || !funfair->IsTutorialCompleted()) co_return;
    const std::vector<Partner> partners = funfair->WhoBroughtPoints();
    for (const Partner& partner : partners) {
      profileName->UpdateName(partner.playerName, partner.IsGolden());
      profileFrame->UpdateAvatar(partner.profileAvatar);
      profileFrame->UpdateFrame(partner.profileFrame);
      // A card takes 0.5 + 3 + 0.5 seconds and the pause 2 more. With two partners the cards start
      // 2 and 8 seconds after enabling, the invitation at 14.
      co_await ShowCard(false);
      co_await Engine::Seconds(2);
    }
    if (funfair->HasFreePlace()) co_await ShowCard(true);
  }

  Task<> ShowCard(bool isInvitation) {
    Engine::Object& moved = card->Self();
    partnerFace->SetActive(!isInvitation);
    inviteFace->SetActive(isInvitation);
    moved.SetActive(true);
    co_await Engine::ScaleTo(moved, 1, 0.5f).From(0).SetEase(Ease::OutBack);
    co_await Engine::Seconds(3);
    co_await Engine::ScaleTo(moved, 0, 0.5f).SetEase(Ease::InBack);
    moved.SetActive(false);
  }

  /// Into the funfair, and there to those who may play along.
  static Task<> Enter(bool isInviting) {
    auto [answered, completion] = Engine::Pending<bool>();
    Funfair()->RequestGameplay([done = completion] { done(true); });
    co_await answered;
    // The answer alone doesn't mean that the gameplay has begun, so this is asked before waiting
    // for its popup.
    if (!isInviting || !Funfair()->IsGameplayActive()) co_return;
    // The invite popup has to open over the gameplay popup, so that one must be the current window
    // first.
    co_await Engine::Until(
        [] { return UIFrame::Instance()->GetCurrentWindowId() == ScreenId::CarnivalCatchGameplayPopup; });
    OpenScreen(ScreenId::CarnivalCatchPlayerInvitePopup);
  }

  Engine::Ref<CustomButton> card;
  Engine::Ref<Engine::Object> partnerFace, inviteFace;
  Engine::Ref<ProfileName> profileName;
  Engine::Ref<ProfileFrame> profileFrame;
  Engine::Routine entering;
  BOOST_DESCRIBE_CLASS(CarnivalCatchFloatingCards, (), (), (),
                       (card, partnerFace, inviteFace, profileName, profileFrame))
};

COMPONENT(CarnivalCatchFloatingButton)
COMPONENT(CarnivalCatchFloatingCards)

}  // namespace
}  // namespace UI
