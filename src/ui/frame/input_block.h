#pragma once

#include <string>
#include <utility>

#include "ui/frame/ui_signals.h"

namespace UI {

/// Nothing can be touched while it lives. In a task it ends with the task, however that ends.
class InputBlock {
 public:
  explicit InputBlock(std::string by) : id(std::move(by)) { Engine::Dispatch<BlockUserInput>(id, true); }
  ~InputBlock() { Engine::Dispatch<BlockUserInput>(id, false); }
  InputBlock(const InputBlock&) = delete;
  InputBlock& operator=(const InputBlock&) = delete;

 private:
  std::string id;
};

}  // namespace UI
