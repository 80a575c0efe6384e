#include "engine/net/opened_link.h"

#include <charconv>

#include "engine/core/log.h"
#include "engine/data/text_parts.h"
#include "engine/storage/files.h"

namespace Engine {
namespace {

constexpr const char* FileName = "opened_link";
constexpr std::size_t Longest = 4096;

std::string Unescape(std::string_view text) {
  std::string plain;
  for (std::size_t i = 0; i < text.size(); ++i) {
    int letter = 0;
    const bool isCode = text[i] == '%' && i + 2 < text.size() &&
                        std::from_chars(&text[i + 1], &text[i + 1] + 2, letter, 16).ptr == &text[i + 1] + 2;
    plain += isCode ? static_cast<char>(letter) : text[i];
    if (isCode) i += 2;
  }
  return plain;
}

}  // namespace

void OpenedLink::Leave(std::string_view link) {
  if (!Files::Write(FileName, link.substr(0, Longest))) Log::Warning("The opened link can't be kept.");
}

std::string OpenedLink::Read() { return Files::Read(FileName).value_or(std::string()).substr(0, Longest); }
void OpenedLink::Forget() { Files::Remove(FileName); }

std::map<std::string, std::string> OpenedLink::Parameters(std::string_view link) {
  std::map<std::string, std::string> parameters;
  const std::size_t query = link.find('?');
  if (query == std::string_view::npos) return parameters;
  link = link.substr(query + 1);
  for (const std::string_view part : Split(link.substr(0, link.find('#')), '&')) {
    const std::size_t equals = part.find('=');
    if (equals != std::string_view::npos)
      parameters[Unescape(part.substr(0, equals))] = Unescape(part.substr(equals + 1));
  }
  return parameters;
}

}  // namespace Engine
