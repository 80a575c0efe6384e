#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "app/diff_info.h"
#include "app/reward_data.h"
#include "economy/rewards/reward_item_widget.h"
#include "economy/rewards/uncollected_rewards.h"
#include "engine/data/template.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/screen_requests.h"

namespace Engine {
class Text;
}

namespace UI {

struct FormationProvider;

struct RewardPopupProperties : WindowProperties {
  /// A term.
  std::string title;
  Game::RewardSignalMetas consumableMetas;
  Game::DiffInfo diffInfo;
  std::shared_ptr<UncollectedRewards> uncollected;

  RewardPopupProperties() = default;
  /// The rewards have been given, or are when the popup opens.
  RewardPopupProperties(std::string title, Game::RewardSignalMetas metas, Game::DiffInfo diffInfo)
      : title(std::move(title)),
        consumableMetas(std::move(metas)),
        diffInfo(std::move(diffInfo)),
        uncollected(std::make_shared<UncollectedRewards>(consumableMetas)) {}
};

/// Answers the signal that rewards were given with their popup, in its turn on the menu. At namespace scope:
///   const ShowsRewards<Game::RaceRewardGiven> rewarded(ScreenId::RaceRewardPopup, MenuProcessPriority::Race);
template <class Signal>
struct ShowsRewards : Answers<Signal> {
  ShowsRewards(ScreenId popup, MenuProcessPriority priority)
      : Answers<Signal>(
            [=](const std::string& title, const Game::RewardSignalMetas& rewards, const Game::DiffInfo& why) {
              EnqueuePopupToMenuProcessQueue(priority, popup,
                                             std::make_shared<RewardPopupProperties>(title, rewards, why));
            }) {}
};

/// What reward popups share, whatever they are opened with.
class RewardPopupScreen : public PopupScreen {
 protected:
  void OnCreate() override;
  void OnPropertiesSet() override;
  void On_UIClose() override;
  /// Announces the rewards, which then fly to their counters.
  void OnCloseClicked() override;

  virtual const RewardPopupProperties& Rewards() const = 0;
  virtual void SetupRewardItems();
  /// Lets the icons fly from a place in their container to where they belong.
  virtual void AnimateRewards(Engine::Vec2 from);

 private:
  void ReleaseItems();
  void CountRewards() const;

  Engine::Template templateIcon;
  Engine::Ref<Engine::Object> rewardItemContainer;
  const FormationProvider* formationProvider = nullptr;

  std::optional<RewardItemPool> rewardItemPool;
  std::vector<Engine::Ref<RewardItemWidget>> rewardItems;
  /// One for each type of item.
  Game::RewardSignalMetas merged;
  BOOST_DESCRIBE_CLASS(RewardPopupScreen, (PopupScreen), (), (),
                       (templateIcon, rewardItemContainer, formationProvider))
};

/// The base of popups that show what the player has got.
template <class T = RewardPopupProperties>
class ARewardPopup : public AWindowController<T, RewardPopupScreen> {
 protected:
  const RewardPopupProperties& Rewards() const override { return this->Properties(); }
};

/// With a title. Others derive from it, or are only templates of their own.
class GenericRewardPopup : public ARewardPopup<> {
 protected:
  void On_UIOpen() override;

 private:
  Engine::Ref<Engine::Text> titleText;
  /// Where the icons come from, in canvas units from the container's middle.
  float rewardStartOffsetY = -240;
  BOOST_DESCRIBE_CLASS(GenericRewardPopup, (RewardPopupScreen), (), (), (titleText, rewardStartOffsetY))
};

}  // namespace UI

namespace Engine {
extern template const RecordType& RecordOf<UI::RewardPopupScreen>();
}  // namespace Engine
