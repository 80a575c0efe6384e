#include <algorithm>
#include <boost/json/value.hpp>

#include "engine/core/component.h"
#include "engine/data/reader.h"
#include "engine/data/register.h"
#include "engine/data/template_plan.h"
#include "engine/data/text_parts.h"

namespace Engine {
namespace {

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

struct Source {
  std::string file, text;
  Json root;
};

struct Draft;

/// One file's tree (or one that stands inside a file): the names in it mean objects of this tree.
struct Scope {
  const Source* source;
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

/// The nearest descendant of that name; first among those that the file itself has, then inside what it uses.
Draft* FindBelow(Draft& top, std::string_view name, const Scope& scope, bool own) {
  std::vector<Draft*> level{&top};
  while (!level.empty()) {
    std::vector<Draft*> next;
    for (Draft* draft : level)
      for (const auto& child : draft->children) {
        if ((!own || child->scope == &scope) && child->IsCalled(name, scope)) return child.get();
        next.push_back(child.get());
      }
    level = std::move(next);
  }
  return nullptr;
}

/// "Title", or "Header/Title" where one name is not enough: around `from`, nearest first.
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

const Component& PrototypeOf(const Registered& registered) {
  static auto* prototypes = new OrderedMap<std::string, std::unique_ptr<Component>>;
  auto& prototype = (*prototypes)[registered.name];
  if (!prototype) prototype = registered.make();
  return *prototype;
}

}  // namespace

class TemplateLoader {
 public:
  explicit TemplateLoader(std::vector<Mistake>& mistakes) : mistakes(mistakes) {}

  void ReadFile(TemplatePlan& plan) {
    if (const Source* source = Open(plan.file)) ReadTree(*source, source->root, plan);
    plan.isRead = true;
  }

 private:
  class TreeReader;

  void Note(const Source& source, const Json& at, std::string text) {
    mistakes.push_back({source.file, LineOf(source.text, source.root, at), std::move(text)});
  }
  void NoteAll(const Source& source, const Reader& reader) {
    for (const Reader::Note& note : reader.Notes()) Note(source, *note.at, note.text);
  }
  const Source* Open(const std::string& file);
  void ReadTree(const Source& source, const Json& json, TemplatePlan& plan);

  // Putting the files together
  void Expand(const Json& json, Draft& draft, Scope& scope);
  void Use(const Json& name, Draft& draft, Scope& scope, Scope*& piece);
  void Apply(const Json& json, Draft& draft, Scope& scope, Scope* piece);
  void ApplyPlace(const Json& member, std::string_view name, Draft& draft, const Scope& scope);
  void Adjust(const Json& json, Draft& draft, Scope& scope, Scope* piece);
  void AddChildren(const Json& json, Draft& into, Scope& scope);

  // Making the plan
  void Number(Draft& draft, TemplatePlan& plan);
  void Finish(Draft& draft, TemplatePlan& plan);
  TemplatePlan::Part ReadComponent(const Registered& component, const std::vector<Draft::Fields>& layers,
                                   Draft& draft, TemplatePlan& plan);

  std::vector<Mistake>& mistakes;
  OrderedMap<std::string, std::unique_ptr<Source>> sources;
  std::vector<std::unique_ptr<Scope>> scopes;
  int usedDepth = 0;
};

/// Reads a component's fields and knows the tree around it.
class TemplateLoader::TreeReader : public Reader {
 public:
  TreeReader(TemplateLoader& loader, TemplatePlan& plan, Draft& draft, const Scope& scope)
      : loader(loader), plan(plan), draft(draft), scope(scope) {}

  bool IsStrict() const override { return true; }

  const RefType::Target* FindObject(std::string_view name, const std::function<bool(const Component&)>& fits,
                                    std::string& problem) override {
    const Draft* found = FindAround(draft, name, scope);
    if (!found) {
      problem = "there is no object \"" + std::string(name) + "\"";
      return nullptr;
    }
    bool good = !fits;
    for (const auto& [component, layers] : found->components)
      if (const Registered* known = Registered::Find(Registered::Component, component); known && !good)
        good = fits(PrototypeOf(*known));
    if (!good) problem = "\"" + std::string(name) + "\" has no component of the right class";
    return good ? plan.targets[found->index].get() : nullptr;
  }

