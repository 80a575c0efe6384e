// Puts drawings and text together into a PNG, drawn by the renderer that the game uses.
// Reads one command a line; pictures are SVG files, colours #RRGGBB or #RRGGBBAA:
//
//   font FILE
//   canvas WIDTH HEIGHT COLOUR
//   picture FILE X Y WIDTH HEIGHT [OPACITY]
//   stretch FILE SCALE X Y WIDTH HEIGHT CANVAS_WIDTH CANVAS_HEIGHT LEFT TOP RIGHT BOTTOM
//   text X Y SIZE COLOUR left|centre SHADOW_COLOUR|- SHADOW_DEPTH WORDS
//   clue X Y SIZE COLOUR NAME_COLOUR WORDS          [names in brackets] are underlined
//   veil COLOUR
//   save FILE
//   differ FILE FILE WIDTH HEIGHT                   prints how many pixels of two drawings differ clearly

#include <SDL.h>
#include <SDL_image.h>
#include <SDL_ttf.h>
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <fstream>
#include <iostream>
#include <memory>
#include <sstream>
#include <stdexcept>
#include <string>

using Surface = std::shared_ptr<SDL_Surface>;

static std::string fontFile;
static Surface canvas;

static Surface own(SDL_Surface* surface) {
  if (!surface) throw std::runtime_error(SDL_GetError());
  SDL_Surface* rgba = SDL_ConvertSurfaceFormat(surface, SDL_PIXELFORMAT_RGBA32, 0);
  SDL_FreeSurface(surface);
  return Surface(rgba, SDL_FreeSurface);
}

static Surface blank(int width, int height) {
  return own(SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGBA32));
}

static Uint8* pixel(const Surface& surface, int x, int y) {
  return static_cast<Uint8*>(surface->pixels) + y * surface->pitch + 4 * x;
}

static SDL_Color colour(const std::string& hex) {
  unsigned long value = std::strtoul(hex.c_str() + 1, nullptr, 16);
  if (hex.size() <= 7) value = value << 8 | 0xFF;
  return {Uint8(value >> 24), Uint8(value >> 16), Uint8(value >> 8), Uint8(value)};
}

static Surface filled(int width, int height, const std::string& hex) {
  Surface surface = blank(width, height);
  SDL_Color c = colour(hex);
  SDL_FillRect(surface.get(), nullptr, SDL_MapRGBA(surface->format, c.r, c.g, c.b, c.a));
  return surface;
}

static Surface draw(const std::string& file, int width, int height) {
  SDL_RWops* source = SDL_RWFromFile(file.c_str(), "rb");
  if (!source) throw std::runtime_error("there is no " + file);
  SDL_Surface* drawn = IMG_LoadSizedSVG_RW(source, width, height);
  SDL_RWclose(source);
  if (!drawn) throw std::runtime_error("cannot draw " + file);
  return own(drawn);
}

static void put(const Surface& from, int left, int top, double opacity = 1) {
  for (int j = std::max(0, -top); j < from->h && top + j < canvas->h; j++) {
    for (int i = std::max(0, -left); i < from->w && left + i < canvas->w; i++) {
      const Uint8* over = pixel(from, i, j);
      Uint8* under = pixel(canvas, left + i, top + j);
      double a = over[3] / 255.0 * opacity;
      double b = under[3] / 255.0 * (1 - a);
      if (a <= 0) continue;
      for (int k = 0; k < 3; k++) under[k] = Uint8(std::lround((over[k] * a + under[k] * b) / (a + b)));
      under[3] = Uint8(std::lround((a + b) * 255));
    }
  }
}

static Surface part(const Surface& from, SDL_Rect area, int width, int height) {
  Surface to = blank(width, height);
  for (int j = 0; j < height; j++)
    for (int i = 0; i < width; i++)
      std::copy_n(pixel(from, area.x + (2 * i + 1) * area.w / (2 * width), area.y + (2 * j + 1) * area.h / (2 * height)), 4, pixel(to, i, j));
  return to;
}

static void stretch(std::istream& in) {
  std::string file;
  double scale;
  int x, y, width, height, cut[6];
  in >> file >> scale >> x >> y >> width >> height;
  for (int& c : cut) {
    in >> c;
    c = int(std::lround(c * scale));
  }
  Surface whole = draw(file, cut[0], cut[1]);
  const int fromX[] = {0, cut[2], whole->w - cut[4], whole->w}, toX[] = {0, cut[2], width - cut[4], width};
  const int fromY[] = {0, cut[3], whole->h - cut[5], whole->h}, toY[] = {0, cut[3], height - cut[5], height};
  for (int j = 0; j < 3; j++)
    for (int i = 0; i < 3; i++) {
      int w = toX[i + 1] - toX[i], h = toY[j + 1] - toY[j];
      if (w <= 0 || h <= 0) continue;
      put(part(whole, {fromX[i], fromY[j], fromX[i + 1] - fromX[i], fromY[j + 1] - fromY[j]}, w, h), x + toX[i], y + toY[j]);
    }
}

