/*
 * Pairs a header that slides between an open and a closed position with a panel that tells it when
 * to move.
 */
#pragma once

#include <string_view>

#include "engine/core/object.h"
#include "engine/motion/tween.h"

namespace Engine {
class Image;
class Text;
}  // namespace Engine
namespace Game {
enum class BoosterType;
}

namespace UI {

/// Slides in from above while a booster waits, and says what to do with it.
class BoosterDescriptionHeader : public Engine::Component {
 public:
  // Throws std::invalid_argument for other types than Hint and Eraser, before anything is changed.
  void OpenHeader(Game::BoosterType type, std::string_view boosterDescriptionLocTerm);
  // May be called in the middle of a slide, which it ends first.
  void CloseHeader(bool instantClose);

 protected:
  void OnCreate() override;

 private:
  Engine::Ref<Engine::Text> localize;
  Engine::Ref<Engine::Image> icon;
  // The anchored y when closed, measured in OnCreate; a later change of height isn't followed.
  float closeHeaderPosition = 0;
  Engine::Tween slide;
  BOOST_DESCRIBE_CLASS(BoosterDescriptionHeader, (), (), (), (localize, icon))
};

class BoosterExecutionPanel : public Engine::Component {
 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnPrepared(Game::BoosterType type);
  void OnDisposed();

  Engine::Ref<BoosterDescriptionHeader> boosterDescriptionHeader;
  BOOST_DESCRIBE_CLASS(BoosterExecutionPanel, (), (), (), (boosterDescriptionHeader))
};

}  // namespace UI
