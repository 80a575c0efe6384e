#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "app/diff_info.h"
#include "app/reward_data.h"
#include "engine/core/component.h"
#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace SDK {
struct StoreItemInfo;
}

namespace UI {

class CountdownTimeFormatWidget;
class IAPPriceButton;
class SkipItWidget;

/// One product in a list of them. Made from its template, then `Initialize`, once.
class AStoreUIItem : public Engine::Component {
 public:
  struct Offer {
    /// Its key in the catalogue.
    std::string productId;
    std::string screenName, placement;
    /// It has a template of its own and stands before the others.
    bool isCustom = false;
    Game::DiffInfo diffInfo;
  };
  /// What was bought is the player's already, and still has to be shown.
  Engine::Event<Game::RewardSignalMetas> OnItemPurchased;
  Engine::Event<> OnItemPurchaseFailed;

  void Initialize(Offer to);
  const std::string& ProductId() const { return offer.productId; }
  bool IsCustomOffer() const { return offer.isCustom; }
  const Game::DiffInfo& DiffInfo() const { return offer.diffInfo; }
  /// None when it isn't sold now.
  const SDK::StoreItemInfo* StoreItemInfo() const;
  virtual int SortNumber() const;

  /// Whether it may be offered to this player now.
  virtual bool IsVisible() const = 0;
  /// Shows what the catalogue says now.
  virtual void OnStoreInfoUpdated();
  virtual void UpdateScreenName(const std::string& to) { offer.screenName = to; }
  /// Its place in the list.
  void SetSectionIndex(int to);
  int SectionIndex() const { return sectionIndex; }
  /// Slides in; the later the further down it stands.
  void PlayOpenAnimation(float startX, int order, float duration, Engine::Ease ease, float stagger);

 protected:
  void OnCreate() override;
  void OnDisable() override;
  virtual void OnInitialized() {}
  virtual void UpdateVisuals(const SDK::StoreItemInfo& item) = 0;
  virtual void OnSectionIndexChanged() {}
  void TellClick() const;

  Offer offer;

 private:
  Engine::Ref<Engine::Object> animationContainer;
  int sectionIndex = -1;
  Engine::Tween openingAnim;
  BOOST_DESCRIBE_CLASS(AStoreUIItem, (), (), (), (animationContainer))
};

/// Sold for money.
class AIAPStoreUIItem : public AStoreUIItem {
 public:
  bool IsVisible() const override;

 protected:
  void OnCreate() override;
  void OnInitialized() override;
  virtual void OnBuyButtonClicked();

 private:
  Engine::Ref<IAPPriceButton> iapPriceButton;
  BOOST_DESCRIBE_CLASS(AIAPStoreUIItem, (AStoreUIItem), (), (), (iapPriceButton))
};

/// Free for who watches an advertisement or gives a ziri-za; then the player has to wait for the next.
class ARewardedStoreUIItem : public AStoreUIItem {
 public:
  bool IsVisible() const override;
  void UpdateScreenName(const std::string& to) override;
  /// Shows the button, or how long it will take.
  void UpdateButton();

 protected:
  void OnCreate() override;
  void OnInitialized() override;

 private:
  void OnResult(bool success);

  Engine::Ref<SkipItWidget> buyButton;
  Engine::Ref<CountdownTimeFormatWidget> countdownTimeFormatWidget;
  Engine::Ref<Engine::Object> countdown;
  BOOST_DESCRIBE_CLASS(ARewardedStoreUIItem, (AStoreUIItem), (), (),
                       (buyButton, countdownTimeFormatWidget, countdown))
};

}  // namespace UI

namespace Engine {
class RecordType;
template <class T>
const RecordType& RecordOf();
extern template const RecordType& RecordOf<UI::AStoreUIItem>();
extern template const RecordType& RecordOf<UI::AIAPStoreUIItem>();
extern template const RecordType& RecordOf<UI::ARewardedStoreUIItem>();
}  // namespace Engine
