#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>
#include <vector>

#include "engine/data/in_range.h"
#include "engine/data/named_enum.h"
#include "engine/data/ordered_map.h"
#include "engine/data/record.h"

namespace Game {

NAMED_ENUM(JourneyItemStatus, Locked = 0, Unlocked = 1, Selected = 2)

/// A place, and the story level that leads there.
struct JourneyItemInfoData {
  std::string id;
  int unlockLevel = 0;
  BOOST_DESCRIBE_CLASS(JourneyItemInfoData, (), (id, unlockLevel), (), ())
};
JSON_NAMES(JourneyItemInfoData, "id", "uL")

/// The content that shows a place. The names are keys of the catalogue.
struct JourneyItemVisualData {
  std::string id, bgId, bgSpriteName, thumbnailSpriteName;
  BOOST_DESCRIBE_CLASS(JourneyItemVisualData, (), (id, bgId, bgSpriteName, thumbnailSpriteName), (), ())
};

/// The journey that ships with the game: assets/data/journey/defaults.json.
struct JourneyDefaultsSO {
  std::vector<JourneyItemInfoData> items;
  std::string leagueItemId;
  /// Those first ones are never fetched.
  int localItemCount = 5;
  /// So many behind the present one are fetched ahead.
  int upcomingPreloadCount = 2;
  Engine::OrderedMap<std::string, JourneyItemVisualData> itemVisualDataDict;
  BOOST_DESCRIBE_CLASS(JourneyDefaultsSO, (),
                       (items, leagueItemId, localItemCount, upcomingPreloadCount, itemVisualDataDict), (), ())
};

struct JourneyRemoteConfig {
  static inline bool JourneyAvailable = false;
  /// Other places, or other levels that lead there.
  static inline std::string JourneyItemsJson;
  /// Seconds: before the first menu, and before the list of places opens.
  static inline float PreMenuReadinessTimeoutSeconds = 2;
  IN_RANGE(PreMenuReadinessTimeoutSeconds, 0, 30)
  /// Seconds that a player waits for the place that was tapped; 0: as long as it takes.
  static inline float SelectLoadTimeoutSeconds = 5;
  IN_RANGE(SelectLoadTimeoutSeconds, 0, 60)
  /// Seconds that the first menu waits for a download, and for pictures that are here.
  static inline float JourneyDownloadWaitSeconds = 3, SelectedLoadTimeoutSeconds = 3;
  IN_RANGE(JourneyDownloadWaitSeconds, 0, 30)
  IN_RANGE(SelectedLoadTimeoutSeconds, 0.1, 30)
  static inline float JourneyDownloadRetryIntervalSeconds = 5;
  IN_RANGE(JourneyDownloadRetryIntervalSeconds, 0.1, 3600)
  static inline int JourneyDownloadRetryMaxAttempts = 10;
  IN_RANGE(JourneyDownloadRetryMaxAttempts, 1, 1000)

  BOOST_DESCRIBE_CLASS(JourneyRemoteConfig, (),
                       (JourneyAvailable, JourneyItemsJson, PreMenuReadinessTimeoutSeconds,
                        SelectLoadTimeoutSeconds, JourneyDownloadWaitSeconds, JourneyDownloadRetryIntervalSeconds,
                        JourneyDownloadRetryMaxAttempts, SelectedLoadTimeoutSeconds),
                       (), ())
};

/// What the player has reached and chosen.
struct JourneySaveData {
  static constexpr std::size_t MaxRecentSelectedCount = 4;

  static inline Engine::OrderedMap<std::string, JourneyItemStatus> itemStatusDict;
  static inline std::string _currentSelectedItemId;
  /// Fetched to this device: place and key of its picture.
  static inline Engine::OrderedMap<std::string, std::string> cachedItemBgMap;
  /// The newest first.
  static inline std::vector<std::string> recentSelectedItemIds;
  /// Of the place that the story is at; below 0 when it is over.
  static inline int currentItemIndex = -1;
  /// Reached, and not yet shown to the player.
  static inline std::string _currentlyAnimatableUnlockedItemId;
  /// What the league took the place of.
  static inline std::string _preLeagueSelectedItemId;

  static JourneyItemStatus GetItemStatus(const std::string& id) { return itemStatusDict.Get(id); }
  static void AddRecentSelectedItemId(const std::string& id);
  /// And saves it, if that is something new.
  template <class T>
  static void Set(T& field, const std::type_identity_t<T>& to) {
    if (field == to) return;
    field = to;
    SaveField(&field);
  }

  BOOST_DESCRIBE_CLASS(JourneySaveData, (),
                       (itemStatusDict, _currentSelectedItemId, cachedItemBgMap, recentSelectedItemIds,
                        currentItemIndex, _currentlyAnimatableUnlockedItemId, _preLeagueSelectedItemId),
                       (), ())

 private:
  static void SaveField(const void* field);
};

}  // namespace Game
