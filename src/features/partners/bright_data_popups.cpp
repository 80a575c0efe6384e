#include "app/analytics/tallybird_event_helper.h"
#include "app/app_manager.h"
#include "app/repeated_question.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/canvas/toggle.h"
#include "engine/data/register.h"
#include "engine/net/browser.h"
#include "features/partners/bright_data_manager.h"
#include "features/partners/partner_rewards.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/popup_enforcer.h"
#include "ui/frame/screen_requests.h"
#include "ui/widgets/custom_button.h"

namespace UI {

using Engine::Dispatch;
using Game::BrightDataSaveData;

namespace {

Game::BrightDataManager& Manager() { return *Game::AppManager::GetManager<Game::BrightDataManager>(); }

std::vector<Game::RewardData> WornRewards() {
  auto rewards = Manager().Rewards();
  std::erase_if(rewards, [](const auto& reward) { return reward.rewardType != Game::RewardType::NonConsumable; });
  return rewards;
}

}  // namespace

/// Asks the player to share their connection.
class BrightDataOfferPopup : public PopupBase<> {
 protected:
  void OnCreate() override {
    PopupBase::OnCreate();
    Listen(acceptButton->Clicked, [this] { Answer(true); });
    Listen(words->Clicked, [](const std::string& link) {
      if (link == "info") return OpenScreen(ScreenId::BrightDataInfoPopup);
      if (link.starts_with("https://")) Engine::OpenInBrowser(link);
    });
  }
  void On_UIOpen() override {
    HideBanner();
    if (IsSeenAgain()) return;
    Manager().NotifyOfferShown();
    rewards->Show(Manager().Rewards());
    Game::TallybirdEventHelper::SendScreenEvent(Engine::NameOf(GetScreenId()), Game::ScreenActionType::open);
  }
  void OnCloseClicked() override { Answer(false); }

 private:
  void Answer(bool accepted) {
    UI_Close();
    accepted ? Manager().OnAccepted() : Manager().OnDeclined();
    Dispatch<Common::ClickAnalyticsSignal>(GetScreenId(), accepted ? "accept" : "decline");
  }

  Engine::Ref<PartnerRewards> rewards;
  Engine::Ref<Engine::TextLinks> words;
  Engine::Ref<CustomButton> acceptButton;
  BOOST_DESCRIBE_CLASS(BrightDataOfferPopup, (PopupScreen), (), (), (rewards, words, acceptButton))
};
COMPONENT(BrightDataOfferPopup)

/// What is shared, and what it means.
class BrightDataInfoPopup : public PopupBase<> {
  BOOST_DESCRIBE_CLASS(BrightDataInfoPopup, (PopupScreen), (), (), ())
};
COMPONENT(BrightDataInfoPopup)

struct BrightDataLoseRewardsPopupProperties : WindowProperties {
  explicit BrightDataLoseRewardsPopupProperties(Engine::Completion<bool> onClose = {})
      : onClose(std::move(onClose)) {}
  /// True: the player stops all the same.
  Engine::Completion<bool> onClose;
};

/// Who stops sharing loses what they got for it.
class BrightDataLoseRewardsPopup : public PopupBase<BrightDataLoseRewardsPopupProperties> {
 protected:
  void OnCreate() override {
    PopupBase::OnCreate();
    Listen(confirmButton->Clicked, [this] { Answer(true); });
    Listen(declineButton->Clicked, [this] { Answer(false); });
  }
  void On_UIOpen() override { rewards->Show(WornRewards()); }
  void OnCloseClicked() override { Answer(false); }

 private:
  void Answer(bool stops) {
    const auto answer = Properties().onClose;
    UI_Close();
    answer(stops);
  }

  Engine::Ref<PartnerRewards> rewards;
  Engine::Ref<CustomButton> confirmButton, declineButton;
  BOOST_DESCRIBE_CLASS(BrightDataLoseRewardsPopup, (PopupScreen), (), (), (rewards, confirmButton, declineButton))
};
COMPONENT(BrightDataLoseRewardsPopup)

/// The player's choice, among the policies: for who was asked once.
class BrightDataSwitch : public Engine::Component {
 protected:
  void OnCreate() override {
    Listen(toggle->Changed, &BrightDataSwitch::OnChanged);
    Listen(moreInfoButton->Clicked, [] { OpenScreen(ScreenId::BrightDataInfoPopup); });
  }
  void OnEnable() override {
    const bool isOffered = Manager().Available() || Manager().IsAccepted();
    content->SetActive(isOffered && Manager().Initialized() && BrightDataSaveData::BrightDataOfferShown);
    toggle->SetOnSilently(Manager().IsAccepted());
  }

 private:
  void OnChanged(bool shares) {
    if (shares || !Manager().IsRewardConfigNonConsumable()) return Choose(shares);
    toggle->SetOnSilently(true);
    const auto properties = std::make_shared<BrightDataLoseRewardsPopupProperties>(
        [self = Engine::Ref<BrightDataSwitch>(*this)](bool stops) {
          if (stops && self) self->Choose(false);
        });
    OpenScreen(ScreenId::BrightDataLoseRewardsPopup, properties);
  }
  void Choose(bool shares) {
    toggle->SetOnSilently(shares);
    shares ? Manager().OnAccepted() : Manager().OnDeclined();
    Game::TallybirdEventHelper::BrightDataToggleEvent(shares);
  }

  Engine::Ref<Engine::Object> content;
  Engine::Ref<Engine::Toggle> toggle;
  Engine::Ref<CustomButton> moreInfoButton;
  BOOST_DESCRIBE_CLASS(BrightDataSwitch, (), (), (), (content, toggle, moreInfoButton))
};
COMPONENT(BrightDataSwitch)

class BrightDataOfferPopupEnforcer : public APopUpEnforcer {
 public:
  bool CanEnforcePopup() const override {
    return Manager().CanOfferReward(Game::RepeatedQuestion::PlayedLevels() - playedBefore);
  }
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::BrightDataOffer; }
  UI::ScreenId ScreenId() const override { return UI::ScreenId::BrightDataOfferPopup; }
  PopupUrgency Urgency() const override { return PopupUrgency::CanWait; }

 protected:
  void OnCreate() override {
    playedBefore = Game::RepeatedQuestion::PlayedLevels();
    Listen<Common::RemoteConfigFetched>([this] {
      if (Manager().Available() && !Manager().IsAccepted() && !BrightDataSaveData::BrightDataOfferGiven)
        RegisterForcePopup();
    });
  }

 private:
  int playedBefore = 0;
  BOOST_DESCRIBE_CLASS(BrightDataOfferPopupEnforcer, (APopUpEnforcer), (), (), ())
};
COMPONENT(BrightDataOfferPopupEnforcer)

}  // namespace UI
