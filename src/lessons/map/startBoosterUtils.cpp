/*
 * Carries out the actions that point at a booster's tile in the level's start dialog or open the
 * booster's shop. The dialog and its tile are looked up anew when an action is executed, and where
 * either is missing nothing is drawn.
 */
#include "lessons/map/startBoosterUtils.h"

#include "dialogs/level/LevelStartDialog.h"
#include "display/tree/tweenProperties.h"
#include "lessons/map/TutorialMapDialogSteps.h"
#include "lessons/map/mapUtils.h"
#include "platform/util/Cc.h"
#include "player/dialogs/openDialog.h"
#include "player/dialogs/rewardDialogs.h"

namespace game::lessons {

namespace {

dialogs::LevelStartDialog* startDialogOf(const flow::TutorialActionStepsBase& lesson) {
    // The lesson must be a TutorialMapDialogSteps, or the cast of the reference throws
    // std::bad_cast. Another kind of window only gives null.
    return dynamic_cast<dialogs::LevelStartDialog*>(dynamic_cast<const TutorialMapDialogSteps&>(lesson).getWindow());
}

}  // namespace

void StartBoosterSelectUtill::execute() {
    dialogs::LevelStartDialog* const window = startDialogOf(steps());
    if (!window) {
        Cc::warnch("Tutorial", "window is null in StartBoosterSelectUtill");
        return;
    }
    // Done before the tile is looked up, so the dialog takes touches again even if it has no such
    // tile.
    window->touchable = true;
    if (const Ref<display::DisplayObject> tile = refTo(window->getBoosterTile(actionsData().booster))) {
        view().drawBlockerBounds(tile, {"tap", tile->getBounds(tile.get()).center()});
        playRevealSound();
    }
}

void StartBoosterAnimateUtil::execute() {
    const dialogs::LevelStartDialog* const window = startDialogOf(steps());
    const widgets::StartBoosterTile* const tile = window ? window->getBoosterTile(actionsData().booster) : nullptr;
    if (tile) {
        tween::Tween pulse = tween::to(tile->icon(), 0.5, {{display::SCALE, 1.15}}).yoyo().repeat(6);
        // The Hold has its own copy of the tween's handle, with which it stops the pulse when
        // _subscriptions lets go of it.
        _subscriptions.hold(Hold([pulse]() mutable { pulse.kill(); }));
    }
}

void BuyBoosterUtil::execute() {
    player::openDialog(player::BOOSTER_SHOP_DIALOG, make<player::BoosterBuyWindowParams>(actionsData().booster),
                       {.top = true});
}

}  // namespace game::lessons
