#pragma once

#include <functional>

#include "sdk/analytics/tallybird/record_writer.h"

namespace SDK {

/// What is known of the player and rides along with an event: all of it, or only the main things.
enum class UserDataType { None, Full, Lite };

/// What every event record says of itself.
struct EventHead {
  std::string_view name;
  UserDataType needs = UserDataType::None;
  int version = 1;
};

template <class T>
concept EventRecord = WritableRecord<T> && requires {
  { T::Head } -> std::convertible_to<EventHead>;
};

/// Any event record, for the time of a call. A record is a plain struct:
///
///   struct ClickData {
///     static constexpr EventHead Head{"click", UserDataType::Lite};
///     std::string ScreenName, ButtonName;
///     void Write(RecordWriter& to) const;   // to.Add("screen_name", ScreenName, Length{1}) …
///   };
///   MarketingSDK::Tallybird()->SendEvent(ClickData{.ScreenName = "shop", .ButtonName = "buy"});
class IAnalyticData {
 public:
  template <EventRecord T>
  IAnalyticData(const T& record)
      : head(T::Head),
        record(&record),
        write([](const void* self, RecordWriter& to) { static_cast<const T*>(self)->Write(to); }) {}

  std::string_view EventName() const { return head.name; }
  UserDataType DependencyTypes() const { return head.needs; }
  /// Throws when a member breaks its rule: then nothing of the event is sent.
  Engine::Json ToJObject() const;
  std::string ToJson() const;

 private:
  EventHead head;
  const void* record;
  void (*write)(const void*, RecordWriter&);
};

/// What a log event carries: any record that can be written.
class MessageData {
 public:
  MessageData() = default;
  template <WritableRecord T>
  requires(!std::same_as<T, MessageData>) MessageData(T record)
      : write([record = std::move(record)](RecordWriter& to) { record.Write(to); }) {}

  explicit operator bool() const { return static_cast<bool>(write); }
  void Write(RecordWriter& to) const { write(to); }

 private:
  std::function<void(RecordWriter&)> write;
};

}  // namespace SDK
