/*
 * Plays the delivery after a sale as a chain of timed steps. A completed sale raises _playActive,
 * and the closing of a market dialog uses it up and calls startAnimation(), which takes the locks,
 * drops the icons and plays "filling". completeResourses() then removes the icons and plays
 * "active", followed by "empty", and unlockGame() gives the locks back. Opening a market dialog
 * during the filling stops the chain.
 */
#include "farm/field/views/CarriageView.h"

#include "display/tree/tweenProperties.h"
#include "farm/field/BuilderState.h"
#include "farm/field/farmDialogs.h"
#include "farm/model/market/MarketEvent.h"
#include "platform/tween/Delayed.h"
#include "player/M3Repository.h"
#include "player/dialogs/openDialog.h"
#include "shell/dialogs/DialogEvent.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::farm {

namespace {

bool isAboutMarketDialog(const shell::DialogEvent& event) {
    const auto& node = event.queueNode;
    // An event may come without a queue node; it then counts as some other dialog.
    return node && (node->windowName == MARKET_DIALOG.id || node->windowName == MARKET_SELL_DIALOG.id);
}

}  // namespace

void CarriageView::construct() {
    AnimationClipObjectView::construct();
    events::EventDispatcher& shared = player::M3Repository::getInstance().eventDispatcher();
    _listeners.push_back(shared.listen(shell::DialogEvent::OPEN_DIALOG, {this, &CarriageView::openDialogHandler}));
    _listeners.push_back(shared.listen(shell::DialogEvent::CLOSE_DIALOG, {this, &CarriageView::closeDialogHandler}));
    _listeners.push_back(
        shared.listen(MarketEvent::MARKET_SELL_COMPLETED, {this, &CarriageView::sellCompletedHandler}));
}

void CarriageView::dispose() {
    // The listeners go first, so that no dialog event can start a delivery on a view that is being
    // taken down.
    _listeners.clear();
    removeAnimationFeel();
    AnimationClipObjectView::dispose();
    _locks.clear();
}

void CarriageView::openDialogHandler(shell::DialogEvent& event) {
    if (isAboutMarketDialog(event)) {
        removeAnimationFeel();
        playIdle();
        // A sale that has not been shown by now is dropped. The locks go too, since this dialog
        // interrupts the delivery that they were taken for.
        _playActive = false;
        _locks.clear();
    }
}

void CarriageView::closeDialogHandler(shell::DialogEvent& event) {
    // The order of the tests matters: another dialog's closing leaves the sale waiting, whereas a
    // market dialog's closing uses it up even if the building is in no field.
    if (isAboutMarketDialog(event) && std::exchange(_playActive, false) && _bld.builderField()) {
        startAnimation();
    }
}

void CarriageView::startAnimation() {
    constexpr double FIRST_DROP_AT = 1;
    constexpr double DROP_INTERVAL = 0.4;
    constexpr double DROP_SECONDS = 0.5;
    constexpr float ICON_SIZE = 90;
    if (_isFirstSell) {
        _bld.builderField()->state().scrollToBuildng(_bld);
    }
    _locks.push_back(player::holdWaitScreen(shell::WaitScreen::Invisible));
    _locks.push_back(player::findDialogManager()->addLockShow());

    const Ref<MarketManager> market = MarketManager::instance();
    // Without a sold pack the end stays at 1 second, and the carriage leaves with no icons
    // dropped.
    double end = FIRST_DROP_AT;
    if (market && market->getLastSoldPack()) {
        for (const MarketResourceConfigDO& resource : market->getLastSoldPack()->resources) {
            // The number of icons so far sets the delay. Three goods start at 1, 1.4 and 1.8
            // seconds, and the last ends at 2.3.
            const double start = FIRST_DROP_AT + DROP_INTERVAL * static_cast<double>(_icons.size());
            const auto icon = make<widgets::MetagameIconConinater>();
            icon->targetSize(ICON_SIZE, ICON_SIZE);
            icon->updateByName(resource.name);
            icon->updateCount(resource.count);
            icon->setX(-16);
            icon->setY(-235);
            // Each icon stays hidden until its own tween starts; otherwise all of them would hang
            // above the carriage while they wait.
            icon->setVisible(false);
            icon->touchable = false;
            _icons.push_back(_container->addChild(icon));
            tween::to(icon, DROP_SECONDS, {{display::Y, -114}, {display::ALPHA, 0}})
                .ease(tween::Ease::CubicIn)
                .delay(start)
                .onStart(icon.get(), [dropping = icon.get()] { dropping->setVisible(true); });
            end = start + DROP_SECONDS;
        }
    }
    tween::Delayed::call(end, this, &CarriageView::completeResourses);
    play("filling");
}

void CarriageView::completeResourses() {
    constexpr double FIRST_DEPARTURE_SECONDS = 5;
    removeAnimationFeel();
    play("active", {this, &CarriageView::playEmpty});
    // The first delivery keeps the locks for 5 seconds after "active" begins; later ones ask for
    // no delay.
    tween::Delayed::call(_isFirstSell ? FIRST_DEPARTURE_SECONDS : 0, this, &CarriageView::unlockGame);
}

void CarriageView::unlockGame() {
    // A delivery that is stopped before completeResourses() does not get here, so the next one
    // still scrolls to the building and keeps the long lock.
    _isFirstSell = false;
    std::exchange(_locks, {});  // the dialog that this lets through may clear the list again
}

void CarriageView::removeAnimationFeel() {
    // Without this, a stopped delivery would still go on to play "active" over the idle carriage.
    tween::Delayed::killCallsTo(this, &CarriageView::completeResourses);
    for (const Ref<display::DisplayObject>& icon : std::exchange(_icons, {})) {
        icon->removeFromParent(true);
    }
}

}  // namespace game::farm
