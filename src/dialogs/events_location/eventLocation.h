// What the dialogs of an event with a location of its own share.
#pragma once

#include "match3/levels/LocationData.h"
#include "player/events/UserGameEvent.h"
#include "ui/dialogs/DialogWindowScenery.h"

namespace game::dialogs {

/// Null for an event that names no location, or one that doesn't exist.
Ref<const match3::LocationData> getLocationData(const player::GameEventData& event);
bool isMapAtEventLocation(const player::GameEventData& event);

/// An event may end while its dialog is open. Then the dialog closes, the player is told, and the result is true.
bool closeWithEndedEvent(ui::DialogWindowScenery& dialog, const player::UserGameEvent& event);

/// Shows the event's levels as numbered points in the dialog's "PointsOne", "PointsThree" or "PointsFive", whichever is
/// the smallest that holds them, and hides the two others. Of a longer location it shows the five around the current
/// level. Won levels get a check mark; a lost one gets a cross, and so do all that its loss has taken back.
void showEventPoints(const ui::UIElement& dialog, const player::UserGameEvent& event);
/// The same points without any progress. Only locations of three levels, and of five or more, have a block of their
/// own.
void showPlainEventPoints(const ui::UIElement& dialog, int levelCount);

}  // namespace game::dialogs
