/*
 * Puts the heroine on the highest checkpoint the player has reached and, where a remembered one
 * can be used, starts her there and sends her walking to the new one. initialize() works out the
 * range of levels, swaps the remembered checkpoint for the new one, creates the clip if there is
 * none yet and joins the juggler. From then on advanceTime() times her idle animations. The
 * juggler is joined only after the clip exists, so advanceTime() uses the clip without a test.
 */
#include "screens/map/hero/MainCharacterLayer.h"

#include <fmt/format.h>

#include <algorithm>

#include "display/tree/Scenery.h"
#include "platform/base/random.h"
#include "platform/util/Cc.h"
#include "player/user/M3User.h"
#include "screens/map/location/MapMemory.h"

namespace game::screens {

namespace {

/// The highest level from `first` to `last` that has a checkpoint.
std::optional<int> findNearestCheckpointId(const Location& location, int first, int last) {
    for (int level = last; level >= first; --level) {
        if (location.findMainCharacterCheckpointHolder(level)) {
            return level;
        }
    }
    return {};
}

std::string pointText(const std::optional<Point>& point) {
    return point ? fmt::format("({}, {})", point->x, point->y) : "null";
}

}  // namespace

void MainCharacterLayer::dispose() {
    leaveJuggler();
    Sprite::dispose();
}

void MainCharacterLayer::initialize(const Location& location) {
    const int lastUserLevel = player::M3User::instance().findLastLevel();
    int levelMin = location.location()->levelBegin();
    int levelMax = location.location()->levelEnd();
    for (const Ref<const match3::LocationData>& each : location.locations()) {
        levelMin = std::min(levelMin, each->levelBegin());
        levelMax = std::max(levelMax, each->levelEnd());
    }
    const std::optional<int> nearest = findNearestCheckpointId(location, levelMin, std::min(levelMax, lastUserLevel));
    if (!nearest) {
        Cc::log("MainCharacterLayer there are no checkpoint in this locations!");
        return;
    }

    // The new checkpoint is stored at once, whether she walks or not. With 12 remembered and 15
    // found she starts at 12 and walks to 15; with 0 remembered she stands at 15 from the start. A
    // remembered checkpoint that this art doesn't have also gives no starting point.
    const int previous = std::exchange(MapMemory::getInstance().previousCharacterCheckpointId, *nearest);
    const bool isImmediate = previous == 0 || *nearest == levelMin || lastUserLevel > levelMax;
    const std::optional<Point> from = isImmediate ? std::nullopt : getPointByCheckpointIndex(location, previous);
    // The holder of this level was found in the same location above, so the point can't be empty.
    const Point to = *getPointByCheckpointIndex(location, *nearest);
    Cc::log(
        fmt::format("MainCharacterLayer updateCharacterPosition() : _lastUserLevel={}, _mapLocationLevelMin={}, "
                    "_mapLocationLevelMax={},nearestCheckPointIndex={}, ptFrom={}, ptTo={}",
                    lastUserLevel, levelMin, levelMax, *nearest, pointText(from), pointText(to)));

    if (!_characterClip) {
        _characterClip = make<MainCharacterMotionClip>();
        addChild(_characterClip);
    }
    _characterClip->setX(from.value_or(to).x);
    _characterClip->setY(from.value_or(to).y);
    _characterClip->pickProperOrientation();
    if (from) {
        _characterClip->moveTo(to, 1 + 1.5 * randomDouble());
    }
    display::Scenery::current->juggler.add(this);
}

std::optional<Point> MainCharacterLayer::getPointByCheckpointIndex(const Location& location, int level) const {
    const display::Sprite* const holder = location.findMainCharacterCheckpointHolder(level);
    return holder ? std::optional(globalToLocal(holder->localToGlobal({}))) : std::nullopt;
}

void MainCharacterLayer::resize() {
    if (_characterClip) {
        _characterClip->onResized();
    }
}

void MainCharacterLayer::advanceTime(float time) {
    _timeAdvancedTotal += time;
    if (_timeAdvancedTotal < _timeToIdle) {
        return;
    }
    // The first frame has nothing due yet and just sets the first time. Later a refused idle is
    // tried again after 2 seconds and a random part, while a played one puts the next off by at
    // least 5.
    const bool isBusy = _timeToIdle > 0 && !_characterClip->playRandomIdle();
    _timeToIdle = _timeAdvancedTotal + (isBusy ? 2 + randomDouble() : 5 + 5 * randomDouble());
}

}  // namespace game::screens
