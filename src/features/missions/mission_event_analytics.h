#pragma once

namespace Game {

/// Tells how all missions of the period stand.
void SendMissionEvent(int currentStep);

}  // namespace Game
