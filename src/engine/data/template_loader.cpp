/*
 * Turns the merged drafts into a plan that can be built many times. ReadTree lets DraftMaker put
 * the tree together, Number gives each draft its index and target, and Finish writes the nodes and
 * reads the components' fields. Numbering must be complete before any field is read, because a
 * reference may name an object further on. TreeReader answers the questions a field's type asks
 * about the tree around it, and a template written inside a field goes through ReadTree again with
 * a plan of its own.
 */
#include <algorithm>

#include "engine/core/component.h"
#include "engine/core/log.h"
#include "engine/data/json_asset.h"
#include "engine/data/register.h"
#include "engine/data/template_draft.h"
#include "engine/data/template_plan.h"

namespace Engine {
namespace {

// One instance of each component is made on first need and kept for good. It supplies the fields'
// default values and stands in for the class when a reference checks what it may point to.
const Component& PrototypeOf(const Registered& registered) {
  static auto* prototypes = new OrderedMap<std::string, std::unique_ptr<Component>>;
  auto& prototype = (*prototypes)[registered.name];
  if (!prototype) prototype = registered.make();
  return *prototype;
}

}  // namespace

/// The second half of reading a template: fields become values, names become objects.
class TemplateLoader {
 public:
  explicit TemplateLoader(std::vector<Mistake>& mistakes) : drafts(mistakes) {}

  void ReadFile(TemplatePlan& plan) {
    if (const Source* source = drafts.Open(plan.file)) ReadTree(*source, source->root, plan);
    // This is set for a failed file too. Its nodes stay empty, which Build reports, and the file
    // is not opened again for this plan.
    plan.isRead = true;
  }

  void ReadText(std::string text, TemplatePlan& plan, std::vector<Mistake>& mistakes) {
    std::string error;
    if (auto root = ParseJsonToRead(text, &error)) {
      // The drafts point into this source, so it has to live until ReadTree returns. The plan
      // keeps the values that were read, not the JSON.
      const Source source{plan.file, std::move(text), std::move(*root)};
      ReadTree(source, source.root, plan);
    } else {
      mistakes.push_back({plan.file, 1, error});
    }
    plan.isRead = true;
  }

 private:
  class TreeReader;

  void ReadTree(const Source& source, const Json& json, TemplatePlan& plan);
  void Number(Draft& draft, TemplatePlan& plan);
  void Finish(Draft& draft, TemplatePlan& plan);
  TemplatePlan::Part ReadComponent(const Registered& component, const std::vector<Draft::Fields>& layers,
                                   Draft& draft, TemplatePlan& plan);

  DraftMaker drafts;
};

/// Reads a component's fields and knows the tree around it.
class TemplateLoader::TreeReader : public Reader {
 public:
  TreeReader(TemplateLoader& loader, TemplatePlan& plan, Draft& draft, const Scope& scope)
      : loader(loader), plan(plan), draft(draft), scope(scope) {}

  bool IsStrict() const override { return true; }

  // Finds the object by the rules of the scope that wrote the field, then asks whether one of its
  // components fits. Without a `fits` any object will do. The draft's component names are tested,
  // not the plan's parts, which may not have been read yet.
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
    // The target belongs to the plan, so the pointer is good only while the plan lives.
    return good ? plan.targets[found->index].get() : nullptr;
  }

