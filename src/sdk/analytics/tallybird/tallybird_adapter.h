#pragma once

#include <boost/describe/class.hpp>
#include <optional>
#include <string>

#include "engine/core/owner.h"
#include "engine/core/task.h"

namespace SDK {

class Tallybird;

struct TallybirdAdapterSave {
  static inline bool IsSignedUp = false;
  BOOST_DESCRIBE_CLASS(TallybirdAdapterSave, (), (IsSignedUp), (), ())
};

/// Makes events of what the SDK's managers know: who has come, from where, and what they consent to.
class TallybirdAdapter : public Engine::Owner {
 public:
  explicit TallybirdAdapter(Tallybird& client);
  ~TallybirdAdapter();

  void SendSessionEvent();

 private:
  /// Who invited the player into this run, or else the notification that they came by; that counts once.
  std::optional<std::string> FindInvitation();
  void ListenToManagers();
  void TakeOverTests();
  Engine::Task<> SignUp();
  Engine::Task<> BeginSession();

  std::optional<int> lastNotificationId;
  Engine::Routine signingUp, beginning;
};

}  // namespace SDK
