#include "content/content_system.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/time.h"
#include "engine/data/assets.h"
#include "engine/data/register.h"
#include "engine/net/http.h"
#include "engine/storage/cipher.h"
#include "engine/storage/files.h"

namespace Game {

RECORD(ContentFile)
RECORD(ContentEntry)
RECORD(ContentCatalogue)

using Engine::Files;
using Engine::Http;

namespace {

constexpr const char *CatalogueName = "catalogue.json", *KeptCatalogue = "content/catalogue.json";

std::string KeptName(const ContentFile& file) { return "content/" + file.sha256; }

bool IsSound(const ContentEntry& entry) {
  const auto isHash = [](const std::string& text) {
    return text.size() == 64 && text.find_first_not_of("0123456789abcdef") == std::string::npos;
  };
  return !entry.files.empty() && std::all_of(entry.files.begin(), entry.files.end(), [&](const ContentFile& file) {
    return isHash(file.sha256) && file.size >= 0 && Files::IsName(file.path);
  });
}

}  // namespace

std::unique_ptr<ContentCatalogue> ReadCatalogue(std::string_view json) {
  auto catalogue = std::make_unique<ContentCatalogue>();
  if (!Engine::FromJsonText(json, *catalogue) || catalogue->entries.IsEmpty()) return nullptr;
  std::vector<std::string> bad;
  for (const auto& [key, entry] : catalogue->entries)
    if (!IsSound(entry)) bad.push_back(key);
  for (const std::string& key : bad) catalogue->entries.Erase(key);
  return catalogue;
}

void ContentSystem::Take(ContentCatalogue&& more) {
  for (auto& [key, entry] : more.entries) catalogue.entries.Set(key, std::move(entry));
}

Engine::Task<bool> ContentSystem::Initialize(std::string from) {
  address = std::move(from);
  if (const auto text = Engine::ReadAsset(CatalogueName))
    if (auto own = ReadCatalogue(*text)) {
      for (const auto& [key, entry] : own->entries)
        for (const ContentFile& file : entry.files) shipped[file.sha256] = file.path;
      Take(std::move(*own));
    }
  const auto kept = address.empty() ? std::nullopt : Files::Read(KeptCatalogue);
  if (auto known = kept ? ReadCatalogue(*kept) : nullptr) Take(std::move(*known));
  if (catalogue.entries.IsEmpty()) co_await CheckForCatalogUpdates();
  co_return !catalogue.entries.IsEmpty();
}

Engine::Task<bool> ContentSystem::CheckForCatalogUpdates() {
  if (address.empty()) co_return false;
  const auto answer = co_await Http::Get(address + "/" + CatalogueName, {}, 10);
  auto newer = answer.Ok() ? ReadCatalogue(answer.body) : nullptr;
  if (!newer || !Files::Write(KeptCatalogue, answer.body)) co_return false;
  Take(std::move(*newer));
  nextQuestion = Engine::Time::UnscaledNow() + 10;
  co_return true;
}

Engine::Task<> ContentSystem::AskForUnknown() {
  if (Engine::Time::UnscaledNow() >= nextQuestion) co_await CheckForCatalogUpdates();
}

const ContentEntry* ContentSystem::Find(std::string_view key) const {
  return catalogue.entries.Find(std::string(key));
}

std::vector<std::string> ContentSystem::KeysOf(std::string_view label) const {
  std::vector<std::string> keys;
  for (const auto& [key, entry] : catalogue.entries)
    if (key == label || std::find(entry.labels.begin(), entry.labels.end(), label) != entry.labels.end())
      keys.push_back(key);
  return keys;
}

bool ContentSystem::IsOnDevice(const ContentFile& file) const {
  return shipped.contains(file.sha256) ||
         (Files::Exists(KeptName(file)) && Files::Size(KeptName(file)) == file.size);
}

std::optional<std::int64_t> ContentSystem::DownloadSize(std::string_view key) const {
  const ContentEntry* entry = Find(key);
  if (!entry) return {};
  std::int64_t size = 0;
  for (const ContentFile& file : entry->files)
    if (!IsOnDevice(file)) size += file.size;
  return size;
}

Engine::Task<std::string> ContentSystem::Download(std::string key, Progress progress) {
  if (!Find(key)) co_await AskForUnknown();
  const ContentEntry* found = Find(key);
  if (!found) co_return "unknown key: " + key;
  // The catalogue may change meanwhile.
  const ContentEntry entry = *found;
  const std::int64_t whole = std::max<std::int64_t>(*DownloadSize(key), 1);
  std::int64_t before = 0;
  for (const ContentFile& file : entry.files) {
    if (IsOnDevice(file)) continue;
    Engine::HttpRequest request;
    request.url = address + "/" + file.path;
    request.file = KeptName(file) + ".new";
    request.maxBytes = file.size;
    if (progress)
      request.progress = [=](std::int64_t now, std::int64_t) {
        progress(std::min(1.f, static_cast<float>(before + now) / static_cast<float>(whole)));
      };
    const auto answer = co_await Http::Send(request);
    if (!answer.Ok()) co_return answer.error.empty() ? "no answer from the server" : answer.error;
    const auto text = Files::Read(request.file);
    if (!text || Engine::Sha256(*text) != file.sha256) {
      Files::Remove(request.file);
      co_return "another content than the catalogue promises: " + file.path;
    }
    if (!Files::Rename(request.file, KeptName(file))) co_return "can't be kept: " + file.path;
    before += file.size;
  }
  co_return std::string();
}

std::optional<std::string> ContentSystem::Read(std::string_view key) const {
  const ContentEntry* entry = Find(key);
  if (!entry) return {};
  const ContentFile& file = entry->files[0];
  const auto own = shipped.find(file.sha256);
  if (own != shipped.end()) return Engine::ReadAsset(own->second);
  auto kept = Files::Read(KeptName(file));
  if (kept && Engine::Sha256(*kept) != file.sha256) {
    Engine::Log::Warning(Engine::Format("{0} was damaged on the device and has to be fetched anew.", key));
    Files::Remove(KeptName(file));
    return {};
  }
  return kept;
}

void ContentSystem::Clear(std::string_view key) {
  const ContentEntry* entry = Find(key);
  if (!entry) return;
  for (const ContentFile& file : entry->files) {
    const auto needs = [&](const auto& item) {
      return &item.second != entry && std::any_of(item.second.files.begin(), item.second.files.end(),
                                                  [&](const ContentFile& f) { return f.sha256 == file.sha256; });
    };
    if (std::none_of(catalogue.entries.begin(), catalogue.entries.end(), needs)) Files::Remove(KeptName(file));
  }
}

void ContentSystem::ClearAll() {
  for (const std::string& name : Files::List("content"))
    if ("content/" + name != KeptCatalogue) Files::Remove("content/" + name);
}

}  // namespace Game
