#include "game/production/hospital.h"
#include "game/buildings/building_base.h"
#include "game/villagers/ai_mgr.h"
#include "game/villagers/build_pos.h"

namespace Orbek {
COMPONENT(HospitalBuildInfo)
namespace {
constexpr float Settles = 2; // seconds that a doctor is inside before he goes out again
constexpr int Waiting = 2;   // patients beyond the beds
void Drop(IGuestBuildable::Guests& list, const AIFSMControl& one) {
  std::erase_if(list, [&](auto& entry) { return entry == &one; });
}
} // namespace

// ---- patients ----

bool HospitalBuildInfo::IsGoToHos() const {
  return m_BuildIsRun() && int(m_AI_Move.size()) < g_CanTreatedNum() + Waiting;
}
vec3 HospitalBuildInfo::start_pos() {
  const auto door = BuildPos::Of(g_BuildingBase());
  return door ? door->start_pos : Where().Position();
}

void HospitalBuildInfo::AddLinePos(AIFSMControl& patient) {
  if (int(_LineInBuild.size()) < g_CanTreatedNum()) return ToBed(patient);
  Join(m_AI_LineIn, patient);
  std::ranges::stable_sort(m_AI_LineIn, std::greater(), [](const auto& one) { return one->aIData->illFor; });
  LineUp();
}
void HospitalBuildInfo::ToBed(AIFSMControl& patient) {
  Drop(m_AI_LineIn, patient);
  Join(_LineInBuild, patient);
  const auto door = BuildPos::Of(g_BuildingBase());
  patient.SetSpMove(door ? door->end_pos : Where().Position(), Where().Position(), [patient = Ref(&patient)] {
    if (!patient) return;
    patient->is_AI_LineInBuild = true;
    patient->ShowMode(false);
  });
}
void HospitalBuildInfo::LineUp() {
  const auto door = BuildPos::Of(g_BuildingBase());
  if (!door || door->lineUp.empty()) return;
  for (size_t i = 0; i < m_AI_LineIn.size(); ++i)
    if (m_AI_LineIn[i]) m_AI_LineIn[i]->SetSpMove(door->lineUp[std::min(i, door->lineUp.size() - 1)], door->end_pos);
}

void HospitalBuildInfo::ToTreatComplete(AIFSMControl& patient) {
  patient.treaCd = 0;
  patient.is_AI_LineInBuild = false;
  Drop(_LineInBuild, patient);
  patient.StateFull();
  patient.ShowMode(true);
  patient.SetSpMove(start_pos(), start_pos(), [patient = Ref(&patient)] {
    if (patient) patient->Wish(FSMStateType::Idle);
  });
}

// ---- every frame ----

void HospitalBuildInfo::OnBuildUpData() {
  const float passed = InWorld().clock.Delta();
  // Whoever has left for any reason gives back his bed.
  const auto gone = [&](const Ref<AIFSMControl>& one) { return !one || Place(m_AI_Move, *one) == 0; };
  std::erase_if(m_AI_Move, [](auto& one) { return !one; });
  std::erase_if(m_AI_LineIn, gone);
  std::erase_if(_LineInBuild, gone);
  Treat(SendDoctors(passed), passed);
  if (m_AI_LineIn.empty() || int(_LineInBuild.size()) >= g_CanTreatedNum()) return;
  ToBed(*Ref(m_AI_LineIn.front()));
  LineUp();
}

int HospitalBuildInfo::SendDoctors(float passed) {
  int free = 0;
  for (const auto& doctor : Guests(doctorAi)) {
    if (!doctor) continue;
    doctor->entGoHosCd += passed;
    AIFSMControl* injured = doctor->entGoHosCd < Settles ? nullptr : AIMgr::Ins().GetInjuryAI(Where().Position());
    if (!injured) {
      ++free;
      continue;
    }
    doctor->InjuryAI = injured;
    doctor->Wish(FSMStateType::Hos);
    Drop(doctorAi, *doctor);
  }
  return free;
}

// One or two look after one patient, three or four after two: half of them fetch bandages.
void HospitalBuildInfo::Treat(int doctors, float passed) {
  const int treated = (doctors + 1) / 2;
  int bed = 0;
  for (const auto& patient : Guests(_LineInBuild)) {
    if (!patient || !patient->is_AI_LineInBuild) continue;
    patient->trea = bed++ < treated;
    if (patient->trea && (patient->treaCd += passed) >= g_EntirelyRecoverTime()) ToTreatComplete(*patient);
  }
}

std::vector<float> HospitalBuildInfo::Treatments() const {
  std::vector<float> all;
  for (const auto& patient : _LineInBuild)
    if (patient && patient->is_AI_LineInBuild)
      all.push_back(patient->trea ? patient->treaCd / std::max(0.1f, g_EntirelyRecoverTime()) : -1);
  return all;
}

// ---- doctors ----

void HospitalBuildInfo::MsgAIBuildEnter(AIFSMControl& doctor) {
  BuildInfoBase::MsgAIBuildEnter(doctor);
  doctor._HealthValue = AIAttribute::_HealthValue();
  doctor.entGoHosCd = 0;
  Join(doctorAi, doctor);
}
void HospitalBuildInfo::MsgAIBuildOuit(AIFSMControl& doctor, bool isHave, std::function<void()> mOuit, RestType need) {
  if (need == RestType::healing) doctor._HealthValue = AIAttribute::_HealthValue();
  if (!isHave) return;
  Drop(doctorAi, doctor);
  if (mOuit) mOuit();
}
void HospitalBuildInfo::MsgAIBuildDeath(AIFSMControl& doctor) { Drop(doctorAi, doctor); }
void HospitalBuildInfo::OnRemoveGarrAI(AIFSMControl& doctor) { Drop(doctorAi, doctor); }

// Nobody stays in a ward that is gone.
void HospitalBuildInfo::OnDestory() {
  for (const auto& patient : std::exchange(m_AI_Move, {})) {
    if (!patient) continue;
    patient->is_AI_LineInBuild = false;
    patient->ShowMode(true);
    patient->Wish(FSMStateType::Idle);
  }
  m_AI_LineIn.clear();
  _LineInBuild.clear();
  BuildInfoBase::OnDestory();
}

} // namespace Orbek
