/*
 * Declares the album panel and the buttons that lead to its sections. The panel owns the choice of
 * tab and section: it creates the buttons, listens to their clicks and tells them which one is
 * selected, while a button just keeps its type and its two looks. The described fields are the
 * parts of the layout; the others are state that the panel works out at run time.
 */
#pragma once

#include "engine/data/template.h"
#include "features/collection/collection_container.h"
#include "menu/main_menu_panel.h"

namespace UI {

class CustomButton;
class CustomToggle;

/// Leads to a section of the album, and shows which one is looked at.
class SectionButton : public Engine::Component {
 public:
  void Init(Game::CollectionSectionType newType);
  void SetSelected(bool isSelected);
  Game::CollectionSectionType SectionType() const { return type; }
  CustomButton& Button() const { return *button; }

 private:
  Engine::Ref<CustomButton> button;
  Engine::Ref<Engine::Object> selectedContentArea, deselectedContentArea;
  Engine::Ref<Engine::Image> icon;
  Engine::Ref<Engine::Text> selectedText, deselectedText;
  // Stays None until Init, so the panel calls Init before it uses the button.
  Game::CollectionSectionType type = Game::CollectionSectionType::None;
  BOOST_DESCRIBE_CLASS(SectionButton, (), (), (),
                       (button, icon, selectedContentArea, deselectedContentArea, selectedText, deselectedText))
};

/// The album: portraits and frames that the player has earned or still can.
class CollectionPanel : public AMainMenuPanelController {
 protected:
  void OnCreate() override;
  void OnChangeCanvasStateChanged(bool drawn, const OpeningParameters& parameters) override;

 private:
  using SectionType = Game::CollectionSectionType;

  void InitializeCollectionContainers();
  void UpdateProgress();
  Engine::Task<> TellVisit();
  void SetTabSelected(bool isAvatar);
  void ShowSectionButtons();
  void SelectSection(SectionType type);
  void OnSectionButtonClicked(SectionType type);

  Engine::Ref<CustomToggle> avatarProfileTabToggle, frameProfileTabToggle;
  Engine::Ref<CollectionContainer> avatarCollectionContainer, frameCollectionContainer;
  Engine::Ref<Engine::Text> collectionProgressText;
  Engine::Ref<Engine::Object> sectionButtonRow;
  Engine::Template sectionButton;

  // One of the two containers above. It is unset until the build, so code that reads it has to
  // come after a check of isBuilt.
  Engine::Ref<CollectionContainer> current;
  // Belongs to the current tab and is made anew whenever a tab is selected.
  std::vector<Engine::Ref<SectionButton>> sectionButtons;
  Engine::Routine visit;
  // isBuilt never goes back to false. isFrameTabWanted holds for one use and is reset when it is
  // read.
  bool isBuilt = false, isFrameTabWanted = false;
  BOOST_DESCRIBE_CLASS(CollectionPanel, (AMainMenuPanelController), (), (),
                       (avatarProfileTabToggle, frameProfileTabToggle, avatarCollectionContainer,
                        frameCollectionContainer, collectionProgressText, sectionButtonRow, sectionButton))
};

}  // namespace UI
