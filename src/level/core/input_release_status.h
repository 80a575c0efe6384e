#pragma once

namespace Game {

/// What a dropped character met.
enum class InputReleaseStatus { Empty, Correct, Wrong };

}  // namespace Game
