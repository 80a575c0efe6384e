#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "engine/core/component.h"
#include "engine/core/date_time.h"
#include "app/screen_id.h"

namespace UI {

class CustomButtonWithText;
class SkipItWidget;

/// The ways to play a day: free of charge, for coins, for a ziri-za or an advertisement. Paid is paid: whoever
/// hears of it starts the level.
class DailyPlayButtons : public Engine::Component {
 public:
  Engine::Event<> OnPlay;
  /// With coins, or with a ziri-za or an advertisement.
  Engine::Event<bool> OnPaid;
  /// Asked before anything is paid, where the level may still have to be fetched.
  std::function<Engine::Task<bool>()> CanPlay;

  /// With `priceComesLater` every day that may be played has the free button.
  void Show(Engine::DateTime day, ScreenId screen, bool priceComesLater);
  void Hide();
  void SetTerm(const std::string& term, std::vector<std::pair<std::string, std::string>> parameters = {});
  void SetInteractable(bool to);
  CustomButtonWithText* PlayButton() const { return playButton.Get(); }

 protected:
  void OnCreate() override;

 private:
  void OnCoinClicked();
  Engine::Task<> PayWithCoins();
  void OnSkipItResult(bool success, bool isRewarded);
  void ShowPaid();

  Engine::Ref<CustomButtonWithText> playButton, replyWithCoinButton;
  Engine::Ref<SkipItWidget> rewardedPlayButton;

  Engine::DateTime day;
  ScreenId screen = ScreenId::None;
  bool isCurrentDay = false, isReplay = false;
  BOOST_DESCRIBE_CLASS(DailyPlayButtons, (), (), (), (playButton, replyWithCoinButton, rewardedPlayButton))
};

}  // namespace UI
