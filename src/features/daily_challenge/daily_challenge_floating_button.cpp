/*
 * Puts a menu button for the daily challenge on screen by pairing a data provider, which tells the
 * button's type and whether it may show, with the shared floating button template; the button
 * class adds no behaviour of its own.
 */
#include "app/screen_id.h"
#include "engine/data/register.h"
#include "features/daily_challenge/daily_challenge_manager.h"
#include "menu/floating/custom_floating_button.h"
#include "menu/floating/floating_button_data_provider.h"
#include "menu/floating/floating_button_type.h"

namespace UI {

/// The classic way to the daily puzzles; its `customButtonType` leads there.
class DailyChallengeDataProvider : public FloatingButtonDataProviderBaseWithManager<Game::DailyChallengeManager> {
 public:
  FloatingButtonType ButtonType() const override { return FloatingButtonType::DailyChallenge; }
  // No date or progress is looked at here; the answer of IsOpen() alone decides.
  bool CheckCanShow() const override { return IsOpen(); }
  FloatingButtonData EvaluateFloatingData() const override { return {true}; }
};

class DailyChallengeFloatingButton : public SimpleFloatingButton<DailyChallengeDataProvider> {
  BOOST_DESCRIBE_CLASS(DailyChallengeFloatingButton, (CustomFloatingButton), (), (), ())
};

COMPONENT(DailyChallengeFloatingButton)

}  // namespace UI
