/*
 * Builds the record as one growing string: initialize() writes the comma-separated header, and
 * add() appends a step behind a semicolon. The public methods turn an event into arguments, add()
 * puts the frame and the number of ended cycles after them, and save() hands the whole text to the
 * keeper. initialize() must come first, because it replaces the string. A swipe takes two calls,
 * startSwipe() to note the frame and swipe() to write the step.
 */
#include "match3/replay/ReplayRecorder.h"

#include <fmt/format.h>

#include "match3/board/GameField.h"
#include "match3/levels/FieldBuilderDO.h"
#include "match3/levels/LevelsSettings.h"
#include "match3/mechanics/SimplificationController.h"
#include "match3/timeline/GameTimeline.h"
#include "platform/util/Cc.h"

namespace game::match3 {

namespace {

// Starts with a comma so that places can be strung together behind a code or another place.
std::string placeOf(const GameStone& stone) {
    return fmt::format(",{},{}", stone.posX(), stone.posY());
}

}  // namespace

const ClassInfo& ReplayRecorder::info() {
    static const ClassInfo info = ClassInfo::of<ReplayRecorder, Object>("match3.replay.ReplayRecorder")
                                      .inject(&ReplayRecorder::_timeline)
                                      .inject(&ReplayRecorder::_field)
                                      .inject(&ReplayRecorder::_builderDO)
                                      .inject(&ReplayRecorder::_simplification)
                                      .inject(&ReplayRecorder::_settings, {}, ClassInfo::Need::Optional)
                                      .inject(&ReplayRecorder::_keeper, {}, ClassInfo::Need::Optional);
    return info;
}

void ReplayRecorder::initialize(int32_t seed) {
    const FieldBuilderDO& level = *_builderDO;
    // Fields are known by position alone, so their order, including that of the booster names
    // below, is part of the format.
    _record = fmt::format("{},{},{},{},{}", level.level, _settings ? _settings->testAB : 0, seed, level.loseStreak,
                          level.levelVersion);
    for (const char* booster : {"makeSuper", "makeIceCream", "explodeSquare", "makeSuper_video", "makeIceCream_video",
                                "explodeSquare_video"}) {
        _record += fmt::format(",{}", usedBooster(booster));
    }
    _record +=
        fmt::format(",{},{},{},{}", int{level.reload}, level.indexByBoosters, level.loseAttempts, level.freezeAttempts);
    for (const char* booster : {"makeLine", "makeBomb", "makeLine_video", "makeBomb_video"}) {
        _record += fmt::format(",{}", usedBooster(booster));
    }
    save();
}

/// Whether the player chose this booster for the start, or was given it to make the level easier.
int ReplayRecorder::usedBooster(std::string_view name) const {
    const auto isIn = [&](const auto& names) { return std::ranges::find(names, name) != names.end(); };
    return isIn(_builderDO->selectedStartBoosters) || isIn(_simplification->startBoosters());
}

void ReplayRecorder::add(ReplayCode code, std::string_view arguments, std::string_view extraFrame) {
    // Activating a booster on the stone at 4,2 on frame 120 after 3 cycles appends a semicolon,
    // the code and then ,4,2,120,3.
    _record += fmt::format(";{}{},{}{},{}", static_cast<int>(code), arguments, _timeline->currentFrame(), extraFrame,
                           _timeline->cycleEndedCount());
    save();
}

void ReplayRecorder::save() const {
    // Without a keeper, or in a unit test, the record is still built and can be read with
    // record().
    if (_keeper && !_field->unitTest) {
        _keeper->sendReplayForSessionEnd(_record);
    }
}

void ReplayRecorder::swap(Position stone, const Direction* direction, bool success) {
    const int code = ReplayCodes::ofDirection(direction);
    // A direction for which ofDirection() gives 0 has no code and is written by its name.
    add(ReplayCode::SWAP, fmt::format(",{},{},{},{}", stone.x, stone.y,
                                      code ? std::to_string(code) : std::string(direction->name), int{success}));
}

void ReplayRecorder::startSwipe() {
    _startSwipeFrame = _timeline->currentFrame();
}

void ReplayRecorder::swipe(bool completed, const GameStone& first, std::span<GameStone* const> path) {
    std::string arguments = fmt::format(",{}{}", int{completed}, placeOf(first));
    for (const GameStone* stone : path) {
        arguments += placeOf(*stone);
    }
    // Written when the swipe ends, so the usual frame field holds its end and the extra one its
    // start: from 200 to 260 gives ,260,200.
    add(ReplayCode::SWIPE, arguments, fmt::format(",{}", _startSwipeFrame));
}

std::string ReplayRecorder::getBoosterString(std::string_view name) {
    const int code = ReplayCodes::ofBooster(name);
    // An unknown booster is logged and written by name, so the step isn't lost.
    if (code == 0) {
        Cc::error(fmt::format("Replay booster not found: {}", name));
        return std::string(name);
    }
    return std::to_string(code);
}

void ReplayRecorder::boosterStart(std::string_view name) {
    add(ReplayCode::BOOSTER_START, "," + getBoosterString(name));
}

void ReplayRecorder::boosterCustomMovesStart(std::string_view name, int moves) {
    // Shares its code with boosterStart(); the second argument is what gives ReplayPlayer the
    // amount.
    add(ReplayCode::BOOSTER_START, fmt::format(",{},{}", getBoosterString(name), moves));
}

void ReplayRecorder::boosterActivate(const GameStone& stone) {
    add(ReplayCode::BOOSTER_TARGET, placeOf(stone));
}

void ReplayRecorder::controlCheat(const GameStone& stone) {
    add(ReplayCode::CONTROL_CHEAT, placeOf(stone));
}

void ReplayRecorder::shiftCheat(const GameStone& stone) {
    add(ReplayCode::SHIFT_CHEAT, placeOf(stone));
}

void ReplayRecorder::removeMoves() {
    add(ReplayCode::REMOVE_MOVES, "");
}

void ReplayRecorder::effectMoves(int moves) {
    add(ReplayCode::EFFECT_MOVES, fmt::format(",{}", moves));
}

void ReplayRecorder::effectScore(float power) {
    // fmt writes the shortest digits that read back as the same float, so the power isn't rounded.
    add(ReplayCode::EFFECT_SCORE, fmt::format(",{}", power));
}

}  // namespace game::match3
