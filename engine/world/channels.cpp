/*
 * One animated value is written to whichever component of the object can take it. Where none fits,
 * nothing happens, so a clip may play on objects that lack some of them.
 */
#include "engine/motion/rig.h"
#include "engine/ui/group.h"
#include "engine/ui/image.h"
#include "engine/ui/slider.h"
#include "engine/world/model.h"

namespace ember {

void SetChannel(SceneObject& object, Channel channel, const Key& value, const std::string& parameter) {
  const float number = value.value.x;
  switch (channel) {
  case Channel::Active:
    object.SetActive(number > 0.5f);
    break;
  case Channel::Color:
    if (auto* graphic = object.Get<Graphic>()) graphic->color = value.value;
    break;
  case Channel::Opacity:
    // A group comes first, as it fades everything below the object and not its picture alone.
    if (auto* group = object.Get<Group>()) group->opacity = number;
    else if (auto* graphic = object.Get<Graphic>()) graphic->SetOpacity(number);
    break;
  case Channel::Sprite:
    if (auto* image = object.Get<Image>()) image->SetSprite(value.name);
    break;
  case Channel::Fill:
    if (auto* image = object.Get<Image>()) image->SetFillAmount(number);
    else if (auto* slider = object.Get<Slider>()) slider->Set(number);
    break;
  case Channel::Parameter:
    if (auto* model = object.Get<Model>()) model->OwnMaterial().Set(parameter, value.value);
    break;
  // Channels not listed above change nothing here.
  default:
    break;
  }
}

} // namespace ember
