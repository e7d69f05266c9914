// The villagers who work inside a building. Each has his place, where a figure acts for him (he himself isn't seen
// meanwhile), and goes through a cycle of work again and again. The building says how long it takes, whether one may
// begin and what it yields: see WorkshopBuildInfo.
#pragma once
#include "game/buildings/build_part.h"
#include "game/production/work_pos.h"
#include "game/production/worker.h"

namespace Orbek {

class WorkshopBuildInfo;

class Crew : public BuildPart {
public:
  // ---- template ----
  struct Act {
    std::string clip, tool;
    FIELDS(clip, tool)
  };
  std::vector<Act> acts;   // one for each phase of the cycle ...
  bool actByPlace = false; // ... or for each place
  bool together = false;   // all work at one thing, which waits while nobody is there
  bool startsOver = false; // who was away begins his phase anew
  std::string pile;        // what lies at each place, once somebody has had it
  FIELDS(acts, actByPlace, together, startsOver, pile)

  struct Hand {
    Ref<AIFSMControl> chrAI;
    Ref<WorkerBase> worker;
    int poltID = 0;           // his place
    bool m_startWork = false; // he stands there
    bool onMyWay = false;     // he fetches material
  };
  const std::vector<Hand>& Hands() const { return hands_; }
  int AtWork() const;
  const PlotWorkPosParm& GetWorkPos() const { return pos_; }
  vec3 GetPlotPos(int place) const { return pos_.plotPos[size_t(place)]; }
  vec3 GetPlotWithOffsetPost(int place) const { return pos_.stand[size_t(place)]; } // where its worker stands
  float Progress(int place) const;                                                  // of the cycle, 0 to 1
  bool Working(int place) const;                                                    // a cycle is under way, not waiting

  // He leaves his place, fetches so much of a resource from the stores, and goes back to work with it.
  void Fetch(Hand& hand, int resource, int num);

  void Hurry(); // videos have begun to help, or stopped

  void OnRun() override;
  void OnPlace() override;
  void OnWork(float passed) override;
  void OnEnd() override { hands_.clear(); }
  void OnJoin(AIFSMControl& villager) override;
  void OnEnter(AIFSMControl& villager) override;
  void OnGone(AIFSMControl& villager) override;
  bool OnLeave(AIFSMControl& villager, RestType need, const std::function<void()>& go) override;

private:
  void WalkOut(Hand& hand, std::function<void()> then);
  struct Cycle {
    float time = 0;             // in the present phase
    std::vector<float> lengths; // of all phases; taken when one begins
  };
  WorkshopBuildInfo& Shop() const;
  Hand* Find(const AIFSMControl& villager);
  void Show(Hand& hand);
  std::optional<vec3> Outside(const AIFSMControl& villager) const;
  void LoadIronMat(int place);
  void StartWork(AIFSMControl& villager);
  void Step(int place, float passed);
  void Perform(int place); // the present phase begins, or goes on
  void Act(int place);     // as it wants it
  WorkPlace& Place(int place) const;

  bool ready_ = false;
  vec3 stood_{0}; // where the building stood when the places were read
  PlotWorkPosParm pos_;
  std::vector<Hand> hands_;
  std::vector<Cycle> cycles_;
  std::vector<Ref<SceneObject>> IronMatList; // the piles, by place
};

} // namespace Orbek
