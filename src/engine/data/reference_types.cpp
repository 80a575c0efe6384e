/*
 * Reads, writes and links fields that point at something else: shared records, named things such
 * as sprites, and objects of a template's tree. Only shared records are written with their
 * content; names and references write null. A reference is filled in two steps, with a Target
 * while reading and with the real object in Link.
 */
#include "engine/data/reference_types.h"

#include <boost/json/value.hpp>

#include "engine/data/reader.h"
#include "engine/data/record.h"
#include "engine/graphics/sprite.h"

namespace Engine {

// Shared records

std::string SharedType::Name() const {
  if (const RecordKind* own = Own()) return own->type().Name();
  return Kinds().empty() ? "a record" : Kinds()[0].type().Name();
}

bool SharedType::Read(const Json& json, void* to, Reader& reader) const {
  if (json.is_null()) return Set(to, nullptr), true;
  if (!json.is_object()) return reader.FailKind(json, Name());
  const RecordKind* kind = Own();
  // The last kind that fits wins. When none does, the base class itself is read, unless it is
  // abstract.
  for (const RecordKind& candidate : Kinds())
    if (candidate.fits(json)) kind = &candidate;
  if (!kind) return reader.Fail(json, "a record of an unknown kind");
  // What is missing keeps its value, in an object of its own: others may share the old one.
  const auto [oldKind, old] = KindOf(Get(to));
  // Only a record of the same class is copied; one that changes its kind starts from the defaults
  // of the new class.
  std::shared_ptr<void> made = kind->make(oldKind && oldKind->type == kind->type ? old : nullptr);
  kind->type().Read(json, const_cast<void*>(kind->derived(made.get())), reader);
  Set(to, std::move(made));
  return true;
}

std::pair<const RecordKind*, const void*> SharedType::KindOf(const void* base) const {
  for (const RecordKind& kind : Kinds())
    if (const void* derived = base ? kind.derived(base) : nullptr) return {&kind, derived};
  // An object whose class has no kind is treated as the base, so only the base's fields are
  // written.
  return {base ? Own() : nullptr, base};
}

void SharedType::Write(const void* from, Json& json) const {
  const auto [kind, object] = KindOf(Get(from));
  if (kind)
    kind->type().Write(object, json);
  else
    json = nullptr;
}

void SharedType::Link(void* value, const std::vector<Object*>& objects) const {
  const auto [kind, object] = KindOf(Get(value));
  if (!kind) return;
  // Each linked value gets its own record. In a shared one, linking the first tree would replace
  // the Targets that the next tree still needs. The address is new, so KindOf is asked again.
  Set(value, kind->make(object));
  kind->type().Link(const_cast<void*>(KindOf(Get(value)).second), objects);
}

// Names of other things

const Sprite* Named<Sprite>::Find(std::string_view name) { return FindSprite(name); }
bool Named<Sprite>::IsThere(const Sprite& sprite) { return !sprite.IsMissing(); }

bool NamedType::Read(const Json& json, void* to, Reader& reader) const {
  const void*& named = *static_cast<const void**>(to);
  if (json.is_null()) return named = nullptr, true;
  const auto* name = json.if_string();
  if (!name) return reader.FailKind(json, Name());
  const void* found = name->empty() ? nullptr : Find(*name);
  // An unknown name leaves the old value, but a missing sprite is stored and reported as well.
  if (found || name->empty()) named = found;
  return name->empty() || (found && IsThere(found)) ||
         reader.Fail(json, "there is no " + std::string(What()) + " \"" + std::string(*name) + "\"");
}

void NamedType::Write(const void*, Json& json) const { json = nullptr; }

bool RefType::Read(const Json& json, void* to, Reader& reader) const {
  const auto* name = json.if_string();
  if (!name) return json.is_null() || reader.FailKind(json, Name());
  std::string problem;
  const std::function fits = [this](const Component& component) { return Fits(component); };
  const Target* target = reader.FindObject(*name, IsComponent() ? fits : nullptr, problem);
  if (!target) return reader.Fail(json, problem);
  // Only the target's address goes into the field, so the reader's targets must outlast the values
  // it reads.
  Set(to, *target);
  return true;
}

void RefType::Write(const void*, Json& json) const { json = nullptr; }

}  // namespace Engine
