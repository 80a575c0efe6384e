/*
 * Keeps the handlers of an event and calls them in turn, while they may add, remove or call again
 * in the midst of it. Removing only blanks an entry; the vector shrinks once the outermost call
 * has ended. An `Owner` keeps references to the lists it was remembered for and can so leave them
 * all at once, and the hub keeps plain pointers to the registered lists in order to empty them
 * together.
 */
#include "engine/core/event.h"

#include <algorithm>

#include "engine/core/guard.h"
#include "engine/core/owner.h"

namespace Engine {

std::size_t ListenerList::Count() const {
  return std::count_if(entries.begin(), entries.end(), [](const Entry& e) { return e.owner != nullptr; });
}

std::uint32_t ListenerList::Add(Entry entry) {
  // Two functors can't be compared, so each one added gets an entry of its own; a repeated method
  // gets the id it already has.
  if (!entry.functor) {
    for (const Entry& e : entries)
      if (e.owner == entry.owner && e.thunk == entry.thunk && !std::memcmp(e.method, entry.method, sizeof(Method)))
        return e.id;
  }
  // Ids start at 1, so the 0 of an empty `Connection` matches no entry.
  entry.id = ++lastId;
  entries.push_back(std::move(entry));
  return lastId;
}

void ListenerList::Remove(const Owner& owner) {
  for (Entry& e : entries)
    if (e.owner == &owner) Retire(e);
  Compact();
}

void ListenerList::Remove(std::uint32_t id) {
  for (Entry& e : entries)
    if (e.id == id && e.owner) Retire(e);
  Compact();
}

void ListenerList::Remove(const Owner& owner, Thunk thunk, const Method& method) {
  for (Entry& e : entries)
    if (e.owner == &owner && e.thunk == thunk && !std::memcmp(e.method, method, sizeof(Method))) Retire(e);
  Compact();
}

void ListenerList::RemoveAll() {
  for (Entry& e : entries)
    if (e.owner) Retire(e);
  Compact();
}

void ListenerList::Call(void* arguments) {
  struct Depth {
    ListenerList& list;
    explicit Depth(ListenerList& list) : list(list) { ++list.depth; }
    ~Depth() {
      // Only the end of the outermost call brings this to 0. Until then `Compact` returns at once,
      // and the indices of the loops still running stay right.
      --list.depth;
      list.Compact();
    }
  } inside(*this);
  const std::size_t count = entries.size();
  for (std::size_t i = 0; i < count; ++i) {
    const Entry& e = entries[i];
    if (!e.owner) continue;
    // The list may grow under the call, so nothing of the entry is read after it has begun.
    const Thunk thunk = e.thunk;
    void* const object = e.object;
    Functor* const functor = e.functor.get();
    Method method;
    std::memcpy(method, e.method, sizeof method);
    Guarded(name, [&] { thunk(object, method, functor, arguments); });
  }
}

void ListenerList::Retire(Entry& entry) {
  entry.owner = nullptr;
  // This may be the very functor that is running, so it lives on in `retired` until `Compact`.
  if (entry.functor) retired.push_back(std::move(entry.functor));
  holes = true;
}

void ListenerList::Compact() {
  if (depth != 0 || !holes) return;
  holes = false;
  std::erase_if(entries, [](const Entry& e) { return e.owner == nullptr; });
  // A dying handler may itself hold the last thing that listens here.
  const auto gone = std::move(retired);
  retired.clear();
}

namespace {
std::vector<ListenerList*>& AllSignals() {
  static auto* all = new std::vector<ListenerList*>;
  return *all;
}
}  // namespace

void SignalHub::Register(ListenerList& list) { AllSignals().push_back(&list); }

void SignalHub::ForgetAll() {
  for (ListenerList* list : AllSignals()) list->RemoveAll();
}

void Owner::Remember(ListenerList& list) {
  std::erase_if(heard, [](const Ref<ListenerList>& known) { return !known; });  // who listens for long hears many
  if (std::find(heard.begin(), heard.end(), &list) == heard.end()) heard.push_back(&list);
}

void Owner::StopListening() {
  // Taken out first: `Remove` can destroy functors, and their destructors then find `heard`
  // already empty.
  const auto lists = std::move(heard);
  heard.clear();
  for (const auto& list : lists)
    if (auto* known = list.Get()) known->Remove(*this);
}

}  // namespace Engine
