#pragma once

#include <string>
#include <string_view>

namespace Engine {

struct PicturePart;
class Texture;

/// The pixels of drawings, kept on the disk between two starts: a drawing takes up to half a second of work, its
/// pixels a few milliseconds. They lie in the user's cache folder, which may be emptied at any time.
namespace PictureCache {

/// Where these pixels of a drawing lie; empty when they are too few to be kept.
std::string PathOf(std::string_view drawing, const PicturePart& part);
/// False when they aren't there or are damaged.
bool Read(const std::string& path, Texture& into);
void Write(const std::string& path, const Texture& from);

}  // namespace PictureCache
}  // namespace Engine
