#pragma once

#include "economy/banners/banner_offer_area.h"
#include "level/core/paid_continue.h"

namespace Engine {
class Text;
}

namespace UI {

/// Packs under a lost level. Whoever buys one also goes on with the level, for a dear one with more hearts.
class FinishFailBannerOfferArea : public BannerOfferArea {
 public:
  /// Whether dear packs bring more at this fail, and whether that is time in place of hearts. Before `Show`.
  void SetFail(bool premiumActive, bool outOfTime) {
    isPremiumActive = premiumActive;
    isOutOfTime = outOfTime;
  }
  bool IsPremium(const std::string& productId) const;

 protected:
  std::vector<std::string> ChooseProducts() override;
  std::string Placement() const override { return Game::PaidContinue::BannerPlacement; }
  Game::DiffInfo GetDiffInfo() const override;
  void OnPaid(const std::string& productId) override;
  void OnItemShown(AStoreUIItem& item) override;

 private:
  bool isPremiumActive = false, isOutOfTime = false;
  BOOST_DESCRIBE_CLASS(FinishFailBannerOfferArea, (BannerOfferArea), (), (), ())
};

/// Says on such a pack that the level goes on with it.
class BannerBundleItemPlayOnArea : public Engine::Component {
 public:
  void Show(bool isPremium, bool givesTime);

 private:
  Engine::Ref<Engine::Text> playOnText;
  Engine::Ref<Engine::Object> heart, clock;
  BOOST_DESCRIBE_CLASS(BannerBundleItemPlayOnArea, (), (), (), (playOnText, heart, clock))
};

}  // namespace UI
