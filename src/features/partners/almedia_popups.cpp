/*
 * Shows the partner's offer and later its gift, with an enforcer for each that decides when it
 * comes. The offer popup reports showing, refusal and acceptance to the manager, which holds the
 * state. When the manager signals that a consumable reward is due, the reward enforcer either
 * sends it straight to the menu queue or registers for later. The rewards are given when the
 * reward popup opens, not when the signal arrives.
 */
#include "app/app_manager.h"
#include "app/repeated_question.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "economy/rewards/reward_popup.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/partners/almedia_manager.h"
#include "features/partners/partner_rewards.h"
#include "features/partners/partners_signals.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_enforcer.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"

namespace UI {
namespace {

// The pointer isn't checked, so the manager has to exist before these popups and enforcers call
// it.
Game::AlmediaManager& Manager() { return *Game::AppManager::GetManager<Game::AlmediaManager>(); }

// Receives what the reward enforcer dispatches on the menu and puts the popup in the queue with
// the same properties.
const Answers<Game::ShowAlmediaRewardPopup> reward([](const std::shared_ptr<RewardPopupProperties>& properties) {
  EnqueuePopupToMenuProcessQueue(MenuProcessPriority::AlmediaRewardPopup, ScreenId::AlmediaRewardPopup, properties);
});

}  // namespace

/// A gift for signing up with the partner.
class AlmediaOfferPopup : public PopupBase<> {
 protected:
  void OnCreate() override {
    PopupBase::OnCreate();
    Listen(linkButton->Clicked, [this] {
      // Closes directly rather than through OnCloseClicked, which would record a refusal.
      UI_Close();
      Manager().LinkAlmediaOffer(Engine::NameOf(GetScreenId()));
    });
  }
  void On_UIOpen() override {
    // Keeps a repeated view from counting as another ask in OnOfferShown.
    if (IsSeenAgain()) return;
    Manager().OnOfferShown();
    rewards->Show(Manager().Rewards());
    cashText->SetParameter("REWARD", std::to_string(Game::AlmediaRemoteConfig::AlmediaCashReward));
  }
  void OnCloseClicked() override {
    Manager().OnOfferRejected();
    PopupBase::OnCloseClicked();
  }

 private:
  Engine::Ref<PartnerRewards> rewards;
  Engine::Ref<Engine::Text> cashText;
  Engine::Ref<CustomButton> linkButton;
  BOOST_DESCRIBE_CLASS(AlmediaOfferPopup, (PopupScreen), (), (), (rewards, cashText, linkButton))
};
COMPONENT(AlmediaOfferPopup)

/// Gives what it shows.
class AlmediaRewardPopup : public GenericRewardPopup {
 protected:
  void On_UIOpen() override {
    // Given before the base class presents it. The result isn't needed: if the gift was already
    // given, the manager gives nothing more.
    Manager().TryGiveReward();
    GenericRewardPopup::On_UIOpen();
  }
  BOOST_DESCRIBE_CLASS(AlmediaRewardPopup, (GenericRewardPopup), (), (), ())
};
COMPONENT(AlmediaRewardPopup)

class AlmediaOfferPopupEnforcer : public APopUpEnforcer {
 public:
  bool CanEnforcePopup() const override {
    // Passes on the levels played since this enforcer was created: 20 then and 22 now make 2.
    return Manager().CanOfferReward(Game::RepeatedQuestion::PlayedLevels() - playedBefore);
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::AlmediaOffer; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::AlmediaOfferPopup; }
  PopupUrgency Urgency() const override { return PopupUrgency::CanWait; }

 protected:
  void OnCreate() override {
    playedBefore = Game::RepeatedQuestion::PlayedLevels();
    Listen<Common::RemoteConfigFetched>([this] {
      if (Manager().Available() && !Manager().OfferGiven() && !Manager().IsLinked()) RegisterForcePopup();
    });
  }

 private:
  int playedBefore = 0;
  BOOST_DESCRIBE_CLASS(AlmediaOfferPopupEnforcer, (APopUpEnforcer), (), (), ())
};
COMPONENT(AlmediaOfferPopupEnforcer)

/// The gift comes at once on the menu, and else on the way back there.
class AlmediaRewardPopupEnforcer : public APopUpEnforcer {
 public:
  bool CanEnforcePopup() const override { return Manager().IsLinked() && !Manager().OfferGiven(); }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::AlmediaOffer; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::AlmediaRewardPopup; }

 protected:
  void OnCreate() override {
    Listen<Common::RemoteConfigFetched>([this] {
      // Picks up a player who was linked in an earlier run but hadn't received the gift.
      if (CanEnforcePopup()) RegisterForcePopup();
    });
    Listen<Game::AlmediaConsumableRewardEligible>([this] {
      // On the menu the popup can be queued now; elsewhere it is registered, and
      // MakeWindowProperties supplies the rewards when it is shown.
      if (Game::AppManager::CurrentAppState() == Game::AppState::Menu)
        Engine::Dispatch<Game::ShowAlmediaRewardPopup>(MakeRewards());
      else
        RegisterForcePopup();
    });
  }
  WindowPropertiesPtr MakeWindowProperties() const override { return MakeRewards(); }

 private:
  // Lists the consumable rewards; TryGiveReward also gives the others, which don't appear here.
  static std::shared_ptr<RewardPopupProperties> MakeRewards() {
    return std::make_shared<RewardPopupProperties>(
        "PartnerOffer/Thanks", Manager().GetConsumableRewardSignalMetas(), Game::AlmediaManager::Why());
  }
  BOOST_DESCRIBE_CLASS(AlmediaRewardPopupEnforcer, (APopUpEnforcer), (), (), ())
};
COMPONENT(AlmediaRewardPopupEnforcer)

}  // namespace UI
