#pragma once

#include <memory>
#include <string_view>

#include "engine/core/object.h"
#include "engine/data/assets.h"

namespace Engine {

struct TemplatePlan;

/// A tree of objects with its components and their fields, from a file under assets/ui or written out inside
/// another template. What a game copies many times (rows, icons, screens, levels) is a template.
class Template {
 public:
  /// None until it is loaded; absent in a field that names nothing.
  Template() = default;
  /// "popups/pre_level" or "ui/popups/pre_level". Read once and kept. Mistakes are logged with file and line, and
  /// the rest works.
  static Template Load(std::string_view name);
  explicit operator bool() const { return plan != nullptr; }

  /// A new tree at the end of `parent`'s children. Every field has its value before the first hook runs, and the
  /// create and enable hooks have run when it arrives here, unless it is not active.
  Object& Build(Object* parent, bool active = true) const;
  /// The same, for what the new tree's root (or something below it) can do.
  template <class T>
  T* Build(Object* parent, bool active = true) const {
    return Build(parent, active).template GetInChildren<T>();
  }

  explicit Template(std::shared_ptr<TemplatePlan> plan) : plan(std::move(plan)) {}

 private:
  std::shared_ptr<TemplatePlan> plan;
};

/// Reads every template anew and tells all that is wrong.
std::vector<Mistake> CheckAllTemplates();
/// The next `Load` reads its file again.
void ForgetTemplates();

}  // namespace Engine
