/*
 * Puts one static front before whichever cloud storage is in use, and holds operations back until
 * that storage has started. Do decides whether an operation runs now, waits in pendingActions or
 * is refused; Run adds the caller's answer and the OnCloudOperation event for operations that
 * carry no value. Initialize picks the storage, and its callback opens the way for the queue. All
 * of it shares the one State object, which Dispose sets back to its beginnings.
 */
#include "sdk/services/cloud_sync_storage_controller.h"

#include <memory>
#include <utility>
#include <vector>

#include "engine/core/log.h"
#include "engine/data/localisation.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_settings.h"
#include "sdk/core/user_utils.h"
#include "sdk/services/folder_cloud_sync_storage.h"
#include "sdk/services/google_play_games_controller.h"

namespace SDK {
namespace {

using Code = CloudStorageErrorCode;
using Engine::Format;
using Type = CloudOperationType;

// isInitialized means that a start has ended, not that it went well; how it went is in problem.
// During a restart isInitialized and isInitializing are both true.
struct State {
  std::unique_ptr<ACloudSyncStorage> storage;
  bool isInitialized = false, isInitializing = false, isAuthenticated = false;
  Code problem = Code::None;  // of the start
  std::vector<std::function<void()>> pendingActions;
};
State state;

void Log(std::string_view text) { SDKLog::Info("[CloudSyncStorageController] " + std::string(text)); }

// The key stays empty for Initialize, which concerns no single entry.
void Raise(Type type, bool success, Code code, const std::string& key = {}) {
  Log(Format("Cloud operation {0}: Key={1}, Success={2}, ErrorCode={3}", static_cast<int>(type), key, success,
             Engine::NameOf(code)));
  CloudSyncStorageController::OnCloudOperation({type, success, code, key});
}

/// Does it now, or after the start, or says that there was none.
void Do(const std::function<void()>& operation, const std::function<void(Code)>& refuse) {
  // Asked first, because during a restart isInitialized is still true and the operation would
  // reach a storage that isn't ready. What is queued runs after the start even if that failed, and
  // the storage then gives the answer.
  if (state.isInitializing) return state.pendingActions.push_back(operation);
  if (state.isInitialized) return operation();
  SDKLog::Error("CloudSyncStorageController is not initialized!");
  refuse(Code::NotInitialized);
}

/// Operations that only succeed or fail.
void Run(Type type, const std::string& key, const CloudSyncStorageController::Done& done,
         const std::function<void(ACloudSyncStorage::Done)>& operation) {
  // The caller hears the result first, the event's listeners after. The lambdas capture by copy
  // since the operation may sit in the queue long after Run has returned.
  const auto answer = [=](bool success, Code code) {
    if (done) done(success, code);
    Raise(type, success, code, key);
  };
  Do([=] { operation([=](bool success, const CloudStorageError& error) { answer(success, error.ErrorCode); }); },
     [=](Code code) { answer(false, code); });
}

}  // namespace

void DummyCloudSyncStorage::Refuse(std::string_view operation, const Done& done) {
  const std::string text = Format("Cloud storage is not supported in this platform (operation: {0})", operation);
  // Answers before it returns, which is why the two functions below can hand it lambdas that
  // capture by reference.
  done(false, {Code::PlatformNotSupported, text, "DUMMY"});
}

void DummyCloudSyncStorage::Initialize(Done done) {
  // Turns the refusal into a success but keeps its code, so the controller counts as started while
  // isAuthenticated stays false.
  Refuse("Initialize", [&](bool, const CloudStorageError& error) { done(true, error); });
}

void DummyCloudSyncStorage::LoadFromCloud(const std::string&, Loaded loaded) {
  Refuse("LoadFromCloud", [&](bool, const CloudStorageError& error) { loaded({}, {}, error); });
}

// Starts the storage, or starts it anew when the last start ended with AccountUnavailable. After
// any other finished start it only answers.
void CloudSyncStorageController::Initialize(Done done) {
  if (state.isInitializing)
    return SDKLog::Warning("Cannot initialize CloudSyncStorageController while it's already initializing!");
  // The account may be there again.
  if (state.isInitialized && state.problem != Code::AccountUnavailable) {
    if (done) done(true, Code::None);
    return;
  }
  Log("Initializing cloud storage...");
  state.isInitializing = true;
  // A storage built in by MakeStorage goes first, then the folder if one is set, and the dummy if
  // not.
  if (MakeStorage)
    state.storage = MakeStorage();
  else if (ServiceSettings::Get("GameServiceFolder").empty())
    state.storage = std::make_unique<DummyCloudSyncStorage>();
  else
    state.storage = std::make_unique<FolderCloudSyncStorage>();
  // Only a warning: a folder is set but can't be found now, and the start goes on.
  if (!ServiceSettings::Get("GameServiceFolder").empty() && GooglePlayGamesController::Folder().empty())
    SDKLog::Warning("The folder of the player's account isn't there. Progress stays on this device for now.");
  // Given before the start, so the storage already knows the user when Initialize runs.
  state.storage->SetUserIdentifier(UserUtils::ConstantUserId());
  state.storage->Initialize([done](bool success, const CloudStorageError& error) {
    if (error.ErrorCode != Code::None)
      Log(Format("Cloud initialization error: {0} [{1}]", error.Message, Engine::NameOf(error.ErrorCode)));
    // The flags change before anyone is told, so that an operation asked for inside done runs at
    // once instead of joining the queue.
    state.isInitialized = true;
    state.isInitializing = false;
    state.problem = error.ErrorCode;
    state.isAuthenticated = success && error.ErrorCode == Code::None;
    if (done) done(success, error.ErrorCode);
    // The queue is taken out before it runs, so an action that touches pendingActions can't
    // disturb the loop. The Initialize event follows after these actions have been called.
    for (const auto& action : std::exchange(state.pendingActions, {})) action();
    Raise(Type::Initialize, success, error.ErrorCode);
  });
}

// Doesn't use Run, as it has to update isAuthenticated and there is no operation type to raise an
// event with.
void CloudSyncStorageController::Authenticate(Done done) {
  Do(
      [done] {
        state.storage->Authenticate([done](bool success, const CloudStorageError& error) {
          state.isAuthenticated = success;
          if (success) OnAuthenticated();
          if (done) done(success, error.ErrorCode);
        });
      },
      [done](Code code) {
        if (done) done(false, code);
      });
}

void CloudSyncStorageController::SaveToCloud(const std::string& key, const std::string& value,
                                             bool shouldCheckDeviceId, Done done) {
  // Logs the size of the value, not its content.
  Log(Format("Saving to cloud: Key={0}, {1} bytes, CheckDeviceId={2}", key, value.size(), shouldCheckDeviceId));
  Run(Type::Save, key, done,
      [=](auto answer) { state.storage->SaveToCloud(key, value, shouldCheckDeviceId, std::move(answer)); });
}

void CloudSyncStorageController::LoadFromCloud(const std::string& key, Loaded loaded) {
  // Unlike done elsewhere, loaded is called unchecked, so the caller must pass one. A key with no
  // entry gives an empty value with code None, and the event reports that as a success.
  const auto answer = [=](const std::string& value, const CloudMetadata& from, Code code) {
    loaded(value, from, code);
    Raise(Type::Load, code == Code::None, code, key);
  };
  Do(
      [=] {
        state.storage->LoadFromCloud(
            key, [=](const std::string& value, const CloudMetadata& from, const CloudStorageError& error) {
              answer(value, from, error.ErrorCode);
            });
      },
      [=](Code code) { answer({}, {}, code); });
}

void CloudSyncStorageController::DeleteFromCloud(const std::string& key, Done done) {
  Run(Type::Delete, key, done, [=](auto answer) { state.storage->DeleteFromCloud(key, std::move(answer)); });
}

void CloudSyncStorageController::UpdateMetadata(const std::string& key, Done done) {
  Run(Type::UpdateMetadata, key, done, [=](auto answer) { state.storage->UpdateMetaData(key, std::move(answer)); });
}

// Destroys the storage and empties the queue; operations are refused until the next Initialize.
// MakeStorage and the event listeners stay, as they live outside State.
void CloudSyncStorageController::Dispose() { state = {}; }
bool CloudSyncStorageController::IsAuthenticated() { return state.isAuthenticated; }

std::string CloudSyncStorageController::GetUserFriendlyErrorMessage(Code code) {
  if (code == Code::None) return {};
  // NetworkError looks for "CloudSave/NetworkError"; if the texts have no such term, the generic
  // one is used.
  const std::string term = "CloudSave/" + std::string(Engine::NameOf(code));
  return Engine::Localise(Engine::HasTerm(term) ? term : std::string("CloudSave/Generic"));
}

bool CloudSyncStorageController::IsAccountError(Code code) {
  return code == Code::AccountUnavailable || code == Code::PermissionDenied;
}

bool CloudSyncStorageController::IsNetworkError(Code code) {
  return code == Code::NetworkError || code == Code::ServiceUnavailable;
}

}  // namespace SDK
