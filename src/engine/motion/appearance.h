#pragma once

namespace Engine {

class Object;
class Sprite;
using SpriteRef = const Sprite*;

// What an object looks like, whether it stands in a canvas or in the world.

/// That of its group, else of its graphic or sprite; none when it shows nothing.
float* FindAlpha(Object& object);
SpriteRef GetPicture(const Object& object);
void SetPicture(Object& object, SpriteRef to);

}  // namespace Engine
