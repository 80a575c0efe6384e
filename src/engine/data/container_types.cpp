/*
 * Reads, writes and links lists, maps and optional values without knowing their C++ types. Each
 * method walks the container through the virtual functions of its class and hands every element to
 * the type that describes it. A bad element inside a JSON list or map is left out while the rest
 * is still read; only a value of the wrong kind makes the whole read fail.
 */
#include "engine/data/container_types.h"

#include <boost/json/value.hpp>

#include "engine/data/reader.h"
#include "engine/data/text_parts.h"

namespace Engine {

bool ListType::Read(const Json& json, void* to, Reader& reader) const {
  const auto* list = json.if_array();
  if (!list) return reader.FailKind(json, Name());
  // Shrinking to nothing first makes every element a fresh one, so nothing of the old list shows
  // through.
  Resize(to, 0);
  Resize(to, list->size());
  // Moves on only after a success, so the next item takes the slot of a failed one: for whole
  // numbers, [1, "x", 3] ends as 1, 3.
  std::size_t size = 0;
  for (const Json& item : *list)
    if (Item().Read(item, At(to, size), reader)) ++size;
  Resize(to, size);  // without those that can't be read
  return true;
}

void ListType::Write(const void* from, Json& json) const {
  auto& list = json.emplace_array();
  for (std::size_t i = 0; i < Size(from); ++i)
    Item().Write(At(const_cast<void*>(from), i), list.emplace_back(nullptr));
}

bool ListType::ReadText(std::string_view text, void* to) const {
  const AnyValue read(*this, to);
  Resize(read.Get(), 0);
  if (!Trimmed(text).empty())
    for (const std::string_view part : Split(text, '_')) {
      const std::size_t size = Size(read.Get());
      Resize(read.Get(), size + 1);
      if (!Item().ReadText(Trimmed(part), At(read.Get(), size))) return false;
    }
  // Reached only when every part could be read; a bad part returns before the result is assigned.
  Assign(to, read.Get());
  return true;
}

void ListType::Link(void* value, const std::vector<Object*>& objects) const {
  for (std::size_t i = 0; i < Size(value); ++i) Item().Link(At(value, i), objects);
}

bool MapType::Read(const Json& json, void* to, Reader& reader) const {
  const auto* members = json.if_object();
  if (!members) return reader.FailKind(json, Name());
  Clear(to);
  for (const auto& member : *members) {
    const std::size_t before = reader.Notes().size();
    // A bad key fails without a note, while a bad value has usually left its own. Comparing the
    // counts avoids a second, misleading message about the key.
    if (!ReadEntry(member.key(), member.value(), to, reader) && reader.Notes().size() == before)
      reader.Fail(member.value(),
                  "\"" + std::string(member.key()) + "\" is no key here; " + Key().Name() + " was expected");
  }
  return true;
}

void MapType::Write(const void* from, Json& json) const {
  struct Context {
    const MapType& type;
    boost::json::object& members;
  } context{*this, json.emplace_object()};
  Visit(
      const_cast<void*>(from),
      [](const void* key, void* value, void* context) {
        const auto& [type, members] = *static_cast<Context*>(context);
        Json name;
        type.Key().Write(key, name);
        // Member names must be strings, so any other key is stored as its JSON text: the number 7
        // becomes "7".
        type.Item().Write(value, members[name.is_string() ? std::string(name.get_string()) : WriteJson(name)]);
      },
      &context);
}

void MapType::Link(void* value, const std::vector<Object*>& objects) const {
  std::pair context{this, &objects};
  Visit(
      value,
      [](const void*, void* item, void* context) {
        const auto& [type, objects] =
            *static_cast<std::pair<const MapType*, const std::vector<Object*>*>*>(context);
        type->Item().Link(item, *objects);
      },
      &context);
}

bool OptionalType::Read(const Json& json, void* to, Reader& reader) const {
  if (json.is_null()) return Clear(to), true;
  // A value already there is read into in place. One filled in just for this read is taken away
  // again if it fails, so an empty optional stays empty.
  const bool wasThere = Get(to);
  if (Item().Read(json, wasThere ? Get(to) : Fill(to), reader)) return true;
  if (!wasThere) Clear(to);
  return false;
}

void OptionalType::Write(const void* from, Json& json) const {
  if (const void* value = Get(const_cast<void*>(from)))
    Item().Write(value, json);
  else
    json = nullptr;
}

bool OptionalType::ReadText(std::string_view text, void* to) const {
  const bool wasThere = Get(to);
  if (Item().ReadText(text, wasThere ? Get(to) : Fill(to))) return true;
  if (!wasThere) Clear(to);
  return false;
}

void OptionalType::Link(void* value, const std::vector<Object*>& objects) const {
  if (void* held = Get(value)) Item().Link(held, objects);
}

}  // namespace Engine
