/*
 * Passes each message of the game to the engine's log under the one channel "app", with the tag
 * joined to the end of the text.
 */
#include "app/app_log.h"

#include <string>

#include "engine/core/log.h"

namespace Game {
namespace {

using Engine::LogLevel;

void Write(LogLevel level, std::string_view message, std::string_view tag) {
  // The message "Loading -> Menu" with the tag "AppState" becomes "Loading -> Menu | AppState".
  // The views are turned into strings because + joins those.
  Engine::Log::Write(level, "app", std::string(message) + " | " + std::string(tag));
}

}  // namespace

void AppLog::Debug(std::string_view message, std::string_view tag) { Write(LogLevel::Debug, message, tag); }
void AppLog::Info(std::string_view message, std::string_view tag) { Write(LogLevel::Info, message, tag); }
void AppLog::Warning(std::string_view message, std::string_view tag) { Write(LogLevel::Warning, message, tag); }
void AppLog::Error(std::string_view message, std::string_view tag) { Write(LogLevel::Error, message, tag); }
void AppLog::Exception(const std::exception& exception, std::string_view tag) {
  Write(LogLevel::Exception, exception.what(), tag);
}

}  // namespace Game
