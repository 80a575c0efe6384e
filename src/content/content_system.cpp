/*
 * Merges the shipped catalogue with the kept and the fetched one, and fetches, checks and reads
 * the files behind each key. Initialize has to come first: it sets the address, the shipped hashes
 * and the catalogue that the rest relies on. Entries from elsewhere pass through Take, which plays
 * them at once or parks them in updates while an older version is whole on the device.
 * FetchUpdates brings the parked ones in and calls Take again to swap them. Kept files are named
 * by their SHA-256, so keys can share them, and fetching keeps two tasks from loading the same
 * one.
 */
#include "content/content_system.h"

#include <algorithm>

#include "app/version.h"
#include "content/content_type.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/assets.h"
#include "engine/data/register.h"
#include "engine/net/http.h"
#include "engine/storage/cipher.h"
#include "engine/storage/files.h"
#include "engine/storage/preferences.h"

namespace Game {

RECORD(ContentFile)
RECORD(ContentEntry)
RECORD(ContentCatalogue)

using Engine::Files;
using Engine::Http;

namespace {

constexpr const char *CatalogueName = "catalogue.json", *KeptCatalogue = "content/catalogue.json";
/// What is played as long as its version in the kept catalogue isn't whole.
constexpr const char* OlderCatalogue = "content/catalogue.older.json";
/// The game that the kept catalogue was fetched for.
constexpr const char* KeptForKey = "ContentKeptFor";

/// Nothing is larger, whatever a catalogue says.
constexpr std::int64_t LargestFile = std::int64_t{1} << 30;

// A changed file has another hash and so another name; the older version can lie beside it until
// RemoveOutdated.
std::string KeptName(const ContentFile& file) { return "content/" + file.sha256; }
/// Holds the version of the game that couldn't read this file; a later one may.
std::string RefusalOf(const ContentFile& file) { return KeptName(file) + ".refused"; }

// Guards what the rest assumes: there is a files[0] to index, and a hash has no dot or slash, so
// it can be a file name that RemoveOutdated cuts at its first dot.
bool IsSound(const ContentEntry& entry) {
  const auto isHash = [](const std::string& text) {
    return text.size() == 64 && text.find_first_not_of("0123456789abcdef") == std::string::npos;
  };
  return !entry.files.empty() && std::all_of(entry.files.begin(), entry.files.end(), [&](const ContentFile& file) {
    return isHash(file.sha256) && file.size >= 0 && file.size <= LargestFile && Files::IsName(file.path);
  });
}

/// Says what is wrong with what has come; an empty text when it is kept now.
std::string Keep(const ContentFile& file, const std::string& arrived) {
  // Hashed before the rename, so that wrong content never gets the final name under which
  // IsOnDevice looks for it.
  const auto text = Files::Read(arrived);
  if (!text || Engine::Sha256(*text) != file.sha256) {
    Files::Remove(arrived);
    return "another content than the catalogue promises: " + file.path;
  }
  return Files::Rename(arrived, KeptName(file)) ? std::string() : "can't be kept: " + file.path;
}

std::unique_ptr<ContentCatalogue> ReadKept(const char* name) {
  const auto text = Files::Read(name);
  return text ? ReadCatalogue(*text) : nullptr;
}

/// Holds a name in a set as long as it lives.
struct Mark {
  std::set<std::string>& in;
  std::string name;
  // Fetch leaves its loop body by co_return as well as at its end; the destructor frees the hash
  // either way, or others would wait for it endlessly.
  Mark(std::set<std::string>& in, const std::string& name) : in(in), name(name) { in.insert(name); }
  Mark(const Mark&) = delete;
  ~Mark() { in.erase(name); }
};

}  // namespace

// Null for unreadable text or one without entries. If all entries are unsound, the result is an
// empty catalogue, not null.
std::unique_ptr<ContentCatalogue> ReadCatalogue(std::string_view json) {
  auto catalogue = std::make_unique<ContentCatalogue>();
  if (!Engine::FromJsonText(json, *catalogue) || catalogue->entries.IsEmpty()) return nullptr;
  // Collected first, so that the map isn't changed while it is walked.
  std::vector<std::string> bad;
  for (const auto& [key, entry] : catalogue->entries)
    if (!IsSound(entry)) bad.push_back(key);
  for (const std::string& key : bad) catalogue->entries.Erase(key);
  return catalogue;
}

std::string ContentSystem::OwnCatalogue() { return Engine::ReadAsset(CatalogueName).value_or(""); }

Engine::Task<bool> ContentSystem::Initialize(std::string from, std::string own) {
  address = std::move(from);
  catalogue = ReadOwn(own);
  updates.clear();
  // Any change to the shipped catalogue makes this another game, for which the kept catalogue no
  // longer overrides shipped keys.
  game = Engine::Sha256(own);
  if (const auto known = address.empty() ? nullptr : ReadKept(KeptCatalogue)) {
    // What an older game has fetched isn't newer than what this one ships.
    const bool isOfThisGame = Engine::Preferences::GetString(KeptForKey) == game;
    // The older versions go first and become the known ones. A newer one from the kept catalogue
    // that isn't whole then lands in updates instead of replacing what can be played.
    if (const auto older = ReadKept(OlderCatalogue)) Take(*older, isOfThisGame);
    Take(*known, isOfThisGame);
    // Only after both were taken, since it deletes whatever neither catalogue nor updates names.
    RemoveOutdated();
  }
  // The start waits for the server only when there is nothing at all to play.
  if (catalogue.entries.IsEmpty()) co_await CheckForCatalogUpdates();
  co_return !catalogue.entries.IsEmpty();
}

ContentCatalogue ContentSystem::ReadOwn(std::string_view text) {
  const auto own = text.empty() ? nullptr : ReadCatalogue(text);
  // Cleared even when the text can't be read, so that hashes from an earlier call don't pass for
  // shipped files.
  shipped.clear();
  if (!own) return {};
  for (auto& [key, entry] : own->entries) {
    entry.isShipped = true;
    for (const ContentFile& file : entry.files) shipped[file.sha256] = file.path;
  }
  return std::move(*own);
}

// Without alsoShipped, keys that the game ships keep their present version, while other keys are
// still taken.
void ContentSystem::Take(const ContentCatalogue& from, bool alsoShipped) {
  for (const auto& [key, entry] : from.entries)
    if (const ContentEntry* known = Find(key); alsoShipped || !known || !known->isShipped) Take(key, entry);
}

void ContentSystem::Take(const std::string& key, ContentEntry newer) {
  // The latest call decides, so an update parked before is dropped. newer is a copy of its own and
  // survives this even when it came from updates.
  updates.erase(key);
  const ContentEntry* known = Find(key);
  if (known && known->type != newer.type) return;  // of no use to this game
  // The mark stays with the key, so that Clear leaves a fetched version of shipped content alone.
  if (known && known->isShipped) newer.isShipped = true;
  // Say A is whole and B lacks one file: B is parked and Find still gives A. Once B is whole, the
  // same call puts it in A's place.
  if (known && IsOnDevice(*known) && !IsOnDevice(newer))
    updates[key] = std::move(newer);
  else
    catalogue.entries.Set(key, std::move(newer));
}

void ContentSystem::RemoveOutdated() const {
  if (updates.empty()) Files::Remove(OlderCatalogue);
  // Names are compared up to their first dot, so this one word spares both catalogue files, and a
  // hash spares its ".refused" note too.
  std::set<std::string> named{"catalogue"};
  const auto add = [&](const ContentEntry& entry) {
    for (const ContentFile& file : entry.files) named.insert(file.sha256);
  };
  for (const auto& [key, entry] : catalogue.entries) add(entry);
  for (const auto& [key, entry] : updates) add(entry);
  // The beginning of a file, "HASH.new.part", stays with it.
  for (const std::string& name : Files::List("content"))
    if (!named.contains(name.substr(0, name.find('.')))) Files::Remove("content/" + name);
}

Engine::Task<bool> ContentSystem::CheckForCatalogUpdates() {
  if (address.empty()) co_return false;
  const auto answer = co_await Http::Get(address + "/" + CatalogueName, {}, 10);
  // Set after a failure too, so that unknown keys don't cause another question for ten seconds.
  nextQuestion = Engine::Time::UnscaledNow() + 10;
  const auto newer = answer.Ok() ? ReadCatalogue(answer.body) : nullptr;
  if (!newer) {
    Engine::Log::Warning("No new content: " + (answer.Ok() ? "the answer is no catalogue" : answer.error));
    co_return false;
  }
  Take(*newer);
  // Holds the version still played of each key with a waiting update, for Initialize to restore
  // after a restart.
  ContentCatalogue older;
  for (const auto& [key, entry] : newer->entries)
    if (updates.contains(key)) older.entries.Set(key, *Find(key));
  // The older versions are written first. With only the new catalogue kept, the next start would
  // take its versions outright and remove the playable files of fetched keys.
  if (!Files::Write(OlderCatalogue, Engine::ToJsonText(older)) || !Files::Write(KeptCatalogue, answer.body))
    co_return false;
  Engine::Preferences::SetString(KeptForKey, game);
  // Not awaited, so the caller has its answer while updates still arrive. A run in progress isn't
  // replaced.
  if (updating.IsDone()) updating = FetchUpdates();
  co_return true;
}

Engine::Task<> ContentSystem::FetchUpdates() {
  constexpr int Patience = 3;
  int failures = 0;
  // What fails, or is published meanwhile, has its turn with the next catalogue.
  const auto wanted = updates;
  // Walks the copy, because Take erases from updates during these waits.
  for (const auto& [key, entry] : wanted) {
    // The note holds a version, so a file refused by this one is skipped, and a game with another
    // version tries it again.
    if (Files::Read(RefusalOf(entry.files[0])) == AppVersion) continue;
    const std::string error = co_await Fetch(entry, {});
    // Counts failures over the whole run, not in a row: the third ends it, whichever keys failed.
    if (!error.empty() && ++failures == Patience) co_return;
    // Looked up again after the wait: Download may have taken the entry over, or a later catalogue
    // may have parked another version.
    const auto found = updates.find(key);
    if (found == updates.end() || !IsOnDevice(found->second)) continue;
    const ContentEntry newer = found->second;
    const auto text = Files::Read(KeptName(newer.files[0]));
    // Tries the first file, the one that Read hands out, before it replaces a version that works.
    // Without a kept text, as when that file is one of the game's own, it is taken untried.
    if (!text || ContentTypes::ReadAs(newer.type, *text)) {
      Take(key, newer);
    } else {
      Engine::Log::Warning(Engine::Format("This game can't read the new version of {0}.", key));
      // Without this file the entry isn't whole, so Take goes on preferring the version on the
      // device.
      Files::Remove(KeptName(newer.files[0]));
      if (!Files::Write(RefusalOf(newer.files[0]), AppVersion)) co_return;  // a full disk
    }
  }
}

Engine::Task<> ContentSystem::AskForUnknown() {
  if (Engine::Time::UnscaledNow() >= nextQuestion) co_await CheckForCatalogUpdates();
}

const ContentEntry* ContentSystem::Find(std::string_view key) const { return catalogue.entries.Find(key); }

std::vector<std::string> ContentSystem::KeysOf(std::string_view label) const {
  std::vector<std::string> keys;
  // A key also counts as its own label, so a single key can be passed where a label is expected.
  for (const auto& [key, entry] : catalogue.entries)
    if (key == label || std::find(entry.labels.begin(), entry.labels.end(), label) != entry.labels.end())
      keys.push_back(key);
  return keys;
}

// Compares only the size of a kept file; its hash is checked in Keep on arrival and again in Read.
bool ContentSystem::IsOnDevice(const ContentFile& file) const {
  return shipped.contains(file.sha256) ||
         (Files::Exists(KeptName(file)) && Files::Size(KeptName(file)) == file.size);
}

bool ContentSystem::IsOnDevice(const ContentEntry& entry) const {
  return std::all_of(entry.files.begin(), entry.files.end(), [&](const auto& file) { return IsOnDevice(file); });
}

std::optional<std::int64_t> ContentSystem::DownloadSize(std::string_view key) const {
  const ContentEntry* entry = Find(key);
  if (!entry) return {};
  std::int64_t size = 0;
  // A file that has come only in part counts in full.
  for (const ContentFile& file : entry->files)
    if (!IsOnDevice(file)) size += file.size;
  return size;
}

Engine::Task<std::string> ContentSystem::Download(std::string key, Progress progress) {
  if (!Find(key)) co_await AskForUnknown();
  // The older version may have gone since.
  if (const auto newer = updates.find(key); newer != updates.end()) Take(key, ContentEntry(newer->second));
  // Take may have kept an older version that is whole. Fetch then finds nothing to do and the
  // download succeeds with that one.
  const ContentEntry* entry = Find(key);
  if (!entry) co_return "unknown key: " + key;
  std::string error = co_await Fetch(*entry, std::move(progress));
  co_return error;
}

// Takes the entry by value, since the catalogue may change while it waits. The first failure ends
// it, but files already kept stay and are skipped next time.
Engine::Task<std::string> ContentSystem::Fetch(ContentEntry entry, Progress progress) {
  std::int64_t whole = 0, before = 0;
  for (const ContentFile& file : entry.files) whole += IsOnDevice(file) ? 0 : file.size;
  // At least 1, so that the progress never divides by zero.
  whole = std::max<std::int64_t>(whole, 1);
  for (const ContentFile& file : entry.files) {
    while (fetching.contains(file.sha256)) co_await Engine::NextFrame();
    // Asked after the wait, because the other task may have brought the file. If it failed, this
    // one tries for itself.
    if (IsOnDevice(file)) continue;
    const Mark mark(fetching, file.sha256);
    Engine::HttpRequest request;
    request.url = address + "/" + file.path;
    // A name of its own until Keep has checked it, so that IsOnDevice can't count it.
    request.file = KeptName(file) + ".new";
    request.maxBytes = file.size;
    if (progress)
      request.progress = [=](std::int64_t now, std::int64_t) {
        // With 300 and 100 bytes missing, 50 bytes into the second file give (300 + 50) / 400 =
        // 0.875.
        progress(std::min(1.f, static_cast<float>(before + now) / static_cast<float>(whole)));
      };
    const auto answer = co_await Http::Send(request);
    if (!answer.Ok()) co_return answer.error.empty() ? "no answer from the server" : answer.error;
    std::string error = Keep(file, request.file);
    if (!error.empty()) co_return error;
    before += file.size;
  }
  co_return std::string();
}

std::optional<std::string> ContentSystem::Read(std::string_view key) const {
  const ContentEntry* entry = Find(key);
  if (!entry) return {};
  const ContentFile& file = entry->files[0];
  // Shipped files lie under their asset path, not under their hash, so they are looked up first.
  const auto own = shipped.find(file.sha256);
  if (own != shipped.end()) return Engine::ReadAsset(own->second);
  auto kept = Files::Read(KeptName(file));
  if (kept && Engine::Sha256(*kept) != file.sha256) {
    Engine::Log::Warning(Engine::Format("{0} was damaged on the device and has to be fetched anew.", key));
    // Has to go, or IsOnDevice would take a damaged file of the right size for whole and Download
    // would skip it.
    Files::Remove(KeptName(file));
    return {};
  }
  return kept;
}

// The entry stays in the catalogue, so the key remains known and can be downloaded again.
void ContentSystem::Clear(std::string_view key) {
  const ContentEntry* entry = Find(key);
  if (!entry || entry->isShipped) return;
  for (const ContentFile& file : entry->files) {
    const auto needs = [&](const auto& item) {
      // entry points into the catalogue, so comparing addresses leaves out the entry being
      // cleared.
      return &item.second != entry && std::any_of(item.second.files.begin(), item.second.files.end(),
                                                  [&](const ContentFile& f) { return f.sha256 == file.sha256; });
    };
    if (std::none_of(catalogue.entries.begin(), catalogue.entries.end(), needs)) Files::Remove(KeptName(file));
  }
}

void ContentSystem::ClearAll() {
  for (const std::string& name : Files::List("content"))
    if ("content/" + name != KeptCatalogue) Files::Remove("content/" + name);
  // A fetched version of a shipped key has just lost its files, so Take puts the shipped one back.
  Take(ReadOwn(OwnCatalogue()));
}

}  // namespace Game
