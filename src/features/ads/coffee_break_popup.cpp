/*
 * Shows a countdown of three seconds inside a level and then asks for an interstitial, whose
 * callback closes the popup. Opening dispatches a pause reason and, if the remote value says so,
 * plays the cat and silences the music. End undoes this once, whether closing or destruction comes
 * first.
 */
#include "app/ads/ad_requests.h"
#include "app/audio_manager.h"
#include "app/screen_id.h"
#include "app/signals.h"
#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "engine/motion/delayed_call.h"
#include "engine/motion/tween.h"
#include "features/ads/coffee_break_remote_config.h"
#include "level/core/gameplay_signals.h"
#include "ui/frame/popup_base.h"
#include "ui/frame/screen_requests.h"

namespace UI {

using Engine::Dispatch;

/// Three, two, one, an advertisement; the level stands still meanwhile.
class CoffeeBreakPopup : public PopupBase<> {
 protected:
  void On_UIOpen() override {
    if (IsSeenAgain()) return;
    isOver = false;
    // End sends UnPause with the same text, the screen's name, so the two belong together.
    Dispatch<Game::PauseReasonOccur>(std::string(Engine::NameOf(GetScreenId())));
    if (Game::CoffeeBreakRemoteConfig::IsMeowMeowActive) Meow();
    // Raised after Meow has read it: the first opening plays MeowMeowMeow1, the second
    // MeowMeowMeow2, and so on in turn.
    ++openCount;
    StartRoutine(CountDown());
  }
  /// However it ends, the level and the music go on.
  void On_UIClose() override { End(); }
  void OnDestroy() override { End(); }

 private:
  Engine::Task<> CountDown() {
    for (int left = 3; left > 0; --left) {
      timerText->SetText(std::to_string(left));
      co_await Engine::UnscaledSeconds(1);
    }
    timerText->SetText("");
    // The callback may outlive the popup, so it closes it only if the reference still holds.
    const Engine::Ref<CoffeeBreakPopup> self(this);
    Dispatch<Common::RequestPotentialInterstitialAd>(
        Game::InterstitialAdRequest{Game::InterstitialAdOrigin::coffee_break, GetScreenId(), [self] {
                                      if (self) self->UI_Close();
                                    }});
  }

  void Meow() {
    using Source = Game::UniqueAudioSourceType;
    constexpr float loud = 0.6f, soft = 0.06f;
    Game::PlaySoundOnUniqueSource(
        openCount % 2 == 0 ? Game::AudioEnum::MeowMeowMeow1 : Game::AudioEnum::MeowMeowMeow2, Source::MeowMeowMeow);
    Game::SetUniqueSourceVolume(Source::MeowMeowMeow, loud);
    // The fade starts at 1.45 seconds and lasts 1.25, so by its own clock it ends at 2.7, within
    // the count of three.
    Engine::Animate(
        *this, loud, soft, 1.25f,
        [](double volume) { Game::SetUniqueSourceVolume(Source::MeowMeowMeow, static_cast<float>(volume)); })
        .SetDelay(1.45f)
        .SetEase(Engine::Ease::OutSine);
    musicVolume = Game::MusicController::GetVolume();
    Game::MusicController::SetVolume(0);
  }

  void End() {
    if (std::exchange(isOver, true)) return;
    // Below 0 the music wasn't touched by this opening, so its volume is left alone.
    if (musicVolume >= 0) Game::MusicController::SetVolume(std::exchange(musicVolume, -1.f));
    // Goes out before UnPause, so the controller is told to start its cooldown before the level is
    // asked to go on.
    Dispatch<Game::CoffeeBreakEnded>();
    Dispatch<Game::UnPause>(std::string(Engine::NameOf(GetScreenId())));
  }

  Engine::Ref<Engine::Text> timerText;
  // True until the first opening, so destroying a popup that was never open dispatches nothing.
  bool isOver = true;
  int openCount = 0;
  /// Of the music that is quiet meanwhile; below 0: none is.
  float musicVolume = -1;
  BOOST_DESCRIBE_CLASS(CoffeeBreakPopup, (PopupScreen), (), (), (timerText))
};

COMPONENT(CoffeeBreakPopup)

namespace {
const Opens<Game::CoffeeBreakRequested> coffeeBreak(ScreenId::CoffeeBreakPopup);
}  // namespace

}  // namespace UI
