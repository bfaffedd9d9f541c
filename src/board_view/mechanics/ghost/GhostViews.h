/*
 * Declares the handlers that turn ghost actions into changes of the stones' views. They are
 * private and are reached through their registration in initialise, which needs the injected
 * pointers. No ghost views are stored here: ghostOf looks them up anew in the StoneLayer, since a
 * wrapper may have gone between two actions.
 */
#pragma once

#include "match3/mechanics/ghost/GhostViewActions.h"
#include "match3/timeline/ViewActions.h"
#include "platform/base/ClassInfo.h"

namespace game::match3 {
class BoardViews;
class GhostController;
}  // namespace game::match3

namespace game::board_view {

class GhostGfx;
class StoneLayer;

/// Shows ghosts leaving their cells and appearing on others.
class GhostViews : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

private:
    void initialise();
    GhostGfx* ghostOf(const match3::GameStone* stone) const;
    void hide(const match3::GhostHideOldAction& action);
    void removeWrapper(const match3::GameStone* stone);
    void spawn(const match3::GhostSpawnViewAction& action);
    void prepareHit(const match3::ShowStoneExploisionViewAction& action);

    match3::BoardViews* _views = nullptr;
    match3::GhostController* _controller = nullptr;
    StoneLayer* _stones = nullptr;
};

}  // namespace game::board_view
