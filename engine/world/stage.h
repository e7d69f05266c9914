// Gathers what is to be seen of the world, once a frame, for the renderer. Components report here while they are
// active.
#pragma once
#include "engine/core/world.h"
#include "engine/render/world_renderer.h"
#include "engine/world/ground_map.h"

namespace ember {

class Camera;
class Clouds;
class Darkness;
class Ground;
class MainLight;
class Material;
class Picture;
class Model;
class Particles;
class PointLight;

// The active ones of a kind.
template <class T> class Cast {
public:
  void Enter(T& one) { all_.push_back(&one); }
  void Leave(T& one) { std::erase(all_, &one); }
  T* Last() const { return all_.empty() ? nullptr : all_.back(); }
  auto begin() const { return all_.begin(); }
  auto end() const { return all_.end(); }

private:
  std::vector<T*> all_;
};

class Stage : public System {
public:
  static constexpr Step Steps[] = {Step::Layout};
  void OnStep(Step) override;
  Stage();
  ~Stage() override;

  Cast<Camera> cameras;
  Cast<MainLight> mainLights;
  Cast<PointLight> pointLights;
  Cast<Model> models;
  Cast<Particles> particles;
  Cast<Ground> grounds;
  Cast<Clouds> clouds;
  Cast<Darkness> darkness;
  int seas = 0;
  bool covered = false; // a window hides all of it: it needn't be drawn

  void DrawOnce(const std::shared_ptr<const Mesh>& mesh, const mat4& place, const Material& material, bool over);
  // Everything finds its place on the ground anew.
  void GroundChanged();

private:
  void SetClear();
  float Explored(vec2 at) const; // 0: under clouds, 1: open
  void SetDarkness();
  bool Floats(const Mesh& mesh, vec2 at, float clear) const;
  void Shade(Instance& instance, const Mesh& mesh, vec2 at) const;
  void AddModels();
  void AddModel(Model& model);
  void Follow(Model& model);
  static void Dress(Model& model);
  static bool Elsewhere(Model& model);
  void AddBlots(const Model& model);
  void AddResting(const Mesh& mesh, Instance instance, Shown shown = Shown::Live);
  void AddAnchor(const MeshAnchor& anchor, const mat4& place, float strength);
  void AddFlames(vec3 at, float strength);
  void AddLamps();
  void AddGrowth();
  void AddClouds(const Camera& camera);

  struct Once {
    std::shared_ptr<const Mesh> mesh;
    Instance instance;
    Box box;
    bool over;
  };
  // All keep their memory from frame to frame.
  std::vector<Once> once_;
  std::vector<Fleck> flecks_;
  std::vector<mat4> matrices_;

  std::shared_ptr<const Mesh> cloud_, flame_, blot_;
  WorldRenderer& renderer_;
  Scenery& scenery_;         // the renderer's
  Ground* ground_ = nullptr; // of this frame
  std::shared_ptr<const Picture> dark_;
  vec3 toEye_{0, 1, 0};
  float time_ = 0;
};

} // namespace ember
