#include "sdk/analytics/tallybird/tallybird.h"

#include <boost/json.hpp>

#include "engine/core/log.h"
#include "sdk/core/data_collection_manager.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/user_utils.h"
#include "sdk/core/utils.h"

namespace SDK {

Tallybird::Tallybird() {
  instance = this;
  const Settings& settings = MarketingSDK::Settings();
  globalData.UserId = UserUtils::UserId();
  globalData.AppName = settings.OverrideAppName;
  globalData.AppId = settings.SDKConfigs.GameID;
  globalData.MarketName = DeviceUtils::GetMarketName();
  globalData.OSName = DeviceUtils::GetDevicePlatform();
  globalData.DeviceLanguage = UserUtils::GetLocaleLanguage();
  globalData.IDFV = UserUtils::GetVendorId();
  globalData.AppVersion = settings.appVersion;
  globalData.GameType = settings.GameType;
  UserUtils::GetAdvertisingId([this](const std::string& id, bool) { globalData.IdfaGpsAdid = id; });
}

Tallybird::~Tallybird() { instance = nullptr; }

void Tallybird::SendEvent(const IAnalyticData& data) try {
  Engine::Json record = data.ToJObject();
  if (Reader) Reader(record);
  if (!instance) return;
  GlobalData& global = instance->globalData;
  global.EventUUID = Utils::GenerateUUID();
  const UserData* user = nullptr;
  if (data.DependencyTypes() == UserDataType::Full) user = instance->userData.get();
  if (data.DependencyTypes() == UserDataType::Lite) user = instance->userDataLite.get();
  const Engine::Json envelope = EventBuilder::ToJObject(std::move(record), user, global);
} catch (const std::exception& error) {
  SDKLog::Error(Engine::Format("The event \"{0}\" can't be sent: {1}", data.EventName(), error.what()), "SendEvent");
}

void Tallybird::SendConsentEvent(std::string_view action, std::string_view type, std::string_view screen) {
  const auto* consent = MarketingSDK::DataCollectionManager();
  if (!consent) return;
  SendEvent(ConsentData{.IsGdprCountry = consent->GDPRApplies(),
                        .GDPR = consent->IsDataSharable(),
                        .CMP = consent->CMPConsentResult().DataSharable(),
                        .NotificationsEnabled =
                            UserUtils::NotificationStatus == UserUtils::NotificationPermission::Authorized,
                        .Action = std::string(action),
                        .Type = std::string(type),
                        .Screen = std::string(screen)});
}

void Tallybird::SetUserData(std::shared_ptr<UserData> full, std::shared_ptr<UserDataLite> lite) {
  if (!instance) return;
  instance->userData = std::move(full);
  instance->userDataLite = std::move(lite);
}

/// All of one test are the same entry.
void Tallybird::AddOrUpdateABTestData(const ABTestData& test) {
  if (!instance) return;
  for (ABTestData& known : instance->globalData.AbTestObj)
    if (known.TestId == test.TestId) return void(known = test);
  instance->globalData.AbTestObj.push_back(test);
}

void Tallybird::SetUsername(std::string_view) {}

}  // namespace SDK
