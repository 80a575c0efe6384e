/*
 * Keeps single values as texts in one collection of the main document store. The number setters
 * turn their value into text and pass it to SetString; the number getters share GetNumber, which
 * reads the text back and parses it. So a number that was set can be read with GetString too.
 */
#include "engine/storage/preferences.h"

#include "engine/core/log.h"
#include "engine/data/text_parts.h"
#include "engine/storage/document_store.h"

namespace Engine {
namespace {

constexpr std::string_view Collection = "preferences";

template <class T>
T GetNumber(std::string_view key, T otherwise) {
  const auto text = DocumentStore::Main().Read(Collection, key);
  // The default steps in twice: without an entry, and when the text there gives no T, as after
  // SetString(key, "on").
  return text ? ParseNumber<T>(*text).value_or(otherwise) : otherwise;
}

}  // namespace

int Preferences::GetInt(std::string_view key, int otherwise) { return GetNumber(key, otherwise); }
float Preferences::GetFloat(std::string_view key, float otherwise) { return GetNumber(key, otherwise); }
std::string Preferences::GetString(std::string_view key, std::string_view otherwise) {
  return std::string(DocumentStore::Main().Read(Collection, key).value_or(otherwise));
}

void Preferences::SetInt(std::string_view key, int value) { SetString(key, ToText(value)); }
void Preferences::SetFloat(std::string_view key, float value) { SetString(key, ToText(value)); }
void Preferences::SetString(std::string_view key, std::string_view value) {
  DocumentStore::Main().Write(Collection, key, std::string(value));
}

bool Preferences::Has(std::string_view key) { return DocumentStore::Main().Read(Collection, key).has_value(); }
void Preferences::Remove(std::string_view key) { DocumentStore::Main().Write(Collection, key, std::nullopt); }
void Preferences::Flush() { DocumentStore::Main().Flush(); }

}  // namespace Engine
