/*
 * Merges the JSON of a template and of the pieces it uses into one tree of drafts. Expand handles
 * one object: Use first lays down the piece, then Apply puts the file's own members over it, then
 * adjustments, then children, which come back to Expand. Each file gets a Scope, so that names and
 * mistakes are traced to the file that wrote them. Sources and scopes belong to the DraftMaker,
 * and drafts point into both, so it must outlive them.
 */
#include "engine/data/template_draft.h"

#include "engine/data/json_asset.h"
#include "engine/data/register.h"
#include "engine/data/text_parts.h"

namespace Engine {
namespace {

/// The nearest descendant of that name; first among those that the file itself has, then inside what it uses.
Draft* FindBelow(Draft& top, std::string_view name, const Scope& scope, bool own) {
  // The list serves as the queue of a breadth-first search, so a shallow match wins over a deep
  // one. It grows during the loop, hence the index. `top` itself is not tested.
  std::vector<Draft*> line;
  line.reserve(32);
  line.push_back(&top);
  for (std::size_t i = 0; i < line.size(); ++i)
    for (const auto& child : line[i]->children) {
      // With `own` set, an object from another scope cannot match, but its children are still
      // searched: they may be ones that this file put into a slot.
      if ((!own || child->scope == &scope) && child->IsCalled(name, scope)) return child.get();
      if (!child->children.empty()) line.push_back(child.get());
    }
  return nullptr;
}

}  // namespace

// Only the first name climbs from `from` towards the scope's root; the others are looked for below
// what was found. For "Header/Title" the nearest Header is taken, and if it has no Title the
// search fails without trying another Header.
Draft* FindAround(Draft& from, std::string_view path, const Scope& scope) {
  const std::vector<std::string_view> names = Split(path, '/');
  Draft* found = nullptr;
  for (const bool own : {true, false})
    for (Draft* top = &from; top && !found; top = top == scope.root ? nullptr : top->parent)
      found = top->IsCalled(names[0], scope) ? top : FindBelow(*top, names[0], scope, own);
  for (std::size_t i = 1; found && i < names.size(); ++i) {
    Draft* const inner = FindBelow(*found, names[i], scope, true);
    found = inner ? inner : FindBelow(*found, names[i], scope, false);
  }
  return found;
}

// Files and mistakes

const Source* DraftMaker::Open(const std::string& file) {
  // A file that failed is kept as null, so its mistakes are noted once however often it is used.
  if (const auto* known = sources.Find(file)) return known->get();
  std::string text;
  auto root = ReadJsonAsset(file, text, mistakes);
  std::unique_ptr<Source> source(root ? new Source{file, std::move(text), std::move(*root)} : nullptr);
  return sources.Set(file, std::move(source)).get();
}

void DraftMaker::Note(const Scope& scope, const Json& at, std::string text) {
  const Source& source = *scope.source;
  mistakes.push_back({source.file, LineOf(source.text, source.root, at), std::move(text)});
}

void DraftMaker::NoteAll(const Scope& scope, const Reader& reader) {
  for (const Reader::Note& note : reader.Notes()) Note(scope, *note.at, note.text);
}

Scope& DraftMaker::NewScope(const Source& source, Draft& root) {
  // Scopes are held by pointer, because drafts keep their addresses while the list grows.
  Scope& scope = *scopes.emplace_back(std::make_unique<Scope>());
  scope.source = &source;
  scope.root = &root;
  return scope;
}

// Putting the files together

void DraftMaker::Expand(const Json& json, Draft& draft, Scope& scope) {
  draft.scope = &scope;
  if (!json.is_object()) return Note(scope, json, "an object was expected");
  const Json* used = FindMember(json, "use");
  Apply(json, draft, scope, used ? Use(*used, draft, scope) : nullptr);
}

Scope* DraftMaker::Use(const Json& name, Draft& draft, Scope& scope) {
  const auto* text = name.if_string();
  const std::string file = text ? "ui/" + std::string(*text) + ".json" : "";
  const Source* source = nullptr;
  // The limit counts nested uses: the first sees a depth of 0, so 21 may be open at once and the
  // 22nd is refused. This is what ends a circle of files.
  if (!text || !(sources.Contains(file) || HasAsset(file)))
    Note(scope, name, "there is no template " + WriteJson(name));
  else if (usedDepth > 20)
    Note(scope, name, "the template uses itself");
  else
    source = Open(file);
  if (!source) return nullptr;

  // The piece's root and the object that uses it are the same draft, so what the piece sets
  // becomes that object's starting values.
  Scope& piece = NewScope(*source, draft);
  ++usedDepth;
  Expand(source->root, draft, piece);
  --usedDepth;
  // The using file may rename the object afterwards. The old name is kept so that references
  // inside the piece still find their root by it.
  piece.rootName = draft.place.name;
  draft.scope = &scope;
  // A file whose root is itself a piece hands on that piece's slot. A "slot" of its own replaces
  // it later, in Apply.
  if (&draft == scope.root) scope.slot = piece.slot;
  return &piece;
}

void DraftMaker::Apply(const Json& json, Draft& draft, Scope& scope, Scope* piece) {
  // Children come last: they may go into what the piece was adjusted to.
  const Json *children = nullptr, *adjust = nullptr;
  // Component fields are only collected here, one layer per file that mentions them. The piece was
  // expanded earlier, so its layer stands before the user's. A "components" that is not an object
  // falls through to ApplyPlace and is noted there.
  for (const auto& member : json.get_object()) {
    const std::string_view name = member.key();
    if (name == "use") continue;
    if (name == "children")
      children = &member.value();
    else if (name == "adjust")
      adjust = &member.value();
    else if (name == "slot")
      scope.slot = &draft;
    else if (name == "components" && member.value().is_object())
      for (const auto& component : member.value().get_object())
        draft.components[component.key()].push_back({&component.value(), &scope});
    else
      ApplyPlace(member.value(), name, draft, scope);
  }
  if (adjust) Adjust(*adjust, draft, scope, piece);
  if (children) AddChildren(*children, piece && piece->slot ? *piece->slot : draft, scope);
}

void DraftMaker::ApplyPlace(const Json& json, std::string_view name, Draft& draft, const Scope& scope) {
  class PlaceReader : public Reader {
    bool IsStrict() const override { return true; }
  } reader;
  const Field* field = RecordOf<PlaceData>().Find(name);
  if (!field) return Note(scope, json, "an object has no \"" + std::string(name) + "\"");
  // A single number scales x and y alone: 2 gives {2, 2, 1}.
  if (name == "scale" && json.is_number()) {
    const float scale = json.to_number<float>();
    draft.place.scale = {scale, scale, 1};
    return;
  }
  field->type->Read(json, field->In(&draft.place), reader);
  // PlaceNode indexes these lists without checking, so a wrong length is replaced by the default
  // here.
  if (const auto& rect = draft.place.rect; rect && name == "rect") {
    if (rect->anchors.size() != 2 && rect->anchors.size() != 4) {
      reader.Fail(json, "anchors are a point of 2 numbers or a span of 4");
      draft.place.rect->anchors = {0.5f, 0.5f};
    }
    if (rect->margins.size() != 4) {
      reader.Fail(json, "margins are 4 numbers: left, top, right, bottom");
      draft.place.rect->margins = {0, 0, 0, 0};
    }
  }
  NoteAll(scope, reader);
}

void DraftMaker::Adjust(const Json& json, Draft& draft, Scope& scope, Scope* piece) {
  if (!piece || !json.is_object()) return Note(scope, json, "only what an object uses can be adjusted");
  for (const auto& member : json.get_object()) {
    Draft* inner = FindAround(draft, member.key(), *piece);
    // Apply skips "use", so an adjustment that contains one is refused here instead of being
    // silently ignored.
    if (!inner || !member.value().is_object() || FindMember(member.value(), "use"))
      Note(scope, member.value(), "there is no object \"" + std::string(member.key()) + "\" to adjust");
    else
      Apply(member.value(), *inner, scope, nullptr);
  }
}

void DraftMaker::AddChildren(const Json& json, Draft& into, Scope& scope) {
  if (!json.is_array()) return Note(scope, json, "a list of objects was expected");
  for (const Json& child : json.get_array()) {
    // Drafts are held by pointer, since parents, slots and scope roots refer to them while this
    // list grows. A child that is not an object still leaves a default draft behind.
    Draft& draft = *into.children.emplace_back(std::make_unique<Draft>());
    draft.parent = &into;
    Expand(child, draft, scope);
  }
}

}  // namespace Engine
