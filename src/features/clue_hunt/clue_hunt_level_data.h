#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/ordered_map.h"

namespace Game {

struct CharacterDataSO;

struct AvatarTagInfo {
  /// A person's number.
  std::string avatarId;
  std::vector<std::string> tags;
  BOOST_DESCRIBE_CLASS(AvatarTagInfo, (), (avatarId, tags), (), ())
};

/// What can be said of everybody.
struct ClueHuntAvatarDatabase {
  std::vector<AvatarTagInfo> avatars;
  const AvatarTagInfo* FindAvatarById(std::string_view id) const;
  BOOST_DESCRIBE_CLASS(ClueHuntAvatarDatabase, (), (avatars), (), ())
};

/// Only keeps the tags in order for whoever writes them.
struct TagCategory {
  std::string categoryName;
  std::vector<std::string> tags;
  BOOST_DESCRIBE_CLASS(TagCategory, (), (categoryName, tags), (), ())
};

struct ClueHuntTagDefinitions {
  std::vector<TagCategory> categories;
  /// The tag that each clue asks for.
  Engine::OrderedMap<int, std::string> ClueMappings;
  BOOST_DESCRIBE_CLASS(ClueHuntTagDefinitions, (), (categories, ClueMappings), (), ())
};

/// Who answers a clue with yes.
struct ClueHuntAnswers {
  const ClueHuntTagDefinitions& tags;
  const ClueHuntAvatarDatabase& people;
  bool IsYes(std::string_view avatarId, int clue) const;
};

struct ClueHuntLevelInfo {
  std::string id;
  /// Tickets for each clue.
  int clueUnlockItemAmount = 1;
  std::vector<std::string> avatarIds;
  int avatarColumns = 4;
  std::string targetAvatarId;
  /// In the order in which they are shown.
  std::vector<int> clueIds;
  BOOST_DESCRIBE_CLASS(ClueHuntLevelInfo, (),
                       (id, clueUnlockItemAmount, avatarIds, avatarColumns, targetAvatarId, clueIds), (), ())
};

/// One stage, as its file has it.
struct ClueHuntLevelData {
  ClueHuntLevelInfo levelInfo;
  /// Everybody in the picture, in their order.
  Engine::OrderedMap<int, const CharacterDataSO*> characterDataDict;
  BOOST_DESCRIBE_CLASS(ClueHuntLevelData, (), (levelInfo, characterDataDict), (), ())
};

/// A stage in play.
struct ClueHuntStageData {
  /// True: ruled out.
  Engine::OrderedMap<int, bool> characterIdsStatus;
  /// True: opened.
  Engine::OrderedMap<int, bool> clueIdsStatus;
  std::vector<int> selectedClueOrders;
  std::string targetAvatarId;

  static ClueHuntStageData Begin(const ClueHuntLevelData& level);
  /// Whether it was begun in this level, as that is now.
  bool IsOf(const ClueHuntLevelData& level) const;

  bool IsClosed(int clue) const;
  int ClosedClueCount() const;
  /// Whoever answers it otherwise than the one who is searched for is ruled out.
  void Open(int clue, const ClueHuntAnswers& answers);
  /// At most one is left.
  bool IsSolved() const;

  BOOST_DESCRIBE_CLASS(ClueHuntStageData, (),
                       (characterIdsStatus, clueIdsStatus, selectedClueOrders, targetAvatarId), (), ())
};

/// "8,24,10"
std::string JoinClues(const std::vector<int>& clues);

}  // namespace Game
