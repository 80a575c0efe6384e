/*
 * Holds all documents in memory and answers every read from there, while writes go to a SQLite
 * file and then to its copy. Opening compares the two by their number of changes and their
 * content, takes the better one and brings the other up to it. A write that the file refuses stays
 * in `waiting` and goes along with the next one. The copy is then written as a whole, with the new
 * texts but the file's old count.
 */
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
  // An equal count with other content is enough: when the file refuses a write, the copy gets the
  // new texts while the count stays at what the file has.
  return copy.changes >= file.changes && copy != file;
}

// The pointer is never destroyed at exit, so a store that is still open then doesn't run its
// destructor; `CloseMain` does that.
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
  const Outcome outcome = path.empty() ? Outcome::Impossible : file.Open(path);
  isTaken = file.IsTaken();
  // With a bad name or a file that another game has, nothing is read and the copy isn't touched.
  if (!IsOurs()) return UseFile(outcome, false);

  // `Salvage` opens the same path by itself, so this connection has to be gone before.
  if (outcome != Outcome::Done) file.Close();
  DocumentState own = outcome == Outcome::Done ? file.ReadState() : DocumentFile::Salvage(path);
  auto second = copy.Read();
  const bool isSecondWhole = second && copy.IsWhole();
  // A damaged file loses to any copy that can be read, whatever their counts. Otherwise a copy
  // with 12 changes wins over a file with 10, and one with 10 loses to a file with 12.
  const bool isSecondBetter = second && (outcome == Outcome::Damaged || IsBetter(*second, own));
  const bool isSame = isSecondWhole && (isSecondBetter || second->changes == own.changes);
  // Must come before the next line, which may move from `own`. `second` is moved from in one of
  // the two lines at most.
  if (second && !isSecondBetter && *second != own) older = std::move(*second);
  state = std::move(isSecondBetter ? *second : own);
  // The copy is left alone only when it already has this state and the file opened well.
  isCopied = (isSame && outcome == Outcome::Done) || copy.Replace(state);
  // A copy that ends early may lack the last writes, and what was read from the damaged file
  // needn't have them either.
  hasLost = outcome == Outcome::Damaged && !isSecondWhole;
  if (isSecondBetter && outcome != Outcome::Damaged)
    Log::Warning(Format("{0} lacked something. Its copy has everything.", path));
  UseFile(outcome, isSecondBetter);
}

/// Brings it to what is known, when it is damaged or behind.
void DocumentStore::UseFile(Outcome outcome, bool isBehind) {
  if (outcome == Outcome::Damaged) {
    Log::Error(Format("The saved data is damaged. {0} entries of it {1}.", state.All().size(),
                      hasLost ? "could be read and go on" : "are in its copy and go on"));
    isBehind = true;
    // The damaged file is moved away only once the copy has the state; otherwise it stays in its
    // place and the store goes on in memory.
    if (isCopied && SetAside()) outcome = file.Open(path);
  }
  if (outcome == Outcome::Done && isBehind) outcome = file.Replace(state);
  onDisk = outcome == Outcome::Done;
  if (onDisk) return;
  file.Close();
  Log::Error(Format("{0} can't be used: {1}. {2}", path, path.empty() ? "it has no name" : file.Problem(),
                    isCopied ? "What happens now is kept in its copy." : "Nothing that happens now will be kept."));
}

/// Under a name that is free. What was written last goes first: it must never meet another file.
bool DocumentStore::SetAside() {
  file.Close();
  std::string aside = path + ".damaged";
  // The first is "save.db.damaged", the next "save.db.damaged2".
  for (int i = 2; ::access(aside.c_str(), F_OK) == 0; ++i) aside = path + ".damaged" + std::to_string(i);
  std::rename((path + "-wal").c_str(), (aside + "-wal").c_str());
  const bool isAside = std::rename(path.c_str(), aside.c_str()) == 0;
  if (isAside) Log::Info(Format("The damaged file is kept as {0}.", aside));
  return isAside;
}

// Reading and writing

bool DocumentStore::Write(std::span<const Document> documents) {
  // Only what waited before this call is replaced by a newer text of the same key. Two documents
  // of one key within the call both stay, in their order, and the later one counts.
  const auto older = static_cast<std::ptrdiff_t>(waiting.size());
  for (const Document& document : documents) {
    state.Put(document);
    const auto old = std::find_if(waiting.rend() - older, waiting.rend(),
                                  [&](const Document& d) { return SameKey(d, document); });
    old == waiting.rend() ? waiting.push_back(document) : void(*old = document);
  }
  // Each waiting document is one change: at 10 changes, with 2 waiting and 3 new ones of which one
  // replaces a waiting one, the file gets 14.
  const std::int64_t changes = state.changes + static_cast<std::int64_t>(waiting.size());
  const auto write = [&] { return onDisk ? file.Write(waiting, changes) : Outcome::Done; };
  Outcome outcome = write();
  if (outcome == Outcome::Damaged) {
    // `UseFile` moves a damaged file away only when the copy is good, so the copy is tried once
    // more first. The state in it already has the new documents.
    isCopied = isCopied || copy.Replace(state);
    UseFile(outcome, true);
    // The new file may already have these documents from the state; putting or removing them again
    // does no harm and brings the count up.
    outcome = write();
  }
  const bool isWritten = outcome == Outcome::Done;
  // Has to run before `state.changes` moves on, since the part must begin at the count where the
  // copy ends, or reading would stop there.
  isCopied = isWritten && isCopied && copy.Add(state.changes, changes, waiting);
  if (isWritten) {
    state.changes = changes;
    waiting.clear();
  }
  // At once, not at the next flush: until then only one of the two would have everything, or none.
  if (!isCopied && IsOurs()) isCopied = copy.Replace(state);
  if (IsOnDisk()) {
    hasComplained = false;
  } else if (!std::exchange(hasComplained, true)) {
    Log::Error(
        Format("Nothing can be saved at the moment: {0}. The game goes on and tries again.", file.Problem()));
  }
  return IsOnDisk();
}

bool DocumentStore::Write(std::string_view collection, std::string_view key, std::optional<std::string> text) {
  const Document document{std::string(collection), std::string(key), std::move(text)};
  return Write({&document, 1});
}

// A view into the state, without a copy of the text. A document with an empty text is found and
// differs from none.
std::optional<std::string_view> DocumentStore::Read(std::string_view collection, std::string_view key) const {
  const Document* document = state.Find(collection, key);
  return document ? document->text : std::optional<std::string_view>();
}

// Filled only while opening, so it has nothing when the copy was better, equal or missing.
std::optional<std::string_view> DocumentStore::ReadOlder(std::string_view collection, std::string_view key) const {
  const Document* document = older.Find(collection, key);
  return document ? document->text : std::optional<std::string_view>();
}

std::vector<Document> DocumentStore::ReadAll(std::string_view collection) const {
  std::vector<Document> all;
  std::copy_if(All().begin(), All().end(), std::back_inserter(all),
               [&](const Document& document) { return document.collection == collection; });
  return all;
}

void DocumentStore::Flush() {
  if (!waiting.empty()) Write({});
  if (onDisk) file.Settle();
  // Appended parts aren't waited for on the device, but a replaced copy is. This also drops the
  // old writes behind the state, so the copy doesn't grow forever.
  if (IsOurs() && !(isCopied && copy.IsShort())) isCopied = copy.Replace(state);
}

}  // namespace Engine