  // An object in place of a name is a tree written on the spot. It has its own root and numbering,
  // so its names cannot reach objects of the tree around it.
  bool ReadTemplate(const Json& json, Template& to) override {
    if (!json.is_object()) return Reader::ReadTemplate(json, to);
    const auto inner = std::make_shared<TemplatePlan>();
    loader.ReadTree(*scope.source, json, *inner);
    // This plan has no file, so it must count as read before Build sees it; otherwise Build would
    // try to open one.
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
  // The plan is only looked up, not read. Templates can therefore name each other in a circle
  // without endless reading; each is read when it is loaded or built.
  const auto plan = PlanOf(*name);
  if (!plan) return Fail(json, "there is no template \"" + std::string(*name) + "\"");
  to = Template(plan);
  return true;
}

void TemplateLoader::ReadTree(const Source& source, const Json& json, TemplatePlan& plan) {
  Draft root;
  drafts.Make(source, json, root);
  Number(root, plan);
  plan.nodes.reserve(plan.targets.size());
  Finish(root, plan);
}

// Number and Finish both visit an object before its children and the children in order, so
// targets[i] and nodes[i] mean the same object. A change of order in one must be made in the
// other.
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
  static const RectData usual;
  const RectData& rect = place.rect ? *place.rect : usual;
  // ApplyPlace leaves either 2 or 4 anchors, and the default has 2, so a[2] and a[3] are read only
  // when they exist.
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
  // With a rect, x and y come from the rect and only z from the object's own position.
  node.position = {rect.position, place.position.z};
  node.size = rect.size;
  const float left = rect.margins[0], top = rect.margins[1], right = rect.margins[2], bottom = rect.margins[3];
  span(node.anchorMin.x, node.anchorMax.x, rect.pivot.x, left, right, node.position.x, node.size.x);
  // The bottom margin comes first, because the lower anchor is at the bottom.
  span(node.anchorMin.y, node.anchorMax.y, rect.pivot.y, bottom, top, node.position.y, node.size.y);
}

}  // namespace

void TemplateLoader::Finish(Draft& draft, TemplatePlan& plan) {
  TemplatePlan::Node& node = plan.nodes.emplace_back();
  PlaceNode(draft.place, node);
  node.parent = draft.parent ? static_cast<int>(draft.parent->index) : -1;
  for (const auto& [name, layers] : draft.components) {
    // An unknown component is noted where it was first mentioned, and the rest of the object is
    // kept. Apply adds a layer whenever it adds a name, so layers[0] exists.
    if (const Registered* component = Registered::Find(Registered::Component, name))
      node.parts.push_back(ReadComponent(*component, layers, draft, plan));
    else
      drafts.Note(*layers[0].scope, *layers[0].json, "there is no component \"" + name + "\"");
  }
  for (const auto& child : draft.children) Finish(*child, plan);
}

TemplatePlan::Part TemplateLoader::ReadComponent(const Registered& component,
                                                 const std::vector<Draft::Fields>& layers, Draft& draft,
                                                 TemplatePlan& plan) {
  TemplatePlan::Part part{&component, {}};
  void* const prototype = const_cast<void*>(dynamic_cast<const void*>(&PrototypeOf(component)));
  // Each layer gets its own reader, so that names are looked up, and mistakes reported, in the
  // file that wrote the layer.
  for (const auto& [json, scope] : layers) {
    TreeReader reader(*this, plan, draft, *scope);
    if (!json->is_object()) {
      drafts.Note(*scope, *json, "the component's fields were expected");
      continue;
    }
    part.settings.reserve(part.settings.size() + json->get_object().size());
    for (const auto& member : json->get_object()) {
      const Field* field = component.record().Find(member.key());
      if (!field) {
        reader.Fail(member.value(), std::string(component.name) + " has no \"" + std::string(member.key()) + "\"");
        continue;
      }
      // A field has one setting however many layers mention it. If a piece writes 20 and its user
      // 30, the value starts from the prototype's, is read as 20 and then as 30. Fields that
      // nobody mentions get no setting and stay as the component's constructor left them.
      auto at =
          std::find_if(part.settings.begin(), part.settings.end(), [&](const auto& s) { return s.field == field; });
      if (at == part.settings.end())
        at = part.settings.insert(at, {field, AnyValue(*field->type, field->In(prototype))});
      field->type->Read(member.value(), at->value.Get(), reader);
    }
    drafts.NoteAll(*scope, reader);
  }
  return part;
}

void ReadTemplateFile(TemplatePlan& plan, std::vector<Mistake>& mistakes) {
  TemplateLoader(mistakes).ReadFile(plan);
}

// Stricter than Load: a single mistake anywhere, even in a piece it uses, gives an absent
// template.
Template ReadTemplateText(std::string text) {
  const auto plan = std::make_shared<TemplatePlan>();
  std::vector<Mistake> mistakes;
  TemplateLoader(mistakes).ReadText(std::move(text), *plan, mistakes);
  for (const Mistake& mistake : mistakes) Log::Error(mistake.ToText());
  return mistakes.empty() ? Template(plan) : Template();
}

}  // namespace Engine
