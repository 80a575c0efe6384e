#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>

#include "app/i_manager.h"
#include "engine/core/component.h"
#include "engine/data/ordered_map.h"

namespace Game {

/// Goes with the progress, from device to device.
struct CloudSaveHistory {
  /// How often each device has added something. A progress with all steps of another one goes on from there, or the
  /// player has decided between them.
  static inline Engine::OrderedMap<std::string, int> Steps;
  BOOST_DESCRIBE_CLASS(CloudSaveHistory, (), (Steps), (), ())
};

struct CloudSaveData {
  /// Tells apart the entry that this device has saved or taken over from what others wrote since.
  static inline std::string KnownEntry;
  /// What the player owned in the known one.
  static inline std::string KnownProgress;
  /// The progress that another device's has replaced, until the game has started with that one.
  static inline std::string Replaced;
  /// Starts since then that led to no menu and no level.
  static inline int FailedStarts = 0;
  BOOST_DESCRIBE_CLASS(CloudSaveData, (), (KnownEntry, KnownProgress, Replaced, FailedStarts), (), ())
};

/// Brings the player's progress to their other devices: written whenever they leave, taken over when they come to a
/// device where nothing was played since. Where there is progress on both, or less than here, the player says which
/// one is theirs; until then nothing is overwritten.
class CloudSaveKeeper : public Engine::Component, public IPreMenuReadinessProvider {
 public:
  /// Before the game's scene is there: when it has failed twice to start with another device's progress, this
  /// device's own is back, and the player will be asked.
  static void TakeBackUnstarted();
  Engine::Task<> WaitForReadinessAsync() override;
  /// The player may take their time.
  float ReadinessTimeoutSeconds() const override { return 24 * 3600; }
  BOOST_DESCRIBE_CLASS(CloudSaveKeeper, (), (), (), ())

 protected:
  void OnCreate() override;

 private:
  struct Entry {
    std::string value, device;
    bool isOurs = true;
  };

  static Engine::Task<bool> SignIn();
  /// Nothing while the account can't be read. `progress` is this device's.
  static Engine::Task<std::optional<Entry>> Load(std::string progress);
  static Engine::Task<> Save();
  /// The player comes back to an open game, which was as `left`: it starts anew when another device has gone on.
  static Engine::Task<> Follow(std::string left);
  /// Without a question: nothing was played here since `progress` was saved, and the other one goes on from there.
  static bool MayReplace(const std::string& other, const std::string& progress);
  static void TakeOver(const std::string& value);
  static void Remember(const std::string& value);
  /// Nothing when the player didn't say.
  static Engine::Task<std::optional<bool>> WantsOther(Entry other);

  /// Before the game gave anything by itself.
  std::string progressAtStart;
};

}  // namespace Game
