/*
 * Appends crash reports as lines of JSON to a file, each with the time, the keys and the latest
 * log lines known at that moment. Keys and logs gather in memory and reach the file only as part
 * of a report.
 */
#include "sdk/analytics/file_crash_monitoring_platform.h"

#include "engine/core/clock.h"
#include "engine/data/register.h"
#include "engine/storage/files.h"
#include "sdk/core/sdk_log.h"
#include "sdk/core/service_module.h"

namespace SDK {
namespace {

constexpr std::int64_t MostBytes = 256 << 10;
constexpr std::size_t LogLines = 20;

const ServiceModule<CrashMonitoringPlatformBase> file(
    ModuleType::CrashMonitoring, "File", "Orvelle.MarketingSDK.File.CrashMonitoring.FileCrashMonitoringPlatform",
    MakePlatform<CrashMonitoringPlatformBase, FileCrashMonitoringPlatform>);

struct CrashReport {
  std::int64_t time = 0;  // UTC, in seconds
  std::string exception;
  Engine::OrderedMap<std::string, std::string> keys;
  std::vector<std::string> log;
  BOOST_DESCRIBE_CLASS(CrashReport, (), (time, exception, keys, log), (), ())
};
RECORD(CrashReport)

}  // namespace

void FileCrashMonitoringPlatform::LogCustomException(const std::string& exception) {
  // Compares with the previous exception only: A, A, B, A writes A, B, A.
  if (std::exchange(last, exception) == exception) return;
  // Size is checked before appending, so the last report may reach past the limit. If the full
  // file can't be renamed, the report is dropped rather than letting the file grow on.
  if (Engine::Files::Size(FileName) > MostBytes && !Engine::Files::Rename(FileName, OldFileName)) return;
  const CrashReport report{Engine::Clock::UtcNow().UnixSeconds(), exception, keys, log};
  if (!Engine::Files::Append(FileName, Engine::ToJsonText(report) + "\n"))
    SDKLog::Warning("A crash report can't be written.", "LogCustomException");
}

void FileCrashMonitoringPlatform::SetCustomLog(const std::string& message) {
  // With 20 lines kept, the 21st pushes out the first.
  if (log.size() >= LogLines) log.erase(log.begin());
  log.push_back(message);
}

}  // namespace SDK
