#pragma once

#include <boost/describe/class.hpp>
#include <string>

namespace SDK {

struct UserUtilsSave {
  static inline std::string ConstantUserId;
  /// The one that the constant id replaced.
  static inline std::string TempUserId;
  static inline std::string CountryCode;
  static inline bool IsCheckedUserId = false;
  BOOST_DESCRIBE_CLASS(UserUtilsSave, (), (ConstantUserId, TempUserId, CountryCode, IsCheckedUserId), (), ())
};

}  // namespace SDK
