#pragma once

#include <boost/describe/class.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace Game {

/// Configurations that are played one after another, by their ids.
struct DefaultsQueue {
  std::vector<std::string> queue;

  int Count() const { return static_cast<int>(queue.size()); }
  const std::string& ToValue(int index) const { return queue.at(index); }
  void Replace(int index, std::string_view by);

  BOOST_DESCRIBE_CLASS(DefaultsQueue, (), (queue), (), ())
};

struct DefaultQueueWithId : DefaultsQueue {
  std::string id;
  BOOST_DESCRIBE_CLASS(DefaultQueueWithId, (DefaultsQueue), (id), (), ())
};

/// Behind the last it goes on with the one at `repeatAfter`.
struct DefaultsQueueRepeatConstrained : DefaultsQueue {
  int repeatAfter = 0;
  BOOST_DESCRIBE_CLASS(DefaultsQueueRepeatConstrained, (DefaultsQueue), (repeatAfter), (), ())
};

/// What such an id names.
struct AQueueableDefaults {
  std::string id;
  BOOST_DESCRIBE_CLASS(AQueueableDefaults, (), (id), (), ())
};

/// The list of them all. For a record of its own: `RECORD(DefaultsList<ChestConfig>)`.
template <class T>
struct DefaultsList {
  std::vector<T> infos;
  BOOST_DESCRIBE_CLASS(DefaultsList, (), (infos), (), ())
};

}  // namespace Game
