/*
 * Declares a popup that opens one chest, and the properties that say which chest and under what
 * title. The popup borrows its reward widgets from two pools and keeps the opened chest's data
 * until it is claimed or the popup closes.
 */
#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "app/chest_type.h"
#include "economy/chests.h"
#include "economy/rewards/reward_item_widget.h"
#include "engine/data/template.h"
#include "ui/frame/popup_base.h"

namespace Engine {
class Text;
}

namespace UI {

class ChestAnimator;
struct FormationProvider;

struct OpeningChestPopupProperties : WindowProperties {
  Game::ChestType chestType = Game::ChestType::Bronze;
  /// A term; empty for the popup's own.
  std::string titleLocalizedString;

  // Has to be asked for, since the constructor below suppresses the implicit one.
  OpeningChestPopupProperties() = default;
  OpeningChestPopupProperties(Game::ChestType type, std::string title)
      : chestType(type), titleLocalizedString(std::move(title)) {}
};

/// A chest of the player's: they open it, and what is in it flies out. It is theirs from the opening on.
class OpeningChestPopup : public PopupBase<OpeningChestPopupProperties> {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIOpen() override;
  void On_UIClose() override;

 private:
  void OnOpenClicked();
  void OnChestOpening(Engine::Vec2 from);
  void OnClaimClicked();
  RewardItemPool& PoolFor(const Game::RewardData& reward);
  void ReleaseItems();

  // Sources for the two pools, whose widgets share `rewardItemContainer` as parent.
  Engine::Template consumableRewardItemWidget, nonConsumableRewardItemWidget;
  Engine::Ref<Engine::Object> rewardItemContainer;
  // May be null; the rewards then don't spread out.
  const FormationProvider* chestFormationProvider = nullptr;
  Engine::Ref<ChestAnimator> chestAnimator;
  Engine::Ref<CustomButton> openButton, claimButton;
  Engine::Ref<Engine::Text> title;
  std::string defaultTitleLocalizedString;

  // Empty until OnCreate, because the templates and the container they are built from are not
  // there at construction.
  std::optional<RewardItemPool> rewardItemPool, nonConsumableRewardItemPool;
  // Widgets on loan from the pools; ReleaseItems returns them.
  std::vector<Engine::Ref<RewardItemWidget>> chestRewardItems;
  // Set by a successful open click, empty again after claim or close. The handlers use it to
  // ignore clicks and signals that come too early or too late.
  std::optional<Game::DiffedChestData> opened;
  BOOST_DESCRIBE_CLASS(OpeningChestPopup, (PopupScreen), (), (),
                       (consumableRewardItemWidget, nonConsumableRewardItemWidget, rewardItemContainer,
                        chestFormationProvider, chestAnimator, openButton, claimButton, title,
                        defaultTitleLocalizedString))
};

}  // namespace UI
