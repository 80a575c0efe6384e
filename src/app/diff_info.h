#pragma once

#include <boost/describe/class.hpp>
#include <cstdint>
#include <optional>
#include <string>

#include "app/game_types.h"

namespace Game {

/// Why an amount changes; every grant and every spend carries one:
/// `DiffInfo{DiffReason::level_end, DiffReasonAction::level_end_next}`.
struct DiffInfo {
  DiffReason diffReason{};
  DiffReasonAction diffReasonAction{};
  std::string reasonId;  // empty: none
  std::optional<std::int64_t> reasonStep;

  bool operator==(const DiffInfo&) const = default;
  BOOST_DESCRIBE_CLASS(DiffInfo, (), (diffReason, diffReasonAction, reasonId, reasonStep), (), ())
};

}  // namespace Game
