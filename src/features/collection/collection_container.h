#pragma once

#include <vector>

#include "engine/data/template.h"
#include "engine/motion/tween.h"
#include "features/collection/collection_ui_item.h"

namespace Engine {
class ScrollRect;
}

namespace UI {

/// The cards of one kind of achievements, below their heading.
class CollectionSectionController : public Engine::Component {
 public:
  void Initialize(Game::CollectionSectionType newType, const std::vector<CollectionUIItemData>& data);
  Game::CollectionSectionType SectionType() const { return type; }
  const std::vector<Engine::Ref<CollectionUIItem>>& Items() const { return items; }
  /// Says from which level on there will be something, in the place of the cards.
  void ChangeForeshadowStatus(bool isForeshadow);

 private:
  Engine::Ref<Engine::Image> heading;
  Engine::Ref<Engine::Text> title, foreshadowText;
  Engine::Ref<Engine::Object> contentTransform;
  Engine::Template item;

  Game::CollectionSectionType type = Game::CollectionSectionType::None;
  std::vector<Engine::Ref<CollectionUIItem>> items;
  BOOST_DESCRIBE_CLASS(CollectionSectionController, (), (), (),
                       (heading, title, foreshadowText, contentTransform, item))
};

/// One tab of the album: sections below each other in a list.
class CollectionContainer : public Engine::Component {
 public:
  using SectionType = Game::CollectionSectionType;
  /// The player has moved the list to another section.
  Engine::Event<SectionType> SectionChanged;

  void AddSection(SectionType type, const std::vector<CollectionUIItemData>& data);
  const std::vector<Engine::Ref<CollectionSectionController>>& Sections() const { return sections; }
  void ScrollToCollectionSection(SectionType type, bool isInstant);
  void ChangeTaskForeshadow(bool isForeshadow);
  int GetTotalCollectionCount() const;
  int GetCollectedCollectionCount() const;

 protected:
  void OnCreate() override;
  void OnDisable() override { scrolling.Kill(); }

 private:
  void OnScrolled();

  Engine::Ref<Engine::ScrollRect> list;
  Engine::Template section;

  std::vector<Engine::Ref<CollectionSectionController>> sections;
  SectionType currentSectionType = SectionType::None;
  Engine::Tween scrolling;
  bool isJumping = false;
  BOOST_DESCRIBE_CLASS(CollectionContainer, (), (), (), (list, section))
};

}  // namespace UI
