// The cooldowns of the current chapter, and those of the whole account.
#pragma once
#include "engine/core/routine.h"
#include "game/framework/singleton.h"
#include "game/state/cooldowns.h"

namespace Orbek {

// Lives with the chapter's scene. The static operations work on the saved records at any time; chapter -1 is the
// current one.
class CDMgr : public Singleton<CDMgr> {
public:
  void Init();
  void OnFocus(bool focus) override;
  // Stamps the time in the chapter that is being left, so that what ran on while it was played isn't taken off twice.
  static void LeaveChapter();

  static Cooldowns Of(int chapter = -1);
  static CDTime& Add_AllCD(const std::string& id, float Cd, bool OffTimesCD = true, bool Remove = true,
                           int chapter = -1) {
    return Of(chapter).Add(id, Cd, OffTimesCD, Remove);
  }
  static void Set_CDReplace(const std::string& id, float cd, bool OffTimesCD = true, bool Remove = true,
                            int chapter = -1) {
    Of(chapter).Replace(id, cd, OffTimesCD, Remove);
  }
  static CDTime& Add_AllCDLength(const std::string& id, float cd, bool OffTimesCD = true, bool Remove = true) {
    return Of().Lengthen(id, cd, OffTimesCD, Remove);
  }
  static float Get_AllCD(const std::string& id, int chapter = -1) { return Of(chapter).Left(id); }
  static void On_CDReduce(const std::string& id, float cd) { Of().Reduce(id, cd); }
  static CDTime* GetCDItem(const std::string& id) { return Of().Find(id); }
  static std::string OnCdText(const std::string& id, int chapter = -1) { return CooldownText(Get_AllCD(id, chapter)); }
  static std::string GetCdText(int cd) { return CooldownText(float(cd)); }
  static std::string GetTextHours(const std::string& id) { return CooldownTextWithHours(Get_AllCD(id)); }

private:
  Routine Tick();
  static void ChangeDay();
};

// Lives for the whole run.
class CDAllMgr : public Singleton<CDAllMgr> {
public:
  void Init();
  void OnFocus(bool focus) override;

  static Cooldowns All();
  static CDTime& Add_AllCD(const std::string& id, float Cd, bool OffTimesCD = true, bool Remove = true) {
    return All().Add(id, Cd, OffTimesCD, Remove);
  }
  static void Set_CDReplace(const std::string& id, float cd, bool OffTimesCD = true, bool Remove = true) {
    All().Replace(id, cd, OffTimesCD, Remove);
  }
  static float Get_AllCD(const std::string& id) { return All().Left(id); }
  static CDTime* GetCDItem(const std::string& id) { return All().Find(id); }
  static std::string OnCdText(const std::string& id) { return CooldownText(Get_AllCD(id)); }
  static std::string GetTextHours(const std::string& id) { return CooldownTextWithHours(Get_AllCD(id)); }

private:
  Routine Tick();
  void ChangeDay();
  void RefillStamina(int seconds);
};

} // namespace Orbek
