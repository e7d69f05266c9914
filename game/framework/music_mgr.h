// Music and sounds, by the rows of their table. Players may switch both off.
#pragma once
#include "engine/audio/audio.h"
#include "engine/motion/tween.h"
#include "game/framework/singleton.h"

namespace Orbek {

// Sounds with a name; the others go by their number.
enum class SoundType : int {
  universalClick = 1,
  grayBtnClick,
  UI_error,
  open_UI,
  close_UI,
  open_task,
  bgm1,
  confirm_Build = 21,
  confirm_up_build,
  HDRQ_Start = 24,
  HDRQ_Win,
  HDRQ_Loser,
  HDRQ_BGM,
  jz_UpLvComplete,
  jz_JianZaoZhong,
  jz_MoveBuild,
  kj_Open,
  kj_MiniUpLv,
  kj_BigUpLv,
  jz_Tower,
  Att_Arrow,
  BeAtt_Arrow,
  Att_Turret,
  BeAtt_Turret,
  Att_Bolt,
  BeAtt_Bolt,
  Att_TouShi,
  BeAtt_TouShi,
  CutTree01,
  CutTree02,
  CutTree03,
  CutTree04,
  Knock01,
  Knock02,
  Knock03,
  XinXiTiShi,
  Task_GetMini,
  Task_GetBig,
  Build_Destroy = 56,
  Scene_Fruit,
  Guide_Click,
  Build_Chui,
  Ill_UpLv,
  Ill_UpStar,
  Ill_ChanageRole,
  Ill_OpenDes,
  Box_Open = 66,
  Box_ShowCard,
  Box_ShowAllReward,
  Store_Buy,
  bgm2,
  Freeze = 72,
  win,
  lose,
  bgm3,
};

class MusicMgr : public Singleton<MusicMgr> {
public:
  void Init();

  bool isBattleMusic = false;                   // a stage battle is on: ordinary effects are silent
  void SetBattle(bool on);                      // and so is the music; the player's switches stay as they are
  inline static bool isMusic = false;           // effects are heard only while a chapter is on the screen
  AudioSource& buildMusic() { return *build_; } // the sound of the selected building

  void PlayMusicBG(int id, bool loop = true); // in place of what plays, which fades away
  void PlayMusicEff(int id, AudioSource* source = nullptr, bool loop = false, float pitch = 1);
  void PlayMusicEff(SoundType id, AudioSource* source = nullptr, bool loop = false, float pitch = 1);
  void PlayBattleMusicEff(int id, AudioSource* source = nullptr, bool loop = false, float pitch = 1);
  void PlayBattleMusicEff(SoundType id, AudioSource* source = nullptr, bool loop = false, float pitch = 1);
  void PlayMusicEff_NotOverlay(SoundType id); // not again while it is heard
  // At a place of the world, or going along with an object.
  void PlayMusicEff3D(int id, SceneObject& where, bool follow = false, bool loop = false, float pitch = 1);
  void PlyerCutTree(SceneObject& where, int musicId = -1);
  void PlyerKnock(SceneObject& where);

  void FadeOut(); // of the building's sound

  // ---- switches, kept in the saved game: true is off ----
  bool IsPauseBG() const;
  bool g_isPauseEffect() const;
  void PauseBG();
  void ResumBG();
  void PauseEffect();
  void ResumEffect();
  void PauseAll() { PauseEffect(), PauseBG(); }
  void ResumAll() { ResumEffect(), ResumBG(); }

  void RestartMusic() { effectSources_.clear(); } // a new chapter begins
  void ForgetPlaces();                            // the sounds of a scene that goes

private:
  void Play(const std::string& sound, float volume, AudioSource* source, bool loop, float pitch, bool notOver);
  void Remember(AudioSource& source);
  void PauseMusic();
  Tween Fade(AudioSource& source, float volume, float seconds); // silent ones stop
  Ref<AudioSource> music_, leaving_, effects_, build_;
  Tween buildFade_;
  std::vector<Ref<AudioSource>> effectSources_; // those that the switch pauses
  std::vector<Ref<AudioSource>> places_;        // reused once they are silent
};

} // namespace Orbek
