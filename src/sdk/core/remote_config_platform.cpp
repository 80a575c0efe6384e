/*
 * Runs the fetches of a remote config platform strictly one after another. The Start methods wrap
 * their arguments in a request and queue it; ProcessNextFetch moves the front one into
 * currentFetch and hands it to the derived class, which must answer with OnFetchProcessCompleted.
 * That calls the callback, raises the event of the fetch type and starts the next request. A
 * request that is never answered holds up the whole queue.
 */
#include "sdk/core/remote_config_platform.h"

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/record.h"
#include "sdk/core/sdk_log.h"

namespace SDK {

using Engine::Format;

std::string_view NameOf(RemoteConfigFetchType type) {
  // Indexed by the enum's number, so the order must be that of RemoteConfigFetchType: EcpmFetch is
  // 4 and takes the fifth name.
  static constexpr std::string_view names[] = {"Initial", "Refetch", "SegmentActivate", "SaveRestore", "EcpmFetch"};
  return names[static_cast<int>(type)];
}

RemoteConfigPlatformBase::RemoteConfigPlatformBase(MarketingSDK& monoHandler, const SDK::Settings& settings)
    : MonoHandler(monoHandler), Settings(settings), appOpenTime(Engine::Time::UnscaledNow()) {
  // Builds the key table from the static fields of the registered remote classes. emplace keeps
  // the first field of a name, so a second one is logged and can't be reached by key.
  for (const auto& remote : Engine::Registered::All(Engine::Registered::Remote))
    for (const Engine::Field& field : remote.record().Fields())
      if (field.fixed && !PublicStaticFieldInfos.emplace(field.name, &field).second)
        SDKLog::Error(Format("Remote config has duplicate field named -> {0}", field.name), ".ctor");
}

void RemoteConfigPlatformBase::StartFetch() { EnqueueFetch({RemoteConfigFetchType::Initial, {}, {}}); }
void RemoteConfigPlatformBase::StartRefetch(Engine::Completion<bool> callback) {
  EnqueueFetch({RemoteConfigFetchType::Refetch, std::move(callback), {}});
}
void RemoteConfigPlatformBase::StartSegmentedRemoteFetch(std::string segment, Engine::Completion<bool> callback) {
  EnqueueFetch({RemoteConfigFetchType::SegmentActivate, std::move(callback), std::move(segment)});
}
void RemoteConfigPlatformBase::StartEcpmRemoteFetch(Engine::Completion<bool> callback) {
  EnqueueFetch({RemoteConfigFetchType::EcpmFetch, std::move(callback), {}});
}
void RemoteConfigPlatformBase::StartRestoredSaveFetch(Engine::Completion<bool> callback) {
  EnqueueFetch({RemoteConfigFetchType::SaveRestore, std::move(callback), {}});
}

void RemoteConfigPlatformBase::EnqueueFetch(RemoteConfigFetchRequest request) {
  const auto name = NameOf(request.FetchType);
  fetchQueue.push(std::move(request));
  SDKLog::Info(Format("Enqueued fetch request: {0}. Queue size: {1}", name, fetchQueue.size()), "EnqueueFetch");
  ProcessNextFetch();
}

void RemoteConfigPlatformBase::ProcessNextFetch() {
  // currentFetch doubles as the busy flag; OnFetchProcessCompleted calls again once it is free.
  if (currentFetch || fetchQueue.empty()) return;
  currentFetch = std::move(fetchQueue.front());
  fetchQueue.pop();
  SDKLog::Info(Format("Processing fetch request: {0}", NameOf(currentFetch->FetchType)), "ProcessNextFetch");
  fetchStartTime = Engine::Time::UnscaledNow();
  // The reference is good only until OnFetchProcessCompleted, which moves the request out and
  // resets currentFetch.
  ExecuteFetchProcess(*currentFetch);
}

void RemoteConfigPlatformBase::OnFetchProcessCompleted(bool success) {
  if (!currentFetch) {
    SDKLog::Error("OnFetchProcessCompleted called without a current request.", "OnFetchProcessCompleted");
    return;
  }
  // Moving the value out leaves the optional engaged, so a fetch asked for by the callback or a
  // listener below is queued and starts only after the reset at the end.
  const RemoteConfigFetchRequest request = std::move(*currentFetch);
  const double now = Engine::Time::UnscaledNow();
  const auto took = static_cast<float>(now - fetchStartTime);
  // Set even when success is false, and before the callback, which can then already take values
  // over.
  if (request.FetchType == RemoteConfigFetchType::Initial ||
      request.FetchType == RemoteConfigFetchType::SaveRestore)
    IsRemoteFetched = true;
  request.Callback(success);
  switch (request.FetchType) {
    case RemoteConfigFetchType::Initial:
      // With the platform created at 2.0, the fetch begun at 2.5 and now at 4.0, listeners get 1.5
      // and 2.0 seconds.
      OnFetchCompleted(!IsLoadingCompleted, took, static_cast<float>(now - appOpenTime));
      break;
    case RemoteConfigFetchType::Refetch:
      OnRefetchCompleted(success, took);
      break;
    case RemoteConfigFetchType::SegmentActivate:
      OnSegmentedFetchCompleted(success, request.SegmentValue);
      break;
    case RemoteConfigFetchType::SaveRestore:
      OnRestoredSaveFetchCompleted(success);
      break;
    case RemoteConfigFetchType::EcpmFetch:
      OnEcpmFetchCompleted(success);
      break;
  }
  currentFetch.reset();
  ProcessNextFetch();
}

void RemoteConfigPlatformBase::InitializeFinished() {
  IsInitialized = true;
  OnInitializeFinished();
}

void RemoteConfigPlatformBase::StoreInfoUpdated(const std::string& info, const std::string& version,
                                                StoreInfoSource source) {
  SDKLog::Info(
      Format("Updated StoreInfo. Source: {0}", source == StoreInfoSource::Firebase ? "Firebase" : "Orvelle"),
      "StoreInfoUpdated");
  OnStoreInfoUpdated(info, version, source);
}

}  // namespace SDK
