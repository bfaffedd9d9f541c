#pragma once

#include <fmt/format.h>

#include <cmath>
#include <numbers>

#include "board_view/effects/EffectsLayer.h"
#include "board_view/idle/FlareLayer.h"
#include "match3/explosions/Explosion.h"
#include "tests/board_view/BoardViewTest.h"
#include "tests/match3/RunningBoard.h"

namespace game::board_view {

/// A board without matches, on which a test lets things explode by hand.
class EffectsTest : public BoardViewTest {
protected:
    using Texts = std::vector<std::string>;

    explicit EffectsTest(const std::vector<std::string_view>& rows = {"RGBY", "BYRG", "RGBY", "BYRG"}) : board(rows) {}

    /// Shows the board. Call it when the stones and cells are as the test needs them.
    void begin() {
        show(board);
        board.get<FlareLayer>().stopTimer();  // its blinks would be counted among the armatures in use
        heard();
    }

    EffectsLayer& effects() { return board.get<EffectsLayer>(); }

    match3::Explosion& explosionAt(int x, int y, const match3::ExplosionEffect* kind = nullptr) {
        return *board.field().arena().create<match3::Explosion>(board.stone(x, y), kind);
    }

    template <class Shown>
    void tell(const Shown& action) {
        board.get<match3::BoardViews>().show(action);
    }

    /// The layer's clips from the bottom up, as "id x,y", with their rotation in degrees if they have one.
    static Texts clipsIn(const display::DisplayObjectContainer& layer) {
        Texts texts;
        for (int i = 0; i < layer.numChildren(); ++i) {
            const auto& clip = dynamic_cast<const EffectAnimation&>(*layer.getChildAt(i));
            if (clip.id() == "flightTrail") {
                continue;  // not compared, because the flight's curve is random
            }
            const long degrees = (std::lround(clip.rotation() * 180 / std::numbers::pi) + 360) % 360;
            texts.push_back(fmt::format("{} {:.0f},{:.0f}", clip.id(), clip.x(), clip.y()) +
                            (degrees != 0 ? fmt::format(" {}", degrees) : ""));
        }
        return texts;
    }
    Texts clips() { return clipsIn(*effects().stoneEffects); }

    match3::RunningBoard board;
};

}  // namespace game::board_view
