/*
 * Keeps documents as a text file of parts, each led by a checksum. `Replace` starts the file anew
 * with one part that leads from 0 changes to the state's count, and `Add` puts one more part
 * behind it. `Read` applies the parts in order and stops at the first that is damaged or doesn't
 * follow on the one before. After such a stop, or an append that failed, `Add` refuses until
 * `Replace` has succeeded.
 */
#include "engine/storage/document_copy.h"

#include <charconv>

#include "engine/core/log.h"
#include "engine/storage/cipher.h"
#include "engine/storage/files.h"

namespace Engine {
namespace {

// A part is "CHECKSUM SIZE:FROM TO DOCUMENTS" and a line end. Every text in it has its size before it, so that it
// may hold anything.

void PutText(std::string& to, std::string_view text) {
  to += std::to_string(text.size()) + ':';
  to += text;
}

// The text "hi" under collection "a" and key "b", from 0 to 1, gives the content "0 1
// 1:a1:b+2:hi"; "15:" and the checksum of these 15 bytes go before it.
std::string ToPart(std::int64_t from, std::int64_t to, std::span<const Document> documents) {
  std::string part = std::to_string(from) + ' ' + std::to_string(to) + ' ';
  for (const Document& document : documents) {
    PutText(part, document.collection);
    PutText(part, document.key);
    part += document.text ? '+' : '-';
    if (document.text) PutText(part, *document.text);
  }
  part.insert(0, Sha256(part) + ' ' + std::to_string(part.size()) + ':');
  part += '\n';
  return part;
}

/// Takes one thing after the other from a text. After the first that isn't there nothing more is found.
class Taker {
 public:
  explicit Taker(std::string_view text) : rest(text) {}

  bool IsGood() const { return good; }
  bool IsAtEnd() const { return rest.empty(); }
  std::string_view Take(std::size_t size) {
    // A size that reaches behind the end gives an empty text and takes nothing away.
    if (size > rest.size()) good = false;
    const std::string_view taken = good ? rest.substr(0, size) : std::string_view();
    rest.remove_prefix(taken.size());
    return taken;
  }
  bool TakeSign(char sign) { return Take(1) == std::string_view(&sign, 1) || (good = false); }
  std::int64_t TakeNumber(char end) {
    std::int64_t number = 0;
    const auto [after, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
    if (error != std::errc() || number < 0) good = false;
    if (good) rest.remove_prefix(static_cast<std::size_t>(after - rest.data()));
    return TakeSign(end) ? number : 0;
  }
  std::string_view TakeText() { return Take(static_cast<std::size_t>(TakeNumber(':'))); }

 private:
  std::string_view rest;
  bool good = true;
};

/// False when the part doesn't follow on what is there.
bool Apply(std::string_view part, DocumentState& state) {
  Taker taker(part);
  const std::int64_t from = taker.TakeNumber(' '), to = taker.TakeNumber(' ');
  if (!taker.IsGood() || from != state.changes) return false;
  while (taker.IsGood() && !taker.IsAtEnd()) {
    // Braces are evaluated from left to right, so the collection is taken before the key.
    Document document{std::string(taker.TakeText()), std::string(taker.TakeText()), {}};
    if (taker.Take(1) == "+") document.text = std::string(taker.TakeText());
    if (taker.IsGood()) state.Put(std::move(document));
  }
  state.changes = to;
  return true;
}

}  // namespace

std::optional<DocumentState> DocumentCopy::Read() {
  parts = 0;
  isWhole = false;
  const auto file = Files::Read(name);
  if (!file) return {};
  Taker taker(*file);
  DocumentState state;
  // `isWhole` adds 0 or 1, so a bad part ends the loop without being counted.
  for (isWhole = true; isWhole && !taker.IsAtEnd(); parts += isWhole) {
    const std::string_view checksum = taker.Take(64);
    taker.TakeSign(' ');
    const std::string_view content = taker.TakeText();
    // The checksum is compared before `Apply`, so a part that fails it changes nothing in the
    // state.
    isWhole = taker.TakeSign('\n') && Sha256(content) == checksum && Apply(content, state);
  }
  if (!isWhole) Log::Warning(Format("{0} is damaged behind its first {1} parts.", name, parts));
  return parts > 0 ? std::optional(std::move(state)) : std::nullopt;
}

bool DocumentCopy::Replace(const DocumentState& state) {
  // When this fails, `parts` and `isWhole` still describe the old file.
  if (!Files::Write(name, ToPart(0, state.changes, state.All()))) return false;
  parts = 1;
  return isWhole = true;
}

bool DocumentCopy::Add(std::int64_t from, std::int64_t to, std::span<const Document> documents) {
  // Counted even when the append fails, so that `IsShort` is false until the next `Replace`.
  ++parts;
  return isWhole = isWhole && Files::Append(name, ToPart(from, to, documents));
}

bool DocumentCopy::IsShort() const { return parts == 1 && Files::Exists(name); }

}  // namespace Engine
