/*
 * Warns a player who is about to quit a level what would be lost: the climb, the extra heart or
 * the row of wins towards it. Three providers share the same two checks and the same two display
 * helpers, so the single panels and the combined one agree. ShouldInsist answers whether there is
 * something to lose, and Show fills the texts from the save data of that moment.
 */
#include <algorithm>

#include "engine/canvas/text.h"
#include "engine/data/register.h"
#include "features/win_streak/win_streak_event_manager.h"
#include "level/extra_life/extra_life_event_manager.h"
#include "level/level_flow.h"
#include "level/lost/quit_insist.h"

namespace UI {

using Climb = Game::WinStreakEventSaveData;
using Game::GameBaseType;
using Heart = Game::ExtraLifeEventManager;
using HeartConfig = Game::ExtraLifeEventRemoteConfig;
using HeartSave = Game::ExtraLifeEventSaveData;

namespace {

// A running climb is not enough: the level being played must also be of a kind that counts for it.
bool IsClimbAtStake() {
  return Climb::state == Game::WinStreakEventState::OnGoing &&
         Game::LevelFlow::CountsFor(Game::WinStreakEventManager::Levels);
}

// A heart already earned is at stake in any mode. A row still being collected is at stake only
// with at least one win in it and in mode 1.
bool IsHeartAtStake() {
  return Game::LevelFlow::CountsFor(Heart::Levels) &&
         (Heart::IsActivated() ||
          (Heart::IsCollecting() && HeartSave::currentStreak > 0 && HeartConfig::ExtraLifeEventMode == 1));
}

void ShowClimb(Engine::Text& progress, Engine::Text& description) {
  // The index counts from 0 while the player counts from 1: an index of 2 is shown as step 3.
  progress.SetText(std::to_string(Climb::currentIndex + 1) + "/" + std::to_string(Climb::TotalStageCount));
  description.SetTerm("LevelFail/LoseClimb");
}

void ShowHeart(Engine::Text& progress, Engine::Text& description) {
  const int needed = HeartConfig::ExtraLifeEventWinRequirement;
  // A heart that is already active has no progress to show, so the text is emptied, not left with
  // an old value.
  progress.SetText(Heart::IsActivated() ? std::string()
                                        : std::to_string(HeartSave::currentStreak) + "/" + std::to_string(needed));
  description.SetTerm(Heart::IsActivated() ? "LevelFail/LoseExtraHeart" : "LevelFail/LoseHeartRow");
}

}  // namespace

/// The place in the tower.
class WinStreakQuitInsistProvider : public AQuitInsistProvider {
 public:
  UI::QuitInsistType QuitInsistType() const override { return UI::QuitInsistType::WinStreakEvent; }
  // The game type is not looked at; the check asks the level flow itself.
  bool ShouldInsist(GameBaseType) const override { return IsClimbAtStake(); }
  void Show(GameBaseType type) override {
    AQuitInsistProvider::Show(type);
    ShowClimb(*progressText, *description);
  }

 private:
  Engine::Ref<Engine::Text> progressText, description;
  // Members have to be listed here to be visible to Boost.Describe; a new reference needs adding
  // to the list as well.
  BOOST_DESCRIBE_CLASS(WinStreakQuitInsistProvider, (), (), (), (progressText, description))
};

/// The extra heart, or the row that earns it.
class ExtraLifeQuitInsistProvider : public AQuitInsistProvider {
 public:
  UI::QuitInsistType QuitInsistType() const override { return UI::QuitInsistType::ExtraLifeEvent; }
  bool ShouldInsist(GameBaseType) const override { return IsHeartAtStake(); }
  void Show(GameBaseType type) override {
    AQuitInsistProvider::Show(type);
    ShowHeart(*progressText, *description);
  }

 private:
  Engine::Ref<Engine::Text> progressText, description;
  BOOST_DESCRIBE_CLASS(ExtraLifeQuitInsistProvider, (), (), (), (progressText, description))
};

/// Either of them, or both at once.
class ExtraLifeWinStreakQuitInsistProvider : public AQuitInsistProvider {
 public:
  UI::QuitInsistType QuitInsistType() const override { return UI::QuitInsistType::ExtraLifeWinStreakEvents; }
  // True also when just one is at stake, so it can hold together with either of the single
  // providers. Show copes with each case.
  bool ShouldInsist(GameBaseType) const override { return IsClimbAtStake() || IsHeartAtStake(); }
  void Show(GameBaseType type) override {
    AQuitInsistProvider::Show(type);
    // Asked afresh, since ShouldInsist keeps no result. Both answers are needed before the
    // pictures are placed.
    const bool climb = IsClimbAtStake(), heart = IsHeartAtStake();
    climbPicture->SetActive(climb);
    heartPicture->SetActive(heart);
    // Side by side at -110 and 110 when both are there; one alone stands in the middle at 0. The
    // height stays as it was laid out.
    climbPicture->SetAnchoredPosition({heart ? -110.0f : 0.0f, climbPicture->AnchoredPosition().y});
    heartPicture->SetAnchoredPosition({climb ? 110.0f : 0.0f, heartPicture->AnchoredPosition().y});
    // The three lines write to the same description, so their order matters: the text for both
    // must come last, or one of the single ones would stay.
    if (heart) ShowHeart(*heartProgressText, *description);
    if (climb) ShowClimb(*climbProgressText, *description);
    if (climb && heart) description->SetTerm("LevelFail/LoseClimbAndHeart");
  }

 private:
  Engine::Ref<Engine::Object> climbPicture, heartPicture;
  // Each progress has its own text, but the description is shared.
  Engine::Ref<Engine::Text> climbProgressText, heartProgressText, description;
  BOOST_DESCRIBE_CLASS(ExtraLifeWinStreakQuitInsistProvider, (), (), (),
                       (climbPicture, heartPicture, climbProgressText, heartProgressText, description))
};

COMPONENT(WinStreakQuitInsistProvider)
COMPONENT(ExtraLifeQuitInsistProvider)
COMPONENT(ExtraLifeWinStreakQuitInsistProvider)

}  // namespace UI
