/*
 * Plays music and effects on audio sources of its own or on those handed in. Init has to come
 * first, as it makes the channels. Music has two of them that change places, so one piece fades
 * out while the next fades in. Effects go through Play, those at a place in the world through
 * PlayMusicEff3D; both ask the switches first and enter their sources in effectSources_, which
 * PauseEffect and ResumEffect go through.
 */
#include "game/framework/music_mgr.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/ui/pointer.h"
#include "game/state/player_data_mgr.h"
#include "game/tables/world_tables.h"

namespace Orbek {
namespace {

constexpr float BuildingFade = 0.8f, MusicFade = 1; // seconds

// A clip is loaded once, also one that isn't there.
std::shared_ptr<const Sound> Clip(const std::string& name) {
  static std::unordered_map<std::string, std::shared_ptr<const Sound>> loaded;
  auto [clip, fresh] = loaded.emplace(name, nullptr);
  if (fresh) clip->second = LoadSound(name);
  return clip->second;
}

const PZBMusic_PropertyBase& Row(int id) { return PZBMusic_DataGetter::GetDataByID(id); }

AudioSource& Channel(SceneObject& under, const char* name) { return under.AddChild(name).Add<AudioSource>(); }

} // namespace

void MusicMgr::Init() {
  Object().Survive();
  music_ = &Channel(Object(), "DefaultBG_Audio");
  leaving_ = &Channel(Object(), "LeavingBG_Audio");
  effects_ = &Channel(Object(), "DefaultEffect_Audio");
  build_ = &Channel(Object(), "DefaultBuildEffect_Audio");
  // Play enters only sources that are handed to it, so the shared one is entered here.
  Remember(*effects_);
  Use<Pointers>().clicked.Listen(*this, [this](SceneObject&) { PlayBattleMusicEff(SoundType::universalClick); });
}

void MusicMgr::PlayMusicBG(int id, bool loop) {
  if (!music_) return LogError("找不到默认播放源！");
  const auto clip = Clip(Row(id).soundName);
  if (music_->Playing() && music_->clip == clip) return; // beginning anew would cut off what still fades away
  // The source that was playing now fades out as leaving_. The other takes the new clip, which
  // cuts off whatever was still fading on it.
  std::swap(music_, leaving_);
  Fade(*leaving_, 0, MusicFade);
  music_->loop = loop;
  music_->clip = clip;
  music_->SetVolume(0);
  Fade(*music_, Row(id).volume, MusicFade);
  music_->Play();
  if (IsPauseBG() || isBattleMusic) PauseMusic(); // from its beginning once the music is switched on
}
void MusicMgr::PauseMusic() {
  music_->Pause();
  // Stopped, not paused: only music_ is resumed later, and a half-faded piece shouldn't come back.
  leaving_->Stop();
}
void MusicMgr::SetBattle(bool on) {
  // Set before the switch is asked, because it silences ordinary effects too, even when the music
  // is off. After that, music that the player switched off must not resume when the battle ends.
  isBattleMusic = on;
  if (IsPauseBG()) return;
  on ? PauseMusic() : music_->Resume();
}
Tween MusicMgr::Fade(AudioSource& source, float volume, float seconds) {
  const auto get = [&source] { return source.Volume(); };
  const auto set = [&source](float to) { source.SetVolume(to); };
  Tween fade(*this);
  fade.To(Property(source, "volume", get, set), volume, seconds).Ease(Ease::Linear).Unscaled();
  // Only a fade down to 0 ends in a stop; after a fade in, the source plays on.
  return fade.Then([&source] {
    if (source.Volume() <= 0) source.Stop();
  });
}

// ---- effects ----

void MusicMgr::Play(const std::string& sound, float volume, AudioSource* source, bool loop, float pitch, bool notOver) {
  // A name of fewer than two characters counts as no sound.
  if (g_isPauseEffect() || sound.size() < 2 || !isMusic) return;
  AudioSource& on = source ? *source : *effects_;
  const auto clip = Clip(sound);
  if (notOver && on.clip == clip && on.Playing()) return;
  // The sound before may still be fading out. Left running, that fade would go on lowering the
  // volume of the new sound and stop it in the end.
  if (build_ == source) { // whatever the building before it said
    buildFade_.Kill();
    on.Stop();
  }
  // The volume is applied once, either to the source or to the single shot. On the shared source,
  // which stays at 1 for single shots, a row with 0.5 plays as 1 * 0.5, so effects that overlap
  // there keep their own loudness. On a source handed in it is 0.5 * 1.
  on.SetVolume(source || loop ? volume : 1);
  on.clip = clip;
  on.loop = loop;
  if (loop) on.Play(pitch);
  else on.PlayOnce(clip, source ? 1 : volume, pitch);
  if (source) Remember(on);
}

void MusicMgr::Remember(AudioSource& source) {
  // Sources that are gone are dropped here, and each is entered once, so the list doesn't grow
  // with every sound.
  std::erase_if(effectSources_, [](auto& known) { return !known; });
  if (std::find(effectSources_.begin(), effectSources_.end(), &source) == effectSources_.end())
    effectSources_.push_back(&source);
}

void MusicMgr::PlayMusicEff(int id, AudioSource* source, bool loop, float pitch) {
  if (id > 0 && !isBattleMusic) Play(Row(id).soundName, Row(id).volume, source, loop, pitch, false);
}
void MusicMgr::PlayMusicEff(SoundType id, AudioSource* source, bool loop, float pitch) {
  PlayMusicEff(int(id), source, loop, pitch);
}
void MusicMgr::PlayBattleMusicEff(int id, AudioSource* source, bool loop, float pitch) {
  if (id > 0) Play(Row(id).soundName, Row(id).volume, source, loop, pitch, false);
}
void MusicMgr::PlayBattleMusicEff(SoundType id, AudioSource* source, bool loop, float pitch) {
  PlayBattleMusicEff(int(id), source, loop, pitch);
}
void MusicMgr::PlayMusicEff_NotOverlay(SoundType id) {
  Play(Row(int(id)).soundName, Row(int(id)).volume, nullptr, false, 1, true);
}

void MusicMgr::PlayMusicEff3D(int id, SceneObject& where, bool follow, bool loop, float pitch) {
  // This doesn't pass through Play, so it asks the same questions itself, before a channel is made
  // for a sound nobody would hear.
  if (id <= 0 || isBattleMusic || g_isPauseEffect() || !isMusic || Row(id).soundName.size() < 2) return;
  std::erase_if(places_, [](auto& source) { return !source; }); // gone with what they followed
  auto free = std::find_if(places_.begin(), places_.end(), [](auto& source) { return source->Free(); });
  if (free == places_.end()) {
    AudioSource& made = Channel(Object(), "Place");
    made.positional = true;
    free = places_.insert(places_.end(), &made);
  }
  AudioSource& source = **free;
  // Set on each use, since a reused channel may still hang under the object it followed last.
  source.Object().SetParent(follow ? where : Object());
  source.Where().SetPosition(where.transform.Position());
  source.clip = Clip(Row(id).soundName);
  source.loop = loop;
  source.SetVolume(Row(id).volume);
  source.Play(pitch);
  Remember(source);
}

void MusicMgr::ForgetPlaces() {
  // Channels that followed an object may be gone along with it already, hence the check.
  for (auto& source : places_)
    if (source) source->Object().Destroy();
  places_.clear();
}

void MusicMgr::PlyerCutTree(SceneObject& where, int musicId) {
  // The upper bound isn't drawn itself, so + 1 lets CutTree04 take its turn.
  PlayMusicEff3D(musicId > 0 ? musicId : lookRandom.Int(int(SoundType::CutTree01), int(SoundType::CutTree04) + 1),
                 where);
}
void MusicMgr::PlyerKnock(SceneObject& where) {
  PlayMusicEff3D(lookRandom.Int(int(SoundType::Knock01), int(SoundType::Knock03) + 1), where);
}

void MusicMgr::FadeOut() {
  // Kept in buildFade_, so that Play can end it when the next building speaks up.
  if (build_->Playing()) buildFade_ = Fade(*build_, 0, BuildingFade);
}

// ---- switches ----

bool MusicMgr::IsPauseBG() const { return PlayerDataMgr::data->S_isOpenMusic; }
bool MusicMgr::g_isPauseEffect() const { return PlayerDataMgr::data->S_isOpenSound; }
void MusicMgr::PauseBG() {
  PauseMusic();
  PlayerDataMgr::data->S_isOpenMusic = true;
}
void MusicMgr::ResumBG() {
  music_->Resume();
  PlayerDataMgr::data->S_isOpenMusic = false;
}
void MusicMgr::PauseEffect() {
  // Pausing keeps the place in each sound, and ResumEffect goes on from there.
  for (auto& source : effectSources_)
    if (source) source->Pause();
  PlayerDataMgr::data->S_isOpenSound = true;
}
void MusicMgr::ResumEffect() {
  for (auto& source : effectSources_)
    if (source) source->Resume();
  PlayerDataMgr::data->S_isOpenSound = false;
}

} // namespace Orbek
