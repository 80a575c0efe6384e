/*
 * Loads data assets, JSON files whose "class" member names the record type to build, and keeps
 * them once read. FindDataAsset reads a file at its first request and logs its mistakes, while
 * CheckAllDataAssets reads every file anew and returns the mistakes instead. Both go through
 * ReadFile, which goes on after a bad member so that one pass finds as many mistakes as it can.
 */
#include "engine/data/data_asset.h"

#include <boost/json/value.hpp>

#include "engine/core/log.h"
#include "engine/data/json_asset.h"
#include "engine/data/reader.h"
#include "engine/data/register.h"

namespace Engine {
namespace {

struct Asset {
  const RecordType* type = nullptr;
  AnyValue value;
};

class AssetReader : public Reader {
  bool IsStrict() const override { return true; }
};

Asset ReadFile(const std::string& file, std::vector<Mistake>& mistakes) {
  std::string text;
  const std::optional<Json> json = ReadJsonAsset(file, text, mistakes);
  if (!json) return {};
  const auto note = [&](const Json& at, std::string what) {
    mistakes.push_back({file, LineOf(text, *json, at), std::move(what)});
  };
  const Json* const name = FindMember(*json, "class");
  const Registered* known =
      name && name->is_string() ? Registered::Find(Registered::Asset, name->get_string()) : nullptr;
  if (!known) {
    note(name ? *name : *json, name ? "there is no data asset " + WriteJson(*name) : "\"class\" is missing");
    return {};
  }

  Asset asset{&known->record(), known->record().New()};
  AssetReader reader;
  for (const auto& member : json->get_object()) {
    // Compared by address, so exactly the member found above is skipped.
    if (&member.value() == name) continue;
    if (const Field* field = asset.type->Find(member.key()))
      field->type->Read(member.value(), field->In(asset.value.Get()), reader);
    else
      note(member.value(), std::string(known->name) + " has no \"" + std::string(member.key()) + "\"");
  }
  // The notes point into `json`, so their lines must be found while it still exists.
  for (const Reader::Note& mistake : reader.Notes()) note(*mistake.at, mistake.text);
  return asset;
}

}  // namespace

const void* FindDataAsset(const RecordType& type, std::string_view name) {
  static auto* assets = new OrderedMap<std::string, Asset>;
  const Asset* asset = assets->Find(name);
  if (!asset) {
    const std::string file = "data/" + std::string(name) + ".json";
    // A missing file leaves no entry, so it is looked for again at the next request. A file that
    // can't be used does leave one, and its mistakes are logged only once.
    if (!HasAsset(file)) return nullptr;
    std::vector<Mistake> mistakes;
    Asset& added = (*assets)[name];  // absent for whoever asks while it is read
    added = ReadFile(file, mistakes);
    asset = &added;
    for (const Mistake& mistake : mistakes) Log::Error(mistake.ToText());
  }
  // An entry without a type matches no request, and neither does an asset of another class.
  return asset->type == &type ? asset->value.Get() : nullptr;
}

std::vector<Mistake> CheckAllDataAssets() {
  std::vector<Mistake> mistakes;
  // The names already begin with "data/", so only the ending is put back.
  for (const std::string& name : AssetNames("data", ".json")) ReadFile(name + ".json", mistakes);
  return mistakes;
}

}  // namespace Engine
