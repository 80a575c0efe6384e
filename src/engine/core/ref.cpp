/*
 * Hands out places in a table of generation counts, by which a Life tells whether its object still
 * exists. An object gets a place when the first Life is made of it and gives it back in EndLife,
 * where the count moves on. Place 0 stands for none, so numbering starts at 1.
 */
#include "engine/core/ref.h"

#include <cstdlib>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace Engine {
namespace {

/// Free places of the table; lives as long as the process, since objects may die after `main`.
struct Places {
  std::vector<std::uint32_t> free;
  std::uint32_t used = 1, capacity = 0;
};

Places& ThePlaces() {
  static auto* places = new Places;
  return *places;
}

}  // namespace

void ThrowAbsent(const char* asked) {
  // "… Ref<T>::operator*() const [with T = UI::CustomButton]"
  constexpr std::string_view Before = "T = ";
  std::string_view name = asked;
  if (const auto at = name.find(Before); at != name.npos) name.remove_prefix(at + Before.size());
  throw std::logic_error("there is no " + std::string(name.substr(0, name.find_first_of(";]"))));
}

std::uint32_t* Life::generations = nullptr;

Life::Life(const Trackable& of) {
  // An ended object gets no new place; this Life keeps slot 0 and reads as over.
  if (of.ended) return;
  if (of.slot == 0) {
    Places& places = ThePlaces();
    if (!places.free.empty()) {
      of.slot = places.free.back();
      places.free.pop_back();
    } else {
      if (places.used >= places.capacity) {
        const std::uint32_t grown = places.capacity ? places.capacity * 2 : 4096;
        auto* larger = static_cast<std::uint32_t*>(std::realloc(generations, grown * sizeof(std::uint32_t)));
        if (!larger) std::abort();
        for (std::uint32_t i = places.capacity; i < grown; ++i) larger[i] = 0;
        generations = larger;
        places.capacity = grown;
      }
      of.slot = places.used++;
    }
  }
  slot = of.slot;
  generation = generations[slot];
}

void Trackable::EndLife() {
  ended = true;
  if (slot == 0) return;
  // Raised before the place can be reused: a Life with generation 0 no longer matches once the
  // count is 1.
  ++Life::generations[slot];
  ThePlaces().free.push_back(slot);
  slot = 0;
}

}  // namespace Engine
