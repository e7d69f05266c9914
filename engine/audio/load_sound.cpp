#include "engine/audio/audio.h"
#include "engine/content/content.h"
#include "engine/core/log.h"

namespace ember {

std::shared_ptr<const Sound> LoadSound(const std::string& name) {
  auto bytes = Use<Content>().Read("sounds/" + name + ".ogg");
  auto sound = Sound::FromBytes(bytes);
  if (bytes && !sound) LogError(name + " is no sound.");
  return sound;
}

} // namespace ember
