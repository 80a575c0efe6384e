/*
 * Declares the popup that takes a star rating; the rating lives only in memory, and -1 keeps it
 * from being submitted until the player has chosen.
 */
#pragma once

#include "ui/frame/popup_base.h"

namespace UI {

class StarRatingWidget;

/// Asks for one to five stars.
class PreratingPopup : public PopupBase<> {
 protected:
  void OnCreate() override;
  void On_UIOpen() override;
  void OnCloseClicked() override;

 private:
  void OnRatingChanged(int to);
  void SubmitRating();

  Engine::Ref<StarRatingWidget> starRatingWidget;
  Engine::Ref<CustomButton> submitButton;
  /// -1: none yet.
  int rating = -1;
  BOOST_DESCRIBE_CLASS(PreratingPopup, (PopupScreen), (), (), (starRatingWidget, submitButton))
};

}  // namespace UI
