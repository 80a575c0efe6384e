#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace boost::json {
class value;
}

namespace Engine {

/// Members keep their order. Include `<boost/json.hpp>` where you look inside.
using Json = boost::json::value;

/// Nothing for a broken text; `error` then says what is wrong, and in which line.
std::optional<Json> ParseJson(std::string_view text, std::string* error = nullptr);

/// Members in their order, whole numbers whole, other numbers in their shortest form. `indent` is the number of
/// blanks for each level; 0 writes everything in one line without blanks.
std::string WriteJson(const Json& json, int indent = 0);

/// Objects are merged member by member, arrays position by position; a null in `from` changes nothing.
void MergeJson(Json& into, const Json& from);

/// Where a value stands in the text that `root` was parsed from, counted from 1.
int LineOf(std::string_view text, const Json& root, const Json& value);
/// The way from `root` to a value inside it: "rewards[2].amount".
std::string PathOf(const Json& root, const Json& value);

}  // namespace Engine
