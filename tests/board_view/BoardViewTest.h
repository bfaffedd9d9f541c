// A board that is seen, heard and played, without a window.
#pragma once

#include <gmock/gmock.h>

#include <set>
#include <string>
#include <vector>

#include "board_view/effects/ExplodeForces.h"
#include "board_view/field/FieldWrapper.h"
#include "board_view/graphics/StoneAssets.h"
#include "board_view/panels/IGameFieldUI.h"
#include "display/tree/Scenery.h"
#include "match3/board/Direction.h"
#include "platform/context/Injector.h"
#include "services/sound/SoundManager.h"
#include "tests/support/Player.h"

namespace game::board_view {

/// With the game's own armatures. They are black, and nothing is really drawn, unless the variable PICTURES names a
/// folder: then picture() saves there what is to be seen.
///
///     match3::RunningBoard board({"RGR", "GRB"});
///     show(board);
///     drag(1, 0, Direction::BOTTOM);
///     player.seconds(0.4);
///     picture("match");
class BoardViewTest : public testing::Test {
protected:
    BoardViewTest();
    /// Everything that was played must be among the packed sounds.
    ~BoardViewTest() override;

    /// Puts a TestBoard, a RunningBoard or a TestLevel on the stage, with cell (0, 0) in the left top corner and 64
    /// pixels to a cell. The board must end before the test's own members do.
    template <class Board>
    FieldWrapper& show(Board& board) {
        return show(board.template get<context::Injector>(), noPanels);
    }
    FieldWrapper& show(context::Injector& level, IGameFieldUI& ui);

    /// On the board that was shown last, from the middle of a cell to that of its neighbour.
    void drag(int posX, int posY, const match3::Direction* direction);
    void picture(std::string_view name);

    /// The sounds that were played since the last call, with those that still wait for their turn.
    std::vector<std::string> heard() {
        sounds->advanceTime(1);
        return std::exchange(library.asked, {});
    }

    struct SilentLibrary : services::ISoundLibrary {
        void loadMusic(const std::string&, Delegate<void()>) override {}
        void unloadMusic(const std::string&) override {}
        void useSound(const std::string&) override {}
        Ref<services::SoundExt> getSound(const std::string& id) override {
            asked.push_back(id);
            everAsked.insert(id);
            return nullptr;
        }

        std::vector<std::string> asked;
        std::set<std::string> everAsked;
    };

    test::Player player;
    Ref<display::Scenery> scenery = make<display::Scenery>(make<display::Sprite>());
    SilentLibrary library;
    Ref<services::SoundManager> sounds = make<services::SoundManager>(library);
    IGameFieldUI noPanels;
    ExplodeForces forces;
    Ref<StoneAssets> assets;
    Weak<FieldWrapper> view;
};

}  // namespace game::board_view
