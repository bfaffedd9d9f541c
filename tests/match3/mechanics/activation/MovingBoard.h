#pragma once

#include <gtest/gtest.h>

#include "match3/explosions/Explosion.h"
#include "match3/mechanics/conveyors/ConveyorController.h"
#include "match3/mechanics/motion/MotionController.h"
#include "match3/mechanics/platforms/PlatformController.h"
#include "match3/mechanics/platforms/PlatformTrigerStonesController.h"
#include "match3/mechanics/swapblocks/SwapblockController.h"
#include "match3/timeline/ExplodeAction.h"
#include "platform/base/Json.h"
#include "tests/match3/RunningBoard.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

/// A RunningBoard some of whose cells have settings as in a level file, with the moving mechanics set up on it.
class MovingBoard : public RunningBoard {
public:
    struct Settings {
        int x;
        int y;
        std::string json;
    };

    MovingBoard(const std::vector<std::string_view>& rows, const std::vector<Settings>& cells) : RunningBoard(rows) {
        for (const auto& [x, y, json] : cells) {
            table().configureCell(cell(x, y), *readJson("{" + json + "}"));
        }
        get<PlatformTrigerStonesController>().setupSource();
        get<PlatformController>().setupSource();
        get<ConveyorController>().setupSource();
        get<MotionController>().setupSource();
        get<SwapblockController>().setupSource();
    }

    /// Begins a move of the player that swaps nothing.
    void beginMove() { timeline().startCycle(CycleMode::USER_MOVE); }
    /// Plays a whole move of that kind. Returns the number of frames.
    int pass() {
        beginMove();
        return settle();
    }

    /// Hits the stone as a booster does, which also destroys what is indestructible otherwise.
    void hit(GameStone* target, bool fromBooster = true) {
        auto* explosion = field().arena().create<Explosion>(target);
        explosion->fromBooster = fromBooster;
        timeline().addAction(make<ExplodeAction>(explosion), 0);
    }

    /// Moves the active area to the first columns of the board.
    void showColumns(int count) {
        field().setActiveSize(count, field().height());
        _camera.posX = count / 2;
        _camera.posY = field().height() / 2;
        field().setCamera(&_camera);
    }

    test::LogLines errors;

private:
    CameraItem _camera;
};

/// A list of positions as it is written in level files.
inline std::string positions(const std::vector<Position>& list) {
    std::string text;
    for (const auto [x, y] : list) {
        text += fmt::format(R"({}{{"x": {}, "y": {}}})", text.empty() ? "" : ", ", x, y);
    }
    return "[" + text + "]";
}

/// A button or a lever that asks for one red stone.
inline std::string triggerFor(int id, std::string_view kind = "platform_btn") {
    return fmt::format(
        R"("{}": 1, "platformTriggerData": {{"id": {}, "stoneTypes": [{{"stoneType": "red", "count": 1}}]}})", kind,
        id);
}

}  // namespace game::match3
