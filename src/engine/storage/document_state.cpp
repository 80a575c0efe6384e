/*
 * Keeps documents in a vector, in the order in which they were first put, and finds them through a
 * multimap from the hash of both names to their index. `Put` has to change the two together, or an
 * index would lead to another document. It leaves `changes` to its callers.
 */
#include "engine/storage/document_state.h"

#include <algorithm>
#include <utility>

namespace Engine {
namespace {

std::size_t HashOf(std::string_view collection, std::string_view key) {
  const std::hash<std::string_view> hash;
  return hash(collection) * 31 + hash(key);
}

}  // namespace

DocumentState::Places::const_iterator DocumentState::Place(std::string_view collection,
                                                           std::string_view key) const {
  const auto [first, end] = places.equal_range(HashOf(collection, key));
  const auto found = std::find_if(first, end, [&](const auto& place) {
    const Document& document = documents[place.second];
    return document.key == key && document.collection == collection;
  });
  // The range may end at an entry of another hash, so a miss becomes `places.end()`, with which
  // the callers compare.
  return found == end ? places.end() : found;
}

const Document* DocumentState::Find(std::string_view collection, std::string_view key) const {
  const auto found = Place(collection, key);
  return found == places.end() ? nullptr : &documents[found->second];
}

void DocumentState::Put(Document document) {
  const auto found = Place(document.collection, document.key);
  if (found != places.end() && document.text) {
    documents[found->second] = std::move(document);
  } else if (found != places.end()) {  // what is written anew after this stands at the end
    const std::size_t old = found->second;
    documents.erase(documents.begin() + static_cast<std::ptrdiff_t>(old));
    places.erase(found);
    // What stood behind the gap has moved up: with index 1 gone, 2 becomes 1 and 0 stays.
    for (auto& [hash, place] : places) place -= place > old;
  } else if (document.text) {
    places.emplace(HashOf(document.collection, document.key), documents.size());
    documents.push_back(std::move(document));
  }
}

}  // namespace Engine