  bool ReadTemplate(const Json& json, Template& to) override {
    if (!json.is_object()) return Reader::ReadTemplate(json, to);
    const auto inner = std::make_shared<TemplatePlan>();
    loader.ReadTree(*scope.source, json, *inner);
    inner->isRead = true;
    to = Template(inner);
    return true;
  }

 private:
  TemplateLoader& loader;
  TemplatePlan& plan;
  Draft& draft;
  const Scope& scope;
};

bool Reader::ReadTemplate(const Json& json, Template& to) {
  const auto* name = json.if_string();
  if (!name) return FailKind(json, "a template's name");
  if (name->empty()) return to = Template(), true;
  const auto plan = PlanOf(*name);
  if (!plan) return Fail(json, "there is no template \"" + std::string(*name) + "\"");
  to = Template(plan);
  return true;
}

const Source* TemplateLoader::Open(const std::string& file) {
  if (const auto* known = sources.Find(file)) return known->get();
  auto source = std::make_unique<Source>();
  source->file = file;
  std::string error;
  std::optional<Json> root;
  if (auto text = ReadAsset(file)) {
    source->text = std::move(*text);
    root = ParseJson(source->text, &error);
  } else {
    error = "line 1: the file can't be read";
  }
  if (root) {
    source->root = std::move(*root);
  } else {
    // "line 12: …"
    mistakes.push_back({file, std::atoi(error.c_str() + 5), error.substr(error.find(": ") + 2)});
    source = nullptr;
  }
  return sources.Set(file, std::move(source)).get();
}

void TemplateLoader::ReadTree(const Source& source, const Json& json, TemplatePlan& plan) {
  Draft root;
  Scope& scope = *scopes.emplace_back(std::make_unique<Scope>(Scope{&source, {}}));
  scope.root = &root;
  Expand(json, root, scope);
  Number(root, plan);
  Finish(root, plan);
}

// Putting the files together

void TemplateLoader::Expand(const Json& json, Draft& draft, Scope& scope) {
  draft.scope = &scope;
  if (!json.is_object()) return Note(*scope.source, json, "an object was expected");
  Scope* piece = nullptr;
  if (const Json* used = FindMember(json, "use")) Use(*used, draft, scope, piece);
  Apply(json, draft, scope, piece);
}

void TemplateLoader::Use(const Json& name, Draft& draft, Scope& scope, Scope*& piece) {
  const auto* text = name.if_string();
  const std::string file = text ? "ui/" + std::string(*text) + ".json" : "";
  if (!text || !HasAsset(file)) return Note(*scope.source, name, "there is no template " + WriteJson(name));
  if (usedDepth > 20) return Note(*scope.source, name, "the template uses itself");
  const Source* source = Open(file);
  if (!source) return;
  ++usedDepth;
  piece = scopes.emplace_back(std::make_unique<Scope>(Scope{source, {}})).get();
  piece->root = &draft;
  Expand(source->root, draft, *piece);
  piece->rootName = draft.place.name;
  --usedDepth;
  draft.scope = &scope;
  if (&draft == scope.root) scope.slot = piece->slot;
}

void TemplateLoader::Apply(const Json& json, Draft& draft, Scope& scope, Scope* piece) {
  // Children come last: they may go into what the piece was adjusted to.
  const Json *children = nullptr, *adjust = nullptr;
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

void TemplateLoader::ApplyPlace(const Json& json, std::string_view name, Draft& draft, const Scope& scope) {
  class PlaceReader : public Reader {
    bool IsStrict() const override { return true; }
  } reader;
  const Field* field = RecordOf<PlaceData>().Find(name);
  if (!field) return Note(*scope.source, json, "an object has no \"" + std::string(name) + "\"");
  if (name == "scale" && json.is_number()) {
    const float scale = json.to_number<float>();
    draft.place.scale = {scale, scale, 1};
    return;
  }
  field->type->Read(json, field->In(&draft.place), reader);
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
  NoteAll(*scope.source, reader);
}

void TemplateLoader::Adjust(const Json& json, Draft& draft, Scope& scope, Scope* piece) {
  if (!piece || !json.is_object()) return Note(*scope.source, json, "only what an object uses can be adjusted");
  for (const auto& member : json.get_object()) {
    Draft* inner = FindAround(draft, member.key(), *piece);
    if (!inner || !member.value().is_object() || FindMember(member.value(), "use"))
      Note(*scope.source, member.value(), "there is no object \"" + std::string(member.key()) + "\" to adjust");
    else
      Apply(member.value(), *inner, scope, nullptr);
  }
}

void TemplateLoader::AddChildren(const Json& json, Draft& into, Scope& scope) {
  if (!json.is_array()) return Note(*scope.source, json, "a list of objects was expected");
  for (const Json& child : json.get_array()) {
    Draft& draft = *into.children.emplace_back(std::make_unique<Draft>());
    draft.parent = &into;
    Expand(child, draft, scope);
  }
}

// Making the plan

void TemplateLoader::Number(Draft& draft, TemplatePlan& plan) {
  draft.index = plan.targets.size();
  plan.targets.push_back(std::make_unique<RefType::Target>(draft.index));
  for (const auto& child : draft.children) Number(*child, plan);
}

namespace {

void PlaceNode(const PlaceData& place, TemplatePlan::Node& node) {
  node.name = place.name;
  node.tag = place.tag;
  node.active = place.active;
  node.position = place.position;
  node.scale = place.scale;
  node.rotation = place.rotation;
  node.layer = place.layer;
  const RectData rect = place.rect.value_or(RectData{});
  const auto& a = rect.anchors;
  const bool isPoint = a.size() == 2;
  node.hasRect = place.rect.has_value();
  node.anchorMin = {a[0], a[1]};
  node.anchorMax = isPoint ? node.anchorMin : Vec2{a[2], a[3]};
  node.pivot = rect.pivot;
  if (!node.hasRect) return;
  // Along each axis either the margins count or the position and the size.
  const auto span = [](float min, float max, float pivot, float before, float after, float& position, float& size) {
    if (min == max) return;
    size = -before - after;
    position = before + pivot * size;
  };
  node.position = {rect.position, place.position.z};
  node.size = rect.size;
  const float left = rect.margins[0], top = rect.margins[1], right = rect.margins[2], bottom = rect.margins[3];
  span(node.anchorMin.x, node.anchorMax.x, rect.pivot.x, left, right, node.position.x, node.size.x);
  span(node.anchorMin.y, node.anchorMax.y, rect.pivot.y, bottom, top, node.position.y, node.size.y);
}

}  // namespace

void TemplateLoader::Finish(Draft& draft, TemplatePlan& plan) {
  TemplatePlan::Node& node = plan.nodes.emplace_back();
  PlaceNode(draft.place, node);
  node.parent = draft.parent ? static_cast<int>(draft.parent->index) : -1;
  for (const auto& [name, layers] : draft.components) {
    if (const Registered* component = Registered::Find(Registered::Component, name))
      node.parts.push_back(ReadComponent(*component, layers, draft, plan));
    else
      Note(*layers[0].scope->source, *layers[0].json, "there is no component \"" + name + "\"");
  }
  for (const auto& child : draft.children) Finish(*child, plan);
}

TemplatePlan::Part TemplateLoader::ReadComponent(const Registered& component,
                                                 const std::vector<Draft::Fields>& layers, Draft& draft,
                                                 TemplatePlan& plan) {
  TemplatePlan::Part part{&component, {}};
  void* const prototype = const_cast<void*>(dynamic_cast<const void*>(&PrototypeOf(component)));
  for (const auto& [json, scope] : layers) {
    TreeReader reader(*this, plan, draft, *scope);
    if (!json->is_object()) {
      Note(*scope->source, *json, "the component's fields were expected");
      continue;
    }
    for (const auto& member : json->get_object()) {
      const Field* field = component.record().Find(member.key());
      if (!field) {
        reader.Fail(member.value(), std::string(component.name) + " has no \"" + std::string(member.key()) + "\"");
        continue;
      }
      auto at =
          std::find_if(part.settings.begin(), part.settings.end(), [&](const auto& s) { return s.field == field; });
      if (at == part.settings.end())
        at = part.settings.insert(at, {field, AnyValue(*field->type, field->In(prototype))});
      field->type->Read(member.value(), at->value.Get(), reader);
    }
    NoteAll(*scope->source, reader);
  }
  return part;
}

void ReadTemplateFile(TemplatePlan& plan, std::vector<Mistake>& mistakes) {
  TemplateLoader(mistakes).ReadFile(plan);
}

}  // namespace Engine
