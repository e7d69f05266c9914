/*
 * Gives an object a mesh with paint, and a pose for each of its parts. Load picks the mesh and
 * sizes parts_ to fit it; Pose and ShowPart only change that state, and PoseParts and PartMatrix
 * work out matrices from it.
 */
#include "engine/world/model.h"
#include "engine/render/unseen.h"
#include "engine/render/world_renderer.h"
#include "engine/world/stage.h"

namespace ember {
COMPONENT(Model)

void Model::OnCreate() {
  if (material != PlainMaterial()) OwnMaterial(); // a copy's tints are its own
  if (!mesh_) Load();
}
void Model::OnEnable() { Use<Stage>().models.Enter(*this); }
void Model::OnDisable() {
  Use<Stage>().models.Leave(*this);
  if (throws_) Use<WorldRenderer>().ShadowsChanged();
  footprint_.Clear();
  version_ = 0;
  left_ = vec4(1e9f);
}

void Model::SetModel(const std::string& name) {
  if (name == model && mesh_) return;
  model = name;
  Load();
}

void Model::SetPaint(const std::string& color, const std::string& with) {
  if (paint.Get(color) == with) return;
  paint.Set(color, with);
  Load();
}

void Model::Load() {
  // The model's own paint is laid over the material's, so for the same colour the model's wins.
  auto coat = material->paint;
  for (auto& [color, with] : paint) coat.Set(color, with);
  // Asked before mesh_ is replaced. New paint on the same model keeps poses; another model resets
  // them and hides the parts named in hidden again.
  const bool another = !mesh_ || mesh_->name != model;
  mesh_ = model.empty() ? nullptr : Use<Meshes>().Get(model, coat);
  if (!mesh_) {
    if (std::exchange(throws_, false)) Use<WorldRenderer>().ShadowsChanged();
    footprint_.Clear();
  }
  if (another) {
    parts_.assign(size_t(PartCount()), {});
    for (const std::string& name : hidden)
      if (const int part = FindPart(name); part >= 0) parts_[size_t(part)].shown = false;
  }
  version_ = 0;
  left_ = vec4(1e9f);
}

Material& Model::OwnMaterial() {
  // Copied at the first call only, so that tints don't reach others who share the material.
  if (!std::exchange(own_, true)) material = std::make_shared<Material>(*material);
  return *material;
}

void Model::ShowPart(int part, bool show) {
  // This also keeps a part that is hidden twice from being listed twice.
  if (PartShown(part) == show) return;
  parts_[size_t(part)].shown = show;
  posed_ = true;
  if (show) std::erase(hidden, PartName(part));
  else hidden.push_back(PartName(part));
}
void Model::ShowParts(std::string_view prefix, bool show, std::string_view above) {
  for (int i = 0; i < PartCount(); ++i) {
    const int parent = PartAbove(i);
    // Only the part directly above is compared, not those farther up.
    if (PartName(i).starts_with(prefix) && (above.empty() || (parent >= 0 && PartName(parent) == above)))
      ShowPart(i, show);
  }
}

void Model::Pose(int part, vec3 move, quat turn, vec3 scale) {
  PartState& state = parts_[size_t(part)];
  posed_ = true;
  state.move = move;
  state.turn = turn;
  state.scale = scale;
}

mat4 Model::PartPlace(size_t part) const {
  const PartState& state = parts_[part];
  // A hidden part is scaled to 0, and with it all parts below, while state.scale is kept for when
  // it shows again.
  return mesh_->parts[part].Rest() * glm::scale(glm::translate(mat4(1), state.move) * glm::mat4_cast(state.turn),
                                                state.shown ? state.scale : vec3(0));
}
void Model::PoseParts(std::span<mat4> matrices) const {
  for (size_t i = 0; i < parts_.size(); ++i) {
    const int above = mesh_->parts[i].above;
    // A part must come after the one above it, whose matrix has to be finished here.
    matrices[i] = above < 0 ? PartPlace(i) : matrices[size_t(above)] * PartPlace(i);
  }
}

bool Model::Seen() const { return seen_ && !frameUnseen; }

mat4 Model::PartMatrix(int part) const {
  mat4 place(1);
  // Climbs from the part to the root, putting each place in front. A part of -1 gives the object's
  // own matrix.
  for (; part >= 0; part = PartAbove(part)) place = PartPlace(size_t(part)) * place;
  return Where().Matrix() * place;
}

} // namespace ember
