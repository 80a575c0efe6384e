/*
 * Passes the SDK's messages to the engine's log, marked "sdk", once one shared filter has compared
 * their level with SDKLog::LogLevel.
 */
#include "sdk/core/sdk_log.h"

#include "engine/core/log.h"

namespace SDK {
namespace {

void Write(LogLevel level, Engine::LogLevel as, std::string_view message, std::string_view tag) {
  // A larger number is more talkative: with Info (4), Debug (8) is dropped and Warning (2) passes;
  // with None (0) even Error (1) is dropped.
  if (level > SDKLog::LogLevel) return;
  if (tag.empty())
    Engine::Log::Write(as, "sdk", message);
  else
    Engine::Log::Write(as, "sdk", Engine::Format("{0} ({1})", message, tag));
}

}  // namespace

void SDKLog::Debug(std::string_view message, std::string_view tag) {
  Write(LogLevel::Debug, Engine::LogLevel::Debug, message, tag);
}
void SDKLog::Info(std::string_view message, std::string_view tag) {
  Write(LogLevel::Info, Engine::LogLevel::Info, message, tag);
}
void SDKLog::Warning(std::string_view message, std::string_view tag) {
  Write(LogLevel::Warning, Engine::LogLevel::Warning, message, tag);
}
void SDKLog::Error(std::string_view message, std::string_view tag) {
  Write(LogLevel::Error, Engine::LogLevel::Error, message, tag);
}

}  // namespace SDK
