/*
 * Declares the popup that pages through newly earned album rewards, and the enforcer that brings
 * it up unasked. The popup works on its own list, so it no longer needs the saved one once it is
 * open.
 */
#pragma once

#include "app/screen_id.h"
#include "engine/data/template.h"
#include "features/collection/collection_save_data.h"
#include "ui/frame/menu_priorities.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/popup_enforcer.h"

namespace Engine {
class CanvasGroup;
class Image;
class Text;
}  // namespace Engine

namespace UI {

class CollectionProfileButton;
class CollectionShareButton;
class CustomButtonWithText;
class EnhancedSwipeScrollView;

/// What the player has earned for the album since they last saw it, one after another.
class CollectionRewardPopup : public PopupBase<> {
 public:
  // Leaves the same way as the claim button. Nothing is lost by it, as claiming here only closes
  // the popup.
  void GoBack() override { UI_Close(); }

 protected:
  void OnCreate() override;
  void On_UIOpen() override;

 private:
  // The type travels with the reward because it selects the colours of the section and is handed
  // to the share button.
  struct Earned {
    Game::CollectionElementUnlockType unlockType;
    Game::CollectionElementRewardConfig rewardConfig;
  };

  void ShowPages();
  void ShowDots();
  void ShowReward(int index);

  Engine::Ref<EnhancedSwipeScrollView> swipeScrollView;
  Engine::Template rewardPage;
  Engine::Ref<Engine::Text> nameText, descriptionText;
  Engine::Ref<Engine::Image> nameBGImage;
  /// All that is said of the page.
  Engine::Ref<Engine::CanvasGroup> info;
  Engine::Ref<CollectionProfileButton> setAsProfileButton;
  Engine::Ref<CollectionShareButton> shareButton;
  Engine::Ref<CustomButtonWithText> claimButton;
  Engine::Ref<Engine::Object> dotContentRoot;
  Engine::Template dot;

  // In the shuffled order of the pages; filled on a fresh opening.
  std::vector<Earned> earned;
  // Either empty or as long as earned, with the same indices.
  std::vector<Engine::Ref<Engine::Object>> dots;
  // Set by the first move past page 0 and reset on each fresh opening.
  bool isSwipeTold = false;
  // Names the references and templates only; earned, dots and isSwipeTold are filled while
  // running.
  BOOST_DESCRIBE_CLASS(CollectionRewardPopup, (PopupScreen), (), (),
                       (swipeScrollView, rewardPage, nameText, descriptionText, nameBGImage, info,
                        setAsProfileButton, shareButton, claimButton, dotContentRoot, dot))
};

class CollectionRewardPopupEnforcer : public APopUpEnforcer {
 public:
  bool CanEnforcePopup() const override;
  PopupEnforcerPriority PopupPriority() const override { return PopupEnforcerPriority::CollectionReward; }
  // The method hides the enum of the same name within the class, hence the namespace in front.
  UI::ScreenId ScreenId() const override { return UI::ScreenId::CollectionRewardPopup; }
  /// One or two pictures can wait for company. More come before anybody invites.
  PopupUrgency Urgency() const override;

 protected:
  void OnCreate() override;
  BOOST_DESCRIBE_CLASS(CollectionRewardPopupEnforcer, (APopUpEnforcer), (), (), ())
};

}  // namespace UI
