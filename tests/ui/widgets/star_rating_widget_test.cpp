#include "ui/widgets/star_rating_widget.h"

#include <gtest/gtest.h>

#include "engine/canvas/pointer.h"
#include "engine/canvas/toggle.h"
#include "engine/core/world.h"
#include "engine/data/template.h"

namespace UI {
namespace {

TEST(StarRatingWidget, LightsAsManyAsTheTappedOneSays) {
  const Engine::World world;
  auto& rating = *Engine::Template::Load("kit/star_rating").Build<StarRatingWidget>(nullptr);
  const auto stars = rating.Self().AllInChildren<Engine::Toggle>();
  std::string told;
  Engine::Owner listener;
  listener.Listen(rating.OnRatingAnimStart, [&] { told += "^"; });
  listener.Listen(rating.OnRatingChanged, [&](int to) { told += std::to_string(to); });
  const struct {
    int tapped;
    std::string lit, told;
  } cases[] = {{4, "11110", "^4"}, {2, "11000", "2"}, {2, "11000", ""},
               {5, "11111", "^5"}, {0, "00000", ""},  {5, "11111", "^5"}};
  for (const auto& c : cases) {
    if (c.tapped)
      stars[static_cast<std::size_t>(c.tapped - 1)]->OnPointerClick({});
    else
      rating.Reset();
    std::string lit;
    for (const auto* star : stars) lit += star->IsOn() ? '1' : '0';
    EXPECT_EQ(lit, c.lit);
    EXPECT_EQ(std::exchange(told, ""), c.told);
  }
}

}  // namespace
}  // namespace UI
