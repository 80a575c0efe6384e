/*
 * Draws a painter's list of shapes with OpenGL, loaded at run time through SDL. `Card::Of` starts
 * a `Driver` and hands out a card only if a test picture looks like the painter's own.
 * `Card::Draw` skips an unchanged list; otherwise `Forms` cuts the shapes into triangles and
 * batches, and the `Driver` uploads them with their textures and masks and shows the window or
 * reads the pixels back. A failure marks the card as lost, and `Draw` then returns false so that
 * its caller can draw by other means.
 */
#include "engine/graphics/card.h"

#define GL_GLEXT_PROTOTYPES
#include <SDL2/SDL.h>
#include <SDL2/SDL_opengl.h>

#include <algorithm>
#include <cstdlib>
#include <string_view>
#include <unordered_map>

#include "engine/graphics/draw_list.h"
#include "engine/graphics/driver_memory.h"
#include "engine/graphics/painter_memory.h"
#include "engine/graphics/texture.h"

namespace Engine {
namespace {

// Found at run time, so that the game also starts where there is no OpenGL.
// clang-format off
#define FOR_EACH_CALL(CALL)                                                                                      \
  CALL(ActiveTexture) CALL(AttachShader) CALL(BindAttribLocation) CALL(BindBuffer) CALL(BindFramebuffer)         \
  CALL(BindTexture) CALL(BlendFunc) CALL(BufferData) CALL(Clear) CALL(ClearColor) CALL(CompileShader)            \
  CALL(CreateProgram) CALL(CreateShader) CALL(DeleteTextures) CALL(Disable) CALL(DrawArrays) CALL(Enable)        \
  CALL(EnableVertexAttribArray) CALL(FramebufferTexture2D) CALL(GenBuffers) CALL(GenFramebuffers)                \
  CALL(GenTextures) CALL(GetError) CALL(GetProgramiv) CALL(GetString) CALL(GetUniformLocation) CALL(LinkProgram) \
  CALL(PixelStorei) CALL(ReadPixels) CALL(ShaderSource) CALL(TexImage2D) CALL(TexParameteri) CALL(Uniform1f)     \
  CALL(Uniform1i) CALL(Uniform2f) CALL(Uniform4f) CALL(UseProgram) CALL(VertexAttribPointer) CALL(Viewport)
// clang-format on

struct Calls {
// `decltype` only looks at the declarations, so nothing has to be linked against OpenGL; the
// pointers stay null until `Find` has run.
#define DECLARE(name) decltype(&gl##name) name = nullptr;
  FOR_EACH_CALL(DECLARE)
#undef DECLARE
  /// Only some drivers tell that they lost everything.
  decltype(&glGetGraphicsResetStatusARB) GetResetStatus = nullptr;

