/*
 * Turns template nodes into scene objects in two stages. Include expands each "use": it fills in
 * the $names, fetches the used template and lays the using node's own fields over it. Build then
 * makes objects and components from the expanded tree; it passes over "use", so nodes that use
 * templates must go through Include first. References between components are gathered while fields
 * are read and bound once the whole tree exists, so they may lead to objects written later.
 * Mistakes go to the error callback.
 */
#include "engine/core/template.h"
#include "engine/core/read_fields.h"
#include "engine/core/world.h"

namespace ember {

// ---- use ----
namespace {

// Goes level by level, so the shallowest match wins, and within a level the first in order. The
// object itself is not compared, only what lies below it.
Node* NearestNamed(Node& object, std::string_view name) {
  std::vector<Node*> level = {&object};
  while (!level.empty()) {
    std::vector<Node*> next;
    for (Node* parent : level)
      if (Node* children = parent->Find("children"))
        for (Node& child : children->items) {
          if (child.Text("name") == name) return &child;
          next.push_back(&child);
        }
    level = std::move(next);
  }
  return nullptr;
}

// Maps are merged key by key, other fields are replaced whole: A: {x: 1, y: 2} under A: {x: 5}
// becomes A: {x: 5, y: 2}. Children are matched by name at any depth, and those without a match
// are appended.
void LayOver(Node& below, const Node& above) {
  for (auto& [key, value] : above.fields) {
    Node* present = below.Find(key);
    // Were it kept, the Children call of an outer template would walk this result again and expand
    // the same template twice.
    if (key == "use") continue;
    if (key == "children") {
      for (const Node& child : value.items) {
        const std::string_view name = child.Text("name");
        Node* same = name.empty() ? nullptr : NearestNamed(below, name);
        // A child with its own "use" is an object to be added, even when the name is taken;
        // Children expands it later.
        if (same && !child.Find("use")) LayOver(*same, child);
        else {
          Node* children = below.Find("children");
          if (!children) {
            children = &below.Set("children", Node());
            children->is = Node::Is::List;
          }
          children->items.push_back(child);
        }
      }
    } else if (present && present->is == Node::Is::Map && value.is == Node::Is::Map) LayOver(*present, value);
    else below.Set(key, value);
  }
}

// What a template leaves open is written in small letters too, but is no key of an object.
bool IsValue(std::string_view key) {
  // Must hold every small-letter key that Builder::Object knows, plus "if": a key left out here
  // would be taken away as a value before Builder sees it.
  static constexpr std::string_view Keys[] = {"name",  "active", "layer", "tag",      "at", "turn",
                                              "scale", "rect",   "use",   "children", "if"};
  return std::islower(static_cast<unsigned char>(key[0])) &&
         std::find(std::begin(Keys), std::end(Keys), key) == std::end(Keys);
}

struct Value {
  std::string name;
  Node value;
  bool put = false; // some "$name" has taken it
};
using Values = std::vector<Value>;

Values TakeValues(Node& node) {
  Values values;
  std::erase_if(node.fields, [&](auto& field) {
    if (!IsValue(field.first)) return false;
    values.push_back({field.first, std::move(field.second)});
    return true;
  });
  return values;
}

// Writes the values wherever the node says "$name", alone or inside a text.
void PutValues(Node& node, Values& values) {
  // With price 50, "$price gold" becomes "50 gold" and the search goes on at index 2. A $ that no
  // value matches stays as it is.
  for (size_t at = 0; (at = node.text.find('$', at)) != node.text.npos;) {
    Value* longest = nullptr; // $price must not end as $pri and "ce"
    for (auto& value : values)
      if (node.text.compare(at + 1, value.name.size(), value.name) == 0 &&
          (!longest || value.name.size() > longest->name.size()))
        longest = &value;
    if (!longest) {
      ++at;
      continue;
    }
    longest->put = true;
    // A text that is nothing but $name becomes the whole value, so lists and maps can be passed
    // too, not only text.
    if (node.text.size() == longest->name.size() + 1) {
      node = longest->value;
      return;
    }
    node.text.replace(at, longest->name.size() + 1, longest->value.text);
    at += longest->value.text.size(); // a $ in the value itself is just a text
  }
  for (Node& item : node.items) PutValues(item, values);
  for (auto& [key, value] : node.fields) PutValues(value, values);
  std::erase_if(node.items, [](Node& item) { // objects that only make sense with a value
    const Node* condition = item.Find("if");
    if (!condition) return false;
    // The condition has its value by now. Without items, empty text or "false" drops the object,
    // while "0" keeps it.
    const bool holds = !condition->items.empty() || (!condition->text.empty() && condition->text != "false");
    std::erase_if(item.fields, [](auto& field) { return field.first == "if"; });
    return !holds;
  });
}

class Includer {
public:
  const std::function<const Node*(std::string_view)>& find;
  const TemplateErrors& error;
  std::vector<std::string> open = {}; // the templates that are being put in their places

