/*
 * Plays clips by posing the parts of a figure relative to the rest state that Learn stored. Play
 * and Show go through Choose, which puts the old clip's parts back first; Advance then moves the
 * time, tells events and poses. `plays` goes up whenever a clip is chosen or cleared, which is how
 * Advance notices that a listener did so, and stops.
 */
#include "engine/motion/clip_player.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/object.h"
#include "engine/core/time.h"
#include "engine/data/data_asset.h"
#include "engine/data/register.h"
#include "engine/motion/appearance.h"

namespace Engine {

COMPONENT(ClipPlayer)

void ClipPlayer::OnCreate() {
  // Who plays before that has moved things already.
  if (parts.empty()) Learn();
}

void ClipPlayer::OnEnable() {
  Animated::OnEnable();
  if (!playOnEnable.empty()) Play(playOnEnable, {.loop = loops});
}

// What it plays

const Clip* ClipPlayer::Choose(std::string_view name) {
  // Must come before anything is posed, else a moved place would be learnt as rest.
  if (parts.empty()) Learn();
  // The new clip may have no tracks for what the old one moved.
  if (clip) Pose(true);
  current = name;
  clip = clips ? clips->clips.Find(name) : nullptr;
  if (!clip) Log::Write(LogLevel::Error, "clips", Self().Name() + " has no clip \"" + current + '"');
  time = 0;
  // Only events later than `told` are sent, so -1 lets one at 0 through.
  told = -1;
  ++plays;
  return clip;
}

float ClipPlayer::Play(std::string_view name, Options options) {
  const Clip* const chosen = Choose(name);
  looping = options.loop && chosen;
  speed = options.speed;
  // Also without a clip: that counts as length 0, so a later Advance still sends Completed.
  playing = true;
  frozen = false;
  // Advance skips this frame, so the first pose stands for one frame.
  startFrame = Time::Frame();
  Pose();
  return chosen && speed > 0 ? chosen->Length() / speed : 0;
}

// A share of 0.5 in a clip of 2 seconds stands still at 1. No events are told.
void ClipPlayer::Show(std::string_view name, float share) {
  const Clip* const chosen = Choose(name);
  playing = false;
  time = chosen ? chosen->Length() * share : 0;
  Pose();
}

// Leaves the parts as they stand; Rest puts them back first.
void ClipPlayer::Clear() {
  clip = nullptr;
  current.clear();
  playing = false;
  ++plays;
}

void ClipPlayer::Rest() {
  if (clip) Pose(true);
  Clear();
}

void ClipPlayer::GoTo(float seconds) {
  if (!clip) return;
  // With `told` set too, events up to this moment are passed over.
  time = told = std::clamp(seconds, 0.f, clip->Length());
  Pose();
}

float ClipPlayer::Length(std::string_view name) const {
  const Clip* const found = clips ? clips->clips.Find(name) : nullptr;
  return found ? found->Length() : 0;
}

void ClipPlayer::Advance(float seconds) {
  if (!playing || frozen || startFrame == Time::Frame()) return;
  const int play = plays;
  const float length = clip ? clip->Length() : 0;
  time += seconds * speed;
  // One round for each end reached. With length 1, time 0.9 and a step of 0.3, events up to 1 are
  // told, Completed is sent, and the next round goes on from 0.2.
  while (true) {
    if (!TellEvents(std::min(time, length))) return;
    if (time < length) return Pose();
    // A clip of length 0 can't loop: its time would never fall below the length and this would not
    // end.
    playing = looping && length > 0;
    if (!playing) time = length;
    Pose();
    // A copy, since a listener may play something else and so change `current`.
    const std::string completed = current;
    Completed(completed);
    if (play != plays || !playing) return;
    time -= length;
    told = -1;
  }
}

bool ClipPlayer::TellEvents(float until) {
  if (!clip) return true;
  const int play = plays;
  // Moved on before a listener is called, so a GoTo from there isn't overwritten. The start is
  // left out and the end included, so an event exactly at `until` is told once.
  const float after = std::exchange(told, until);
  for (const ClipEvent& event : clip->events) {
    if (event.time <= after || event.time > until) continue;
    Happened(event);
    if (play != plays) return false;
  }
  return true;
}

// How it looks

void ClipPlayer::Learn() {
  parts = {};
  if (!clips) return;
  const auto learn = [&](const std::string& name) {
    if (parts.Contains(name)) return;
    Object* const object = name.empty() ? &Self() : Self().Find(name);
    // The entry is made even when the object is missing, so the warning comes once per name; Pose
    // and SetSkin pass over it.
    Part& part = parts[name];
    if (!object) return Log::Write(LogLevel::Warning, "clips", Self().Name() + " has no \"" + name + "\" to move");
    const float* const alpha = FindAlpha(*object);
    part = {*object,
            object->AnchoredPosition(),
            object->LocalScale(),
            object->Rotation(),
            alpha ? *alpha : 1,
            object->IsActive(),
            GetPicture(*object),
            GetPicture(*object)};
  };
  for (const auto& [name, set] : clips->clips)
    for (const auto& [object, keys] : set.tracks) learn(object);
  for (const auto& [name, pictures] : clips->skins)
    for (const auto& [object, picture] : pictures) learn(object);
  // The pictures just learnt are the objects' own; the skin goes on top.
  SetSkin(skin);
}

void ClipPlayer::SetClips(const ClipSet* to) {
  if (clips == to) return;
  // Before the change, since `clip` belongs to the old set and Learn must find the objects at
  // rest.
  Rest();
  clips = to;
  if (clips && !clips->skins.Contains(skin)) skin.clear();  // it belonged to the clips before
  Learn();
}

void ClipPlayer::SetSkin(std::string_view name) {
  skin = name;
  const auto* const pictures = clips ? clips->skins.Find(skin) : nullptr;
  if (clips && !pictures && !skin.empty())
    Log::Write(LogLevel::Error, "clips", Self().Name() + " has no skin \"" + skin + '"');
  for (auto& [object, part] : parts) {
    if (!part.object) continue;
    const SpriteRef* const other = pictures ? pictures->Find(object) : nullptr;
    const SpriteRef worn = other ? *other : part.sprite;
    // Set only when it differs, so the same skin again doesn't wipe out a picture the clip shows.
    if (worn != std::exchange(part.worn, worn)) SetPicture(*part.object, worn);
  }
}

void ClipPlayer::Pose(bool rest) {
  if (!clip) return;
  for (const auto& [name, keys] : clip->tracks)
    if (const Part* part = parts.Find(name); part && part->object) Pose(*part, keys, rest);
}

namespace {

/// The value at a moment, between the keys that say one.
template <class T>
std::optional<T> At(const std::vector<ClipKey>& keys, std::optional<T> ClipKey::*value, float time) {
  const ClipKey* before = nullptr;
  for (const ClipKey& key : keys) {
    // Keys without this value are skipped: positions at 0 and 2 blend straight past a key at 1
    // that only has alpha.
    if (!(key.*value)) continue;
    if (key.time > time) {
      if (!before) return key.*value;
      if constexpr (std::is_same_v<T, bool>) break;
      // `before` is at or before `time` and this key after it, so the divisor is above 0. Keys at
      // 1 and 3 give 0.5 at time 2. The later key's ease shapes it.
      const float share = (time - before->time) / (key.time - before->time);
      return static_cast<T>(Lerp(*(before->*value), *(key.*value), Eased(key.ease, share)));
    }
    before = &key;
  }
  return before ? before->*value : std::nullopt;
}

}  // namespace

// Position and rotation are added to rest, scale and alpha multiplied: a rest alpha of 0.8 and a
// key of 0.5 give 0.4. At answers at any time if one key has the value, so `rest` restores just
// what the track touches.
void ClipPlayer::Pose(const Part& part, const std::vector<ClipKey>& keys, bool rest) const {
  Object& object = *part.object;
  if (const auto moved = At(keys, &ClipKey::position, time))
    object.SetAnchoredPosition(rest ? part.position : part.position + *moved);
  if (const auto scaled = At(keys, &ClipKey::scale, time))
    object.SetLocalScale({rest ? part.scale : part.scale * *scaled, object.LocalScale().z});
  if (const auto turned = At(keys, &ClipKey::rotation, time))
    object.SetRotation(rest ? part.rotation : part.rotation + *turned);
  if (const auto faded = At(keys, &ClipKey::alpha, time))
    if (float* const alpha = FindAlpha(object)) *alpha = rest ? part.alpha : part.alpha * *faded;

  // The last listed key reached by now wins; before that, the first one with a picture.
  SpriteRef picture = nullptr;
  for (const ClipKey& key : keys)
    if (key.sprite && (!picture || key.time <= time)) picture = key.sprite;
  if (picture) SetPicture(object, rest ? part.worn : picture);
  if (const auto active = At(keys, &ClipKey::active, time)) object.SetActive(rest ? part.active : *active);
}

}  // namespace Engine