  // Needs a current context. One missing call is enough for false, and `Start` then gives up, so
  // later code may use each pointer but `GetResetStatus` without a test.
  bool Find() {
    bool all = true;
    const auto find = [&](auto& call, const char* name) {
      call = reinterpret_cast<std::remove_reference_t<decltype(call)>>(SDL_GL_GetProcAddress(name));
      all = all && call;
    };
#define FIND(name) find(name, "gl" #name);
    FOR_EACH_CALL(FIND)
#undef FIND
    if (all && SDL_GL_ExtensionSupported("GL_ARB_robustness")) find(GetResetStatus, "glGetGraphicsResetStatusARB");
    return all;
  }
};

/// Masks inside of masks; the shader has a place for each.
constexpr int MostMasks = 4;

// Pixels with y down become clip space with y up: on 200 x 100 pixels (0, 0) goes to (-1, 1) and
// (200, 100) to (1, -1).
constexpr const char* CornerShader = R"(
uniform vec2 size;
attribute vec2 corner, cornerTexel, cornerKind;
attribute vec4 cornerTint;
varying vec2 pixel, texel, kind;
varying vec4 tint;
void main() {
  pixel = corner;
  texel = cornerTexel;
  tint = cornerTint;
  kind = cornerKind;
  gl_Position = vec4(corner / size * vec2(2.0, -2.0) + vec2(-1.0, 1.0), 0.0, 1.0);
}
)";

/// Textures lie there as they do in our memory, where blue comes first.
constexpr const char* PixelShader = R"(
#ifdef GL_ES
precision highp float;
#endif
uniform sampler2D picture, mask0, mask1, mask2, mask3;
uniform vec4 box0, box1, box2, box3;
uniform float hole0, hole1, hole2, hole3;
uniform int masks;
varying vec2 pixel, texel, kind;
varying vec4 tint;

float Through(sampler2D cover, vec4 box, float hole) {
  vec2 at = (pixel - box.xy) / box.zw;
  float shown = texture2D(cover, at).a;
  if (hole < 0.5) return shown;
  return at == clamp(at, 0.0, 1.0) ? 1.0 - shown : 1.0;
}

void main() {
  vec4 from = texture2D(picture, texel).bgra;
  if (kind.x > 2.5) from.rgb = vec3(dot(from.rgb, vec3(77.0, 151.0, 28.0) / 256.0));
  else if (kind.x > 1.5) from = vec4(from.a);
  else if (kind.x < 0.5) from = vec4(1.0);
  vec4 color = clamp(tint, 0.0, 1.0) * from;
  if (masks > 0) color *= Through(mask0, box0, hole0);
  if (masks > 1) color *= Through(mask1, box1, hole1);
  if (masks > 2) color *= Through(mask2, box2, hole2);
  if (masks > 3) color *= Through(mask3, box3, hole3);
  gl_FragColor = vec4(color.rgb, color.a * kind.y);
}
)";

/// What the shaders want to know of a corner, in the order of `Attributes`.
struct Corner {
  Vec2 at, texel;
  /// First how the texture is looked at, see the shader; then 0 for what only adds light, else 1.
  Vec2 kind;
  Tint tint;
};
// An entry's index is its attribute location, and `Start` adds up the sizes to get byte offsets: 2
// + 2 + 2 floats put `cornerTint` at 24. So this list and the members of `Corner` have to change
// together.
constexpr struct {
  const char* name;
  int size;
} Attributes[] = {{"corner", 2}, {"cornerTexel", 2}, {"cornerKind", 2}, {"cornerTint", 4}};

// The pixel shader's cases: 0 takes the tint alone, 1 the texture's colours, 2 only its alpha, 3
// its grey. A cover texture gives 2 whatever the tone, as it holds nothing but alpha. The shader
// compares with values midway between, because the number reaches it interpolated.
float KindOf(const Shape& s) {
  if (!s.texture) return 0;
  if (s.texture->GetFormat() == Texture::Format::Cover || s.tone == Look::Tone::Silhouette) return 2;
  return s.tone == Look::Tone::Grey ? 3 : 1;
}

/// The part of the form inside of the shape's box.
std::vector<Vec2> FormOf(const Shape& s) {
  const float left = static_cast<float>(s.box.left), right = static_cast<float>(s.box.right);
  const float top = static_cast<float>(s.box.top), bottom = static_cast<float>(s.box.bottom);
  if (s.upright) return {{left, top}, {right, top}, {right, bottom}, {left, bottom}};
  std::vector<Vec2> form(s.corners, s.corners + s.cornerCount), cut;
  const struct { float x, y, limit; } sides[] = {{-1, 0, -left}, {1, 0, right}, {0, -1, -top}, {0, 1, bottom}};
  // Cuts the form by one side of the box after the other, each time going round its edges; this
  // holds for convex forms. `outside` is the distance beyond the side, negative within.
  for (const auto& side : sides) {
    const auto outside = [&](Vec2 p) { return side.x * p.x + side.y * p.y - side.limit; };
    cut.clear();
    for (std::size_t i = 0; i < form.size(); ++i) {
      const Vec2 a = form[i], b = form[(i + 1) % form.size()];
      const float outA = outside(a), outB = outside(b);
      if (outA <= 0) cut.push_back(a);
      // The point where the edge crosses the side: from -2 to 6 it lies at -2 / -8, a quarter of
      // the way. Strict signs keep a corner right on the side from appearing twice.
      if ((outA < 0 && outB > 0) || (outA > 0 && outB < 0)) cut.push_back(Lerp(a, b, outA / (outA - outB)));
    }
    form.swap(cut);
  }
  return form;
}

