#pragma once

#include <algorithm>
#include <string>
#include <utility>
#include <vector>

#include "ui/frame/ui_signals.h"

namespace UI {

/// Nothing can be touched while it lives. In a task it ends with the task, however that ends.
class InputBlock {
 public:
  explicit InputBlock(std::string by) : id(std::move(by)) {
    living.push_back(id);
    Engine::Dispatch<BlockUserInput>(id, true);
  }
  ~InputBlock() {
    living.erase(std::find(living.begin(), living.end(), id));
    Engine::Dispatch<BlockUserInput>(id, false);
  }
  InputBlock(const InputBlock&) = delete;
  InputBlock& operator=(const InputBlock&) = delete;

  /// The ids of those that hold now.
  static const std::vector<std::string>& Living() { return living; }

 private:
  static inline std::vector<std::string> living;
  std::string id;
};

}  // namespace UI