  // `given` are the values that the using side writes; they go before the template's own.
  Node Template(Node node, const Values& given) {
    // The template's own values are its defaults: price: 10 here and price: 25 on the using side
    // give 25. A given name unknown here is passed on if this template uses another; otherwise it
    // is reported, unless the using side has already put it somewhere itself.
    Values values = TakeValues(node);
    const bool uses = node.Find("use");
    for (const Value& value : given) {
      const auto own = std::find_if(values.begin(), values.end(), [&](auto& v) { return v.name == value.name; });
      if (own != values.end()) own->value = value.value;
      else if (uses) values.push_back(value);
      else if (!value.put)
        error(value.value, "neither an object nor this template has a key \"" + value.name + "\"" + Known(values));
    }
    // Must come before "use" is followed, so that the name of the used template and the values of
    // children may themselves be written as $name.
    PutValues(node, values);
    for (const Value& value : values)
      if (!value.put && !uses)
        error(value.value, "an object has no key \"" + value.name + "\", and nothing here says $" + value.name);
    Node result = uses ? Used(node, values) : std::move(node);
    Children(result);
    return result;
  }

private:
  // What the template does take, so that nobody has to open it.
  static std::string Known(const Values& values) {
    std::string names;
    for (const Value& value : values) names += (names.empty() ? "; it takes " : ", ") + value.name;
    return names;
  }

  Node Used(const Node& node, const Values& values) {
    const Node& use = *node.Find("use");
    const Node* used = find(use.text);
    if (!used) {
      error(use, "there is no template \"" + use.text + "\"");
      // The node is still built with what it says itself, since Builder passes over "use".
      return node;
    }
    // Holds only the templates being expanded right now: a circle such as a, b, a is caught, while
    // two siblings may use the same template.
    if (std::find(open.begin(), open.end(), use.text) != open.end()) {
      error(use, "this template uses itself");
      return {};
    }
    open.push_back(use.text);
    Node result = Template(*used, values);
    // Closed before the node is laid over: children written by the using side are expanded by the
    // caller afterwards, so they may use this same template again.
    open.pop_back();
    LayOver(result, node);
    return result;
  }
  void Children(Node& node) {
    Node* children = node.Find("children");
    if (!children) return;
    for (Node& child : children->items) {
      if (!child.Find("use")) {
        Children(child);
        continue;
      }
      // Taken out before Used, or LayOver would copy them into the result, where Builder would
      // report them as unknown keys.
      const Values values = TakeValues(child);
      child = Used(child, values);
      Children(child);
    }
  }
};

} // namespace

Node Include(const Node& node, const std::function<const Node*(std::string_view)>& find, const TemplateErrors& error) {
  return Includer{find, error}.Template(node, {});
}

// ---- building ----
namespace {

class Builder {
public:
  Builder(World& world, const TemplateErrors& error) : world_(world), error_(error) {}

  std::unique_ptr<SceneObject> Run(const Node& node) {
    auto root = Object(node);
    for (const Pending& reference : pending_) Bind(*root, reference);
    return root;
  }

private:
  // Points into a component's field and into the nodes, so both must stay where they are until Run
  // has bound everything.
  struct Pending {
    SceneObject* from;
    std::string field;
    const Type* type;
    void* value;
    const Node* written; // null: bind by name
    const Node* component;
  };

  std::unique_ptr<SceneObject> Object(const Node& node) {
    auto object = std::make_unique<SceneObject>(world_, std::string(node.Text("name")));
    const ReadOptions plain{error_};
    vec3 at(0), turn(0), scale(1);
    const Node* children = nullptr;
    if (const Node* rect = node.Find("rect")) AddComponent(*object, "Rect", *rect); // others on the object rely on it
    for (auto& [key, value] : node.fields) {
      if (key == "name" || key == "rect" || key == "use") continue;
      if (key == "active") {
        bool active = true;
        Read(value, active, plain);
        object->SetActive(active);
      } else if (key == "layer") {
        Read(value, object->layer, plain);
        if (object->layer < 0 || object->layer > 31) error_(value, "layers go from 0 to 31");
      } else if (key == "tag") Read(value, object->tag, plain);
      else if (key == "at") Read(value, at, plain);
      else if (key == "turn") Read(value, turn, plain);
      else if (key == "scale") Read(value, scale, plain);
      else if (key == "children") children = &value;
      else if (key[0] >= 'A' && key[0] <= 'Z') AddComponent(*object, key, value);
      else error_(value, "an object has no key \"" + key + "\"; components begin with a capital letter");
    }
    if (node.Find("at")) object->transform.SetLocalPosition(at);
    if (node.Find("turn")) object->transform.SetLocalEuler(turn);
    if (node.Find("scale")) object->transform.SetLocalScale(scale);
    // Children come last wherever the key stands, so an object's own components and transform are
    // set before a child is made.
    if (children)
      for (const Node& child : children->items) object->Adopt(Object(child));
    return object;
  }

