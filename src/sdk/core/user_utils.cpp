/*
 * Keeps the player's ids in UserUtilsSave and reads language and country from the environment. A
 * constant id, once made, goes before the temporary one, and making it also saves the class.
 */
#include "sdk/core/user_utils.h"

#include <cstdlib>

#include "engine/data/register.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/user_utils_save.h"
#include "sdk/core/utils.h"

namespace SDK {
namespace {

/// "de_AT.UTF-8"; "C" and its kin say nothing.
std::string LocaleName() {
  // In the order in which POSIX ranks them for messages: the first usable one wins.
  for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(name);
    // The underscore must be the third character, because the callers cut out characters 0 to 1
    // and 3 to 4: "de_AT.UTF-8" gives "de" and "AT". "C.UTF-8" or "fil_PH" is passed over.
    if (value && std::string_view(value).find('_') == 2) return value;
  }
  return "en_US";
}

}  // namespace

SAVED_CLASS(UserUtilsSave)

const std::string& UserUtils::UserId() {
  return UserUtilsSave::ConstantUserId.empty() ? UserUtilsSave::TempUserId : UserUtilsSave::ConstantUserId;
}
const std::string& UserUtils::ConstantUserId() { return UserUtilsSave::ConstantUserId; }

void UserUtils::CreateUserId() {
  if (!ConstantUserId().empty()) return;
  const bool hadTemporary = !UserUtilsSave::TempUserId.empty();
  UserUtilsSave::ConstantUserId = Utils::GenerateUUID();
  UserUtilsSave::IsCheckedUserId = true;
  if (UserUtilsSave::CountryCode.empty()) UserUtilsSave::CountryCode = GetLocaleCountry();
  // Saved before the event is raised, so that listeners find the new id already written.
  SaveManager::SaveClass<UserUtilsSave>();
  if (hadTemporary) OnUserIdChangedTempToConstant();
}

void UserUtils::ResetUserIdAndPassword() {
  // Without this CreateUserId would return at once. With the temporary id cleared as well, the
  // change event isn't raised; the country stays if it was set.
  UserUtilsSave::ConstantUserId.clear();
  UserUtilsSave::TempUserId.clear();
  CreateUserId();
}

// True for a constant id that was loaded without the mark that CreateUserId sets.
bool UserUtils::IsOldUserUsingTempUserId() { return !UserUtilsSave::IsCheckedUserId && !ConstantUserId().empty(); }

void UserUtils::GetAdvertisingId(const std::function<void(const std::string&, bool)>& callback) {
  callback(AdvertisingId, true);
}

void UserUtils::GetNotificationStatus(const std::function<void()>& callback) {
  if (callback) callback();
}

std::string UserUtils::GetLocaleLanguage() { return LocaleName().substr(0, 2); }
std::string UserUtils::GetLocaleCountry() { return LocaleName().substr(3, 2); }

}  // namespace SDK