/// Neighbours in the list that are drawn in one go.
struct Batch {
  const Texture* texture = nullptr;
  int mask = -1;
  int first = 0, count = 0;
};

struct Forms {
  std::vector<Corner> corners;
  std::vector<Batch> batches;

  void Add(const Shape& s) {
    Batch* last = batches.empty() ? nullptr : &batches.back();
    // A shape without a texture fits into any batch with the same mask, as the shader ignores the
    // picture for it. Plain, A, plain, A make one batch, A then B two. Joining only the last batch
    // keeps the order of drawing.
    if (!last || last->mask != s.mask || (last->texture && s.texture && last->texture != s.texture))
      last = &batches.emplace_back(Batch{s.texture, s.mask, static_cast<int>(corners.size())});
    if (s.texture) last->texture = s.texture;
    const std::vector<Vec2> form = FormOf(s);
    // A fan round the first corner: four corners give two triangles, six entries. A form cut down
    // to fewer than three adds none.
    for (std::size_t i = 2; i < form.size(); ++i)
      for (const Vec2 at : {form[0], form[i - 1], form[i]}) corners.push_back(CornerOf(s, at));
    last->count = static_cast<int>(corners.size()) - last->first;
  }

 private:
  static Corner CornerOf(const Shape& s, Vec2 at) {
    Corner corner{at, {}, {KindOf(s), s.adds ? 0.f : 1.f}, s.tint};
    // The run of colours is worked out at the corners and interpolated by the card. Values out of
    // range pass through, since the shader clamps them for each pixel; clamping here would change
    // the slope.
    if (s.runs) corner.tint = s.tint + s.tintX * at.x + s.tintY * at.y;
    corner.tint = corner.tint * (1 / 255.f);
    if (!s.texture) return corner;
    const Vec2 texel = s.texel.Apply(at);
    corner.texel = {texel.x / s.texture->Width(), texel.y / s.texture->Height()};
    return corner;
  }
};

}  // namespace

struct Card::Driver {
  SDL_Window* window;
  SDL_GLContext context = nullptr;
  Calls gl;
  GLuint program = 0;
  /// It draws into a hidden window of its own, which goes with it.
  bool isUnseen = false;

  explicit Driver(SDL_Window* window) : window(window) {}
  ~Driver() {
    // The context goes before the window it was made for, and its textures, buffer and program go
    // with it. The window is closed only if it is the card's own.
    if (context) SDL_GL_DeleteContext(context);
    if (!isUnseen) return;
    SDL_DestroyWindow(window);
    SDL_VideoQuit();
  }

