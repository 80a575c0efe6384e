#pragma once

#include <boost/describe/class.hpp>
#include <boost/json/value.hpp>

#include "engine/core/geometry.h"
#include "engine/data/assets.h"
#include "engine/data/reader.h"
#include "engine/data/record.h"

// The first half of reading a template: a tree of objects is put together from all files that say something
// about it, while the components' fields wait as they were written.

namespace Engine {

struct RectData {
  std::vector<float> anchors{0.5f, 0.5f}, margins{0, 0, 0, 0};
  Vec2 pivot{0.5f, 0.5f}, position, size{100, 100};
};
BOOST_DESCRIBE_STRUCT(RectData, (), (anchors, margins, pivot, position, size))

/// What stands beside an object's name, and is read as it is.
struct PlaceData {
  std::string name = "Object", tag;
  bool active = true;
  std::optional<RectData> rect;
  Vec3 position, scale{1, 1, 1};
  float rotation = 0;
  std::optional<int> layer;
};
BOOST_DESCRIBE_STRUCT(PlaceData, (), (name, tag, active, rect, position, scale, rotation, layer))

/// A file that was read, kept while anything points into it.
struct Source {
  std::string file, text;
  Json root;
};

struct Draft;

/// One file's tree (or one that stands inside a file): the names in it mean objects of this tree.
struct Scope {
  const Source* source = nullptr;
  std::string rootName;
  Draft* root = nullptr;
  Draft* slot = nullptr;  // where the children of whoever uses it go
};

/// An object while its files are put together.
struct Draft {
  struct Fields {
    const Json* json;
    const Scope* scope;
  };
  PlaceData place;
  OrderedMap<std::string, std::vector<Fields>> components;
  Draft* parent = nullptr;
  const Scope* scope = nullptr;  // whose file has it
  std::vector<std::unique_ptr<Draft>> children;
  std::size_t index = 0;

  bool IsCalled(std::string_view name, const Scope& in) const {
    return place.name == name || (this == in.root && in.rootName == name);
  }
};

/// "Title", or "Header/Title" where one name is not enough: around `from`, nearest first. What the scope's own
/// file has comes before what is inside the pieces that it uses.
Draft* FindAround(Draft& from, std::string_view path, const Scope& scope);

class DraftMaker {
 public:
  explicit DraftMaker(std::vector<Mistake>& mistakes) : mistakes(mistakes) {}

  /// None when the file is missing or broken.
  const Source* Open(const std::string& file);
  /// Puts together what is written in `json`, a part of that file.
  void Make(const Source& source, const Json& json, Draft& root) { Expand(json, root, NewScope(source, root)); }

  void Note(const Scope& scope, const Json& at, std::string text);
  void NoteAll(const Scope& scope, const Reader& reader);

 private:
  Scope& NewScope(const Source& source, Draft& root);
  void Expand(const Json& json, Draft& draft, Scope& scope);
  /// Gives the piece's scope, or none.
  Scope* Use(const Json& name, Draft& draft, Scope& scope);
  void Apply(const Json& json, Draft& draft, Scope& scope, Scope* piece);
  void ApplyPlace(const Json& json, std::string_view name, Draft& draft, const Scope& scope);
  void Adjust(const Json& json, Draft& draft, Scope& scope, Scope* piece);
  void AddChildren(const Json& json, Draft& into, Scope& scope);

  std::vector<Mistake>& mistakes;
  OrderedMap<std::string, std::unique_ptr<Source>> sources;
  std::vector<std::unique_ptr<Scope>> scopes;
  int usedDepth = 0;
};

}  // namespace Engine
