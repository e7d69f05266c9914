// Where the camera looks, and where things lie on the screen.
#pragma once
#include "engine/core/object.h"
#include "game/tables/orbek.h"

namespace ember {
class Rect;
} // namespace ember

namespace Orbek {

// From where one looks, until the player chooses another distance himself.
constexpr float VillageView = 47.7f, NearView = 33; // in the near one monkeys have faces

// Glides until the object is in the middle of the screen; also while game time stands still. `distance` 0: as far away
// as now.
void SetCameraMove(SceneObject& target, std::function<void()> then = {}, float distance = 0);
// Until it is a little above, where the windows of buildings leave room.
void SetBuildCameraMove(SceneObject& target, std::function<void()> then = {});
// Until the place is seen so far up the screen, 0 to 1, and from no farther away; or until all that lies so far round
// it is seen above a window that covers that part of the screen. Then back to where it was.
void LookClosely(vec3 at, float up, float distance);
void LookRound(vec3 at, float radius, float covered);
void LookBack();
// Until the lighthouse's fire burns right below the counters of the main screen.
void LookAtFire(vec3 fire, float distance = 0);
void StopCamera(bool stop); // the player can't move it

// The ground in the middle of the screen; a little above.
vec3 CalcScreenCenterPosOnPanel();
vec3 CalcScreenBuildOnPanelPos();
// Where a point of the world lies on the windows' canvas, from its bottom left.
vec2 GetScreenPos(vec3 targetPos);
void SetScreenPos(vec3 targetPos, Rect& img);

} // namespace Orbek
