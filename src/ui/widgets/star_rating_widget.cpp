/*
 * Turns a tap on one star's toggle into a rating and relights the whole row up to that star.
 */
#include "ui/widgets/star_rating_widget.h"

#include <utility>

#include "engine/canvas/toggle.h"
#include "engine/data/register.h"

namespace UI {

COMPONENT(StarRatingWidget)

void StarRatingWidget::OnCreate() {
  for (int i = 0; i < static_cast<int>(stars.size()); ++i)
    Listen(stars[static_cast<std::size_t>(i)]->Changed, [this, i] { OnStarValueChanged(i); });
}

void StarRatingWidget::Reset() {
  currentIndex = -1;
  Light(0);
}

void StarRatingWidget::OnStarValueChanged(int index) {
  const int before = std::exchange(currentIndex, index);
  if (index > before) OnRatingAnimStart();
  Light(index + 1);
  if (index != before) OnRatingChanged(index + 1);
}

void StarRatingWidget::Light(int count) {
  // With a count of 3, stars 0 to 2 see 3, 2 and 1 and are lit; the rest see 0 or less and go
  // dark.
  for (const auto& star : stars) star->SetOnSilently(count-- > 0);
}

}  // namespace UI
