/*
 * Fills registered static fields with values from a remote source and works out which A/B tests
 * the player is in. Initialize and a successful fetch first parse the long-term list, then set
 * fields through SetValue, which prefers a long-term test's value to the source's own text and
 * returns to the remembered default when there is neither. The test slots are such fields too, so
 * they are set first and read back afterwards to rebuild UserAbConfigDataList and the saved tests.
 * Those saved tests in turn decide which long-term values the next SetValue applies.
 */
#include "sdk/services/firebase_remote_config_platform.h"

#include <algorithm>
#include <boost/json.hpp>

#include "engine/core/clock.h"
#include "engine/core/log.h"
#include "engine/data/register.h"
#include "sdk/core/admin_panel.h"
#include "sdk/core/marketing_sdk.h"
#include "sdk/core/remote_config_manager_save_data.h"
#include "sdk/core/save_manager.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"
#include "sdk/services/ab_remote_configs.h"

namespace SDK {

using Engine::Format;
using SaveData = RemoteConfigManagerSaveData;

REMOTE_CLASS(ABRemoteConfigs)
REMOTE_CLASS(StoreRemoteConfigs)

/// The values that its variants give to other keys: one for each variant, in their order.
struct ABTestConfig {
  int Id = 0;
  std::vector<std::string> Variants;
  // Maps a key to an array whose places match those of Variants: with Variants ["a", "b"] and
  // "speed": [1, 2], a player in "b" gets 2 for "speed".
  boost::json::object Variables;
};

namespace {

const ServiceModule<RemoteConfigPlatformBase> module(
    ModuleType::RemoteConfig, "Firebase", "Orvelle.MarketingSDK.RemoteConfig.FirebaseRemoteConfigPlatform",
    MakePlatform<RemoteConfigPlatformBase, FirebaseRemoteConfigPlatform>);

// Slots count from 1, so the keys run from ABTestConfig1 to ABTestConfig10. Each must be a
// registered field, because ReadSlot looks it up with at(), which throws for an unknown key.
constexpr int SlotCount = 10;

std::string SlotName(int slot) { return "ABTestConfig" + std::to_string(slot); }

/// One slot's test, as its text says.
struct ABTestData {
  bool IsForNewUser = false, EnrollAfterLoading = true;
  std::int64_t TestId = 0;
  std::string TestName, TestVariant;
  BOOST_DESCRIBE_CLASS(ABTestData, (), (IsForNewUser, EnrollAfterLoading, TestId, TestName, TestVariant), (), ())
};
JSON_NAMES(ABTestData, "is_for_new_user", "enroll_after_loading", "test_id", "test_name", "test_variant")
RECORD(ABTestData)

/// Nothing for an empty slot; throws for a wrong one.
std::optional<ABTestData> ParseSlot(const std::string& text) {
  if (text.empty()) return {};
  std::string error;
  const auto json = Engine::ParseJson(text, &error);
  if (!json) throw std::runtime_error(error);
  if (json->is_null()) return {};
  // "enroll_after_loading" is not demanded here, so a text may leave it out; the member starts as
  // true.
  for (const char* required : {"is_for_new_user", "test_id", "test_name", "test_variant"}) {
    const Engine::Json* member = Engine::FindMember(*json, required);
    if (!member || member->is_null()) throw std::runtime_error(std::string(required) + " is missing");
  }
  ABTestData data;
  if (!Engine::FromJson(*json, data)) throw std::runtime_error("a value is of the wrong kind");
  if (data.TestId < 0) throw std::runtime_error("test_id is negative");  // no event could be sent with it
  return data;
}

// Returns the whole list or throws: parse, at(), as_array() and the like throw on bad text, a
// missing member or a wrong kind, so one bad entry rejects all of them and the caller never gets
// half a list.
std::vector<ABTestConfig> ParseLongTerm(const std::string& text) {
  std::vector<ABTestConfig> configs;
  const Engine::Json json = boost::json::parse(text);
  for (const auto& entry : json.at("configs").as_array()) {
    ABTestConfig& config = configs.emplace_back();
    config.Id = entry.at("id").to_number<int>();
    for (const auto& variant : entry.at("variants").as_array()) config.Variants.emplace_back(variant.as_string());
    config.Variables = entry.at("variables").as_object();
  }
  return configs;
}

void LogInvalid(std::string_view key, std::string_view from, std::string_view value, std::string_view error) {
  SDKLog::Error(Format("\"{0}\" value is not valid from {1}. Value: {2}, Exception: {3}", key, from, value, error),
                "TryConvertAndSetValue");
}

}  // namespace

FirebaseRemoteConfigPlatform::FirebaseRemoteConfigPlatform(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : RemoteConfigPlatformBase(monoHandler, settings) {}
FirebaseRemoteConfigPlatform::~FirebaseRemoteConfigPlatform() {
  // The fetch is stopped first, so that it can't fill fields again after they are reset. The
  // fields are static and outlive this object, hence the return to the values they had before it
  // changed them.
  fetching.Stop();
  for (const auto& [key, text] : defaults) PublicStaticFieldInfos[key]->Set(*Engine::ParseJson(text));
}

void FirebaseRemoteConfigPlatform::Initialize(const UnifiedConsentStatus&) {
  if (PublicStaticFieldInfos.empty()) {
    SDKLog::Warning(
        "Could not find any class with RemoteConfigDefinitionClass attribute, stopping Firebase remote config "
        "initialization.");
    return;
  }
  SDKLog::Info("Firebase, remote config configured and ready.", "ContinueFirebaseSDKPostInitialize");
  // The order matters: SetValues looks up long-term tests in the parsed list, and UpdateStoreInfo
  // reads a field that SetValues may have filled.
  CheckAndParseLongTermAbConfigs();
  SetValues();
  UpdateStoreInfo();
  StartFetch();
  InitializeFinished();
  SDKLog::Info("Firebase, remote config initialized.", "ContinueFirebaseSDKPostInitialize");
}

/// The service chooses by these what it answers; a file answers everybody alike.
void FirebaseRemoteConfigPlatform::SetUserProperty(std::string_view name, std::string_view value) {
  SDKLog::Debug(Format("Set user property {0} to {1}.", name, value), "SetUserProperty");
}

// Fetching

void FirebaseRemoteConfigPlatform::ExecuteFetchProcess(const RemoteConfigFetchRequest& request) {
  SDKLog::Info(Format("Firebase, starting fetch process for type: {0}", NameOf(request.FetchType)),
               "ExecuteFetchProcess");
  // The routine is kept because the coroutine goes on using this object after the call returns,
  // and the destructor must be able to stop it.
  fetching = MonoHandler.StartTask(Fetch(request.FetchType));
}

Engine::Task<> FirebaseRemoteConfigPlatform::Fetch(RemoteConfigFetchType type) {
  co_await Engine::UnscaledSeconds(0.5f);
  const RemoteConfigSource::Outcome outcome = co_await source.Fetch();
  // Reported for every outcome; a throttled, failed or cancelled fetch arrives here as false.
  OnFetchProcessCompleted(HandleFetchComplete(type, outcome));
}

bool FirebaseRemoteConfigPlatform::HandleFetchComplete(RemoteConfigFetchType type,
                                                       RemoteConfigSource::Outcome outcome) {
  const auto name = NameOf(type);
  SDKLog::Info(Format("Firebase, fetch completed for type: {0}", name), "HandleFetchComplete");
  // Only these two types refill all fields. Any other type changes just the test slots, so values
  // already in use stay as they are during play.
  const bool shouldSetValues = type == RemoteConfigFetchType::Initial || type == RemoteConfigFetchType::SaveRestore;
  // A late result is dropped before Activate, so neither the fields nor the test list change once
  // loading is over.
  if (shouldSetValues && IsLoadingCompleted) {
    SDKLog::Warning("Canceling fetch result due to already completed loading screen.", "HandleFetchComplete");
    return false;
  }
  // The time is reckoned here as one hour from now, not told by the source: at 10:00 the log says
  // 11:00.
  if (outcome == RemoteConfigSource::Outcome::Throttled)
    SDKLog::Error(
        Format("Firebase, {0} fetch throttled until {1}", name, Engine::Clock::UtcNow().AddSeconds(3600).ToIso()),
        "HandleFetchFailure");
  if (outcome == RemoteConfigSource::Outcome::Failure)
    SDKLog::Error(Format("Firebase, {0} fetch failed for unknown reason!", name), "HandleFetchFailure");
  if (outcome != RemoteConfigSource::Outcome::Success) return false;
  SDKLog::Info(Format("Firebase, {0} fetch completed successfully.", name), "HandleFetchComplete");
  source.Activate();
  CheckAndParseLongTermAbConfigs();
  if (shouldSetValues) {
    WarnOfUnknownNames();
    SetValues();
    UpdateStoreInfo();
  }
  SetAbTestConfigValuesAndUpdate();
  return true;
}

// Values

/// Whoever has misspelt one would wait in vain for its effect.
void FirebaseRemoteConfigPlatform::WarnOfUnknownNames() const {
  std::string unknown;
  for (const auto& [key, text] : source.All())
    if (!PublicStaticFieldInfos.contains(key)) unknown += " " + key;
  if (!unknown.empty()) SDKLog::Warning("The game has no remote values with these names:" + unknown, "Fetch");
}

void FirebaseRemoteConfigPlatform::SetValues() {
  SDKLog::Info("Firebase, set values triggered.", "SetValues");
  for (const auto& [key, field] : PublicStaticFieldInfos) SetValue(key, *field);
  UpdateUserAbConfigs(false);
}

bool FirebaseRemoteConfigPlatform::TrySetValueFromRemote(std::string_view key) {
  const auto field = PublicStaticFieldInfos.find(key);
  if (key.empty()) {
    SDKLog::Error("Key can not be null or empty", "TrySetValueFromRemote");
  } else if (field == PublicStaticFieldInfos.end()) {
    SDKLog::Error(Format("Given key couldn't be found. Key: {0}", key), "TrySetValueFromRemote");
  } else {
    return SetValue(field->first, *field->second);  // `defaults` keeps that name, the caller's may go
  }
  return false;
}

// The field's own value is remembered once, before its first change. If it is 5 and the source
// says 8, `defaults` keeps "5" and the field becomes 8; when a later fetch lacks the key, the
// field goes back to 5. With no text, no long-term tests and nothing remembered, the field was
// never touched and there is nothing to do.
bool FirebaseRemoteConfigPlatform::SetValue(std::string_view key, const Engine::Field& field) {
  const std::string* text = source.Find(key);
  const auto before = defaults.find(key);
  if (before == defaults.end()) {
    if (!text && longTermAbTestConfigs.empty()) return true;
    defaults.emplace(key, Engine::WriteJson(field.Get()));
  }
  if (SetLongTermValue(key, field)) return true;
  if (!text) return field.Set(*Engine::ParseJson(defaults[key]));
  std::string error;
  if (field.SetText(*text, &error)) return true;
  LogInvalid(key, "Firebase", *text, error);
  return false;
}

// The first active test that has a value for the key decides. The place of the player's variant in
// Variants picks the value from the key's array; an unknown variant or too short an array passes
// on to the next test. A value that the field refuses ends the search with false, and SetValue
// then goes on to the source's text or the default.
bool FirebaseRemoteConfigPlatform::SetLongTermValue(std::string_view key, const Engine::Field& field) {
  for (const auto& [id, test] : SaveData::activeAbTests) {
    const ABTestConfig* config = FindLongTermTest(id);
    if (!config || test.testVariant.empty()) continue;
    const auto variant = std::find(config->Variants.begin(), config->Variants.end(), test.testVariant);
    const boost::json::value* values = config->Variables.if_contains(key);
    const std::size_t place = variant - config->Variants.begin();
    if (variant == config->Variants.end() || !values || !values->is_array()) continue;
    if (place >= values->get_array().size()) continue;
    const boost::json::value& value = values->get_array()[place];
    // A string is taken bare, since WriteJson would put quotes round it; other kinds go in as JSON
    // text, such as 2 or true.
    const std::string text = value.is_string() ? std::string(value.get_string()) : Engine::WriteJson(value);
    std::string error;
    if (field.SetText(text, &error)) return true;
    LogInvalid(key, "Long-term AB", text, error);
    return false;
  }
  return false;
}

void FirebaseRemoteConfigPlatform::UpdateStoreInfo() {
  const bool isGiven = !StoreRemoteConfigs::StoreInfoConfig.empty();
  // The old flag is swapped out before the test, so store info that has gone is announced once as
  // empty, and after that nothing is sent until there is some again.
  if (std::exchange(hasStoreInfo, isGiven) || isGiven)
    StoreInfoUpdated(StoreRemoteConfigs::StoreInfoConfig, "", StoreInfoSource::Firebase);
}

// Tests

const ABTestConfig* FirebaseRemoteConfigPlatform::FindLongTermTest(int id) const {
  // The result points into the list, so it holds only until CheckAndParseLongTermAbConfigs clears
  // or replaces it.
  for (const ABTestConfig& config : longTermAbTestConfigs)
    if (config.Id == id) return &config;
  return nullptr;
}

void FirebaseRemoteConfigPlatform::CheckAndParseLongTermAbConfigs() {
  // Cleared before anything can fail, so a missing, empty or broken text leaves no tests from an
  // earlier fetch.
  longTermAbTestConfigs.clear();
  const std::string* text = source.Find("LongTermABTestConfigs");
  if (!text || text->empty()) return;
  try {
    longTermAbTestConfigs = ParseLongTerm(*text);
  } catch (const std::exception& e) {
    SDKLog::Error(e.what(), "CheckAndParseLongTermAbConfigs");
  }
}

void FirebaseRemoteConfigPlatform::SetAbTestConfigValuesAndUpdate() {
  // After a fetch that doesn't refill all fields, this is the only place where new slot texts get
  // in. They must be set before the update, which reads the fields and not the source.
  for (int slot = 1; slot <= SlotCount; ++slot) TrySetValueFromRemote(SlotName(slot));
  UpdateUserAbConfigs(true);
}

std::optional<UserABConfigData> FirebaseRemoteConfigPlatform::ReadSlot(int slot,
                                                                       bool checkEnrollAfterLoading) const {
  std::string text;
  Engine::FromJson(PublicStaticFieldInfos.at(SlotName(slot))->Get(), text);
  try {
    const auto data = ParseSlot(text);
    if (!data) return {};
    const bool isIn = SaveData::GetActiveAbTest(static_cast<int>(data->TestId));
    // Keeps a player out of a new test only when all of this holds: loading is over, the caller
    // asks for the check, and the test doesn't enroll after loading. Whoever is already in the
    // test stays in it.
    if (IsLoadingCompleted && checkEnrollAfterLoading && !data->EnrollAfterLoading && !isIn) return {};
    return UserABConfigData{"Firebase", data->IsForNewUser, data->TestId, data->TestName, data->TestVariant, "",
                            false};
  } catch (const std::exception&) {
    Engine::Log::Error(Format("Given ABTestConfig json is not valid. Please check your configuration! -> {0}-{1}",
                              SlotName(slot), text));
    return {};
  }
}

void FirebaseRemoteConfigPlatform::UpdateUserAbConfigs(bool checkEnrollAfterLoading) {
  UserAbConfigDataList.clear();
  std::vector<int> seen;
  for (int slot = 1; slot <= SlotCount; ++slot) {
    const auto data = ReadSlot(slot, checkEnrollAfterLoading);
    if (!data) continue;
    UserAbConfigDataList.push_back(*data);
    seen.push_back(static_cast<int>(data->testId));
    SaveData::activeAbTests.Set(seen.back(), *data);
    AdminPanel::AddAdminPanelItemWithLineItem(
        "AB Test Name: " + data->testName, Format("Test Id: {0} - Variant: {1}", data->testId, data->testVariant));
  }
  // Runs after the slots are stored, as it drops saved tests that are missing from `seen`. Saving
  // and the announcement come last, so listeners find the finished list.
  RemoveEndedTests(seen);
  SaveManager::SaveClass<SaveData>();
  UserABDataUpdated();
}

/// A saved test goes on while the long-term list has it.
void FirebaseRemoteConfigPlatform::RemoveEndedTests(const std::vector<int>& seen) {
  for (const int id : SaveData::GetActiveAbTestIds()) {
    if (std::find(seen.begin(), seen.end(), id) != seen.end()) continue;
    const UserABConfigData test = *SaveData::GetActiveAbTest(id);
    // The test is in no slot now, so its name and variant come from the save data. That keeps the
    // player in the same variant for as long as the long-term list has the id.
    if (FindLongTermTest(id)) {
      UserAbConfigDataList.push_back(test);
      AdminPanel::AddAdminPanelItemWithLineItem("AB Test Name (Long-term): " + test.testName,
                                                Format("Test Id: {0} - Variant: {1}", id, test.testVariant));
    } else {
      SaveData::RemoveActiveAbTest(id);
      Engine::Log::Info(
          Format("AB Test {0} removed from save data (not in ABTestConfig1-10 and not in "
                 "LongTermABTestConfigs)",
                 id));
    }
  }
}

}  // namespace SDK
