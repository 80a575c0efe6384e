#pragma once

#include <array>

#include "engine/data/template.h"
#include "features/carnival_catch/carnival_catch_toy.h"

namespace Engine {
class ClipPlayer;
}

namespace Game {

/// The eggs: those that lie in the machine, and the three that the claw lifts. Of three that a usual press lifts
/// only the first is caught, the others fall back.
class CarnivalCatchToyController : public Engine::Component {
 public:
  /// What lies there changes before a super press.
  void ShowToys(int multiplier, bool isBonus, bool isNoticed);
  /// The eggs roll about while the claw comes.
  void BeginCatch(const std::vector<ToyTypes>& caught, int multiplier);
  /// They hang on the claw now, below these places.
  void Attach(Engine::Object& claw);
  void DropEgg();
  /// What was caught comes to the front and stays; then it can give what is in it.
  Engine::Task<> ShowCaught();
  void HideCaught();
  /// Nothing is lifted any more.
  void Stop();

  Engine::Vec3 CaughtPlace() const { return displayPlaces.front()->Position(); }

 protected:
  void OnCreate() override;

 private:
  const CarnivalCatchToyVisualDictionary* visuals = nullptr;
  Engine::Ref<Engine::ClipPlayer> eggs;
  std::vector<Engine::Ref<CarnivalCatchToy>> toys;
  Engine::Template egg;
  /// Where what was caught is shown: in the middle, at its left and at its right.
  std::vector<Engine::Ref<Engine::Object>> displayPlaces;

  std::array<Engine::Ref<CarnivalCatchToy>, 3> catchToys;
  bool isTriple = false;
  std::vector<int> falling;
  BOOST_DESCRIBE_CLASS(CarnivalCatchToyController, (), (), (), (visuals, eggs, toys, egg, displayPlaces))
};

}  // namespace Game
