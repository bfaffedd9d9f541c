// The stones at which a boss may throw a blocker. None takes a key, a marked stone, or one that carries a blocker.
#pragma once

#include "match3/generation/Selectors.h"

namespace game::match3::selectors {

/// Coloured stones. With columnSelect also what stands in a column's cell, unless the column has lost that cell and
/// still stands.
StoneSelector BOSS_FIGHT_SPAWN(bool columnSelect = false);
/// The same without any effect.
StoneSelector BOSS_FIGHT_SPAWN_EFFECT_NONE(bool columnSelect = false);
/// The same without energy.
StoneSelector BOSS_FIGHT_SPAWN_GNOME(bool columnSelect = false);
/// The same on cells with neither a mirror nor ink.
StoneSelector BOSS_FIGHT_SPAWN_NO_MIRROR(bool columnSelect = false);
/// Coloured stones and the empty places of columns, on cells with neither a mirror nor ink.
bool BOSS_FIGHT_SPAWN_NO_MIRROR_COLUMN_AVAILABLE(GameCell* cell, GameStone* stone);
/// Coloured stones without a bonus. With columnSelect also what stands in a cell that a standing column still has.
StoneSelector BOSS_FIGHT_SPAWN_EMPTYNET(bool columnSelect = false);
/// Coloured stones that don't climb.
bool BOSS_FIGHT_SPAWN_FLOWER(GameCell* cell, GameStone* stone);
/// Coloured stones on less ice than that, not on a mirror.
StoneSelector BOSS_FIGHT_SPAWN_ICE(int iceLevel);
/// Coloured stones on less ice than that, over a poster that is still covered.
StoneSelector BOSS_FIGHT_SPAWN_POSTER(int iceLevel);

}  // namespace game::match3::selectors
