#pragma once

namespace Engine {

/// How small and how large a number can be that comes from outside: a static member of a remote or saved class, or
/// each number of such a list. Whatever is read into it is brought between the two. It stands below its field:
///
///   static inline int StageCount = 7;
///   IN_RANGE(StageCount, 1, 50)
///
/// Numbers of remote classes without one are kept between -1 and a million.
struct InRange {
  InRange(const void* field, double least, double most);
};

#define IN_RANGE(field, least, most) static inline const ::Engine::InRange field##Range{&field, least, most};

struct Field;
/// To what such a field gets when none is given.
void UseRemoteRange(const Field& field);
/// After something was read into it.
void BringIntoRange(const Field& field);

}  // namespace Engine
