/*
 * Turns the story level into the fill of an unlock bar that grows from the current place to the
 * next one. The place is looked up afresh with each query, so the steps follow the saved level
 * without any state here; the tween is kept just to end it when the component is disabled. Without
 * a journey or a current place the source reports itself inactive and answers with plain defaults.
 */
#include <algorithm>

#include "app/app_manager.h"
#include "app/global_save_data.h"
#include "engine/data/register.h"
#include "engine/motion/particles.h"
#include "features/journey/journey_manager.h"
#include "level/won/unlock_progress_bar.h"

namespace UI {

/// The way to the next place: a step with every won level.
class JourneyEpisodeUnlockProgressSource : public Engine::Component, public IUnlockProgressBarSource {
 public:
  int Priority() const override { return priority; }
  bool IsActive() const override {
    const auto* journey = Game::AppManager::GetManager<Game::JourneyManager>();
    const Game::JourneyItemData* item = Item();
    // The last place has no next one to lead to, so it gives no bar. The check of the item comes
    // first because it also covers a missing manager.
    return item && item->index + 1 < journey->Items().Count() && item->lastLevel > item->firstLevel;
  }
  int TotalSteps() const override { return Item() ? std::max(Item()->lastLevel - Item()->firstLevel, 1) : 1; }
  int FromStep() const override { return std::max(ToStep() - 1, 0); }
  int ToStep() const override {
    const int level = static_cast<int>(Game::GlobalSaveData::Level.Amount());
    // The level at which the next place begins still belongs to this one, so the bar can fill up:
    // with levels 20 to 35, level 27 gives step 7 of 15 and level 35 gives 15 of 15.
    return Item() ? std::clamp(level - Item()->firstLevel, 0, TotalSteps()) : 0;
  }
  FillBar::ProgressDisplayMode DisplayMode() const override { return FillBar::ProgressDisplayMode::Percentage; }
  Engine::SpriteRef Icon() const override { return fallbackIcon; }
  std::string TitleTermKey() const override { return titleTermKey; }
  std::vector<std::pair<std::string, std::string>> TitleParams() const override {
    if (!Item()) return {};
    return {{indexParamKey, std::to_string(Item()->index + 1)}};
  }

  void PlayCompletionSequence(const UnlockBarAnimationContext& context, std::function<void()> completion) override {
    // The completion is due on this path too; it comes at once, because a bar that isn't full has
    // nothing to celebrate.
    if (ToStep() < TotalSteps()) return completion();
    Engine::Object& icon = *context.AnimatedIcon;
    Engine::Sequence arrival;
    arrival.Append(ScaleTo(icon, 1.6f, 0.4f).SetEase(Engine::Ease::OutBack))
        .Wait(0.2f)
        .Append(ScaleTo(icon, 1, 0.3f).SetEase(Engine::Ease::InOutSine))
        .Call([this] { completionParticle->Play(); });
    arrival.SetOwner(*this).OnComplete(std::move(completion));
    sequence = arrival;
  }

 protected:
  void OnDisable() override { sequence.Kill(); }

 private:
  static const Game::JourneyItemData* Item() {
    const auto* journey = Game::AppManager::GetManager<Game::JourneyManager>();
    return journey && journey->Available() ? journey->CurrentItem() : nullptr;
  }

  int priority = 50;
  Engine::SpriteRef fallbackIcon = nullptr;
  std::string titleTermKey, indexParamKey = "INDEX";
  Engine::Ref<Engine::ParticleEmitter> completionParticle;

  Engine::Tween sequence;
  BOOST_DESCRIBE_CLASS(JourneyEpisodeUnlockProgressSource, (), (), (),
                       (priority, fallbackIcon, titleTermKey, indexParamKey, completionParticle))
};

COMPONENT(JourneyEpisodeUnlockProgressSource)

}  // namespace UI
