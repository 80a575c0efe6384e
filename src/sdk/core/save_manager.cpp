/*
 * Moves the static members of registered saved classes to and from the document store, one
 * document per field, with the class name as its collection. Load sets first values and reads the
 * stored texts over them. Saves become lists of Change that are written at once, or gathered while
 * a SaveTogether block runs; MarkChanged puts them off to the end of the frame. Export and Restore
 * carry progress between devices as one JSON text, without the classes marked Local but with
 * members that this version doesn't know.
 */
#include "sdk/core/save_manager.h"

#include <algorithm>
#include <boost/json.hpp>

#include "engine/core/guard.h"
#include "engine/core/log.h"
#include "engine/core/task.h"
#include "engine/storage/document_store.h"
#include "sdk/core/after_saving.h"
#include "sdk/core/sdk_log.h"

namespace SDK {
namespace {

using Engine::DocumentStore;
using Engine::Field;
using Engine::Format;
using Engine::Json;
using Engine::RecordType;
using Engine::Registered;

/// Values that couldn't be read are kept here, out of the way of what takes their place.
constexpr std::string_view SetAside = "set aside";
/// What a newer version on another device has saved and this one doesn't know, by class. It goes on with the
/// player.
constexpr std::string_view OfNewerVersion = "of a newer version";

// Names a field to write, not its value: the value is read when Write runs. Equality compares the
// pointers, which is how AddOnce drops duplicates.
struct Change {
  const RecordType* type;
  const Field* field;
  bool operator==(const Change&) const = default;
};

struct State {
  // Classes to be written at the end of the frame.
  std::vector<const RecordType*> marked;
  // Gathered by the running SaveTogether blocks, in order, so that a block that throws can cut off
  // its own tail.
  std::vector<Change> together;
  // What AfterSaving was given inside a block, to be called once the outermost one has written.
  std::vector<std::function<void()>> untold;
  int depth = 0;  // of SaveTogether
  // A SaveMarkedAtEndOfFrame is already under way, so further marks needn't start another.
  bool waiting = false;
};

State& TheState() {
  // Built at first use and never deleted, so it can still be used while other statics are
  // destroyed at exit.
  static auto* state = new State;
  return *state;
}

using FirstValuesList = std::vector<std::pair<void (*)(), FirstValues::From>>;
FirstValuesList& AllFirstValues() {
  // FirstValues objects may be constructed in other source files before the statics of this one,
  // so the list is built on demand.
  static auto* all = new FirstValuesList;
  return *all;
}

template <class T>
void AddOnce(std::vector<T>& list, const T& item) {
  if (std::find(list.begin(), list.end(), item) == list.end()) list.push_back(item);
}

void Write(const std::vector<Change>& changes) {
  DocumentStore& store = DocumentStore::Main();
  std::vector<DocumentStore::Document> documents;
  // Fields whose text equals the stored one are skipped, so saving a whole class costs a write
  // only for what changed. The rest goes to the store in a single call.
  for (const auto& [type, field] : changes)
    if (std::string text = Engine::WriteJson(field->Get()); store.Read(type->ClassName(), field->name) != text)
      documents.push_back({std::string(type->ClassName()), std::string(field->name), std::move(text)});
  if (!documents.empty()) store.Write(documents);
}

void Save(const std::vector<Change>& changes) {
  State& state = TheState();
  // Outside SaveTogether the write happens here; inside, the fields are only noted, and a field
  // saved twice is written once with its last value.
  if (state.depth == 0) return Write(changes);
  for (const Change& change : changes) AddOnce(state.together, change);
}

void AddAll(std::vector<Change>& changes, const RecordType& type) {
  for (const Field& field : type.Fields())
    if (field.fixed) changes.push_back({&type, &field});
}

void WriteMarked() {
  std::vector<Change> changes;
  for (const RecordType* type : std::exchange(TheState().marked, {})) AddAll(changes, *type);
  Write(changes);
}

Engine::Task<> SaveMarkedAtEndOfFrame() {
  co_await Engine::EndOfFrame();
  // Cleared before writing, so that a later mark starts a new wait.
  TheState().waiting = false;
  WriteMarked();
}

void SetFirstValues(bool alsoLocal) {
  // Without alsoLocal the Local classes keep their values and no FirstValues function runs;
  // Restore then calls the ones for any device itself.
  for (const Registered& saved : Registered::All(Registered::Saved))
    if (alsoLocal || saved.option != "Local") saved.record().ResetStatics();
  if (alsoLocal)
    for (const auto& [set, from] : AllFirstValues()) set();
}

/// False when something of it had to be left out.
bool ReadField(const RecordType& type, std::string_view name, std::string_view text) {
  const Field* field = type.Find(name);
  if (!field || !field->fixed) return true;  // of another version; it stays where it is
  std::string error;
  const auto json = Engine::ParseJson(text, &error);
  if (!json) SDKLog::Error(Format("{0}.{1} can't be read: {2}", type.ClassName(), name, error), "Load");
  return json && field->Set(*json);
}

/// What was to be written since then has the values of the file again.
void TakeBack(std::size_t since) {
  std::vector<Change>& together = TheState().together;
  // Copied before the list is cut. With 3 entries before the block and 5 when it throws, entries 3
  // and 4 are taken back and the first three stay. A field changed without being saved isn't
  // listed here and keeps its new value.
  const std::vector<Change> lost(together.begin() + static_cast<std::ptrdiff_t>(since), together.end());
  together.resize(since);
  for (const auto& [type, field] : lost) {
    const auto text = DocumentStore::Main().Read(type->ClassName(), field->name);
    // A field that was never stored has no text to return to and gets its default.
    text ? (void)ReadField(*type, field->name, *text) : field->Reset();
  }
}

/// For the other devices, and in its own place for the day when this game is updated.
void KeepUnknown(std::string_view className, const boost::json::object& members) {
  // Other names are those of the store's own collections.
  if (members.empty() || className.empty() || className[0] < 'A' || className[0] > 'Z') return;
  // A member gems of an unknown class Shop is written twice: within the object under
  // OfNewerVersion, from which Export takes it, and as the document gems of Shop, where Load finds
  // it once the class has that field.
  std::vector<DocumentStore::Document> documents{
      {std::string(OfNewerVersion), std::string(className), Engine::WriteJson(members)}};
  for (const auto& [name, value] : members)
    documents.push_back({std::string(className), std::string(name), Engine::WriteJson(value)});
  DocumentStore::Main().Write(documents);
}

/// Goes with the progress that it belongs to.
void ForgetUnknown() {
  std::vector<DocumentStore::Document> gone;
  for (const auto& [collection, className, text] : DocumentStore::Main().ReadAll(OfNewerVersion)) {
    const Registered* saved = Registered::Find(Registered::Saved, className);
    // Members that this version has come to know are not removed from their own place, since the
    // class now saves them there itself.
    if (const auto members = Engine::ParseJson(*text); members && members->is_object())
      for (const auto& [name, value] : members->get_object())
        if (!saved || !saved->record().Find(name)) gone.push_back({className, std::string(name), std::nullopt});
    gone.push_back({collection, className, std::nullopt});
  }
  if (!gone.empty()) DocumentStore::Main().Write(gone);
}

void AddUnknown(boost::json::object& all) {
  for (const auto& [collection, className, text] : DocumentStore::Main().ReadAll(OfNewerVersion)) {
    const auto members = Engine::ParseJson(*text);
    const Registered* saved = Registered::Find(Registered::Saved, className);
    if (!members || !members->is_object() || (saved && saved->option == "Local")) continue;
    // Creates a null entry for a class that isn't registered, which the next line turns into an
    // object.
    auto& known = all[className];
    if (!known.is_object()) known = boost::json::object();
    // A name known by now is passed over, or the kept copy would replace the current value that
    // Export has already put in.
    for (const auto& [name, value] : members->get_object())
      if (!saved || !saved->record().Find(name)) known.get_object()[name] = value;
  }
}

}  // namespace

// Only registers the function. Load and Reset call all of them, Restore just those for any device.
FirstValues::FirstValues(void (*set)(), From from) { AllFirstValues().emplace_back(set, from); }

void SaveManager::Load() {
  DocumentStore& store = DocumentStore::Main();
  // Older marks belong to values that are about to be replaced.
  TheState().marked.clear();
  // Comes first, so that a field without a document ends up with its first value.
  SetFirstValues(true);
  std::vector<DocumentStore::Document> mended;
  for (const auto& [name, key, text] : store.All()) {
    const Registered* saved = Registered::Find(Registered::Saved, name);
    // Documents of unregistered collections are left alone.
    if (!saved || ReadField(saved->record(), key, *text)) continue;
    // Text of the field coins in Wallet that can't be read goes under the key Wallet.coins. If an
    // older text of the same field can be read, it becomes the current document again.
    mended.push_back({std::string(SetAside), name + "." + key, text});
    if (const auto older = store.ReadOlder(name, key); older && ReadField(saved->record(), key, *older))
      mended.push_back({name, key, std::string(*older)});
  }
  // Written after the loop, so the store doesn't change while its documents are being walked.
  if (!mended.empty()) store.Write(mended);
}

void SaveManager::SaveClass(const RecordType& type) {
  std::vector<Change> changes;
  AddAll(changes, type);
  Save(changes);
  SDKLog::Debug(Format("Saved save class : {0}", type.ClassName()), "SaveClass");
}

void SaveManager::SaveField(const RecordType& type, const std::vector<std::string_view>& names) {
  std::vector<Change> changes;
  std::string list;
  for (const auto name : names) {
    const Field* field = type.Find(name);
    // A wrong name is logged and left out; the other fields are still saved.
    if (field && field->fixed)
      changes.push_back({&type, field});
    else
      SDKLog::Error(Format("{0} has no saved field {1}.", type.ClassName(), name), "SaveField");
    list += (list.empty() ? "" : ", ") + std::string(name);
  }
  Save(changes);
  SDKLog::Debug(Format("Saved field at {0}. Field names : {1}", type.ClassName(), list), "SaveField");
}

void SaveManager::SaveField(const void* member) {
  // Finds class and field by the member's address, so the caller must pass the static member
  // itself and not a copy.
  const auto [type, field] = Engine::FindField(member);
  if (field)
    SaveField(*type, {field->name});
  else
    SDKLog::Error("The member belongs to no described class.", "SaveField");
}

void SaveManager::MarkChanged(const RecordType& type) {
  State& state = TheState();
  // Within SaveTogether the class joins the block at once, so that it is written, or taken back,
  // with the rest.
  if (state.depth > 0) return SaveClass(type);
  AddOnce(state.marked, &type);
  if (!std::exchange(state.waiting, true)) SaveMarkedAtEndOfFrame().Forget();
}

void SaveManager::SaveAllClasses() {
  std::vector<Change> changes;
  for (const Registered& saved : Registered::All(Registered::Saved)) AddAll(changes, saved.record());
  Save(changes);
}

void SaveManager::Flush() { DocumentStore::Main().Flush(); }
bool SaveManager::IsKept() { return DocumentStore::Main().IsOnDisk(); }
bool SaveManager::HasLost() { return DocumentStore::Main().HasLost(); }

void SaveManager::SaveTogether(const std::function<void()>& changes) {
  State& state = TheState();
  if (state.depth == 0) WriteMarked();  // what fails here takes nothing of it back
  // The lengths mark where this block's part begins; a nested block that throws leaves the entries
  // of the outer one in place.
  const std::size_t before = state.together.size(), toldBefore = state.untold.size();
  ++state.depth;
  try {
    changes();
  } catch (...) {
    --state.depth;
    state.untold.resize(toldBefore);
    TakeBack(before);
    // Passed on, so an outer block that doesn't catch it takes its own part back too.
    throw;
  }
  // Only the outermost block writes, which puts the changes of all nested ones into a single store
  // write.
  if (--state.depth > 0) return;
  Write(std::exchange(state.together, {}));
  // Runs with depth back at 0, so what these functions save is written directly. The list is
  // emptied first and each call is guarded on its own.
  for (const auto& tell : std::exchange(state.untold, {})) Engine::Guarded("after saving", tell);
}

void AfterSaving(std::function<void()> tell) {
  State& state = TheState();
  // Outside a block there is nothing to wait for, and the function runs at once.
  state.depth > 0 ? state.untold.push_back(std::move(tell)) : tell();
}

std::string SaveManager::Export() {
  boost::json::object all;
  // Takes the values from memory, not from the store, so changes that are only marked are
  // included.
  for (const Registered& saved : Registered::All(Registered::Saved))
    if (saved.option != "Local") all[saved.name] = saved.record().GetStatics();
  AddUnknown(all);
  return Engine::WriteJson(all);
}

bool SaveManager::Restore(std::string_view text) {
  std::string error;
  const auto json = Engine::ParseJson(text, &error);
  if (!json || !json->is_object()) {
    SDKLog::Error(Format("The saved data can't be restored: {0}", error), "Restore");
    return false;
  }
  // Reached only with a readable object; a bad text has returned before anything was changed.
  SetFirstValues(false);
  // Must come before KeepUnknown below, or it would delete what has just been kept.
  ForgetUnknown();
  // Fields and values are collected first and set only after the FirstValues functions, so that
  // restored values win over first ones. The pointers refer into json, which lives until the end.
  std::vector<std::pair<const Field*, const Json*>> known;
  for (const auto& [name, members] : json->get_object()) {
    const Registered* saved = Registered::Find(Registered::Saved, name);
    if ((saved && saved->option == "Local") || !members.is_object()) continue;
    boost::json::object unknown;
    for (const auto& [key, value] : members.get_object()) {
      const Field* field = saved ? saved->record().Find(key) : nullptr;
      if (field && field->fixed)
        known.emplace_back(field, &value);
      else
        unknown[key] = value;
    }
    KeepUnknown(name, unknown);
  }
  // Functions for other cases are skipped, because the Local classes have kept their values.
  for (const auto& [set, from] : AllFirstValues())
    if (from == FirstValues::From::AnyDevice) set();
  for (const auto& [field, value] : known) field->Set(*value);
  SaveAllClasses();
  // Raised after saving, so listeners find the restored values in the fields and already handed on
  // for writing.
  OnRestoreFinished();
  return true;
}

void SaveManager::Reset() {
  // Includes the Local classes, unlike Restore.
  SetFirstValues(true);
  SaveAllClasses();
}

}  // namespace SDK
