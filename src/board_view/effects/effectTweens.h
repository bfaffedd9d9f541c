// Tweens that move a clip. Each places the clip at its start, moves it, cleans it in the end, and returns the seconds
// until it has arrived. Points are those of the clip's parent, and the clip must be one that stays
// (EffectKit::showExplosionClip). A clip that is cleaned earlier ends its motion and all later steps with it.
#pragma once

#include "board_view/effects/EffectAnimation.h"
#include "platform/tween/Ease.h"

namespace game::board_view {

/// The offset from the start of a path to the top of an arc over it. Even a short or straight path gets an arc.
Point getSwing(Point way);

/// The duration of a straight flight at the standard speed.
float getFlightDuration(Point from, Point to);

/// The clip flies head first and grows on its way: a fireball, a wave, a blot of ink. Without a duration, at the usual
/// speed.
float tweenFireball(EffectAnimation& clip, Point from, Point to, float duration = 0);
/// Moves the clip without turning or scaling it.
float tweenClimb(EffectAnimation& clip, Point from, Point to);
/// Lays a clip that animates the whole path by itself over that path.
float tweenFlash(EffectAnimation& clip, Point from, Point to);
/// The flight lasts as long as the clip's animation. A clip that isn't cleared stays at the end point.
float tweenExcalibur(EffectAnimation& clip, Point from, Point to, tween::Ease ease, bool clearOnComlete = true);

/// An item of a chest, lying at `offset` from the chest's middle, jumps out once the lid is open.
float tweenChest(EffectAnimation& clip, Point from, Point to, Point offset, int index);

/// The lollipop's steps, in seconds.
namespace lollipop {
inline constexpr float DELAY_OPEN = 0.4F;     ///< the lollipop rises
inline constexpr float DELAY_EXPLODE = 1.2F;  ///< from then until it shoots
inline constexpr float TIME_EXPLODE = 0.6F;
inline constexpr float PAUSE_BACK = 0.3F;
inline constexpr float DELAY_BACK = 0.3F;  ///< the lollipop sinks
}  // namespace lollipop

/// The clip moves out, pauses, and moves back. The returned seconds exclude the pause.
float tweenLollipop(EffectAnimation& clip, Point from, Point to, bool flip);

}  // namespace game::board_view
