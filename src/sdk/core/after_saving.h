#pragma once

#include <functional>

namespace SDK {

/// For who tells others what has happened: they hear nothing that a kill or a failure can still take back. Runs
/// `tell` at once, but inside `SaveManager::SaveTogether` only after its write, and not at all when that throws.
void AfterSaving(std::function<void()> tell);

}  // namespace SDK
