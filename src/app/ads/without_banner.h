#pragma once

namespace Game {

/// While any of them is on, no banner shows: also when another one goes off, or somebody asks for the banner.
class WithoutBanner {
 public:
  WithoutBanner() = default;
  ~WithoutBanner() { Set(false); }
  WithoutBanner(const WithoutBanner&) = delete;
  WithoutBanner& operator=(const WithoutBanner&) = delete;

  void Set(bool on);
  static bool IsAnyOn() { return count > 0; }

 private:
  bool isOn = false;
  static inline int count = 0;
};

}  // namespace Game
