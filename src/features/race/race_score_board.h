#pragma once

#include <vector>

#include "engine/canvas/image.h"
#include "engine/canvas/text.h"
#include "engine/core/component.h"
#include "engine/motion/tween.h"
#include "features/race/race_data.h"
#include "ui/profile/profile_frame.h"
#include "ui/profile/profile_name.h"

namespace UI {

/// A row of the board.
class RaceScoreBoardItem : public Engine::Component {
 public:
  void Show(const Game::RaceAttendantInfo& who);
  /// From 0.
  void SetPlace(int to);

 private:
  Engine::Ref<Engine::Image> background, rankImage;
  Engine::Ref<Engine::Text> rankText, scoreText;
  Engine::Ref<ProfileFrame> profileFrame;
  Engine::Ref<ProfileName> nameText;
  Engine::SpriteRef playerBackground = nullptr, defaultBackground = nullptr;
  /// For the first places.
  std::vector<Engine::SpriteRef> rankSprites;

  BOOST_DESCRIBE_CLASS(RaceScoreBoardItem, (), (), (),
                       (background, rankImage, rankText, scoreText, profileFrame, nameText, playerBackground,
                        defaultBackground, rankSprites))
};

/// Who is where, between the lamps of the start. After joining, rows and prizes come in one by one and the lamps
/// turn green; later the player's row moves to its new place.
class RaceScoreBoardController : public Engine::Component {
 public:
  Engine::Event<> OnRaceStartBoardAnimationCompleted;

  void PrepareForStart();
  /// Everything in its place, or the player's row on its way there.
  void Refresh();

 protected:
  void OnCreate() override;
  void OnDisable() override;

 private:
  /// With the player at that place, from 0.
  void PlaceRows(int playerPlace);
  void ShowRewards();
  void SetLights(Engine::SpriteRef to);
  Engine::Task<> PlayStart();
  Engine::Task<> MovePlayer(int from, int to);
  Engine::Vec2 HomeOf(int place) const { return {firstRow.x, firstRow.y - moveAmount * static_cast<float>(place)}; }

  std::vector<Engine::Ref<RaceScoreBoardItem>> scoreBoardItems;
  std::vector<Engine::Ref<Engine::Image>> leftTrafficLights, rightTrafficLights;
  std::vector<Engine::Ref<Engine::Text>> rewardTexts;
  std::vector<Engine::Ref<Engine::Image>> rewardBoardItems;
  Engine::SpriteRef greenLight = nullptr, yellowLight = nullptr, redLight = nullptr;
  /// From row to row.
  float moveAmount = 92;

  Engine::Vec2 firstRow;
  /// By their places.
  std::vector<RaceScoreBoardItem*> rows;
  Engine::Routine playing;
  BOOST_DESCRIBE_CLASS(RaceScoreBoardController, (), (), (),
                       (scoreBoardItems, leftTrafficLights, rightTrafficLights, rewardTexts, rewardBoardItems,
                        greenLight, yellowLight, redLight, moveAmount))
};

}  // namespace UI
