/*
 * Signs the player in through the installed account platforms and keeps the user id of each in
 * cloud key-value storage. Login and AutoLogin both go through Ask; the platform replies by event,
 * and the listeners set up in Initialize store the account, pass the event on and settle the
 * waiting completion. One completion, one reason and one signed-in platform are held at a time, so
 * a new request displaces the one before. Initialize has to run before Login, or nobody hears the
 * reply.
 */
#include "sdk/services/authentication_manager.h"

#include "engine/core/log.h"
#include "engine/data/text_parts.h"
#include "sdk/core/cloud_key_value_storage_controller.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"
#include "sdk/core/settings.h"

namespace SDK {
namespace {

const ManagerOf<AuthenticationManager> manager(ManagerSlot::Authentication);

// The enum's name in lower case plus a suffix: Facebook gives "facebookUserId". Renaming an enum
// value changes the key, so ids stored under the old one are no longer found.
std::string KeyOf(AuthPlatform platform) {
  std::string name(Engine::NameOf(platform));
  // tolower is undefined for negative characters, hence the detour through unsigned char.
  for (char& letter : name) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  return name + "UserId";
}

void StoreUserId(AuthPlatform platform, const std::string& id) {
  // An unchanged id costs neither a write nor a Sync.
  if (AuthenticationManager::GetUserId(platform) == id) return;
  CloudKeyValueStorageController::SetString(KeyOf(platform), id);
  CloudKeyValueStorageController::Sync();
}

}  // namespace

AuthenticationManager* MarketingSDK::Authentication() { return Find<AuthenticationManager>(); }

AuthenticationManager::AuthenticationManager(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : ManagerBase(monoHandler, settings) {
  for (const auto* module : ServiceModule<AuthenticationPlatformBase>::Installed())
    platforms.push_back(module->Create(monoHandler, settings));
  // Read before the fallback is added, since after that the list is no longer empty.
  IsDummy = platforms.empty();
  if (IsDummy) platforms.push_back(std::make_unique<AuthenticationPlatformBase>(monoHandler, settings));
  SDKLog::Info("Authentication Manager created.");
}

std::string AuthenticationManager::GetUserId(AuthPlatform platform) {
  return CloudKeyValueStorageController::GetString(KeyOf(platform));
}

AuthenticationPlatformBase* AuthenticationManager::Find(AuthPlatform platform) const {
  for (const auto& known : platforms)
    if (known->Platform() == platform) return known.get();
  return nullptr;
}

void AuthenticationManager::Initialize(const UnifiedConsentStatus&, bool, Engine::DateTime) {
  SDKLog::Info("Initializing Authentication Manager.");
  for (const auto& platform : platforms) {
    const AuthPlatform which = platform->Platform();
    // The listeners are in place before the platform starts, so a login reported during its start
    // is not missed.
    Listen(platform->OnLoginSuccessfully, [this, which](const AuthenticationPlatformBase::Account& account) {
      SetAccount(which, account);
      OnLoginSuccessfully(which, loginReason);
      Answer(true);
    });
    Listen(platform->OnLoginFailed, [this](const std::string& why) {
      OnLoginFailed(why);
      Answer(false);
    });
    platform->Initialize();
  }
  if (Settings.AutoLogin) AutoLogin();
}

void AuthenticationManager::OnNetworkReachabilityChanged(Engine::NetworkReachability,
                                                         Engine::NetworkReachability now) {
  if (now == Engine::NetworkReachability::NotReachable) return;
  for (const auto& platform : platforms)
    if (!platform->IsInitialized()) platform->Initialize();
}

void AuthenticationManager::SetAccount(AuthPlatform platform, const AuthenticationPlatformBase::Account& account) {
  token = account.token;
  loggedInPlatform = platform;
  StoreUserId(platform, account.userId);
}

void AuthenticationManager::Answer(bool success) {
  // Empties waiting before the call, so a completion runs once and may itself call Login without
  // its new completion being wiped.
  if (const auto completion = std::exchange(waiting, {})) completion(success);
}

void AuthenticationManager::AutoLogin() {
  for (const auto& platform : platforms) {
    const AuthPlatform which = platform->Platform();
    if (const auto account = platform->SignedInAccount()) {
      SetAccount(which, *account);
      OnAlreadyLoggedIn(which);
    } else if (!GetUserId(which).empty()) {
      // An id is stored but there is no session now, so the platform is asked; the outcome arrives
      // through the events.
      SDKLog::Info(Engine::Format("Login triggered automatically for {0}.", Engine::NameOf(which)));
      Ask(*platform, "auto_login");
    }
  }
}

void AuthenticationManager::Login(AuthPlatform platform, Completion completion, const std::string& reason) {
  auto* wanted = Find(platform);
  if (!wanted) {
    SDKLog::Error(Engine::Format("There is not {0} Authentication platform.", Engine::NameOf(platform)));
    if (completion) completion(false);
    return;
  }
  if (IsLoggedIn()) {
    SDKLog::Warning(Engine::Format("User is already logged in with {0}", Engine::NameOf(loggedInPlatform)));
    // No second login starts: with Facebook signed in, asking for Facebook again answers true,
    // asking for another platform false.
    if (completion) completion(loggedInPlatform == platform);
    return;
  }
  Answer(false);  // whoever asked before
  // Set after the old request is refused, and before Ask, because a platform may reply inside its
  // Login call, as the base class does.
  waiting = std::move(completion);
  Ask(*wanted, reason);
}

void AuthenticationManager::Ask(AuthenticationPlatformBase& platform, const std::string& reason) {
  // The success listener hands this on, so it must be set before the platform can reply.
  loginReason = reason;
  platform.Login(reason);
}

void AuthenticationManager::Logout() {
  if (auto* platform = Find(loggedInPlatform)) platform->Logout();
  // Clearing the stored id keeps AutoLogin from signing in here again. It needs loggedInPlatform,
  // so it comes before the reset.
  if (IsLoggedIn()) StoreUserId(loggedInPlatform, {});
  loggedInPlatform = AuthPlatform::None;
  token.clear();
}

}  // namespace SDK
