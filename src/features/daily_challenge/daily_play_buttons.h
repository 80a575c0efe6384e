#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/screen_id.h"
#include "engine/core/date_time.h"
#include "level/before/paid_play_buttons.h"

namespace UI {

class CustomButtonWithText;
class SkipItWidget;

/// The ways to play a day: free of charge, for coins, for a ziri-za or an advertisement.
class DailyPlayButtons : public APaidPlayButtons {
 public:
  /// Asked before anything is paid, where the level may still have to be fetched.
  std::function<Engine::Task<bool>()> CanPlay;

  bool ShowFor(const PreLevelCard* card, ScreenId screen) override;
  /// With `priceComesLater` every day that may be played has the free button.
  void Show(Engine::DateTime day, ScreenId screen, bool priceComesLater);
  void Hide();
  void SetTerm(const std::string& term, std::vector<std::pair<std::string, std::string>> parameters = {}) override;
  void SetInteractable(bool to) override;
  CustomButtonWithText* PlayButton() const { return playButton.Get(); }

 protected:
  void OnCreate() override;

 private:
  void OnCoinClicked();
  Engine::Task<> PayWithCoins();
  void OnSkipItResult(bool success, bool isRewarded);
  void ShowPaid();
  void TellPlay(std::string_view button) const;

  Engine::Ref<CustomButtonWithText> playButton, replyWithCoinButton;
  Engine::Ref<SkipItWidget> rewardedPlayButton;

  Engine::DateTime day;
  ScreenId screen = ScreenId::None;
  bool isCurrentDay = false, isReplay = false;
  Engine::Routine paying;
  BOOST_DESCRIBE_CLASS(DailyPlayButtons, (), (), (), (playButton, replyWithCoinButton, rewardedPlayButton))
};

}  // namespace UI
