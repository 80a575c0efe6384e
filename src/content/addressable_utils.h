#pragma once

#include <cstdint>
#include <string>
#include <string_view>

/// Texts about content.
namespace Game::AddressableUtils {

inline bool ValidateAssetKey(std::string_view key) { return !key.empty(); }
/// "512 B", "1.5 KB"
std::string FormatBytes(std::int64_t bytes);
inline std::string FormatMemorySize(std::int64_t bytes) { return FormatBytes(bytes); }
/// "levels/s1-002.json" gives "s1-002". What lies in no folder is a name already, and stays as it is.
std::string ExtractAssetName(std::string_view path);
/// "Lamp_Instance_7"; without an id (below 0) a number is drawn.
std::string GenerateInstanceName(std::string_view name, int id = -1);

}  // namespace Game::AddressableUtils
