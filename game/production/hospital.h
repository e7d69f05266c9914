// A hospital. The ill come by themselves: as many as there are beds lie in the ward, the others wait outside. Its
// doctors treat them, and go out to the injured.
#pragma once
#include "game/buildings/build_info_base.h"
#include "game/villagers/care_buildings.h"

namespace Orbek {

class HospitalBuildInfo : public BuildInfoBase, public IHospitalBuildable {
public:
  int g_CanTreatedNum() const { return m_DataLvInfo() ? m_DataLvInfo()->BedNum : 0; }           // beds
  float g_EntirelyRecoverTime() const { return m_DataLvInfo() ? m_DataLvInfo()->CureTime : 0; } // of a patient

  bool IsGoToHos() const override;
  vec3 start_pos() override;
  void AddLinePos(AIFSMControl& patient) override;

  // How far the treatment of each in the ward is, 0 to 1; below 0: nobody treats him.
  std::vector<float> Treatments() const;

  void OnBuildUpData() override;
  void MsgAIBuildEnter(AIFSMControl& doctor) override;
  void MsgAIBuildOuit(AIFSMControl& doctor, bool isHave, std::function<void()> mOuit, RestType need) override;
  void MsgAIBuildDeath(AIFSMControl& doctor) override;
  void OnRemoveGarrAI(AIFSMControl& doctor) override;
  void OnDestory() override;

private:
  int SendDoctors(float passed); // how many are free
  void Treat(int doctors, float passed);
  void ToTreatComplete(AIFSMControl& patient);
  void ToBed(AIFSMControl& patient);
  void LineUp();

  Guests doctorAi;     // who are inside
  Guests _LineInBuild; // who have a bed, or are on their way to it
};

} // namespace Orbek