  bool Start() {
    // Only newer ones tell when they lose everything.
    for (const int version : {3, 2}) {
      SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, version);
      SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
      SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION,
                          version == 3 ? SDL_GL_CONTEXT_RESET_LOSE_CONTEXT : SDL_GL_CONTEXT_RESET_NO_NOTIFICATION);
      // Tries version 3.0 first and 2.0 only if that gave no context; a context found in the first
      // round is kept.
      if (!context) context = SDL_GL_CreateContext(window);
    }
    SDL_GL_ResetAttributes();
    // The order counts: `Find` needs the context, which is current once created, and `MakeProgram`
    // needs the calls.
    if (!context || !gl.Find() || !MakeProgram()) return false;
    SDL_GL_SetSwapInterval(1);
    gl.Disable(GL_DITHER);
    gl.Enable(GL_BLEND);
    // Colours are premultiplied: what is there is dimmed by the new alpha and the new colour is
    // added. With `kind.y` at 0 the alpha is 0, so the shape only adds light.
    gl.BlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    // Cover rows are sent with one byte per pixel and no padding; with the default alignment of 4,
    // widths that aren't a multiple of 4 would be read skewed.
    gl.PixelStorei(GL_UNPACK_ALIGNMENT, 1);
    GLuint buffer = 0;
    gl.GenBuffers(1, &buffer);
    // Stays bound from here on, so `Draw` can refill it with `BufferData` and the attribute
    // pointers set below remain right.
    gl.BindBuffer(GL_ARRAY_BUFFER, buffer);
    std::uintptr_t offset = 0;
    for (GLuint i = 0; i < std::size(Attributes); ++i) {
      gl.EnableVertexAttribArray(i);
      gl.VertexAttribPointer(i, Attributes[i].size, GL_FLOAT, GL_FALSE, sizeof(Corner),
                             reinterpret_cast<const void*>(offset));
      offset += Attributes[i].size * sizeof(float);
    }
    return gl.GetError() == GL_NO_ERROR;
  }

  bool IsWell() { return gl.GetError() == GL_NO_ERROR && (!gl.GetResetStatus || gl.GetResetStatus() == 0); }

  bool Draw(const DrawList& list, int width, int height, std::uint32_t background, Texture* into) {
    Forms forms;
    for (const Shape& shape : list.shapes)
      if (!shape.box.IsEmpty()) forms.Add(shape);
    ++frame;
    if (into) AimAt(*into);
    gl.Viewport(0, 0, width, height);
    gl.Uniform2f(Place("size"), static_cast<float>(width), static_cast<float>(height));
    const auto part = [&](int shift) { return (background >> shift & 255) / 255.f; };
    gl.ClearColor(part(16), part(8), part(0), part(24));
    gl.Clear(GL_COLOR_BUFFER_BIT);
    gl.BufferData(GL_ARRAY_BUFFER, forms.corners.size() * sizeof(Corner), forms.corners.data(), GL_STREAM_DRAW);
    int mask = -1;
    for (const Batch& batch : forms.batches) {
      // The first batch sets its masks in any case, since the shader still has those of the last
      // frame. A chain too long for the shader gives false, which `Card::Draw` counts as a loss.
      if (&batch == &forms.batches.front() || batch.mask != mask)
        if (!SetMasks(list.masks, mask = batch.mask)) return false;
      if (batch.texture) Bind(0, *batch.texture);
      gl.DrawArrays(GL_TRIANGLES, batch.first, batch.count);
    }
    if (into)
      Read(*into);
    else
      SDL_GL_SwapWindow(window);
    Forget();
    return IsWell();
  }

 private:
  struct Known {
    GLuint name = 0;
    std::uint64_t edition = 0, additions = 0, lastUsed = 0;
  };
  std::unordered_map<const Texture*, Known> textures;
  std::unordered_map<std::string_view, GLint> places;
  std::uint64_t frame = 0;
  GLuint aim = 0, aimed = 0;

  bool MakeProgram() {
    program = gl.CreateProgram();
    for (const auto& [kind, source] :
         {std::pair(GL_VERTEX_SHADER, CornerShader), std::pair(GL_FRAGMENT_SHADER, PixelShader)}) {
      const GLuint shader = gl.CreateShader(kind);
      gl.ShaderSource(shader, 1, &source, nullptr);
      gl.CompileShader(shader);
      gl.AttachShader(program, shader);
    }
    // Locations take effect only at linking, so they have to be set before it.
    for (GLuint i = 0; i < std::size(Attributes); ++i) gl.BindAttribLocation(program, i, Attributes[i].name);
    gl.LinkProgram(program);
    GLint isLinked = 0;
    gl.GetProgramiv(program, GL_LINK_STATUS, &isLinked);
    // A shader that didn't compile shows up here as well, since it can't be linked.
    if (!isLinked) return false;
    gl.UseProgram(program);
    constexpr const char* Units[] = {"picture", "mask0", "mask1", "mask2", "mask3"};
    // Unit 0 is for the picture, 1 to 4 for the masks, as `Draw` and `SetMasks` bind them.
    // Uniforms go to the program in use, hence `UseProgram` before.
    for (int i = 0; i <= MostMasks; ++i) gl.Uniform1i(Place(Units[i]), i);
    return true;
  }

  GLint Place(const char* name) {
    const auto [found, isNew] = places.try_emplace(name);
    if (isNew) found->second = gl.GetUniformLocation(program, name);
    return found->second;
  }

  // Works on the texture bound last. Without mipmaps the default minifying filter would make it
  // unusable, and clamping keeps points beyond the edge from wrapping round to the other side.
  void Smooth() {
    for (const GLenum filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
      gl.TexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    for (const GLenum side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
      gl.TexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
  }

  void Bind(int unit, const Texture& texture) {
    Known& known = textures[&texture];
    known.lastUsed = frame;
    const bool isNew = known.name == 0;
    if (isNew) gl.GenTextures(1, &known.name);
    gl.ActiveTexture(GL_TEXTURE0 + unit);
    gl.BindTexture(GL_TEXTURE_2D, known.name);
    if (isNew) Smooth();
    if (known.edition == texture.Edition() && known.additions == texture.Additions()) return;
    known.edition = texture.Edition();
    known.additions = texture.Additions();
    // Colour pixels are sent as RGBA though blue comes first; the shader swaps them back. The
    // whole picture is read from row 0 on, so the rows must follow each other without gaps.
    const bool isCover = texture.GetFormat() == Texture::Format::Cover;
    const GLenum format = isCover ? GL_ALPHA : GL_RGBA;
    const void* pixels = isCover ? static_cast<const void*>(texture.CoverRow(0)) : texture.ColorRow(0);
    gl.TexImage2D(GL_TEXTURE_2D, 0, static_cast<GLint>(format), texture.Width(), texture.Height(), 0, format,
                  GL_UNSIGNED_BYTE, pixels);
  }

  bool SetMasks(const std::vector<CoverMask>& masks, int first) {
    constexpr const char* Boxes[] = {"box0", "box1", "box2", "box3"};
    constexpr const char* Holes[] = {"hole0", "hole1", "hole2", "hole3"};
    int count = 0;
    for (int i = first; i >= 0; i = masks[i].next, ++count) {
      if (count == MostMasks) return false;
      const CoverMask& mask = masks[i];
      Bind(count + 1, *mask.cover);
      gl.Uniform4f(Place(Boxes[count]), static_cast<float>(mask.box.left), static_cast<float>(mask.box.top),
                   static_cast<float>(mask.box.Width()), static_cast<float>(mask.box.Height()));
      gl.Uniform1f(Place(Holes[count]), mask.hole);
    }
    gl.Uniform1i(Place("masks"), count);
    return true;
  }

  /// What hasn't been seen for two seconds or so.
  void Forget() {
    std::erase_if(textures, [&](const auto& one) {
      if (one.second.lastUsed + 120 > frame) return false;
      gl.DeleteTextures(1, &one.second.name);
      return true;
    });
  }

  void AimAt(const Texture& into) {
    if (!aim) {
      gl.GenFramebuffers(1, &aim);
      gl.GenTextures(1, &aimed);
    }
    gl.ActiveTexture(GL_TEXTURE0);
    gl.BindTexture(GL_TEXTURE_2D, aimed);
    Smooth();
    gl.TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA, into.Width(), into.Height(), 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
    gl.BindFramebuffer(GL_FRAMEBUFFER, aim);
    gl.FramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, aimed, 0);
  }

  void Read(Texture& into) {
    std::vector<std::uint32_t> row(into.Width());
    for (int y = 0; y < into.Height(); ++y) {
      // OpenGL counts rows from the bottom, textures here from the top.
      gl.ReadPixels(0, into.Height() - 1 - y, into.Width(), 1, GL_RGBA, GL_UNSIGNED_BYTE, row.data());
      std::transform(row.begin(), row.end(), into.ColorRow(y), [](std::uint32_t pixel) {
        // Swaps red and blue, and leaves green and alpha in place: 0xFF0000AA becomes 0xFFAA0000.
        return (pixel & 0xFF00FF00u) | (pixel & 255) << 16 | (pixel >> 16 & 255);
      });
    }
    into.Changed();
    gl.BindFramebuffer(GL_FRAMEBUFFER, 0);
  }
};

