#pragma once

#include <gmock/gmock.h>

#include "board_view/gfx/ArmatureGfx.h"
#include "board_view/stones/StoneLayer.h"
#include "tests/board_view/panels/PanelsTest.h"
#include "tests/match3/ConfiguredBoard.h"

namespace game::board_view {

/// A small running board with pieces from level keys, on the screen and with panels beside it.
class PiecesTest : public BoardViewTest {
protected:
    struct Piece {
        int x;
        int y;
        std::string_view cfg;
    };

    ~PiecesTest() override {
        board.reset();
        EXPECT_EQ(assets->armatures()->outCount(), 0) << "armatures that the level has not given back";
    }

    /// Creates the board and shows it. `setUp` runs between the two.
    void deal(
        const std::vector<std::string_view>& rows, std::initializer_list<Piece> pieces,
        const std::function<void()>& setUp = [] {}) {
        board.emplace(rows);
        for (const Piece& piece : pieces) {
            board->configure(piece.x, piece.y, piece.cfg);
        }
        setUp();
        show(board->get<context::Injector>(), ui ? *ui : panels);
        scenery->root()->addChild(panels.layer);
    }

    /// Starts a move that hits the stone, or nothing. It is played by the following frames.
    void startMove(match3::GameStone* hit = nullptr, bool fromBooster = false) {
        board->timeline().startCycle(match3::CycleMode::USER_MOVE);
        if (hit) {
            auto* explosion = board->field().arena().create<match3::Explosion>(hit);
            explosion->fromBooster = fromBooster;
            board->timeline().addAction(make<match3::ExplodeAction>(explosion), 0.01F);
        }
    }

    template <class Gfx>
    Gfx& viewOf(const match3::GameStone* stone) {
        return *board->get<StoneLayer>().getView<Gfx>(stone);
    }

    /// The animations that the view plays within this time.
    std::vector<std::string> watch(const ArmatureGfx& shown, double seconds) {
        const Ref<const ArmatureGfx> kept = refTo(&shown);
        std::vector<std::string> names;
        for (double passed = 0; passed < seconds; passed += 0.04) {
            player.game().runFrame(0.04);
            const std::string name = shown.armatureObj() ? shown.armatureObj().animationName() : "gone";
            if (names.empty() || names.back() != name) {
                names.push_back(name);
            }
        }
        return names;
    }

    FakePanels panels;
    /// Used instead of `panels` if set.
    IGameFieldUI* ui = nullptr;
    std::optional<match3::ConfiguredBoard> board;
};

}  // namespace game::board_view
