/*
 * Collects a star rating and passes on only the good ones. Opening notes the showing and clears
 * the stars, choosing stars enables the submit button, and submitting logs the rating and closes
 * the popup. Ratings from RateUsPopUpStar up then go on to the manager's native request.
 */
#include "features/rate_us/prerating_popup.h"

#include "app/analytics/tallybird_event_helper.h"
#include "app/introductions.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "features/rate_us/rate_us_manager.h"
#include "sdk/analytics/analytics_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "ui/widgets/custom_button.h"
#include "ui/widgets/star_rating_widget.h"

namespace UI {

COMPONENT(PreratingPopup)

const Game::Introduction introduction(&Game::RateUsManager::NoteShown);

void PreratingPopup::OnCreate() {
  PopupBase::OnCreate();
  Listen(starRatingWidget->OnRatingChanged, &PreratingPopup::OnRatingChanged);
  Listen(submitButton->Clicked, &PreratingPopup::SubmitRating);
}

void PreratingPopup::On_UIOpen() {
  if (IsSeenAgain()) return;
  // Noted on opening, so that leaving without an answer also counts as having been asked.
  Game::RateUsManager::NoteShown();
  starRatingWidget->Reset();
  // Clears the stored rating and disables the submit button in one go.
  OnRatingChanged(-1);
}

void PreratingPopup::OnRatingChanged(int to) {
  rating = to;
  submitButton->SetInteractable(rating != -1);
}

void PreratingPopup::SubmitRating() {
  if (rating == -1) return;
  Game::TallybirdEventHelper::SendClickEventWithButtonName(GetScreenId(), Engine::Format("feedback_{0}", rating));
  if (auto* analytics = SDK::MarketingSDK::Analytics())
    analytics->LogGenericEventWithParams("RatingResult", {{"rating", std::to_string(rating)}});
  UI_Close();
  if (rating >= Game::RateUsRemoteConfigs::RateUsPopUpStar) Game::RateUsManager::ShowNative();
}

void PreratingPopup::OnCloseClicked() {
  Game::RateUsManager::DontRate();
  rating = -1;
  PopupBase::OnCloseClicked();
}

}  // namespace UI
