#pragma once

#include <cstdint>
#include <memory>
#include <vector>

struct SDL_Window;

namespace Engine {

struct DrawList;
class Texture;

/// Draws on the graphics card what a painter was told. The picture is the painter's own, but for a shade that
/// nobody sees.
class Card {
 public:
  /// For a window that was made for OpenGL. None when the driver lacks something, or shows a test picture otherwise
  /// than it should.
  static std::unique_ptr<Card> Of(SDL_Window* window);
  /// Without a display and while no window is open, to compare pictures: they go where `readsInto` says.
  static std::unique_ptr<Card> Unseen();
  ~Card();
  Card(const Card&) = delete;
  Card& operator=(const Card&) = delete;

  /// Whether it is only a program that imitates one, slower than our own painter.
  bool IsImitated() const { return isImitated; }
  /// From then on it draws nothing more.
  bool IsLost() const { return isLost; }

  /// Shows the list on the window, unless it looks as it did last time; `memory` is empty at first. When it gives
  /// false, the painter has to draw into `target` itself.
  bool Draw(DrawList& list, const Texture& target, std::uint32_t background, std::vector<std::uint64_t>& memory);

  /// While set, pictures go there instead of onto the window, and the painter draws its own beside that.
  Texture* readsInto = nullptr;

 private:
  struct Driver;
  explicit Card(std::unique_ptr<Driver> driver);
  bool DrawsLikeUs();

  std::unique_ptr<Driver> driver;
  bool isImitated = false, isLost = false;
};

/// Pixels of which some colour is off by more than `most`, of 255, in two pictures of the same size.
int CountDifferent(const Texture& a, const Texture& b, int most);

}  // namespace Engine
