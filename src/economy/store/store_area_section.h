#pragma once

#include <boost/describe/class.hpp>
#include <functional>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "economy/store/store_ui_item.h"
#include "engine/data/ordered_map.h"
#include "engine/data/template.h"

namespace SDK {
enum class SortType;
}

namespace UI {

/// One block of the store: a title, and the products that the catalogue lists under its placement. Each product has
/// one view, made when it is first seen.
class StoreAreaSection : public Engine::Component {
 public:
  struct Caller {
    std::string screenName;
    /// After a purchase, when its contents have been shown.
    std::function<void()> purchaseAction;
    bool preventRewardAnimation = false;
    /// Only the products that `StoreMoreOffersController` chose are seen, without titles.
    bool isCollapsed = false;
  };

  void Show(const Caller& to);
  /// Makes what is missing.
  void CreateOrUpdateSection();
  /// Shows what may be offered now.
  void UpdateView();

  const std::string& PlacementId() const { return placementId; }
  bool IsVisible() const;
  /// None when it isn't seen.
  Engine::Object* FindProduct(std::string_view productId) const;
  /// Slides everything in; gives how many products that were.
  int PlayAnimation(float startX, float duration, Engine::Ease ease, float stagger);

 protected:
  void OnDisable() override { openingAnim.Complete(); }
  virtual void CreateItems() = 0;
  virtual Game::DiffInfo GetDiffInfo() const = 0;
  virtual void OnItemPurchased(const AStoreUIItem& item, const Game::RewardSignalMetas& rewards);

  /// Nothing happens for a product that is there, or that the catalogue doesn't know.
  void FindOrCreateStoreUIItem(const std::string& productId, const std::string& placement, bool isCustom,
                               const Engine::Template& look);
  /// The player has seen that it worked: the store closes if that is enough, and what was bought is shown.
  void HandOut(const std::string& productId, const Game::DiffInfo& why, const Game::RewardSignalMetas& rewards);
  const std::vector<Engine::Ref<AStoreUIItem>>& Items() const { return uiItems; }

  std::string placementId;

 private:
  void SortItems();
  SDK::SortType GetSortType() const;
  /// Whether `a` stands before `b`.
  static bool ComesBefore(SDK::SortType sort, const AStoreUIItem& a, const AStoreUIItem& b);

  Engine::Ref<Engine::Object> container, heading, title;
  std::vector<Engine::Ref<AStoreUIItem>> uiItems;
  Caller caller;
  Engine::Tween openingAnim;
  BOOST_DESCRIBE_CLASS(StoreAreaSection, (), (), (placementId), (container, heading, title))
};

/// Products for money. Some may have a template of their own, whatever placement they stand under.
class StoreAreaIAPSection : public StoreAreaSection {
 protected:
  void CreateItems() override;
  Game::DiffInfo GetDiffInfo() const override;
  void OnItemPurchased(const AStoreUIItem& item, const Game::RewardSignalMetas& rewards) override;

 private:
  /// More than five things need the large one.
  Engine::Template storeItem, largeStoreItem;
  Engine::OrderedMap<std::string, Engine::Template> offerStoreItemDictionary;
  BOOST_DESCRIBE_CLASS(StoreAreaIAPSection, (StoreAreaSection), (), (),
                       (storeItem, largeStoreItem, offerStoreItemDictionary))
};

/// Gifts for advertisements.
class StoreAreaRewardedSection : public StoreAreaSection {
 protected:
  void OnCreate() override;
  void CreateItems() override;
  Game::DiffInfo GetDiffInfo() const override;

 private:
  Engine::OrderedMap<Game::ConsumableItemType, Engine::Template> rewardedStoreItems;
  BOOST_DESCRIBE_CLASS(StoreAreaRewardedSection, (StoreAreaSection), (), (), (rewardedStoreItems))
};

}  // namespace UI
