#pragma once

#include <concepts>
#include <cstdint>
#include <limits>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/json.h"
#include "engine/net/network.h"
#include "sdk/ads/ad_events.h"
#include "sdk/analytics/tallybird/event_types.h"
#include "sdk/core/consent.h"
#include "sdk/core/device_utils.h"
#include "sdk/core/settings.h"

namespace boost::json {
class object;
}

namespace SDK {

/// Of a text in characters, both ends included.
struct Length {
  std::size_t min = 0, max = std::numeric_limits<std::size_t>::max();
};
struct AtLeast {
  double value = std::numeric_limits<double>::lowest();
};

/// How a value is called on the wire; without a text it can't be sent.
struct WireName {
  std::string_view type, text;
};
WireName WireNameOf(AdType value);
WireName WireNameOf(ATTStatus value);
WireName WireNameOf(DiffType value);
WireName WireNameOf(GameType value);
WireName WireNameOf(MarketName value);
WireName WireNameOf(ProgressType value);
WireName WireNameOf(UpgradeType value);
WireName WireNameOf(Engine::NetworkReachability value);

class RecordWriter;
template <class T>
concept WritableRecord = requires(const T& record, RecordWriter& to) {
  record.Write(to);
};

/// Writes the members of a record in their order. One that breaks its rule makes the whole record impossible: it
/// throws. An `std::optional` without a value is left out.
class RecordWriter {
 public:
  explicit RecordWriter(boost::json::object& to, std::string path = {}) : to(to), path(std::move(path)) {}

  RecordWriter& Add(std::string_view name, std::string_view text, Length length = {});
  RecordWriter& Add(std::string_view name, const std::string& text, Length length = {}) {
    return Add(name, std::string_view(text), length);
  }
  RecordWriter& Add(std::string_view name, const char* text) { return Add(name, std::string_view(text)); }
  template <std::integral T>
  RecordWriter& Add(std::string_view name, T value, AtLeast least = {}) {
    if constexpr (std::same_as<T, bool>)
      return AddFlag(name, value);
    else
      return AddWhole(name, value, least);
  }
  RecordWriter& Add(std::string_view name, double value, AtLeast least = {});
  /// As short as a float can be written.
  RecordWriter& Add(std::string_view name, float value, AtLeast least = {});
  template <class E>
  requires std::is_enum_v<E> RecordWriter& Add(std::string_view name, E value) {
    return AddName(name, WireNameOf(value));
  }
  template <WritableRecord T>
  RecordWriter& Add(std::string_view name, const T& record) {
    RecordWriter inside = Inside(name);
    record.Write(inside);
    return *this;
  }
  template <class T>
  RecordWriter& Add(std::string_view name, const std::vector<T>& list) {
    BeginList(name, list.size());
    for (const T& item : list) {
      if constexpr (WritableRecord<T>) {
        RecordWriter inside = InsideList(name);
        item.Write(inside);
      } else {
        AddToList(name, item);
      }
    }
    return *this;
  }
  template <class T, class... Rule>
  RecordWriter& Add(std::string_view name, const std::optional<T>& value, Rule... rule) {
    return value ? Add(name, *value, rule...) : *this;
  }
  template <class T>
  RecordWriter& AddOrNull(std::string_view name, const std::optional<T>& value) {
    return value ? Add(name, *value) : AddNull(name);
  }
  /// 36 characters; `random`: one of version 4.
  RecordWriter& AddGuid(std::string_view name, std::string_view text, bool random);
  RecordWriter& AddIP(std::string_view name, std::string_view text);
  /// Of a language or a country: two small letters, "zz" when it is shorter.
  RecordWriter& AddCode(std::string_view name, std::string_view text);

 private:
  RecordWriter& AddNull(std::string_view name);
  RecordWriter& AddFlag(std::string_view name, bool value);
  RecordWriter& AddWhole(std::string_view name, std::int64_t value, AtLeast least);
  RecordWriter& AddName(std::string_view name, const WireName& value);
  RecordWriter Inside(std::string_view name);
  void BeginList(std::string_view name, std::size_t size);
  RecordWriter InsideList(std::string_view name);
  void AddToList(std::string_view name, std::int64_t value);
  void Require(bool fits, std::string_view type, std::string_view name) const;

  boost::json::object& to;
  std::string path;
};

/// An empty object that is quickly filled.
Engine::Json NewRecord();

}  // namespace SDK
