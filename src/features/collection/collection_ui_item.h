#pragma once

#include "engine/core/component.h"
#include "engine/core/object.h"
#include "features/collection/collection_config.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine

namespace UI {

class CollectionRewardItem;
class CustomButton;

/// What the album shows in one place.
struct CollectionUIItemData {
  Game::CollectionElementUnlockType unlockType = Game::CollectionElementUnlockType::None;
  Game::CollectionElementRewardConfig rewardConfig;
  Game::CollectionElementProgress progress;

  bool IsCollected() const { return progress.amount >= rewardConfig.targetProgress.amount; }
  bool IsLevel() const { return unlockType == Game::CollectionElementUnlockType::Level; }
  bool IsTask() const;
  /// What is to be reached, in a few words, and the numbers in them.
  std::string GoalTerm() const;
  std::vector<std::pair<std::string, std::string>> GoalNumbers() const;
  /// "3/5"
  std::string ProgressText() const;
  float ProgressPart() const;
};

/// A card of the album: the reward, and below it its name or what is still to be done. A tap tells more.
class CollectionUIItem : public Engine::Component {
 public:
  void Init(CollectionUIItemData to);
  const CollectionUIItemData& Data() const { return data; }
  void SetProgress(const Game::CollectionElementProgress& progress);

 protected:
  void OnCreate() override;

 private:
  void Show();
  void OnSelectButtonClicked() const;

  Engine::Ref<CustomButton> selectButton;
  Engine::Ref<CollectionRewardItem> rewardItem;
  Engine::Ref<Engine::Image> footerBGImage, footerProgressImage, footerProgressTaskIcon;
  Engine::Ref<Engine::Text> footerText, footerProgressText;
  Engine::Ref<Engine::Object> footerProgressContainer, collectedMark;

  CollectionUIItemData data;
  BOOST_DESCRIBE_CLASS(CollectionUIItem, (), (), (),
                       (selectButton, rewardItem, footerBGImage, footerProgressImage, footerProgressTaskIcon,
                        footerText, footerProgressText, footerProgressContainer, collectedMark))
};

}  // namespace UI
