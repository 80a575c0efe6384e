#pragma once

#include <algorithm>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace SDK {

class MarketingSDK;
struct Settings;

/// Kinds of services that can be built in.
enum class ModuleType {
  RemoteConfig = 1,
  Ad = 2,
  AudioAd = 3,
  Analytic = 4,
  AppTracking = 5,
  CrashMonitoring = 6,
  RemoteNotification = 7,
  LocalNotification = 8,
  HelpDesk = 12,
  Authentication = 13,
  SocialService = 14,
  WebIndexing = 18,
};

struct ModuleInfo {
  std::string name;
  ModuleType type;
};

/// All modules that are built in, sorted by name.
std::map<ModuleType, std::vector<ModuleInfo>> InstalledModules();
void AddInstalledModule(ModuleInfo module);

/// Builds a service into the game. It stands at namespace scope of the platform's own .cpp:
///   const ServiceModule<AdPlatformBase> house(ModuleType::Ad, "House", "Orvelle.Ads.HouseAdPlatform",
///                                             MakePlatform<AdPlatformBase, HouseAdPlatform>);
/// `Base` is the contract that its manager knows.
template <class Base>
class ServiceModule {
 public:
  using Make = std::unique_ptr<Base> (*)(MarketingSDK&, const Settings&);

  ServiceModule(ModuleType type, std::string_view name, std::string_view className, Make make)
      : Type(type), Name(name), ClassName(className), Create(make) {
    auto& all = Registered();
    all.insert(std::find_if(all.begin(), all.end(), [&](const auto* m) { return m->Name > Name; }), this);
    AddInstalledModule({std::string(name), type});
  }
  ServiceModule(const ServiceModule&) = delete;
  ~ServiceModule() { std::erase(Registered(), this); }

  /// Sorted by name.
  static const std::vector<const ServiceModule*>& Installed() { return Registered(); }
  static const ServiceModule* Find(std::string_view name = {}) {
    for (const ServiceModule* module : Registered())
      if (name.empty() || module->Name == name) return module;
    return nullptr;
  }

  const ModuleType Type;
  const std::string Name, ClassName;
  const Make Create;

 private:
  static std::vector<const ServiceModule*>& Registered() {
    static std::vector<const ServiceModule*> all;
    return all;
  }
};

template <class Base, class Platform>
std::unique_ptr<Base> MakePlatform(MarketingSDK& sdk, const Settings& settings) {
  return std::make_unique<Platform>(sdk, settings);
}

/// The installed platform, or the one that does nothing; `isDummy` tells which.
template <class Base, class Dummy>
std::unique_ptr<Base> CreatePlatform(MarketingSDK& sdk, const Settings& settings, bool& isDummy) {
  const ServiceModule<Base>* module = ServiceModule<Base>::Find();
  isDummy = !module;
  return module ? module->Create(sdk, settings) : std::make_unique<Dummy>(sdk, settings);
}

}  // namespace SDK
