#pragma once

#include <vector>

#include "engine/data/template.h"
#include "features/clue_hunt/clue_item.h"

namespace Engine {
class GridLayout;
class ScrollRect;
}  // namespace Engine
namespace Game {
class ClueHuntLevel;
}

namespace UI {

/// The questions of a search, three in a row, or two larger ones. More than nine can be scrolled.
class ClueHuntClueAreaController : public Engine::Component {
 public:
  void InitializeClueItems(const Game::ClueHuntLevel& level, bool isNextLevel);
  /// Up to six are larger where this height has room for it.
  void FitQuestions(float room);
  /// What the questions take.
  float Height() const;
  /// The panel reaches from here to the screen's lower edge.
  void AdjustContentSize(float top);
  void UpdateClueItems(const Game::ClueHuntLevel& level);
  void SetInteractables(bool to);
  void PlayNotEnoughTicketsAnim(int clue);
  /// None where it isn't asked.
  ClueItem* Find(int clue) const;

  /// Between two searches: down, and up again.
  Engine::Tween PlayPreNextLevelAnim();
  Engine::Tween PlayNextLevelAnim();

 private:
  int Rows() const;
  int RowsSeen() const;
  float HeightOf(int rows) const;
  bool IsScrollingNeeded() const;
  Engine::Tween Slide(float to);

  Engine::Template clueTemplate;
  Engine::Ref<Engine::GridLayout> gridLayoutGroup;
  Engine::Ref<Engine::ScrollRect> scrollViewScrollRect;
  /// The decoration at the bottom, where there is room for it.
  Engine::Ref<Engine::Object> corner;
  float cornerHeight = 320;

  std::vector<Engine::Ref<ClueItem>> items;
  int shown = 0, columns = 3;
  /// Of each question.
  float scale = 1;
  Engine::Tween scrollSequence;
  BOOST_DESCRIBE_CLASS(ClueHuntClueAreaController, (), (), (),
                       (clueTemplate, gridLayoutGroup, scrollViewScrollRect, corner, cornerHeight))
};

}  // namespace UI
