#pragma once

#include <map>
#include <memory>
#include <vector>

#include "engine/data/named_enum.h"
#include "sdk/core/manager_base.h"

namespace SDK {

NAMED_ENUM(AuthPlatform, None = 0, Dummy = 1, Facebook = 2)

/// An account that the player could sign in with. This one never signs in, and is used where none is built in.
class AuthenticationPlatformBase : public Engine::Owner {
 public:
  struct Account {
    std::string token, userId;
  };

  AuthenticationPlatformBase(MarketingSDK& monoHandler, const SDK::Settings& settings)
      : MonoHandler(monoHandler), Settings(settings) {}
  virtual ~AuthenticationPlatformBase() = default;

  Engine::Event<Account> OnLoginSuccessfully;
  Engine::Event<std::string> OnLoginFailed;

  virtual AuthPlatform Platform() const { return AuthPlatform::Dummy; }
  virtual void Initialize() {}
  /// Until it is, it is started anew whenever the network comes back.
  virtual bool IsInitialized() const { return true; }
  /// Signed in since an earlier run.
  virtual std::optional<Account> SignedInAccount() const { return {}; }
  virtual void Login(const std::string& /*reason*/) { OnLoginFailed("There is no account to sign in with."); }
  virtual void Logout() {}

 protected:
  MarketingSDK& MonoHandler;
  const SDK::Settings& Settings;
};

/// Knows which account the player is signed in with, and who they are there.
class AuthenticationManager : public ManagerBase {
 public:
  using Completion = std::function<void(bool success)>;

  AuthenticationManager(MarketingSDK& monoHandler, const SDK::Settings& settings);

  /// Empty when the player was never signed in there.
  static std::string GetUserId(AuthPlatform platform);
  AuthPlatform LoggedInPlatform() const { return loggedInPlatform; }
  bool IsLoggedIn() const { return loggedInPlatform != AuthPlatform::None; }
  const std::string& Token() const { return token; }

  void Login(AuthPlatform platform, Completion completion, const std::string& reason);
  /// Where the player was signed in before.
  void AutoLogin();
  void Logout();

  /// Where, and why the player was asked.
  Engine::Event<AuthPlatform, std::string> OnLoginSuccessfully;
  Engine::Event<AuthPlatform> OnAlreadyLoggedIn;
  Engine::Event<std::string> OnLoginFailed;

  void Initialize(const UnifiedConsentStatus& consent, bool isFirstSession,
                  Engine::DateTime firstSessionDateTime) override;
  void OnNetworkReachabilityChanged(Engine::NetworkReachability before, Engine::NetworkReachability now) override;

 private:
  AuthenticationPlatformBase* Find(AuthPlatform platform) const;
  void SetAccount(AuthPlatform platform, const AuthenticationPlatformBase::Account& account);
  void Answer(bool success);
  void Ask(AuthenticationPlatformBase& platform, const std::string& reason);

  std::vector<std::unique_ptr<AuthenticationPlatformBase>> platforms;
  AuthPlatform loggedInPlatform = AuthPlatform::None;
  std::string token, loginReason;
  Completion waiting;
};

}  // namespace SDK
