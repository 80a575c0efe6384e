#pragma once

#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/data/record.h"

namespace SDK {

/// Keeps the static members of all saved classes (`SAVED_CLASS` in their .cpp), each under its own name. A member
/// that was never saved keeps the value that its class gives it.
///
///   PlayerSaveData::health = 4;
///   SaveManager::SaveField(&PlayerSaveData::health);        // written when the call returns
///   SaveManager::SaveClass<PlayerSaveData>();               // all of it
///   SaveManager::MarkChanged<PlayerSaveData>();             // all of it, once, at the end of the frame
///
/// What belongs together is written together, so that no kill can come between:
///
///   SaveManager::SaveTogether([&] {
///     Grant(offer.rewards);                                 // whatever this saves or marks …
///     OfferSaveData::claimed = true;
///     SaveManager::SaveField(&OfferSaveData::claimed);      // … is written with this, or not at all
///   });
class SaveManager {
 public:
  /// Puts what was saved into the classes; what isn't there gets its first value again. The SDK object does so
  /// when it is made.
  static void Load();

  template <class T>
  static void SaveClass() {
    SaveClass(Engine::RecordOf<T>());
  }
  static void SaveClass(const Engine::RecordType& type);
  template <class T>
  static void SaveField(std::initializer_list<std::string_view> names) {
    SaveField(Engine::RecordOf<T>(), names);
  }
  static void SaveField(const Engine::RecordType& type, const std::vector<std::string_view>& names);
  static void SaveField(const void* member);
  template <class T>
  static void MarkChanged() {
    MarkChanged(Engine::RecordOf<T>());
  }
  static void MarkChanged(const Engine::RecordType& type);
  static void SaveAllClasses();
  /// Waits until the device has it all, some milliseconds: then even a power cut takes nothing back. What was only
  /// marked isn't written yet.
  static void Flush();
  /// False while the device takes nothing: the disk is full, or the data folder is write-protected.
  static bool IsKept();
  /// The saved data was damaged when it was loaded, and perhaps not all of it could be read.
  static bool HasLost();

  /// Everything that is saved or marked while `changes` runs goes into one write. Calls inside such a call join it.
  /// When `changes` throws, nothing of it is written, and what it was to write is as it was before.
  static void SaveTogether(const std::function<void()>& changes);

  /// What would go to the player's other devices, as one text; and such a text in the place of what is here.
  /// False for a broken text, which changes nothing.
  static std::string Export();
  static bool Restore(std::string_view text);
  /// All classes have their first values again, also in the file.
  static void Reset();

  /// Just before everything is saved because the application pauses or loses the focus.
  static inline Engine::Event<> OnBeforePauseSave, OnBeforeFocusSave;
  static inline Engine::Event<> OnRestoreFinished;
};

/// First values of saved members that have to be looked up, such as what an older version kept elsewhere. It stands
/// at namespace scope beside SAVED_CLASS and runs before what was saved is read:
///   const FirstValues counts([] { AdManagerSave::BannerCount = Preferences::GetInt("BannerCount"); });
/// What only has another name now comes from an older version on another device, too.
struct FirstValues {
  enum class From { ThisDevice, AnyDevice };
  explicit FirstValues(void (*set)(), From from = From::ThisDevice);
};

}  // namespace SDK
