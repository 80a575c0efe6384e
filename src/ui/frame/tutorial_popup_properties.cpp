/*
 * Fills in the description of one tutorial step through chained calls. Every setter writes to the
 * one shared object that the builder hands out, so a call after `Build` still reaches whoever
 * holds it. The setters for words, arrow, timer and opening animation also turn on
 * `UseCustomValues`, which ends the arrow's automatic placing.
 */
#include "ui/frame/tutorial_popup_properties.h"

namespace UI {

using Builder = TutorialPopupProperties::Builder;

// Replaces the whole list, so objects added before are lost.
Builder& Builder::WithTransformDatas(std::vector<TutorialPopupTransformData> datas) {
  properties->TutorialPopupTransformDatas = std::move(datas);
  return *this;
}

Builder& Builder::WithTransformData(Engine::Object& rect, float scaleFactor, Engine::Vec2 padding) {
  properties->TutorialPopupTransformDatas.push_back({rect, scaleFactor, padding});
  return *this;
}

Builder& Builder::WithCancelable(bool cancelable, float delay) {
  properties->Cancelable = cancelable;
  properties->CancelableDelay = delay;
  return *this;
}

// Values left out are stored as empty, and the popup then takes its own defaults.
Builder& Builder::WithDescription(std::string description, std::optional<float> y, std::optional<float> x,
                                  std::optional<float> width) {
  properties->Description = std::move(description);
  properties->CustomDescriptionYPosition = y;
  properties->CustomDescriptionXPosition = x;
  properties->CustomDescriptionWidth = width;
  properties->UseCustomValues = true;
  return *this;
}

Builder& Builder::WithOnClose(std::function<void()> onClose) {
  properties->OnClose = std::move(onClose);
  return *this;
}

Builder& Builder::WithArrow(float angle, float startX, float endX, float startY, float endY,
                            Engine::Object* customParent) {
  properties->CustomArrowAngle = angle;
  properties->CustomArrowPositionStartX = startX;
  properties->CustomArrowPositionEndX = endX;
  properties->CustomArrowPositionStartY = startY;
  properties->CustomArrowPositionEndY = endY;
  properties->ArrowCustomParent = customParent;
  properties->ArrowEnabled = true;
  properties->UseCustomValues = true;
  return *this;
}

// With `UseCustomValues` on, the popup hides its arrow unless `WithArrow` is called too.
Builder& Builder::WithAutoClose(float seconds) {
  properties->AutoCloseTimer = seconds;
  properties->UseCustomValues = true;
  return *this;
}

Builder& Builder::WithOpenAnimationDisabled(bool disabled) {
  properties->DisableOpenAnimation = disabled;
  properties->UseCustomValues = true;
  return *this;
}

}  // namespace UI
