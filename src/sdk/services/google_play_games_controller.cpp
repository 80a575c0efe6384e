/*
 * Signs the player in from the configured folder, whose "player" file holds the account's id.
 * AuthenticateSilently stores the id together with the folder it came from, and PlayerId gives it
 * out only while Folder() still returns that folder. A changed or vanished folder thus signs the
 * player out without any call.
 */
#include "sdk/services/google_play_games_controller.h"

#include <filesystem>

#include "engine/core/log.h"
#include "engine/storage/files.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/utils.h"

namespace SDK {
namespace {

/// The account's id lies in its folder, made by the first device that comes.
std::string ReadPlayerId(const std::string& folder) {
  const std::string file = folder + "player";
  const auto known = Engine::Files::ReadOutside(file);
  if (known && !known->empty()) return known->substr(0, known->find('\n'));
  std::error_code error;
  if (!known && std::filesystem::exists(file, error)) return {};  // another id would make it another account
  const std::string id = Utils::GenerateUUID();
  // An id that couldn't be written is not used, since the next sign-in would make a different one.
  return Engine::Files::WriteOutside(file, id) ? id : std::string();
}

std::string signedIn, signedInAt;

}  // namespace

std::string GooglePlayGamesController::Folder() {
  const std::string folder = ServiceSettings::Get("GameServiceFolder");
  std::error_code error;
  return std::filesystem::path(folder).is_absolute() && std::filesystem::is_directory(folder, error)
             ? folder + "/"
             : std::string();
}

const std::string& GooglePlayGamesController::PlayerId() {
  static const std::string nobody;
  // Before the first sign-in both sides may be empty and equal, but then signedIn is empty too.
  return signedInAt == Folder() ? signedIn : nobody;
}

void GooglePlayGamesController::AuthenticateSilently(const Done& done) {
  signedInAt = Folder();
  signedIn = signedInAt.empty() ? std::string() : ReadPlayerId(signedInAt);
  const bool success = !signedIn.empty();
  OnAuthenticationCompleted(success ? SignInStatus::Success : SignInStatus::InternalError);
  if (success)
    SDKLog::Info("Google Play Games authentication successful.");
  else
    SDKLog::Error("Google Play Games authentication failed. Status: InternalError");
  if (done) done(success);
}

}  // namespace SDK
