/*
 * Declares the two popups that open for an album item, one for what is collected and one for what
 * is not. They share one properties type, so whoever opens them passes the same data and chooses
 * the popup by the item's state.
 */
#pragma once

#include "features/collection/collection_ui_item.h"
#include "ui/frame/popup_base.h"

namespace UI {

// Names are enough here, as these classes are held through Ref; the source file includes their
// definitions.
class CollectionProfileButton;
class CollectionShareButton;

// Holds the item by value, with its progress as it was when the properties were filled.
struct CollectionItemPopupProperties : WindowProperties {
  CollectionUIItemData itemData;
};

/// A collected picture or frame, large.
class CollectionPreviewPopup : public PopupBase<CollectionItemPopupProperties> {
 protected:
  void OnPropertiesSet() override;

 private:
  Engine::Ref<Engine::Text> nameText, descriptionText;
  Engine::Ref<Engine::Image> nameBGImage;
  Engine::Ref<CollectionRewardItem> rewardItem;
  Engine::Ref<CollectionProfileButton> setAsProfileButton;
  Engine::Ref<CollectionShareButton> shareButton;
  BOOST_DESCRIBE_CLASS(CollectionPreviewPopup, (PopupScreen), (), (),
                       (nameText, descriptionText, nameBGImage, rewardItem, setAsProfileButton, shareButton))
};

/// How the player gets what they don't have yet, and how far they are.
class CollectionTaskInfoPopup : public PopupBase<CollectionItemPopupProperties> {
 protected:
  void OnPropertiesSet() override;

 private:
  Engine::Ref<Engine::Text> infoText, progressText;
  Engine::Ref<Engine::Object> panel, progressContainer;
  Engine::Ref<Engine::Image> progressImage, progressTaskIcon;
  Engine::Ref<CollectionRewardItem> rewardItem;
  /// With the progress, and without it.
  float fullSizeHeight = 1000, miniSizeHeight = 860;
  BOOST_DESCRIBE_CLASS(CollectionTaskInfoPopup, (PopupScreen), (), (),
                       (infoText, progressText, panel, progressContainer, progressImage, progressTaskIcon,
                        rewardItem, fullSizeHeight, miniSizeHeight))
};

}  // namespace UI
