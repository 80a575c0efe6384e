#pragma once

#include <string>
#include <string_view>

#include "app/game_types.h"
#include "engine/canvas/pointer.h"
#include "engine/motion/tween.h"
#include "level/core/input_release_status.h"
#include "level/core/level_prop.h"

namespace Engine {
class CanvasGroup;
}

namespace Game {

/// The marker by which the hint is aimed at a seat.
class HintBoosterSeatCursor : public Engine::Component, public Engine::IPointerDown {
 public:
  void SetBlocked(bool to);
  void OnPointerDown(const Engine::PointerEvent& event) override;
  Engine::Event<> Clicked;

 protected:
  /// Upright on a turned seat as well.
  void OnEnable() override;

 private:
  Engine::Ref<Engine::Object> image;
  bool blocked = false;
  BOOST_DESCRIBE_CLASS(HintBoosterSeatCursor, (), (), (), (image))
};

/// A prop that somebody can be dropped on.
class LevelSeat : public LevelProp {
 public:
  void Initialize(const SeatExport& item, const LevelAddressableData& data, Engine::Object& parent,
                  const BoardFrame& frame, const std::string& sortingLayer, int order);
  void ReturnToPool() override;

  const std::string& SeatId() const { return seatId; }
  /// Who belongs here; empty when nobody does.
  const std::string& RelatedCharacterId() const { return relatedCharacterId; }
  bool IsFilled() const { return filled; }
  void SetFillStatus(bool to) {
    filled = to;
    if (to) SetSelectable(false);
  }
  /// A hint found that nobody sits here: it stays marked, and nobody can be tried on it.
  void SetBlockStatus(bool to);
  bool CanCharacterSnap() const { return !filled && !blocked; }

  void FadeOut();
  void FadeIn();
  void SetSelectable(bool to);

 protected:
  void OnCreate() override;
  void OnDisable() override { HideDragHelperCursor(); }

 private:
  void OnSelectedForHint();
  void ShowDragHelperCursor();
  void HideDragHelperCursor();

  std::string seatId, relatedCharacterId;
  Engine::Ref<Engine::Object> blockedMark, dragHelperCursor;
  Engine::Ref<HintBoosterSeatCursor> hintBoosterCursor;
  Engine::Color fadeOutColor{0.55f, 0.5f, 0.6f, 1};
  Engine::Sequence pulse;
  bool filled = false, blocked = false;
  BOOST_DESCRIBE_CLASS(LevelSeat, (LevelProp), (), (),
                       (blockedMark, dragHelperCursor, hintBoosterCursor, fadeOutColor))
};

class LevelSeatController : public LevelPropControllerBase<LevelSeat, SeatExport> {
 public:
  const std::vector<Engine::Ref<LevelSeat>>& Seats() const { return props; }
  /// Where an id is there twice, the later one counts.
  LevelSeat* Find(std::string_view seatId) const;
  /// The first free seat of that character.
  LevelSeat* FindSeatForCharacter(int characterId) const;
  void SetInitialFillStatusForSeat(const std::string& seatId, bool filled);

 protected:
  void OnEnable() override;

 private:
  using Base = LevelPropControllerBase<LevelSeat, SeatExport>;
  void HandlePrepared(BoosterType type);
  void HandleDisposed(BoosterType type);
  void OnSeatAlmostAll();
  BOOST_DESCRIBE_CLASS(LevelSeatController, (Base), (), (), ())
};

}  // namespace Game