static std::string rest(std::istream& in) {
  std::string words;
  std::getline(in >> std::ws, words);
  return words;
}

static Surface written(const std::string& words, int size, const std::string& hex) {
  TTF_Font* font = TTF_OpenFont(fontFile.c_str(), size);
  if (!font) throw std::runtime_error("no font in " + fontFile);
  Surface surface = own(TTF_RenderUTF8_Blended(font, words.c_str(), colour(hex)));
  TTF_CloseFont(font);
  return surface;
}

static void text(std::istream& in) {
  int x, y, size, depth;
  std::string hex, align, shadow;
  in >> x >> y >> size >> hex >> align >> shadow >> depth;
  std::string words = rest(in);
  Surface front = written(words, size, hex);
  if (align == "centre") x -= front->w / 2;
  if (shadow != "-") put(written(words, size, shadow), x, y - front->h / 2 + depth);
  put(front, x, y - front->h / 2);
}

static void clue(std::istream& in) {
  int x, y, size;
  std::string hex, nameHex;
  in >> x >> y >> size >> hex >> nameHex;
  std::stringstream words(rest(in));
  std::string piece;
  for (bool name = false; std::getline(words, piece, name ? ']' : '['); name = !name) {
    if (piece.empty()) continue;
    Surface drawn = written(piece, size, name ? nameHex : hex);
    put(drawn, x, y - drawn->h / 2);
    if (name) put(filled(drawn->w, std::max(3, size / 12), nameHex), x, y + size / 2);
    x += drawn->w;
  }
}

static void differ(std::istream& in) {
  std::string a, b;
  int width, height, count = 0;
  in >> a >> b >> width >> height;
  Surface one = draw(a, width, height), other = draw(b, width, height);
  for (int y = 0; y < std::min(one->h, other->h); y++)
    for (int x = 0; x < std::min(one->w, other->w); x++) {
      const Uint8 *p = pixel(one, x, y), *q = pixel(other, x, y);
      int most = std::abs(p[3] - q[3]);
      for (int k = 0; k < 3; k++) most = std::max(most, std::abs(p[k] * p[3] - q[k] * q[3]) / 255);
      count += most > 24;
    }
  std::cout << count << " " << a << "\n";
}

// A picture without holes is smaller without its transparency.
static void save(const std::string& file) {
  bool opaque = true;
  for (int y = 0; y < canvas->h && opaque; y++)
    for (int x = 0; x < canvas->w && opaque; x++) opaque = pixel(canvas, x, y)[3] == 255;
  Surface kept(SDL_ConvertSurfaceFormat(canvas.get(), opaque ? SDL_PIXELFORMAT_RGB24 : SDL_PIXELFORMAT_RGBA32, 0), SDL_FreeSurface);
  if (IMG_SavePNG(kept.get(), file.c_str())) throw std::runtime_error("cannot write " + file);
}

static void obey(const std::string& command, std::istream& in) {
  std::string word;
  int x, y, width, height;
  if (command == "font") {
    in >> std::ws;
    std::getline(in, fontFile);
  } else if (command == "canvas") {
    in >> width >> height >> word;
    canvas = filled(width, height, word);
  } else if (command == "picture") {
    double opacity;
    in >> word >> x >> y >> width >> height;
    if (!(in >> opacity)) opacity = 1;
    put(draw(word, width, height), x, y, opacity);
  } else if (command == "stretch") {
    stretch(in);
  } else if (command == "text") {
    text(in);
  } else if (command == "clue") {
    clue(in);
  } else if (command == "veil") {
    in >> word;
    put(filled(canvas->w, canvas->h, word), 0, 0);
  } else if (command == "save") {
    in >> word;
    save(word);
  } else if (command == "differ") {
    differ(in);
  } else {
    throw std::runtime_error("unknown command " + command);
  }
}

int main() {
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  SDL_Init(SDL_INIT_VIDEO);
  IMG_Init(IMG_INIT_PNG);
  TTF_Init();
  std::string line, command;
  while (std::getline(std::cin, line)) {
    std::istringstream in(line);
    if (!(in >> command) || command[0] == '#') continue;
    try {
      obey(command, in);
    } catch (const std::exception& problem) {
      std::cerr << problem.what() << "\n  in: " << line << "\n";
      return 1;
    }
  }
}