Card::Card(std::unique_ptr<Driver> driver) : driver(std::move(driver)) {}
Card::~Card() = default;

std::unique_ptr<Card> Card::Of(SDL_Window* window) {
  auto driver = std::make_unique<Driver>(window);
  if (!driver->Start()) return nullptr;
  const auto* name = reinterpret_cast<const char*>(driver->gl.GetString(GL_RENDERER));
  std::unique_ptr<Card> card(new Card(std::move(driver)));
  for (const char* imitation : {"llvmpipe", "softpipe", "SwiftShader", "Software", "GDI Generic"})
    card->isImitated =
        card->isImitated || !name || std::string_view(name).find(imitation) != std::string_view::npos;
  if (!card->DrawsLikeUs()) return nullptr;
  return card;
}

std::unique_ptr<Card> Card::Unseen() {
  [[maybe_unused]] const DriverMemory kept;
  if (SDL_VideoInit("offscreen") != 0) return nullptr;
  SDL_Window* window = SDL_CreateWindow("", 0, 0, 64, 64, SDL_WINDOW_OPENGL | SDL_WINDOW_HIDDEN);
  auto card = window ? Of(window) : nullptr;
  if (card) {
    card->driver->isUnseen = true;
  } else {
    // `Of` has destroyed its driver by now without touching the window, because `isUnseen` wasn't
    // set yet, so window and video are given back here.
    if (window) SDL_DestroyWindow(window);
    SDL_VideoQuit();
  }
  return card;
}

