#pragma once

#include "engine/graphics/painter.h"

namespace Engine {

/// Draws all that the cameras show on the screen, and before that into their own textures. The target's proportions
/// should be the window's.
void DrawScreen(Texture& target, Painter::Memory* memory = nullptr);

/// Whether somebody sees the game: pictures for a screen that is never drawn would be made in vain.
bool IsScreenShown();

/// As PNG. False when the file can't be written.
bool SavePicture(const Texture& picture, const std::string& file);

}  // namespace Engine
