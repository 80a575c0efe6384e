#pragma once

#include <vector>

#include "engine/core/object.h"
#include "engine/motion/tween.h"
#include "features/missions/mission_event_data.h"

namespace Engine {
class CanvasGroup;
class Image;
class ParticleEmitter;
class Text;
}  // namespace Engine

namespace UI {

/// Tells on the menu which missions were done, one after the other. It lies over the menu and can't be touched.
class MissionEventNotifPanel : public Engine::Component {
 protected:
  void OnCreate() override;

 private:
  struct Notice {
    Game::MissionTaskData task;
    int step, before;
  };
  void OnMissionTaskCompleted(const Game::MissionTaskData& task, int before);
  void TryRunNotifs();
  void Hide();
  void Show(const Notice& notice);
  Engine::Tween Play(int from, int to);
  void FadeOverlay(float to, float seconds);

  /// Keeps the banner apart from what it covers.
  Engine::Ref<Engine::CanvasGroup> overlay;
  Engine::Ref<Engine::Object> banner, bar;
  Engine::Ref<Engine::Image> taskIcon, fillBar, checkmark;
  Engine::Ref<Engine::Text> taskDescription, progressText;
  Engine::Ref<Engine::ParticleEmitter> particle;

  std::vector<Notice> waiting;
  Engine::Tween playing;
  Engine::Vec2 place;
  BOOST_DESCRIBE_CLASS(MissionEventNotifPanel, (), (), (),
                       (overlay, banner, bar, taskIcon, fillBar, checkmark, taskDescription, progressText,
                        particle))
};

}  // namespace UI
