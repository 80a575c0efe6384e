/*
 * Carries values between memory and JSON by walking the fields of a described class and handing
 * each to its own ValueType. What goes wrong on the way collects in a Reader, and ReadValue or
 * Field::Set logs it with its path. Two tables stand beside this, filled as classes are described
 * and registered: the classes of each role, sorted by name, and the first values of static
 * members, which Field::Reset puts back.
 */
#include "engine/data/record.h"

#include <algorithm>
#include <array>
#include <boost/json/value.hpp>
#include <boost/unordered/unordered_flat_map.hpp>

#include "engine/core/log.h"
#include "engine/data/in_range.h"
#include "engine/data/json_asset.h"
#include "engine/data/reader.h"
#include "engine/data/register.h"
#include "engine/data/text_parts.h"

namespace Engine {

bool Reader::FailKind(const Json& at, const std::string& expected) {
  if (at.is_null()) return false;  // as good as missing
  std::string found = WriteJson(at);
  if (found.size() > 60) found.replace(60, std::string::npos, "…");
  return Fail(at, expected + " was expected instead of " + found);
}

// Records

const Field* RecordType::Find(std::string_view field) const {
  for (const Field& known : fields)
    if (known.name.size() == field.size() && SameIgnoringCase(known.name, field)) return &known;
  return nullptr;
}

// Walks the JSON and not the fields, so a missing member is never touched. The result only says
// that the JSON was an object; what was wrong with a member stands in the reader's notes.
bool RecordType::Read(const Json& json, void* to, Reader& reader) const {
  const auto* members = json.if_object();
  if (!members) return reader.FailKind(json, Name());
  for (const auto& member : *members) {
    if (const Field* field = Find(member.key()))
      field->type->Read(member.value(), field->In(to), reader);
    else if (reader.IsStrict())
      reader.Fail(member.value(), std::string(name) + " has no \"" + std::string(member.key()) + "\"");
  }
  return true;
}

void RecordType::Write(const void* from, Json& json) const {
  auto& members = json.emplace_object();
  for (const Field& field : fields) {
    const void* value = field.In(const_cast<void*>(from));
    if (!field.type->IsAbsent(value)) field.type->Write(value, members[field.name]);
  }
}

bool RecordType::NeedsLink() const {
  if (!needsLink) {
    // Stands as false while the fields are asked, so a record that holds its own kind ends the
    // recursion there.
    needsLink = false;
    needsLink = std::any_of(fields.begin(), fields.end(), [](const Field& f) { return f.type->NeedsLink(); });
  }
  return *needsLink;
}

void RecordType::Link(void* value, const std::vector<Object*>& objects) const {
  for (const Field& field : fields) field.type->Link(field.In(value), objects);
}

Json RecordType::GetStatics() const {
  Json json;
  // Works without an object as long as all fields are static: In then returns the fixed place and
  // ignores the null.
  Write(nullptr, json);
  return json;
}

void RecordType::ResetStatics() const {
  for (const Field& field : fields) field.Reset();
}

// Static fields

namespace {

/// What static members held when the program started, by their address.
boost::unordered_flat_map<const void*, AnyValue>& InitialValues() {
  static auto* values = new boost::unordered_flat_map<const void*, AnyValue>;
  return *values;
}

// The notes point into root, so it must be the very tree that was read, still alive and unchanged.
void LogNotes(const Reader& reader, const Json& root, const std::string& what) {
  for (const Reader::Note& note : reader.Notes()) {
    const std::string path = PathOf(root, *note.at);
    Log::Warning(what + (path.empty() || path[0] == '[' ? "" : ".") + path + ": " + note.text);
  }
}

}  // namespace

Json Field::Get() const { return WriteValue(*type, fixed); }

// Reads straight into the member, so the range and the enum check come afterwards and correct what
// was stored.
bool Field::Set(const Json& value) const {
  Reader reader;
  const bool good = type->Read(value, fixed, reader);
  LogNotes(reader, value, std::string(name));
  BringIntoRange(*this);
  // A state that only a newer version knows leads nowhere in this one.
  if (const auto* list = dynamic_cast<const EnumType*>(type); list && !list->IsMember(fixed)) return Reset(), false;
  return good && reader.Notes().empty();
}

bool Field::SetText(std::string_view text, std::string* error) const {
  if (type->ReadText(text, fixed)) return BringIntoRange(*this), true;
  if (error) *error = "\"" + std::string(text) + "\" is not " + type->Name();
  return false;
}

void Field::Reset() const {
  const auto initial = InitialValues().find(fixed);
  if (initial == InitialValues().end()) return;
  type->Assign(fixed, initial->second.Get());
  if (type->NeedsLink()) type->Link(fixed, {});
}

// Descriptions

RecordBuilder::RecordBuilder(std::string_view name) { type.name = name; }

void RecordBuilder::AddBase(const RecordType& base, std::ptrdiff_t offset) {
  for (Field field : base.Fields()) {
    // A field at 16 in a base that lies at 8 is at 24 in the derived class. Static members are
    // shifted too, but In ignores their offset.
    field.offset += offset;
    type.fields.push_back(field);
  }
}

void RecordBuilder::AddField(const char* name, const ValueType& valueType, std::ptrdiff_t offset) {
  type.fields.push_back({name, &valueType, offset});
}

void RecordBuilder::AddStatic(const char* name, const ValueType& valueType, void* place) {
  type.fields.push_back({name, &valueType, 0, place});
  // The first value noted for an address stays, as the member may have changed by a later call.
  if (InitialValues().contains(place)) return;
  AnyValue initial(valueType, place);
  // With no objects, linking gives a shared record a copy of its own. Otherwise the member and the
  // noted value could share one, and a change to the member would spoil what Reset restores. Reset
  // links for the same reason.
  if (valueType.NeedsLink()) valueType.Link(initial.Get(), {});
  InitialValues().emplace(place, std::move(initial));
}

// Names go to the class's own fields in the order they were added, static members last. Surplus
// names are dropped, and fields beyond the last name keep theirs.
void RecordBuilder::Rename(std::size_t inherited, const std::vector<std::string_view>& names) {
  for (std::size_t i = 0; i < names.size() && inherited + i < type.fields.size(); ++i)
    type.fields[inherited + i].name = names[i];
}

// Classes that announced themselves

namespace {

std::vector<Registered>& ClassesOf(Registered::Role role) {
  // Registrations run in static initialisers, whose order across files is open, so the first
  // caller makes the table.
  static auto* classes = new std::array<std::vector<Registered>, Registered::RoleCount>;
  return (*classes)[role];
}

}  // namespace

void AddRegistered(Registered::Role role, Registered registered) {
  if (role == Registered::Remote)
    for (const Field& field : registered.record().Fields()) UseRemoteRange(field);
  auto& classes = ClassesOf(role);
  // Keeps the list sorted, which the binary search in Registered::Find needs. Of equal names the
  // earlier one stays in front and is found. Pointers into the list hold only until the next
  // insertion.
  classes.insert(std::ranges::upper_bound(classes, registered.name, {}, &Registered::name), registered);
}

const std::vector<Registered>& Registered::All(Role role) { return ClassesOf(role); }

const Registered* Registered::Find(Role role, std::string_view name) {
  const auto& all = All(role);
  const auto at = std::ranges::lower_bound(all, name, {}, &Registered::name);
  return at != all.end() && at->name == name ? &*at : nullptr;
}

FoundField FindField(const void* member) {
  for (const Registered::Role role : {Registered::Saved, Registered::Remote})
    for (const Registered& registered : Registered::All(role))
      for (const Field& field : registered.record().Fields())
        if (field.fixed == member) return {&registered.record(), &field};
  return {};
}

const Json* FindMember(const Json& json, std::string_view name) {
  const auto* members = json.if_object();
  if (!members) return nullptr;
  for (const auto& member : *members)
    if (SameIgnoringCase(member.key(), name)) return &member.value();
  return nullptr;
}

// Reading and writing

bool ReadValue(const ValueType& type, const Json& json, void* to) {
  Reader reader;
  const bool good = type.Read(json, to, reader);
  LogNotes(reader, json, type.Name());
  // A record reads as good even when one of its members failed, so the notes count too.
  return good && reader.Notes().empty();
}

bool ReadValue(const ValueType& type, std::string_view text, void* to, std::string* error) {
  const std::optional<Json> json = ParseJsonToRead(text, error);
  return json && ReadValue(type, *json, to);
}

Json WriteValue(const ValueType& type, const void* from) {
  Json json;
  type.Write(from, json);
  return json;
}

std::string WriteValueText(const ValueType& type, const void* from, int indent) {
  return WriteJson(WriteValue(type, from), indent);
}

}  // namespace Engine