  void AddComponent(SceneObject& object, std::string_view name, const Node& node) {
    const ComponentType* type = FindComponentType(name);
    if (!type)
      return error_(node, "there is no component \"" + std::string(name) + "\"; a new class says COMPONENT(" +
                              std::string(name) + ") in its .cpp");
    Component& component = object.Add(*type);
    // Reading can't resolve references yet, so this hook only notes them for Run, along with the
    // component's node as the place to report.
    const ReadOptions options{error_, [&](std::string_view field, const Type& type, void* value, const Node* written) {
                                pending_.push_back({&object, std::string(field), &type, value, written, &node});
                              }};
    component.Read(node, options);
  }

  void Bind(SceneObject& root, const Pending& p) {
    if (p.written && p.written->text == "none") return;
    if (p.type->kind != Kind::List) return BindOne(root, p, *p.type, p.value, p.written);
    if (!p.written && p.type->item().mayMiss) return;
    if (!p.written) return error_(*p.component, "\"" + p.field + "\" needs a list of objects, or none");
    const auto& items = p.written->items;
    for (size_t i = 0; i < items.size(); ++i) {
      // A list that can't grow has a fixed count: with two places a third entry ends here, the
      // first two being bound already.
      if (!p.type->append && i >= p.type->count(p.value))
        return error_(items[i], "\"" + p.field + "\" has no room for so many");
      void* value = p.type->append ? p.type->append(p.value) : p.type->at(p.value, i);
      // "none" still takes its place in the list: in [a, none, b] the object b lands at index 2.
      if (items[i].text != "none") BindOne(root, p, p.type->item(), value, &items[i]);
    }
  }

  // Tries in order: "." for the own object; a path, from the own object and then from the root;
  // the nearest such name below the own object, then below the root. An unwritten field searches
  // by its field name, and only below its own object.
  void BindOne(SceneObject& root, const Pending& p, const Type& type, void* value, const Node* written) {
    const std::string& name = written ? written->text : p.field;
    const Node& where = written ? *written : *p.component;
    if (name == ".") {
      if (!type.bind(value, *p.from)) error_(where, "\"" + p.field + "\": this object has no such component");
      return;
    }
    if (written && name.find('/') != name.npos) {
      SceneObject* found = p.from->Child(name);
      if (!found) found = root.Find(name);
      if (!found || !type.bind(value, *found)) error_(where, "\"" + p.field + "\": nothing fitting at " + name);
      return;
    }
    if (BindNearest(*p.from, name, type, value, where)) return;
    if (written && BindNearest(root, name, type, value, where)) return;
    if (!written && type.mayMiss) return;
    error_(where, "\"" + p.field + "\" finds no fitting object named \"" + name + "\" below \"" + p.from->name +
                      "\"; add one, name another, or write none");
  }

  // The nearest by depth wins; two at the same depth need a path.
  bool BindNearest(SceneObject& from, const std::string& name, const Type& type, void* value, const Node& where) {
    std::vector<SceneObject*> level = {&from};
    while (!level.empty()) {
      std::vector<SceneObject*> next;
      std::vector<SceneObject*> found;
      for (SceneObject* parent : level)
        for (int i = 0; i < parent->ChildCount(); ++i) {
          SceneObject* child = parent->Child(i);
          // bind is also the test: an object with the right name but nothing fitting is passed
          // over, and the search still goes on below it.
          if (child->name == name && type.bind(value, *child)) found.push_back(child);
          next.push_back(child);
        }
      if (found.size() > 1) error_(where, "there are several \"" + name + "\" at the same depth; write a path");
      // Bound once more because the loop left the last match in value; of several at one depth the
      // first is kept, after the error.
      if (!found.empty()) return type.bind(value, *found[0]);
      level = std::move(next);
    }
    return false;
  }

  World& world_;
  const TemplateErrors& error_;
  std::vector<Pending> pending_;
};

} // namespace

std::unique_ptr<SceneObject> Build(World& world, const Node& node, const TemplateErrors& error) {
  return Builder(world, error).Run(node);
}

void Component::Read(const Node& node, const ReadOptions& options) {
  // Empty text is let through, for a component that is written without fields.
  if (node.is == Node::Is::Text && !node.text.empty()) options.error(node, "a component takes fields: {field: value}");
  ReadRecord(
      node, [this](FieldSink& sink) { type_->each(*this, sink); }, options);
}

} // namespace ember
