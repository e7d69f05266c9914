// Meshes drawn for a single frame, without an object of their own: cells of the grid, footprints.
#pragma once
#include "engine/render/mesh.h"
#include "engine/world/material.h"

namespace ember {

// The model of this name, shared by all who use it. An unknown one logs and gives null.
std::shared_ptr<const Mesh> LoadMesh(const std::string& name);

// Call it in every frame in which it should be seen. The place is the game's: the height of the ground is added.
// A flat mesh takes its colour from the material's "_Color"; `over` draws it over everything that stands there.
// Allocates nothing.
void DrawOnce(const std::shared_ptr<const Mesh>& mesh, const mat4& place, const Material& material, bool over = false);
void DrawOnce(const std::shared_ptr<const Mesh>& mesh, vec3 place, const Material& material, bool over = false);

} // namespace ember
