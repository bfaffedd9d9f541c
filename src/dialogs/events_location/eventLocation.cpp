/*
 * Draws an event's levels as a block of one, three or five numbered points, and answers questions
 * about the event's location and its end. The two public functions that show points only choose a
 * block size, a first level and a rule that gives each index its look; `showPointsBlock` does the
 * drawing for both. Nothing is remembered between calls, so a dialog has to call again to show
 * newer progress.
 */
#include "dialogs/events_location/eventLocation.h"

#include <fmt/format.h>

#include <algorithm>

#include "flow/StateManager.h"
#include "match3/levels/LocationManager.h"
#include "screens/map/LevelStarter.h"
#include "screens/map/MapState.h"

namespace game::dialogs {

namespace {

using LevelResult = player::UserGameEvent::LevelResult;

struct EventPoint {
    // The background tells where the point lies relative to the current level; `result` adds a
    // check mark or a cross independently of it.
    enum class Background { Empty, Current, Completed };

    Background background = Background::Empty;
    LevelResult result = LevelResult::None;
};

/// Shows the block of so many points, with the levels from `firstIndex` on.
void showPointsBlock(const ui::UIElement& dialog, int size, int firstIndex,
                     const std::function<EventPoint(int index)>& pointAt) {
    using enum EventPoint::Background;
    const auto setVisible = [&](const std::string& path, bool isVisible) {
        ui::UIElement::setVisibleIfPresent(dialog.getElement(path), isVisible);
    };
    setVisible("PopupCanvas.PointsOne", size == 1);
    setVisible("PopupCanvas.PointsThree", size == 3);
    setVisible("PopupCanvas.PointsFive", size == 5);
    for (int place = 0; place < size; ++place) {
        const std::string path = fmt::format("PopupCanvas.Points{}.EventPoint_{}.",
                                             size == 1   ? "One"
                                             : size == 3 ? "Three"
                                                         : "Five",
                                             place + 1);
        // Indices count from 0, but labels and element names from 1: with `firstIndex` 3, place 0
        // asks for index 3 and shows "4" in `EventPoint_1`.
        const EventPoint point = pointAt(firstIndex + place);
        dialog.setTfText(path + "tfLevel", std::to_string(firstIndex + place + 1));
        setVisible(path + "EmptyEventPoint", point.background == Empty);
        setVisible(path + "CurrentEventPoint", point.background == Current);
        setVisible(path + "CompletedEventPoint", point.background == Completed);
        setVisible(path + "CheckIconSelected", point.result == LevelResult::Won);
        setVisible(path + "CheckIconCross", point.result == LevelResult::Lost);
    }
}

}  // namespace

Ref<const match3::LocationData> getLocationData(const player::GameEventData& event) {
    // -1 stands for an event that names no location, so the manager is asked only about real ids.
    const int id = event.getParam_location(-1);
    const match3::LocationManager& locations = match3::LocationManager::getInstance();
    return id != -1 && locations.isLocationExist(id) ? locations.getLocationById(id) : nullptr;
}

bool isMapAtEventLocation(const player::GameEventData& event) {
    const auto* const map = dynamic_cast<screens::MapState*>(flow::StateManager::getInstance().currentState());
    return map && map->location() && map->location()->location == event.getParam_location();
}

bool closeWithEndedEvent(ui::DialogWindowScenery& dialog, const player::UserGameEvent& event) {
    if (!event.finished()) {
        return false;
    }
    dialog.close();
    if (!isMapAtEventLocation(event.eventConfig())) {  // which tells the player by itself
        screens::LevelStarter::tellEventIsOver(event);
    }
    return true;
}

void showEventPoints(const ui::UIElement& dialog, const player::UserGameEvent& event) {
    using enum EventPoint::Background;
    const int count = event.getLocationLevelsCount();
    // A loss can put the event back to index 0. The points then stay at the level that was lost:
    // after losing index 3, `current` is 3 instead of 0.
    const bool isThrownBack = event.getLocationCurrentLevelIndex() == 0 &&
                              event.lastPlayedLevelResult() == LevelResult::Lost && event.lastPlayedLevelIndex() >= 0;
    const int current = isThrownBack ? event.lastPlayedLevelIndex() : event.getLocationCurrentLevelIndex();
    // Keeps the current level in the middle where possible. Of 8 levels, `current` 4 starts at 2,
    // while `current` 7 would give 5 and is held at 3. The test for more than 5 also keeps the
    // upper bound from going below the lower one, which `std::clamp` requires.
    const int firstIndex = count > 5 ? std::clamp(current - 2, 0, count - 5) : 0;
    showPointsBlock(dialog,
                    count < 2   ? 1
                    : count < 4 ? 3
                                : 5,
                    firstIndex, [&](int index) {
                        // After a throwback the crosses come from the position alone, not from the
                        // stored results: with `current` 3, indices 0 to 3 get a cross and index 4
                        // gets no mark.
                        const LevelResult thrownBack = index <= current ? LevelResult::Lost : LevelResult::None;
                        return EventPoint{index < current    ? Completed
                                          : index == current ? Current
                                                             : Empty,
                                          isThrownBack ? thrownBack : event.getLocationLevelResult(index)};
                    });
}

void showPlainEventPoints(const ui::UIElement& dialog, int levelCount) {
    // A default `EventPoint` is empty and unmarked. 7 levels show five points, 3 show three, and 2
    // or 4 show one.
    showPointsBlock(dialog, levelCount >= 5 ? 5 : levelCount == 3 ? 3 : 1, 0, [](int) { return EventPoint(); });
}

}  // namespace game::dialogs
