// The ways in which a clip travels. Each places the clip at its start, moves it, cleans it in the end, and returns the
// seconds until it has arrived. Points are those of the clip's parent, and the clip must be one that stays
// (EffectKit::showExplosionClip). A clip that is cleaned earlier ends its motion and all later steps with it.
#pragma once

#include "board_view/effects/EffectAnimation.h"
#include "platform/tween/Ease.h"

namespace game::board_view {

/// From the start of a way to the top of a bow over it. Even a short or a straight way gets one.
Point getSwing(Point way);

/// At the speed of all that flies straight.
float getFlightDuration(Point from, Point to);

/// Head first, and it grows on its way: a fireball, a wave, a blot of ink. Without a duration, at the usual speed.
float tweenFireball(EffectAnimation& clip, Point from, Point to, float duration = 0);
/// As it is.
float tweenClimb(EffectAnimation& clip, Point from, Point to);
/// A clip that shows the whole way by itself is only laid over it.
float tweenFlash(EffectAnimation& clip, Point from, Point to);
/// For as long as the clip's animation takes. One that isn't cleared waits at the end.
float tweenExcalibur(EffectAnimation& clip, Point from, Point to, tween::Ease ease, bool clearOnComlete = true);

/// One of the things in a chest, which lies so far from the chest's middle, jumps out once the lid is open.
float tweenChest(EffectAnimation& clip, Point from, Point to, Point offset, int index);

/// The lollipop's steps, in seconds.
namespace lollipop {
inline constexpr float DELAY_OPEN = 0.4F;     ///< it rises
inline constexpr float DELAY_EXPLODE = 1.2F;  ///< until it shoots
inline constexpr float TIME_EXPLODE = 0.6F;
inline constexpr float PAUSE_BACK = 0.3F;
inline constexpr float DELAY_BACK = 0.3F;  ///< it sinks
}  // namespace lollipop

/// Out, a while there, and back. The seconds are those of all steps but the pause.
float tweenLollipop(EffectAnimation& clip, Point from, Point to, bool flip);

}  // namespace game::board_view
