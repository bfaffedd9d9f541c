/*
 * Outlines carriers with particles along their outer edges, with one set of particle systems for
 * each colour. The hint runs on two timers: runTimer() waits before show(), and show() orders the
 * stop that ends the glow. Other code can call showGlow() and stopAfter() itself, and such a glow
 * shares the particle systems and the stop timer with the hint. _isHinting tells the two apart, so
 * that ending the hint leaves the other glow alone.
 */
#include "board_view/mechanics/platforms/PlatformGlowLayer.h"

#include <algorithm>

#include "match3/board/GameField.h"
#include "match3/board/PlatformTriggerData.h"
#include "match3/mechanics/conveyors/ConveyorController.h"
#include "match3/mechanics/platforms/PlatformController.h"
#include "match3/mechanics/platforms/PlatformTrigerStonesController.h"
#include "match3/timeline/BoardViews.h"
#include "platform/tween/Delayed.h"

namespace game::board_view {

using match3::Carrier;
using match3::GameCell;
using match3::Position;
using match3::StoneType;
using tween::Delayed;

const ClassInfo& PlatformGlowLayer::info() {
    static const ClassInfo info = ClassInfo::of<PlatformGlowLayer, BaseLayer>("board_view.mechanics.PlatformGlowLayer")
                                      .inject(&PlatformGlowLayer::_views)
                                      .inject(&PlatformGlowLayer::_platformController)
                                      .inject(&PlatformGlowLayer::_conveyorController)
                                      .inject(&PlatformGlowLayer::_trigerController)
                                      .inject(&PlatformGlowLayer::_field)
                                      .postConstruct(&PlatformGlowLayer::populate)
                                      .preDestroy(&PlatformGlowLayer::preDestroy);
    return info;
}

void PlatformGlowLayer::populate() {
    _views->add(this, &PlatformGlowLayer::onHelpTimers);
    _views->add(this, &PlatformGlowLayer::onToggleHints);
}

void PlatformGlowLayer::preDestroy() {
    // This cancels the waiting hint but ends only a glow that is a hint, so stop() is still needed
    // for the rest.
    runTimer(false);
    stop();
}

void PlatformGlowLayer::runTimer(bool run) {
    constexpr double WAIT_SECONDS = 5;
    // Each call starts the wait of 5 seconds afresh, so repeated orders to run don't add up to
    // several hints.
    Delayed::killCallsTo(this, &PlatformGlowLayer::show);
    if (run) {
        Delayed::call(WAIT_SECONDS, this, &PlatformGlowLayer::show);
    } else if (std::exchange(_isHinting, false)) {
        stop();
    }
}

void PlatformGlowLayer::show() {
    constexpr float GLOW_SECONDS = 4;
    // stop() has to come first: it cancels a scheduled stop and clears _isHinting, both of which
    // are set anew below.
    stop();
    stopAfter(GLOW_SECONDS);
    _isHinting = true;
    for (const std::span carriers : {_platformController->carriers(), _conveyorController->carriers()}) {
        for (const Carrier* carrier : carriers) {
            if (carrier->glowed && !isUsedUp(*carrier) && inActiveField(carrier->cell()->position())) {
                showGlow(*carrier, colorOf(*carrier));
            }
        }
    }
}

void PlatformGlowLayer::stop() {
    // A stop that is still scheduled would otherwise end a later glow too early.
    Delayed::killCallsTo(this, &PlatformGlowLayer::stop);
    _isHinting = false;
    // The systems are stopped but stay in the map, ready for the next glow of their colour.
    for (auto& [color, systems] : _systems) {
        systems.stop();
    }
}

void PlatformGlowLayer::stopAfter(float seconds) {
    Delayed::killCallsTo(this, &PlatformGlowLayer::stop);
    Delayed::call(seconds, this, &PlatformGlowLayer::stop);
}

bool PlatformGlowLayer::isGlowing(const StoneType* color) const {
    // Looks up without creating: a colour that has not been shown yet has no entry and doesn't
    // glow.
    const auto found = _systems.find(color);
    return found != _systems.end() && found->second.started();
}

void PlatformGlowLayer::showGlow(const Carrier& carrier, const StoneType* color) {
    // The first "color" is the key; the second one and the layer go to the constructor, which runs
    // only if the key is new.
    ParticleSystems& systems = _systems.try_emplace(color, color, *this).first->second;
    for (const GameCell* cell : carrier.unionCells) {
        for (const match3::Direction* side : match3::Direction::normal()) {
            const Position beside = cell->position() + Position{side->x, side->y};
            // Only sides without a neighbour from the same carrier get an edge. Two cells side by
            // side leave out their common border, seen from either cell, so the line runs round
            // both. Cells outside the active area add no edges.
            if (inActiveField(cell->position()) &&
                std::ranges::count(carrier.unionCells, beside, &GameCell::position) == 0) {
                systems.addEdge(cell->position(), side);
            }
        }
    }
}

bool PlatformGlowLayer::isUsedUp(const Carrier& carrier) const {
    // Only carriers set off by triggers can be used up. With no trigger stones left at all,
    // none_of is true and they count as such.
    return carrier.checker.type() == match3::TypeActivation::TRIGGER &&
           std::ranges::none_of(_trigerController->stones(), [&](const match3::GameStone* stone) {
               return stone->platformTrigger->id == carrier.id;
           });
}

const StoneType* PlatformGlowLayer::colorOf(const Carrier& carrier) const {
    if (carrier.checker.type() == match3::TypeActivation::TRIGGER) {
        for (const match3::GameStone* stone : _trigerController->stones()) {
            const match3::PlatformTriggerData& trigger = *stone->platformTrigger;
            // The first matching trigger in the active area that has an active type decides.
            // Without one, the outline falls back to RANDOM.
            if (trigger.id == carrier.id && trigger.activeType && inActiveField({stone->posX(), stone->posY()})) {
                return trigger.activeType->stoneType;
            }
        }
    }
    return StoneType::RANDOM;
}

bool PlatformGlowLayer::inActiveField(Position position) const {
    return _field->activeArea().contains(position.x, position.y);
}

}  // namespace game::board_view
