/*
 * Turns enumeration values into JSON and back through the virtual `Names`, `Get` and `Set`, so the
 * same code serves whatever enumeration stands behind them.
 */
#include "engine/data/enum_type.h"

#include <boost/json/value.hpp>

#include "engine/data/named_enum.h"
#include "engine/data/reader.h"
#include "engine/data/text_parts.h"

namespace Engine {

bool EnumType::Read(const Json& json, void* to, Reader& reader) const {
  std::int64_t number = 0;
  // Complaints about the number go here, so `reader` hears of a bad value from `FailKind` alone.
  Reader quiet;
  const bool good = json.is_string() ? ReadText(json.get_string(), to)
                                     : TypeOf<std::int64_t>().Read(json, &number, quiet) && Set(to, number);
  return good || reader.FailKind(json, Name());
}

void EnumType::Write(const void* from, Json& json) const { json = Get(from); }

bool EnumType::ReadText(std::string_view text, void* to) const {
  std::int64_t number = 0;
  if (TypeOf<std::int64_t>().ReadText(text, &number)) return Set(to, number);
  for (const EnumName& known : Names())
    if (SameIgnoringCase(Trimmed(text), known.name)) return Set(to, known.value);
  return false;
}

// Reading also lets in numbers without a name, as `Set` looks only at their size; this finds them.
bool EnumType::IsMember(const void* value) const { return !NameIn(Names(), Get(value)).empty(); }

}  // namespace Engine
