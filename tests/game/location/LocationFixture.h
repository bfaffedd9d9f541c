// The fixture of the tests of a location's views, without the map state.
#pragma once

#include <gmock/gmock.h>

#include <string>
#include <vector>

#include "player/user/LevelResultDO.h"
#include "screens/map/location/LocationContainer.h"
#include "tests/game/EmptyGame.h"

namespace game::screens {

/// Counts the calls of its callback.
struct CallCounter : Object {
    Delegate<void()> callback() { return {this, &CallCounter::count}; }
    void count() { ++calls; }

    int calls = 0;
};

struct LocationFixture : testing::Test {
    explicit LocationFixture(engine::Engine::Settings window = {}) : game({}, std::move(window)) {}
    ~LocationFixture() override { leave(); }

    /// Shows a location with its shipped art, in place of the last one.
    void show(int locationId);
    /// The same with art that is made of these layers, a JSON list.
    void show(const Location::Group& group, const std::string& layers);
    void leave();

    /// Gives the player the levels from `first` on, with these stars; 0 is a level that is open but not won.
    static void setLevels(int first, const std::vector<int>& stars);
    /// Records a level's first win, or a better result than `previousStars`, as the win dialog does.
    static player::LevelResultDO& win(int level, int stars, int previousStars = 0);
    static void openLocation(int locationId, bool mailboxRewarded = false);

    void scrollTo(int level) { container->setScrollTo(location->findHolder(level)->y(), false); }
    void wait(double seconds) { game.player().seconds(seconds); }
    /// The first text field in the object, also a hidden one; empty where there is none.
    static std::string textIn(const display::DisplayObject* object);

    test::EmptyGame game;
    Ref<Location> location;
    Ref<LocationContainer> container;
    Ref<CallCounter> done = make<CallCounter>();

private:
    void putOnScreen();
};

}  // namespace game::screens
