#include "engine/storage/document_store.h"

#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <memory>
#include <utility>

#include "engine/core/log.h"
#include "engine/storage/files.h"

namespace Engine {
namespace {

using Outcome = DocumentFile::Outcome;

bool SameKey(const Document& a, const Document& b) { return a.key == b.key && a.collection == b.collection; }

/// Of two states that should be the same the copy's is right: it has a checksum.
bool IsBetter(const DocumentState& copy, const DocumentState& file) {
  return copy.changes > file.changes || (copy.changes == file.changes && copy.documents != file.documents);
}

std::unique_ptr<DocumentStore>& TheMain() {
  static auto* main = new std::unique_ptr<DocumentStore>;
  return *main;
}

}  // namespace

DocumentStore::DocumentStore(std::string_view name) : path(Files::Path(name)), copy(std::string(name) + ".copy") {
  Open();
}

DocumentStore::~DocumentStore() {
  if (!waiting.empty()) Write({});
}

DocumentStore& DocumentStore::Main() {
  static auto* folder = new std::string;
  auto& main = TheMain();
  if (!main || *folder != Files::Folder()) {
    main.reset();
    *folder = Files::Folder();
    main = std::make_unique<DocumentStore>("save.db");
  }
  return *main;
}

void DocumentStore::CloseMain() { TheMain().reset(); }

// Opening

/// The copy is put right first, then the file from it: wherever this is interrupted, one of the two is whole, and
/// the next start does the rest.
void DocumentStore::Open() {
  Outcome outcome = path.empty() ? Outcome::Impossible : file.Open(path);
  isTaken = file.IsTaken();
  onDisk = isCopied = false;
  if (!IsOurs()) return LiveInMemory({});

  const bool isDamaged = outcome == Outcome::Damaged;
  if (outcome != Outcome::Done) file.Close();
  const DocumentState own = outcome == Outcome::Done ? file.ReadState() : DocumentFile::Salvage(path);
  const auto second = copy.Read();
  const bool isSecondWhole = second && copy.IsWhole();
  const bool isSecondBetter = second && (isDamaged || IsBetter(*second, own));
  const DocumentState& state = isSecondBetter ? *second : own;
  const bool isSame = isSecondWhole && second->changes == state.changes;
  isCopied = (isSame && outcome == Outcome::Done) || copy.Replace(state);

  if (isDamaged) {
    hasLost = !isSecondWhole;
    Log::Error(Format("The saved data is damaged. {0} entries of it {1}.", state.documents.size(),
                      second ? "are in its copy and go on" : "could be read and go on"));
    if (isCopied && SetAside()) outcome = file.Open(path);
  } else if (isSecondBetter) {
    Log::Warning(Format("{0} lacked something. Its copy has everything.", path));
  }
  if (outcome == Outcome::Done && (isDamaged || isSecondBetter)) outcome = file.Replace(state);
  onDisk = outcome == Outcome::Done;
  changes = state.changes;
  if (!onDisk) LiveInMemory(state);
}

void DocumentStore::LiveInMemory(const DocumentState& state) {
  Log::Error(Format("{0} can't be used: {1}. {2}", path, path.empty() ? "it has no name" : file.Problem(),
                    isCopied ? "What happens now is kept in its copy." : "Nothing that happens now will be kept."));
  file.OpenInMemory();
  file.Replace(state);
}

/// Under a name that is free. What was written last goes first: it must never meet another file.
bool DocumentStore::SetAside() {
  file.Close();
  std::string aside = path + ".damaged";
  for (int i = 2; ::access(aside.c_str(), F_OK) == 0; ++i) aside = path + ".damaged" + std::to_string(i);
  std::rename((path + "-wal").c_str(), (aside + "-wal").c_str());
  const bool isAside = std::rename(path.c_str(), aside.c_str()) == 0;
  if (isAside) Log::Info(Format("The damaged file is kept as {0}.", aside));
  return isAside;
}

// Reading and writing

bool DocumentStore::Write(std::span<const Document> documents) {
  std::vector<Document> all;
  if (!waiting.empty()) {
    std::erase_if(waiting, [&](const Document& old) {
      return std::any_of(documents.begin(), documents.end(), [&](const Document& d) { return SameKey(d, old); });
    });
    all = std::move(waiting);
    all.insert(all.end(), documents.begin(), documents.end());
    documents = all;
  }
  Outcome outcome = file.Write(documents);
  if (outcome == Outcome::Damaged) {
    Open();
    outcome = file.Write(documents);
  }
  waiting.clear();
  if (outcome == Outcome::Done) {
    const std::int64_t before = std::exchange(changes, file.Changes());
    if (isCopied && changes != before) isCopied = copy.Add(before, changes, documents);
    hasComplained = false;
  } else {
    waiting.assign(documents.begin(), documents.end());
    if (!std::exchange(hasComplained, true))
      Log::Error(
          Format("Nothing can be saved at the moment: {0}. The game goes on and tries again.", file.Problem()));
  }
  return IsOnDisk();
}

bool DocumentStore::Write(std::string_view collection, std::string_view key, std::optional<std::string> text) {
  const Document document{std::string(collection), std::string(key), std::move(text)};
  return Write({&document, 1});
}

std::optional<std::string> DocumentStore::Read(std::string_view collection, std::string_view key) const {
  for (auto d = waiting.rbegin(); d != waiting.rend(); ++d)
    if (d->key == key && d->collection == collection) return d->text;
  return file.Read(collection, key);
}

std::vector<Document> DocumentStore::ReadAll(std::string_view collection) const {
  std::vector<Document> all = file.ReadAll(collection);
  for (const Document& d : waiting) {
    if (d.collection != collection) continue;
    const auto old = std::find_if(all.begin(), all.end(), [&](const Document& o) { return o.key == d.key; });
    if (old != all.end())
      old->text = d.text;
    else
      all.push_back(d);
  }
  std::erase_if(all, [](const Document& d) { return !d.text; });
  return all;
}

void DocumentStore::Flush() {
  if (!waiting.empty()) Write({});
  if (onDisk) file.Settle();
  if (!IsOurs() || (isCopied && copy.IsShort())) return;
  // The copy is made of itself, so that damage of the file can't get into it.
  auto state = isCopied ? copy.Read() : std::nullopt;
  if (!state || state->changes != changes) state = file.ReadState();
  isCopied = copy.Replace(*state);
}

}  // namespace Engine
