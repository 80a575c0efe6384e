/*
 * Registers the queue records and replaces ids in place; an index outside the queue is logged and
 * changes nothing.
 */
#include "app/defaults_queue.h"

#include "app/app_log.h"
#include "engine/core/log.h"
#include "engine/data/register.h"

namespace Game {

RECORD(DefaultsQueue)
RECORD(DefaultQueueWithId)
RECORD(DefaultsQueueRepeatConstrained)
RECORD(AQueueableDefaults)

void DefaultsQueue::Replace(int index, std::string_view by) {
  if (index < 0 || index >= Count())
    return AppLog::Error(Engine::Format("Index out of range: {0}", index), "Replace");
  queue[index] = by;
}

}  // namespace Game
