#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "engine/data/named_enum.h"

namespace Game {

NAMED_ENUM(OperationType, Loading = 0, Download = 1, Preload = 2)

struct OperationStats {
  int ActiveLoadingOperations = 0, ActiveDownloadOperations = 0, ActivePreloadOperations = 0;
  int TotalCompletedOperations = 0, TotalFailedOperations = 0;
  /// Seconds, of those that succeeded.
  float AverageOperationTime = 0;
};

/// Something that is loaded or fetched now.
struct TrackedOperation {
  std::string Key;
  OperationType Type = OperationType::Loading;
  float Progress = 0;
  /// As `Time::UnscaledNow` tells it.
  double StartTime = 0;
};

/// Knows which content is being fetched now, and how that went so far. One of a kind for each key.
class OperationTracker {
 public:
  Engine::Event<std::string, OperationType> OnOperationStarted;
  Engine::Event<std::string, OperationType, bool> OnOperationCompleted;
  Engine::Event<std::string, OperationType, float> OnOperationProgress;

  void Track(const std::string& key, OperationType type, std::function<void()> cancel = {});
  void SetProgress(const std::string& key, OperationType type, float progress);
  void Complete(const std::string& key, OperationType type, bool success);
  /// Cancelled ones count neither as completed nor as failed.
  void CancelOperations(const std::string& key);
  void CancelAllOperations();

  /// By their keys.
  std::map<std::string, std::vector<TrackedOperation>> GetActiveOperations() const;
  bool IsOperationTracked(const std::string& key, OperationType type) const;
  float GetOperationProgress(const std::string& key, OperationType type) const;
  OperationStats GetOperationStats() const;

 private:
  struct Operation : TrackedOperation {
    std::function<void()> cancel;
  };
  std::vector<Operation>::iterator Find(const std::string& key, OperationType type);

  std::vector<Operation> active;
  int completed = 0, failed = 0;
  double completedSeconds = 0;
};

}  // namespace Game
