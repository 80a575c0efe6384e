/*
 * Defines the kinds of loss a player can be warned of, the settings that order them, and the views
 * and controller that present them. Each provider stands for one kind and decides whether it
 * applies; the controller finds providers by that kind and reports through its two events. An
 * owner listens to both events, then calls Initialize, Prepare and ShowNext in that order.
 */
#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <vector>

#include "app/game_types.h"
#include "engine/core/component.h"
#include "engine/core/object.h"

namespace Engine {
class Text;
}

namespace UI {

class StageProgressUIAnimationContainer;

/// What the player would lose by giving up.
NAMED_ENUM(QuitInsistType, Default = 0, SeatPass = 1, BalloonRiseEvent = 2, BadgeRaceEvent = 3, WinStreakEvent = 4,
           ExtraLifeEvent = 5, ExtraLifeWinStreakEvents = 6, MultiplierBooster = 7, StagedFail = 8)

struct QuitLevelRemoteConfig {
  // A JSON array of QuitInsistType names, the first asked first. StagedFail is in neither default
  // queue, so it is asked only when a configured queue names it.
  static constexpr const char* DefaultQueue =
      R"(["ExtraLifeEvent","WinStreakEvent","MultiplierBooster","BalloonRiseEvent","BadgeRaceEvent","SeatPass","Default"])";
  // Has one joint entry for extra life and win streak, where the other queue has two separate
  // ones.
  static constexpr const char* DefaultFailQueue =
      R"(["ExtraLifeWinStreakEvents","MultiplierBooster","BalloonRiseEvent","BadgeRaceEvent","SeatPass","Default"])";
  static inline std::string QuitInsistPriorityQueueJson = DefaultQueue;
  // Applied after the filtering: if four kinds apply, a limit of 2 shows the first two. With 0 the
  // round ends without a question.
  static inline int QuitInsistMaxCount = 2;
  static inline bool InsistOnFailActive = true;
  static inline int InsistOnFailMaxCount = 2;
  static inline std::string InsistOnFailPriorityQueueJson = DefaultFailQueue;
  BOOST_DESCRIBE_CLASS(QuitLevelRemoteConfig, (),
                       (QuitInsistPriorityQueueJson, QuitInsistMaxCount, InsistOnFailActive, InsistOnFailMaxCount,
                        InsistOnFailPriorityQueueJson),
                       (), ())
};

/// A view that shows one loss.
class AQuitInsistProvider : public Engine::Component {
 public:
  // Should be unique among a controller's views, as the lookup takes the first match. The method
  // hides the enum of the same name, hence the UI:: before the type.
  virtual UI::QuitInsistType QuitInsistType() const = 0;
  /// Whether there is anything to lose.
  virtual bool ShouldInsist(Game::GameBaseType type) const = 0;
  // Overrides call this as well, since it is what makes the view visible.
  virtual void Show(Game::GameBaseType) { Self().SetActive(true); }
  virtual void Hide() { Self().SetActive(false); }
};

/// A life, or nothing.
class DefaultQuitInsistProvider : public AQuitInsistProvider {
 public:
  UI::QuitInsistType QuitInsistType() const override { return UI::QuitInsistType::Default; }
  bool ShouldInsist(Game::GameBaseType) const override { return true; }
  void Show(Game::GameBaseType type) override;

 private:
  Engine::Ref<Engine::Object> healthInsistContainer, quitInsistContainer;
  BOOST_DESCRIBE_CLASS(DefaultQuitInsistProvider, (), (), (), (healthInsistContainer, quitInsistContainer))
};

/// The row of wins that earns the multiplier.
class WinStreakGiftQuitInsistProvider : public AQuitInsistProvider {
 public:
  UI::QuitInsistType QuitInsistType() const override { return UI::QuitInsistType::MultiplierBooster; }
  bool ShouldInsist(Game::GameBaseType type) const override;
  void Show(Game::GameBaseType type) override;

 private:
  Engine::Ref<Engine::Text> progressText, description;
  // Localization terms, given to SetTerm, not finished text.
  std::string loseProgressStr, loseMultiplierStr;
  BOOST_DESCRIBE_CLASS(WinStreakGiftQuitInsistProvider, (), (), (),
                       (progressText, description, loseProgressStr, loseMultiplierStr))
};

/// The boards of the level that were already won.
class StagedFailQuitInsistProvider : public AQuitInsistProvider {
 public:
  UI::QuitInsistType QuitInsistType() const override { return UI::QuitInsistType::StagedFail; }
  bool ShouldInsist(Game::GameBaseType type) const override;
  void Show(Game::GameBaseType type) override;
  void Hide() override;

 private:
  /// They empty again and again.
  void LoseStages();

  Engine::Ref<StageProgressUIAnimationContainer> stages;
  BOOST_DESCRIBE_CLASS(StagedFailQuitInsistProvider, (), (), (), (stages))
};

/// Shows the player, one after the other, what giving up costs.
class QuitInsistUIController : public Engine::Component {
 public:
  Engine::Event<UI::QuitInsistType> InsistShow;
  // Raised by ShowNext in place of another view, so the press that answers the last question also
  // confirms.
  Engine::Event<> InsistEnd;

  /// For the screen that it lies in.
  void Initialize(ScreenId screen);
  // Begins a new round: drops the former selection and starts again from its first kind.
  void Prepare(Game::GameBaseType type);
  void ShowNext();
  void HideAll();
  // True for whatever the last Prepare selected, even a kind that the limit keeps from being
  // shown.
  bool Insists(UI::QuitInsistType type) const;

 private:
  AQuitInsistProvider* Provider(UI::QuitInsistType type) const;
  void HideCurrent();

  std::vector<Engine::Ref<AQuitInsistProvider>> quitInsists;

  // The first is the configured order, the second what is left of it for this round.
  std::vector<UI::QuitInsistType> priorityQueue, current;
  // The number of views shown so far is also the index of the next one.
  int maxCount = 0, shown = 0;
  Game::GameBaseType gameBaseType = Game::GameBaseType::StoryBased;
  bool initialized = false;
  BOOST_DESCRIBE_CLASS(QuitInsistUIController, (), (), (), (quitInsists))
};

}  // namespace UI
