/*
 * Finds the files that belong to a sound's name and reads the length from the first of them
 * without decoding it. Find keeps each answer by its path, so the files are looked at once per
 * sound. The helpers above it read pieces of the file and take numbers out of them.
 */
#include "engine/audio/sound_file.h"

#include <cstdint>
#include <fstream>
#include <map>

#include "engine/data/assets.h"

namespace Engine {
namespace {

// Puts a number together from its last byte down, as the lowest comes first in the file: 44 AC 00
// 00 gives 0xAC44, which is 44100. Without the cast, bytes from 0x80 up could turn negative and
// spoil the higher bits.
std::uint64_t Little(std::string_view bytes, std::size_t at, int count) {
  std::uint64_t number = 0;
  for (int i = count - 1; i >= 0; --i) number = number << 8 | static_cast<unsigned char>(bytes[at + i]);
  return number;
}

std::string Part(std::ifstream& file, std::streamoff from, std::size_t size) {
  std::string bytes(size, '\0');
  file.seekg(from);
  file.read(bytes.data(), static_cast<std::streamsize>(size));
  // Near the end of a file fewer bytes come than were asked for, and the rest is cut off.
  bytes.resize(static_cast<std::size_t>(file.gcount()));
  // A short read leaves the stream in a failed state, in which the next Part could not read.
  file.clear();
  return bytes;
}

/// An Ogg file counts its samples in the head of its last page; its first page tells how many make a second.
float LengthOf(const std::string& path) {
  std::ifstream file(path, std::ios::binary | std::ios::ate);
  const std::streamoff size = file.tellg();
  constexpr std::streamoff LongestPage = 65536;
  const std::string start = Part(file, 0, 64);
  const std::string end = Part(file, std::max<std::streamoff>(size - LongestPage, 0), LongestPage);
  const std::size_t head = start.find("\x01vorbis"), page = end.rfind("OggS");
  // Both numbers must lie wholly within what was read: four bytes from 12 after the mark, eight
  // from 6 after the page's start. Otherwise the length is 0.
  if (head == start.npos || head + 16 > start.size() || page == end.npos || page + 14 > end.size()) return 0;
  const auto samplesPerSecond = static_cast<float>(Little(start, head + 12, 4));
  // 441,000 samples at 44,100 a second make 10 seconds.
  return samplesPerSecond > 0 ? static_cast<float>(Little(end, page + 6, 8)) / samplesPerSecond : 0;
}

}  // namespace

const SoundFile& SoundFile::Find(std::string_view folder, std::string_view name) {
  static std::map<std::string, SoundFile, std::less<>> known;
  const std::string path = "sounds/" + std::string(folder) + "/" + std::string(name);
  const auto found = known.find(path);
  if (found != known.end()) return found->second;
  // Entered before anything is found, so that a missing sound is remembered too. References into a
  // std::map stay valid as it grows, which lets callers keep theirs.
  SoundFile& sound = known[path];
  if (HasAsset(path + ".ogg")) sound.takes.push_back(AssetPath(path + ".ogg"));
  // Goes on only while each round has added a take. With _1, _2 and _4 it stops at the missing _3
  // and keeps two; where the plain file exists, no numbered ones are looked for.
  for (int i = 1; sound.takes.size() == static_cast<std::size_t>(i - 1); ++i)
    if (const std::string take = path + "_" + std::to_string(i) + ".ogg"; HasAsset(take))
      sound.takes.push_back(AssetPath(take));
  if (!sound.takes.empty()) sound.length = LengthOf(sound.takes[0]);
  return sound;
}

}  // namespace Engine
