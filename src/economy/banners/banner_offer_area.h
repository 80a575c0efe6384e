#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/diff_info.h"
#include "app/reward_data.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/data/ordered_map.h"
#include "engine/data/template.h"

namespace UI {

class AStoreUIItem;
class OfferBannersScrollRect;

/// Offers under what a popup is about, one beside the other. What is bought there is the player's at once; the
/// popup hears of it when the player has seen that it worked.
class BannerOfferArea : public Engine::Component {
 public:
  Engine::Event<std::string /* product */> OfferPurchased;

  void Show(const std::string& screen);
  /// The popup closes: nothing is chosen any more.
  void Hide();
  /// Takes the offers out of a popup that stays.
  void Clear();

 protected:
  void OnCreate() override;
  virtual std::vector<std::string> ChooseProducts() = 0;
  virtual std::string Placement() const = 0;
  virtual Game::DiffInfo GetDiffInfo() const = 0;
  /// In the same write as what was bought.
  virtual void OnPaid(const std::string& /*productId*/) {}
  virtual bool PreventRewardAnimation() const { return true; }
  virtual void OnItemShown(AStoreUIItem& /*item*/) {}

 private:
  void UpdateContent();
  AStoreUIItem* FindOrCreate(const std::string& productId);
  void OnItemPurchased(const std::string& productId, const Game::RewardSignalMetas& rewards);
  void OnFavorEnds(const std::string& productId);
  int CountShown() const;
  void ShowContent();
  /// The popup grows by what the offers need; where the window is too low for that, all of it becomes smaller.
  void MakeRoom(int offerCount);

  /// More than three things need the large one; some products have one of their own.
  Engine::Template bannerItem, largeBannerItem;
  Engine::OrderedMap<std::string, Engine::Template> bannerItems;
  Engine::Ref<OfferBannersScrollRect> offerBannersScrollRect;
  /// Of the popup, how much taller it becomes, and what must stay free above and below it.
  Engine::Ref<Engine::Object> body;
  float room = 0, around = 0;
  /// Of that, what a single offer doesn't need.
  float dots = 40;
  /// It grows downwards where there is room, so that nobody who taps where the button usually stands meets an
  /// offer.
  bool growsDown = false;

  float heightWithoutOffers = 0, fullHeight = 0;
  Engine::Vec2 placeWithoutOffers;
  std::vector<Engine::Ref<AStoreUIItem>> items;
  std::string screenName;
  bool isShown = false;
  BOOST_DESCRIBE_CLASS(BannerOfferArea, (), (), (),
                       (bannerItem, largeBannerItem, bannerItems, offerBannersScrollRect, body, room, around, dots,
                        growsDown))
};

/// For who has no lives left: favors only.
class MoreHealthBannerOfferArea : public BannerOfferArea {
 protected:
  std::vector<std::string> ChooseProducts() override;
  std::string Placement() const override { return "more_health_banner_offer"; }
  Game::DiffInfo GetDiffInfo() const override;
  BOOST_DESCRIBE_CLASS(MoreHealthBannerOfferArea, (BannerOfferArea), (), (), ())
};

/// After a won level: ziri-zas for who has none.
class LevelSuccessBannerOfferArea : public BannerOfferArea {
 protected:
  std::vector<std::string> ChooseProducts() override;
  std::string Placement() const override { return "level_success_banner_offer"; }
  Game::DiffInfo GetDiffInfo() const override;
  void OnPaid(const std::string& productId) override;
  bool PreventRewardAnimation() const override { return false; }
  BOOST_DESCRIBE_CLASS(LevelSuccessBannerOfferArea, (BannerOfferArea), (), (), ())
};

}  // namespace UI

namespace Engine {
class RecordType;
template <class T>
const RecordType& RecordOf();
extern template const RecordType& RecordOf<UI::BannerOfferArea>();
}  // namespace Engine
