// Templates: windows, buildings, effects and scenes as trees of text.
//
//   name: Toast
//   rect: {anchor: center, size: [520, 96]}   lower-case keys belong to the object
//   Image: {sprite: kit/toast}                capitalised keys are components with their fields
//   children:
//     - {name: Tips_Text, rect: fill, Text: {size: 28}}
//
// Keys of an object: name, active, layer, tag, at, turn, scale, rect, use, children.
//
// `use: NAME` puts another template in this place; what is written beside it is laid over that. A template may leave
// values open: small keys of its own at its top, with what they are unless the using side says otherwise. One that
// is put in nowhere is a mistake.
//
//   text: OK                                        button.yaml
//   icon:
//   Image: {sprite: kit/button}
//   children:
//     - {if: $icon, name: Icon, Image: {sprite: $icon}}       left out unless there is an icon
//     - {name: Label, Text: {text: $text}}
//
//   - {use: button, name: Buy, text: Buy it, rect: {top: 8}}  in another template
//
// A component's reference that isn't written binds to the nearest object below that has the field's name. `none` leaves
// it empty; a path "A/B" names it exactly, "." is the object itself.
// A Maybe<T> stays empty by itself when there is nothing of its name.
#pragma once
#include "engine/core/node.h"
#include "engine/core/object.h"

namespace ember {

using TemplateErrors = std::function<void(const Node& where, const std::string& what)>;

// Puts `use: NAME` templates in their places: fields are laid over fields, and children over the nearest object below
// that has the same name; new names are added. Done when packing.
Node Include(const Node& node, const std::function<const Node*(std::string_view name)>& find,
             const TemplateErrors& error);

// Builds the objects, components and references of a template without running any callback. Give the result to
// SceneObject::Adopt or World::LoadScene.
std::unique_ptr<SceneObject> Build(World& world, const Node& node, const TemplateErrors& error);

} // namespace ember
