#include "engine/graphics/texture.h"

#include <sys/mman.h>

#include <algorithm>
#include <cstdlib>
#include <new>

namespace Engine {
namespace {

/// From here on the system can lay memory in pages of this size.
constexpr std::size_t LargePage = 2 << 20;

/// Much of what a new picture costs is the first touch of each page of its memory, so it gets few large ones.
void* FreshPages(std::size_t bytes) {
  void* memory = mmap(nullptr, bytes, PROT_READ | PROT_WRITE, MAP_PRIVATE | MAP_ANONYMOUS, -1, 0);
  if (memory == MAP_FAILED) return nullptr;
  madvise(memory, bytes, MADV_HUGEPAGE);  // where there are none, small ones do
  return memory;
}

}  // namespace

Texture::Texture(int width, int height, Format format)
    : width(std::max(width, 1)), height(std::max(height, 1)), format(format) {
  // Unlike a vector's, this memory isn't touched before somebody draws, which may be another thread.
  memory = {Bytes() < LargePage ? std::calloc(Bytes(), 1) : FreshPages(Bytes()), Free{Bytes()}};
  if (!memory) throw std::bad_alloc();
  Changed();
}

void Texture::Free::operator()(void* memory) const {
  bytes < LargePage ? std::free(memory) : void(munmap(memory, bytes));
}

void Texture::FindOpaque() {
  std::uint32_t all = 0xFFFFFFFF;
  for (int y = 1; y < height - 1 && all >> 24 == 255; ++y)
    for (int x = 1; x < width - 1; ++x) all &= ColorRow(y)[x];
  isOpaque = all >> 24 == 255;
}

void Texture::Changed() {
  static std::uint64_t last = 0;
  edition = ++last;
}

}  // namespace Engine
