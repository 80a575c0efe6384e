#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/core/component.h"

namespace UI {

class CustomButton;

/// Stands beside a banner and leads out of advertisements. A screen asks it to show when it opens; it is seen only
/// while there is a banner.
class RemoveBannerWidget : public Engine::Component {
 public:
  void TryShow();

 protected:
  void OnCreate() override;
  /// The screen's name for analytics.
  virtual std::string Screen() const = 0;
  /// By default for screens of the menu.
  virtual bool CheckShowCondition() const;

 private:
  void OnRemoveAdsClicked();
  void HideIfBought(bool bought);

  Engine::Ref<CustomButton> removeAdsButton;
  BOOST_DESCRIBE_CLASS(RemoveBannerWidget, (), (), (), (removeAdsButton))
};

/// Over a level.
class InGameRemoveBannerWidget : public RemoveBannerWidget {
 protected:
  std::string Screen() const override { return "in_game"; }
  bool CheckShowCondition() const override;
  BOOST_DESCRIBE_CLASS(InGameRemoveBannerWidget, (RemoveBannerWidget), (), (), ())
};

class JourneyRemoveBannerWidget : public RemoveBannerWidget {
  std::string Screen() const override { return "journey"; }
  BOOST_DESCRIBE_CLASS(JourneyRemoveBannerWidget, (RemoveBannerWidget), (), (), ())
};
class MiniGameRemoveBannerWidget : public RemoveBannerWidget {
  std::string Screen() const override { return "minigame"; }
  BOOST_DESCRIBE_CLASS(MiniGameRemoveBannerWidget, (RemoveBannerWidget), (), (), ())
};
class BrickBreakerRemoveBannerWidget : public RemoveBannerWidget {
  std::string Screen() const override { return "brick_breaker"; }
  BOOST_DESCRIBE_CLASS(BrickBreakerRemoveBannerWidget, (RemoveBannerWidget), (), (), ())
};
class CarnivalCatchRemoveBannerWidget : public RemoveBannerWidget {
  std::string Screen() const override { return "carnival_catch"; }
  BOOST_DESCRIBE_CLASS(CarnivalCatchRemoveBannerWidget, (RemoveBannerWidget), (), (), ())
};
class SecretRecipeRemoveBannerWidget : public RemoveBannerWidget {
  std::string Screen() const override { return "secret_recipe"; }
  BOOST_DESCRIBE_CLASS(SecretRecipeRemoveBannerWidget, (RemoveBannerWidget), (), (), ())
};

}  // namespace UI