bool Card::DrawsLikeUs() {
  constexpr int Side = 64;
  Texture picture(8, 8);
  for (int y = 0; y < 8; ++y)
    for (int x = 0; x < 8; ++x) picture.ColorRow(y)[x] = (x / 2 + y / 2) % 2 ? 0xFF30C0F0u : 0x80604010u;
  Texture ours(Side, Side), theirs(Side, Side);
  Painter::Memory memory;
  memory.card = this;
  // With this set, `Card::Draw` reads its result into `theirs` and still returns false, which
  // leaves the painter to draw the same list into `ours`.
  readsInto = &theirs;
  Painter painter(ours, {0.2f, 0.3f, 0.4f, 1}, &memory);
  painter.SetView({1, 0, 0, 1, 0, 0}, {0, 0, Side, Side});
  painter.FillRect({0, 0, Side, Side / 2}, {1, 0, 0, 1}, {0, 1, 0.5f, 0.3f});
  painter.MaskWithBox({8, 8, 48, 48}, 12);
  painter.MaskWithBox({24, 24, 16, 16}, 8, true);
  const Painter::Vertex turned[] = {{{32, 0}, {0, 0}, {}}, {{64, 32}, {8, 0}, {}}, {{0, 32}, {0, 8}, {}}};
  const std::uint16_t corners[] = {0, 1, 2};
  painter.DrawTriangles(&picture, turned, corners);
  painter.Move({1, 0, 0, 1, 0, 24});
  painter.DrawTriangles(&picture, turned, corners, {.tone = Look::Tone::Grey});
  painter.Finish();
  readsInto = nullptr;
  // Up to 63 of the 4096 pixels may differ by more than 12 in a channel.
  return !isLost && CountDifferent(ours, theirs, 12) < Side;  // edges may fall to the other side
}

bool Card::Draw(DrawList& list, const Texture& target, std::uint32_t background,
                std::vector<std::uint64_t>& memory) {
  if (!isLost) {
    list.MakePictures();
    std::uint64_t looks = background;
    for (const std::uint64_t shape : list.Looks()) looks = MixLooks(looks, shape);
    // The list looks as it did last time, so what the window shows still holds and nothing is
    // drawn.
    if (memory.size() == 1 && memory[0] == looks) return true;
    memory = {looks};
    isLost = SDL_GL_MakeCurrent(driver->window, driver->context) != 0 ||
             !driver->Draw(list, target.Width(), target.Height(), background, readsInto);
    if (!isLost && !readsInto) return true;
  }
  memory.clear();  // the painter remembers otherwise
  return false;
}

// Alpha isn't compared, and a difference of exactly `most` still passes. `b` must be at least as
// large as `a`.
int CountDifferent(const Texture& a, const Texture& b, int most) {
  const auto differs = [most](std::uint32_t a, std::uint32_t b) {
    for (const int shift : {0, 8, 16})
      if (std::abs(static_cast<int>(a >> shift & 255) - static_cast<int>(b >> shift & 255)) > most) return true;
    return false;
  };
  int count = 0;
  for (int y = 0; y < a.Height(); ++y)
    for (int x = 0; x < a.Width(); ++x) count += differs(a.ColorRow(y)[x], b.ColorRow(y)[x]);
  return count;
}

}  // namespace Engine
