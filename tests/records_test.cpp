#include <gtest/gtest.h>

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <iterator>
#include <regex>
#include <string>
#include <vector>

namespace {

/// Fields that are left out of the description on purpose.
const std::vector<std::string> NotDescribed = {"AnalyticsConfig::bestRegion", "ContentEntry::isShipped"};

/// Without comments and without the insides of texts.
std::string ReadSource(const std::filesystem::path& file) {
  std::ifstream source(file);
  std::string text;
  for (std::string line; std::getline(source, line); text += '\n') {
    bool isQuoted = false;
    for (std::size_t i = 0; i < line.size(); ++i) {
      if (line[i] == '"' && (i == 0 || line[i - 1] != '\\')) isQuoted = !isQuoted;
      if (isQuoted) continue;
      if (line.compare(i, 2, "//") == 0) break;
      text += line[i];
    }
  }
  return text;
}

/// Splits at `separator`, but not within brackets; of what stands in braces nothing is left.
std::vector<std::string> Split(const std::string& text, char separator) {
  std::vector<std::string> parts(1);
  int braces = 0, brackets = 0;
  for (const char c : text) {
    braces += (c == '{') - (c == '}');
    if (braces > 0) continue;
    brackets += (c == '<' || c == '(') - (c == '>' || c == ')');
    // A function's body ends without a semicolon.
    if (brackets == 0 && (c == separator || (c == '}' && parts.back().ends_with(") "))))
      parts.emplace_back();
    else if (c != '}')
      parts.back() += c;
  }
  return parts;
}

/// "static inline int gold = Sum(1, 2), crowns": gold and crowns. A function has none.
std::vector<std::string> FieldsIn(const std::string& declaration) {
  static const std::regex other(
      R"(^\s*(using|friend|enum|struct|template|static (inline )?const|static constexpr)\b|^\s*$)");
  static const std::regex function(R"(\boperator\b|^([^=<]|<.*>)*\()");
  std::vector<std::string> fields;
  if (std::regex_search(declaration, other) || std::regex_search(declaration, function)) return fields;
  for (const std::string& part : Split(declaration, ',')) {
    const std::string before = part.substr(0, part.find('='));
    const std::size_t end = before.find_last_not_of(" \n") + 1;
    fields.push_back(before.substr(0, end).substr(before.find_last_of(" \n*&", end - 1) + 1));
  }
  return fields;
}

// A field that its class's description lacks is neither saved nor read, and the game doesn't notice.
TEST(House, RecordsDescribeAllTheirFields) {
  static const std::regex head(R"(\nstruct (\w+)[^;{}]*\{)");
  int count = 0;
  for (const auto& entry : std::filesystem::recursive_directory_iterator("src")) {
    if (entry.path().extension() != ".h") continue;
    const std::string text = ReadSource(entry.path());
    for (std::sregex_iterator found(text.begin(), text.end(), head), none; found != none; ++found) {
      const std::size_t begin = found->position() + found->length();
      const std::string record = text.substr(begin, text.find("\n}", begin) - begin);
      const std::size_t description = record.find("BOOST_DESCRIBE_CLASS(" + found->str(1) + ",");
      if (description == std::string::npos) continue;
      for (const std::string& declaration : Split(record.substr(0, description), ';'))
        for (const std::string& field : FieldsIn(declaration)) {
          ++count;
          if (std::ranges::count(NotDescribed, found->str(1) + "::" + field) != 0) continue;
          EXPECT_TRUE(std::regex_search(record.substr(description), std::regex("\\b" + field + "\\b")))
              << entry.path().string() << ": BOOST_DESCRIBE_CLASS(" << found->str(1) << ", …) lacks " << field;
        }
    }
  }
  EXPECT_GT(count, 1500);
}

}  // namespace
