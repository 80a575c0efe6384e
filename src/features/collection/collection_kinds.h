#pragma once

#include <functional>
#include <optional>

#include "app/collection_source.h"
#include "engine/core/owner.h"

namespace Game {

/// How a kind of achievement is counted, by what, and who gives its pictures. The table stands in
/// collection_kinds.cpp, with one line for each kind that there is.
struct CollectionKind {
  /// `OneARound`: each round of the game has the next picture.
  enum class Counted { Times, ByRank, ByName, OneARound };
  enum class Earned { Always, WithItsFeature };
  enum class Given { ByAlbum, ByItsFeature };
  /// Called with the rank, or with anything where there are no ranks.
  using Finished = std::function<void(int)>;

  CollectionElementUnlockType type = CollectionElementUnlockType::None;
  Counted counted = Counted::Times;
  /// `WithItsFeature`: shown only while an `ICollectionSource` says that it earns it.
  Earned earned = Earned::WithItsFeature;
  Given given = Given::ByAlbum;
  /// Without one it is counted by `CollectionElementFinished`.
  std::function<void(Engine::Owner&, Finished)> listen = {};

  /// None for what the game doesn't know.
  static const CollectionKind* Of(CollectionElementUnlockType type);
};

}  // namespace Game
