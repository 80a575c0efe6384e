#pragma once

#include <functional>
#include <map>
#include <optional>
#include <string>

#include "engine/core/event.h"
#include "engine/data/named_enum.h"
#include "sdk/analytics/analytics_platform.h"

// What is called of Firebase's libraries, each by itself. All of them answer on the main thread.

namespace SDK {

NAMED_ENUM(FirebaseLogLevel, Verbose = 0, Debug = 1, Info = 2, Warning = 3, Error = 4, Assert = 5)

/// Which project the game belongs to.
struct FirebaseConfig {
  std::string ApiKey, AppId, ProjectId, MessageSenderId, StorageBucket;
};

class FirebaseCorePort {
 public:
  virtual ~FirebaseCorePort() = default;
  virtual void SetLogLevel(FirebaseLogLevel to) = 0;
  /// "Available", or what is wrong.
  virtual void CheckAndFixDependenciesAsync(std::function<void(const std::string& status)> done) = 0;
  /// Its name.
  virtual std::string CreateApp(const FirebaseConfig& config) = 0;
  virtual void SetAnalyticsCollectionEnabled(bool to) = 0;
  virtual void GetInstallationId(std::function<void(const std::string& id)> done) = 0;
};

class FirebaseAnalyticsPort {
 public:
  virtual ~FirebaseAnalyticsPort() = default;
  /// Parameters are whole numbers, other numbers or texts.
  virtual void LogEvent(const std::string& name, const AnalyticsParameters& parameters) = 0;
  virtual void SetUserId(const std::string& id) = 0;
  virtual void SetUserProperty(const std::string& name, const std::string& value) = 0;
};

class CrashlyticsPort {
 public:
  virtual ~CrashlyticsPort() = default;
  virtual void SetUserId(const std::string& id) = 0;
  virtual void SetCustomKey(const std::string& key, const std::string& value) = 0;
  virtual void Log(const std::string& message) = 0;
  virtual void LogException(const std::string& exception) = 0;
};

struct FirebaseMessage {
  std::map<std::string, std::string> data;
  /// What the service shows by itself.
  std::optional<std::string> title, body;
};

class FirebaseMessagingPort {
 public:
  virtual ~FirebaseMessagingPort() = default;
  Engine::Event<FirebaseMessage> MessageReceived;
  Engine::Event<std::string> TokenReceived;
  virtual void SetTokenRegistrationOnInitEnabled(bool to) = 0;
  /// Nothing when it failed.
  virtual void GetTokenAsync(std::function<void(const std::optional<std::string>& token)> done) = 0;
  /// Answered with what went wrong, or with nothing.
  using Done = std::function<void(const std::string& error)>;
  virtual void SubscribeAsync(const std::string& topic, Done done) = 0;
  virtual void UnsubscribeAsync(const std::string& topic, Done done) = 0;
};

}  // namespace SDK
