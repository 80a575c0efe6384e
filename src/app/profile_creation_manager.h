#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>

#include "app/i_manager.h"
#include "engine/core/component.h"
#include "engine/data/ordered_map.h"

namespace Game {

enum class NonConsumableItemType;

struct ProfileCreationRemoteConfigs {
  static inline bool AutoProfileCreatePopupAvailable = false;
  /// Behind this level the profile popup opens by itself, once. Below 1: never.
  static inline int ProfileCreationAutoPopLevel = 8;
  static inline std::string ProfileCreationUnlockConditionsJson = R"({"or":[{"and":[{"type":"0","count":5}]}]})";
  BOOST_DESCRIBE_CLASS(ProfileCreationRemoteConfigs, (),
                       (AutoProfileCreatePopupAvailable, ProfileCreationAutoPopLevel,
                        ProfileCreationUnlockConditionsJson),
                       (), ())
};

/// Whether the player has a portrait or frame, and has looked at it.
struct UnlockStatus {
  bool unlocked = false, notified = false;

  bool IsNew() const { return unlocked && !notified; }
  bool operator==(const UnlockStatus&) const = default;
  BOOST_DESCRIBE_CLASS(UnlockStatus, (), (unlocked, notified), (), ())
};

struct ProfileCreationSaveData {
  using StatusDict = Engine::OrderedMap<int, UnlockStatus>;

  static inline bool IsProfileCreationActivated = false;
  static inline bool Unlocked = false;
  static inline bool IsEverOpened = false;
  static inline StatusDict AvatarUnlockStatusDict, FrameUnlockStatusDict;
  BOOST_DESCRIBE_CLASS(ProfileCreationSaveData, (),
                       (IsProfileCreationActivated, Unlocked, IsEverOpened, AvatarUnlockStatusDict,
                        FrameUnlockStatusDict),
                       (), ())
};

/// Keeps how the player appears to others, and which portraits and frames they have.
class ProfileCreationManager : public Engine::Component, public IManager, public IUnlockable, public IRewardGiver {
 public:
  Engine::Event<int> OnAvatarUnlocked, OnFrameUnlocked;
  /// The player has looked at a new one.
  Engine::Event<int> OnAvatarUnlockNotified, OnFrameUnlockNotified;

  /// A name in which nothing can be seen keeps the one that is there.
  void SaveProfile(int avatarId, int frameId, std::string_view name);

  /// It is new then, also when the player had it before.
  void UnlockAvatar(int id, DiffInfo why);
  void UnlockFrame(int id, DiffInfo why);
  void SetAvatarUnlockNotified(int id);
  void SetFrameUnlockNotified(int id);
  static bool AnyAvatarUnlockedButNotNotified();
  static bool AnyFrameUnlockedButNotNotified();

  void OnRemoteConfigLoaded() override;
  void Initialize() override;
  std::optional<bool> TryGive(const RewardData& reward, const DiffInfo& why) override;

  bool Locked() const override { return !ProfileCreationSaveData::Unlocked; }
  bool Available() const override { return ProfileCreationRemoteConfigs::AutoProfileCreatePopupAvailable; }
  UnlockConditionsToBeOrd UnlockConditions() const override;
  void Unlock() override { SetUnlocked(true); }
  void Lock() override { SetUnlocked(false); }

 protected:
  void OnCreate() override;

 private:
  void SetUnlocked(bool to);
  void OnRemoteConfigFetched();
  void OnRemoved(const RewardData& reward);
  /// Whoever wears it gets the first one in its place.
  void TakeAway(NonConsumableItemType type, int id);
  void RemoveBrightDataProfileItems();

  bool initialized = false, shouldRemoveBrightDataProfileItems = false;
  BOOST_DESCRIBE_CLASS(ProfileCreationManager, (), (), (), ())
};

}  // namespace Game
