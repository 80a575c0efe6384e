#pragma once

#include "engine/motion/animated.h"
#include "engine/motion/clip.h"

namespace Engine {

/// Plays the clips of a set on the objects below its own, one at a time. Whatever a clip doesn't move is free for
/// others; how everything rests is learnt when the player is created.
///   Listen(player->Completed, &Chest::OnOpened);
///   player->Play("Open");
class ClipPlayer : public Animated {
 public:
  struct Options {
    bool loop = false;
    float speed = 1;
  };
  /// From its beginning, in place of what is played. Gives how long it will take. One that doesn't exist is logged
  /// and complete in the next frame, so that nobody waits for ever.
  float Play(std::string_view clip, Options options);
  float Play(std::string_view clip) { return Play(clip, {}); }
  /// Nothing is played any more; everything stays where it is.
  void Clear();
  /// Nothing is played, and everything rests.
  void Rest();
  /// Shows a moment of a clip and stays there.
  void ShowFirst(std::string_view clip) { Show(clip, 0); }
  void ShowLast(std::string_view clip) { Show(clip, 1); }
  /// To this moment of the clip that is played, without its events.
  void GoTo(float seconds);
  void SetSpeed(float to) { speed = to; }
  /// Keeps everything as it is until it is unfrozen.
  void SetFrozen(bool to) { frozen = to; }

  /// Empty for the pictures that it was built with.
  void SetSkin(std::string_view name);
  void SetClips(const ClipSet* to);
  bool Has(std::string_view clip) const { return clips && clips->clips.Contains(clip); }
  /// Before any speed.
  float Length(std::string_view clip) const;

  /// Not complete yet, frozen or not.
  bool IsPlaying() const { return playing; }
  /// The clip that was played last; empty after `Clear`.
  const std::string& Current() const { return current; }
  float Elapsed() const { return time; }

  /// Its name; after every pass of one that loops. A listener may play the next.
  Event<std::string> Completed{"ClipPlayer.Completed"};
  Event<ClipEvent> Happened{"ClipPlayer.Happened"};

  void Advance(float seconds) override;

 protected:
  void OnCreate() override;
  void OnEnable() override;

 private:
  /// An object as it rests.
  struct Part {
    Ref<Object> object;
    Vec2 position, scale;
    float rotation = 0, alpha = 1;
    bool active = true;
    SpriteRef sprite = nullptr, worn = nullptr;  // as built, and in the skin
  };

  void Learn();
  const Clip* Choose(std::string_view name);
  void Show(std::string_view name, float share);
  /// Everything that the clip moves, to where it has it now; or back to rest.
  void Pose(bool rest = false);
  void Pose(const Part& part, const std::vector<ClipKey>& keys, bool rest) const;
  /// False when a listener began something else.
  bool TellEvents(float until);

  const ClipSet* clips = nullptr;
  std::string skin, playOnEnable;
  bool loops = false;

  OrderedMap<std::string, Part> parts;
  std::string current;
  const Clip* clip = nullptr;
  float time = 0, speed = 1;
  float told = -1;  // up to here everybody heard what happened
  bool looping = false, playing = false, frozen = false;
  std::uint64_t startFrame = 0;
  int plays = 0;
  BOOST_DESCRIBE_CLASS(ClipPlayer, (), (), (), (clips, skin, playOnEnable, loops))
};

}  // namespace Engine
