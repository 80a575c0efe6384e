#pragma once

namespace Engine {

class Object;

/// Draws in the background what the images of this tree show, at the sizes that they have now.
void PreloadImages(const Object& tree);

}  // namespace Engine
