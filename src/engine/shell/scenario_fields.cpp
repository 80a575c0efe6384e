/*
 * Looks up one field of a record by the names before and after the first dot, in saved records
 * before remote ones, and gives its value as text, or nothing when neither has it.
 */
#include "engine/data/record.h"
#include "engine/shell/debug_options.h"
#include "engine/shell/scenario.h"

namespace Engine {
namespace {

SCENARIO_VALUE("CLASS.FIELD", "A saved or remote value: `expect GlobalSaveData.isHapticEnabled true`.") {
  const std::size_t dot = name.find('.');
  for (const auto role : {Registered::Saved, Registered::Remote}) {
    const Registered* found = Registered::Find(role, name.substr(0, dot));
    const Field* field = found ? found->record().Find(name.substr(dot + 1)) : nullptr;
    if (field) return PrintValue(*field->type, field->fixed);
  }
  return {};
}

}  // namespace
}  // namespace Engine
