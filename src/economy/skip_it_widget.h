#pragma once

#include "app/ads/ad_requests.h"
#include "app/diff_info.h"
#include "economy/rv_count_down_widget.h"
#include "engine/graphics/sprite.h"
#include "ui/widgets/custom_button.h"

namespace Engine {
class Image;
}
namespace Game {
struct RewardSignalMeta;
}

namespace UI {

/// What stands in the place of a price: one ziri-za where the player has one, else watching an advertisement.
class SkipItWidget : public CustomButtonWithText {
 public:
  struct Data {
    std::string screenName;
    /// Why the ziri-za is spent.
    Game::DiffInfo sinkDiff;
    Game::RewardedAdOrigin adOrigin = Game::RewardedAdOrigin::store;
    /// Of the offer; none where nobody has to wait.
    RVCountDownWidget::Usage usage;
    /// Asked before anything is spent; without it nothing can come between.
    std::function<Engine::Task<bool>()> canBeHad = nullptr;
  };

  /// Whether it was paid, and whether with an advertisement. Once for each click.
  Engine::Event<bool, bool> OnResult;
  /// An advertisement was asked for: nothing else should be offered until the result.
  Engine::Event<> OnAdRequested;

  /// Before it can be clicked.
  void SetData(Data to);
  void SetScreenName(std::string to) { data.screenName = std::move(to); }
  bool IsSkipIt() const { return Game::CanUseSkipIt(); }
  bool IsWaitingForAd() const { return waitingForAd; }
  bool IsCountDownActive() const;
  /// Looks anew what it costs, and whether the player has to wait.
  void UpdateSkipItWidget();

 protected:
  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;
  void OnStateChanged(State before) override;
  void OnClicked() override;

 private:
  void OnEarned(const Game::RewardSignalMeta& meta);
  void OnSpent(const Game::RewardSignalMeta& meta);
  Engine::Task<> Pay();
  void SpendSkipIt();
  void RequestAd();
  void ShowLook();

  Engine::Ref<RVCountDownWidget> countDownWidget;
  Engine::Ref<Engine::Image> iconImage;
  Engine::SpriteRef skipItIcon = nullptr, rewardedIcon = nullptr;
  Engine::SpriteRef skipItBackground = nullptr, rewardedBackground = nullptr;
  const Engine::TextStyle *skipItStyle = nullptr, *rewardedStyle = nullptr;

  Data data;
  Engine::Routine paying;
  bool isDataSet = false, waitingForAd = false, isSpending = false;
  BOOST_DESCRIBE_CLASS(SkipItWidget, (CustomButtonWithText), (), (),
                       (countDownWidget, iconImage, skipItIcon, rewardedIcon, skipItBackground, rewardedBackground,
                        skipItStyle, rewardedStyle))
};

}  // namespace UI
