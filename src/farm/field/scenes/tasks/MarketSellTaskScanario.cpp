/*
 * Leads the player to the market board and then points an arrow at the buttons of its dialog.
 * start() locks dialogs and input while the camera scrolls, and onScrollComplete() highlights the
 * board and lets go. When the board's dialog opens, the scene announces itself by event, and guide
 * messages then move the arrow. Closing that dialog, or opening another, ends the scene.
 */
#include "farm/field/scenes/tasks/MarketSellTaskScanario.h"

#include "farm/field/BuilderState.h"
#include "farm/field/farmDialogs.h"
#include "farm/model/market/MarketEvent.h"
#include "flow/ArrowController.h"

namespace game::farm {

using shell::DialogEvent;

namespace {

bool isAboutOrders(const DialogEvent& event) {
    return event.queueNode->windowName == MARKET_SELL_DIALOG.id;
}

}  // namespace

void MarketSellTaskScanario::start() {
    AnimationScenarioBase::start();
    _board = findBuilding("board");
    if (!_board) {
        abortAndDelete();
        return;
    }
    ui::DialogManager& dialogs = ui::DialogManager::getInstance();
    _whileScrolling.push_back(dialogs.showWaitScreen(shell::WaitScreen::Invisible));
    _whileScrolling.push_back(dialogs.addLockShow());
    on(ed(), DialogEvent::OPEN_DIALOG, [this](DialogEvent& event) { onDialogOpened(event); });
    on(ed(), DialogEvent::CLOSE_DIALOG, [this](DialogEvent& event) {
        // Closings before the board's dialog has opened in this scene don't count, such as those
        // that closeAll() causes below.
        if (_isInDialog && isAboutOrders(event)) {
            abortAndDelete();
        }
    });
    on(ed(), MarketEvent::COMPLETE_MARKET_SELL_TASK_SCANARIO, [this](events::Event& event) {
        if (const auto message = event.data().asObject<MarketGuideMessage>(); message && _isInDialog) {
            onGuideMessage(*message);
        }
    });
    scrollToBuildng(*_board);
    dialogs.closeAll();
}

void MarketSellTaskScanario::abort() {
    AnimationScenarioBase::abort();
    removeAnimatedArrow();
    // The member is emptied before the locks are released. A release may open a dialog whose
    // handler ends the scene and comes here again, and it then finds an empty list.
    std::exchange(_whileScrolling, {}).clear();
}

void MarketSellTaskScanario::onScrollComplete(bool /*hasArrived*/) {
    state().getField()->getCurrentTool()->highlightBuilding(*_board, {}, Point{0, -100});
    std::exchange(_whileScrolling, {}).clear();  // may open a dialog, which ends the scene
}

void MarketSellTaskScanario::onDialogOpened(const DialogEvent& event) {
    state().getField()->setLastHighlightedObject(nullptr);
    if (isAboutOrders(event)) {
        _isInDialog = true;
        ed().dispatchEvent(MarketEvent(MarketEvent::START_MARKET_SELL_TASK_SCANARIO));
    } else {
        abortAndDelete();
    }
}

void MarketSellTaskScanario::onGuideMessage(const MarketGuideMessage& message) {
    using Action = MarketGuideMessage::Action;
    constexpr float POINTING_UP = 3.14159F;
    constexpr float POINTING_UP_RIGHT = 3.927F;
    removeAnimatedArrow();
    // Such a message just takes the arrow away; the scene goes on.
    if (message.action == Action::UiAction) {
        return;
    }
    if (!message.target || !message.container) {
        abortAndDelete();
        return;
    }
    const bool isAtOrder = message.action == Action::Show1stSellPack;  // "Delete" lies beside that button
    // The arrow becomes a child of the container, so the tip is in its coordinates. For the sell
    // button it is the middle of the lower edge: x 100, y 40, width 60, height 20 give (130, 60).
    // Other targets use their own origin.
    const Rectangle button = message.target->getBounds(message.container.get());
    const Point tip = isAtOrder ? Point{button.x + button.width / 2, button.y + button.height}
                                : message.container->globalToLocal(message.target->localToGlobal({}));
    _arrow = flow::ArrowController::createArrow();
    _arrow->setX(tip.x);
    _arrow->setY(tip.y);
    // Angles are in radians: about 180 degrees for the sell button, 225 for the close button, and
    // 0 otherwise.
    _arrow->setRotation(isAtOrder ? POINTING_UP : message.action == Action::ShowCloseButton ? POINTING_UP_RIGHT : 0);
    message.container->addChild(_arrow);
    _arrowShown = flow::ArrowController::instance().addShow(this);
}

void MarketSellTaskScanario::removeAnimatedArrow() {
    // Taking the arrow out of the member first makes a repeated call harmless, as when abort()
    // follows a message that has removed it.
    if (const Ref<display::DisplayObject> arrow = std::exchange(_arrow, nullptr)) {
        arrow->removeFromParent(true);
    }
    _arrowShown.release();
}

}  // namespace game::farm
