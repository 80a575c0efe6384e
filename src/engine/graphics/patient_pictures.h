#pragma once

#include <cstdint>

namespace Engine {

/// While there is one of these, no frame waits for its pictures: what was never drawn is drawn beside the frame,
/// and missing until then. For whatever stands in front of a screen that is just being built. A component makes it
/// in `OnCreate`: as a plain member it would also be there in the instance that only knows the defaults.
class PatientPictures {
 public:
  PatientPictures();
  ~PatientPictures();
  PatientPictures(const PatientPictures&) = delete;
  /// Whether a frame was shown since then, and the last one lacked none.
  bool AreThere() const;

 private:
  std::uint64_t since;
};

}  // namespace Engine
