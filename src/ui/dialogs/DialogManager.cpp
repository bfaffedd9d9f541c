/*
 * Takes dialog requests through a queue onto a stack of open dialogs and announces requests,
 * openings and closings on the context's event dispatcher. createWindowById() queues a node,
 * checkQueueStep() decides whether the head may open, and openWindow() builds the dialog and hands
 * it the node. When a dialog has finished closing, dialogOnClose() takes it off the stack and
 * steps the queue again, so one dialog leads to the next. Show locks and the reward freeze hold
 * the queue back, and lifting them steps it again unless the lock's taker declined that. The wait
 * screen has its own count of users, who share one loader.
 */
#include "ui/dialogs/DialogManager.h"

#include <fmt/format.h>

#include <algorithm>

#include "display/tree/Stage.h"
#include "display/tree/WheelEvent.h"
#include "platform/base/Log.h"
#include "platform/util/Cc.h"
#include "shell/ITutorialGate.h"
#include "shell/Repository.h"
#include "shell/dialogs/GameUpdateParams.h"
#include "shell/layout/ApplicationLayers.h"
#include "ui/dialogs/WaitLoader.h"

namespace game::ui {

using shell::ApplicationLayers;
using shell::DialogEvent;
using shell::Repository;

namespace {

constexpr std::string_view CONNECT_DIALOG_ID = "ConnectDialog";

}  // namespace

void DialogManager::construct() {
    _ed = context::AppContext::current().injector().get<events::EventDispatcher>();
    Repository& repository = *Repository::getInstance();
    repository.dialogManager = this;
    repository.addEventListener(Repository::FREEZE_PANELS, {this, &DialogManager::toggleFreeze});
    repository.addEventListener(Repository::UNFREEZE_PANELS, {this, &DialogManager::toggleFreeze});
}

/// The table and the queue are cleared first, so that the holds that are released after this can't open another dialog.
void DialogManager::dispose() {
    _registedDialogs.clear();
    _queue.clear();
    _lockShow.dropAll();
    _waiting.dropAll();
    // The stack is emptied before the first removal, so a callback during the walk finds no
    // current window.
    for (const Ref<Dialog>& dialog : std::exchange(_windowStack, {})) {
        dialog->removeFromParent(true);
    }
    // Another manager may have registered itself since, and its pointer must stay.
    if (Repository* const repository = Repository::getInstance(); repository && repository->dialogManager == this) {
        repository->dialogManager = nullptr;
    }
}

// The table.

void DialogManager::registerDialog(std::string_view id, Factory factory) {
    // emplace() never overwrites, so the first factory stays in the table when this throws.
    if (!_registedDialogs.emplace(id, std::move(factory)).second) {
        throw std::logic_error(fmt::format("Dialog {} is already registered", id));
    }
}

std::vector<std::string> DialogManager::registeredDialogs() const {
    std::vector<std::string> ids;
    for (const auto& [id, factory] : _registedDialogs) {
        ids.push_back(id);
    }
    return ids;
}

void DialogManager::allowManyInstances(std::string_view id, bool allowed) {
    if (allowed) {
        _allowManyInstances.emplace(id);
    } else {
        _allowManyInstances.erase(std::string(id));
    }
}

// The queue.

bool DialogManager::readyToShowDialogs() const {
    const assets::CoreLoaderBase* const loader = assets::CoreLoaderBase::getInstance();
    return loader && loader->commonCoreReady();
}

void DialogManager::createWindowById(std::string_view id, const Ref<Object>& params,
                                     shell::DialogRequestOptions options) {
    Cc::logch(CHANNEL, fmt::format("Create window {}, top {}", id, options.top));
    if (!isDialogRegistered(id)) {
        return;
    }
    const auto node =
        std::make_shared<const shell::DialogQueueNode>(shell::DialogQueueNode{std::string(id), params, options.top});
    // Sent before the checks below, so listeners also hear of requests that are then rejected.
    _ed->dispatchEvent(DialogEvent(DialogEvent::CREATE_DIALOG, node));
    if (id == shell::ERROR_DIALOG.id) {
        openWindow(node);
    } else if ((_frozen || lockedShow()) && hasWindow(id) && !isAllowManyInstances(id)) {
        Cc::logch(CHANNEL, fmt::format("Reject duplicate dialog {} because frozen or locked", id));
    } else if (_lockAdd.isHeld()) {
        Cc::logch(CHANNEL, fmt::format("Lock dialog add {}", id));
    } else {
        // Requests with `top` that have to wait open in reverse order: A and then B leave the
        // queue as B, A.
        _queue.insert(options.top ? _queue.begin() : _queue.end(), node);
        checkQueueStep(options.force);
    }
}

bool DialogManager::isConnectDialogShowed() const {
    return isWindowOpened(CONNECT_DIALOG_ID);
}

bool DialogManager::immidiatelyDialogNode() const {
    const std::string_view head = _queue.empty() ? std::string_view() : _queue.front()->windowName;
    return head == CONNECT_DIALOG_ID || head == shell::ERROR_DIALOG.id || head == shell::GAME_UPDATE_DIALOG.id;
}

/// Opens at most one dialog. A head that can't open blocks the requests behind it.
void DialogManager::checkQueueStep(bool force) {
    if (isConnectDialogShowed()) {
        Cc::logch(CHANNEL, "isConnectDialogShowed");
        return;
    }
    if (!force && lockedShow() && !immidiatelyDialogNode()) {
        Cc::logch(CHANNEL, "disallowedShowNode lockedShow: true, force: false, immidiately: false");
        return;
    }
    // Neither `force` nor an urgent head gets past the freeze. The early returns also skip
    // checkDialogsEmpty(), so no EMPTY_DIALOGS goes out from here meanwhile.
    if (_frozen) {
        Cc::logch(CHANNEL, "disallowedShowNode frozen: true");
        return;
    }
    if (!_queue.empty()) {
        const Node head = _queue.front();
        // A dialog that is closing doesn't count here, but it still counts as currentWindow().
        // While A shrinks, a new A with `top` opens at once, and one without `top` waits until A
        // has left the stack.
        const bool isDuplicate = isWindowOpened(head->windowName) && !force && !isAllowManyInstances(head->windowName);
        if ((!currentWindow() || head->top) && !isDuplicate) {
            // Taken out before it opens, because a failure in openWindow() steps the queue again
            // and would otherwise meet the same head.
            _queue.pop_front();
            openWindow(head);
        }
    }
    checkDialogsEmpty();
}

bool DialogManager::checkDialogsEmpty() {
    if (!_queue.empty() || lockedShow()) {
        return false;
    }
    // Reports the top dialog however many lie beneath it. Since checkQueueStep() ends here, the
    // last queued dialog is reported right after it has opened.
    if (const Dialog* const top = currentWindow()) {
        _ed->dispatchEvent(DialogEvent(DialogEvent::LASTONE_DIALOGS, top->queueNode()));
        return false;
    }
    _ed->dispatchEvent(DialogEvent(DialogEvent::EMPTY_DIALOGS));
    return true;
}

bool DialogManager::windowInQueue(std::string_view id) const {
    return std::ranges::any_of(_queue, [&](const Node& node) { return node->windowName == id; });
}

// The stack.

void DialogManager::openWindow(const Node& node) {
    Ref<Dialog> dialog;
    try {
        // If the factory throws, `dialog` is still null and there is nothing to take down.
        dialog = _registedDialogs.at(node->windowName)();
        const ApplicationLayers& layers = *ApplicationLayers::getInstance();
        (dialog->isInTopLayer() ? layers.dialogLayerTop : layers.dialogLayer)->addChild(dialog);
        Cc::logch(CHANNEL, "Open window " + node->windowName);
        _windowStack.push_back(dialog);
        context::AppContext::current().injector().injectInto(*dialog);
        dialog->setDialogManager(this);
        // Must come last: it runs the dialog's initialize() and starts the opening animation,
        // which may need the injected members and the manager.
        dialog->setNode(node);
    } catch (const std::exception& error) {
        // Listeners get CLOSE_DIALOG for this node without an OPEN_DIALOG before it.
        dropBrokenDialog(node, dialog.get(), error);
        return;
    }
    onStackChanged();
    _ed->dispatchEvent(DialogEvent(DialogEvent::OPEN_DIALOG, node));
}

// The node comes by value because the caller may pass the dialog's own field, which has to outlast
// the dialog for the event below.
void DialogManager::dropBrokenDialog(Ref<const shell::DialogQueueNode> node, Dialog* dialog,
                                     const std::exception& error) {
    log::error("The dialog {} can't be shown: {}", node->windowName, error.what());
    if (const Ref<Dialog> broken = refTo(dialog)) {
        broken->dispose();
        removeWindow(*broken);
    }
    _ed->dispatchEvent(DialogEvent(DialogEvent::CLOSE_DIALOG, node));
    checkQueueStep();
}

void DialogManager::dialogOnClose(Dialog& dialog) {
    const Node node = dialog.queueNode();
    // The stack is updated before the event, so listeners to CLOSE_DIALOG no longer find the
    // dialog in it.
    removeWindow(dialog);
    _ed->dispatchEvent(DialogEvent(DialogEvent::CLOSE_DIALOG, node));
    checkQueueStep();
}

void DialogManager::removeWindow(Dialog& dialog) {
    // Holds the dialog while its parent and the stack let go of it. After closeAll() it is already
    // off the stack, and the erase finds nothing.
    const Ref<Dialog> leaving = refTo(&dialog);
    leaving->removeFromParent();
    std::erase(_windowStack, leaving);
    onStackChanged();
}

/// The first dialog turns the mouse wheel off for the lists of the screen, and the last one turns it on again. The
/// lists of the top dialog always have it.
void DialogManager::onStackChanged() {
    using display::WheelEvent;
    if (_windowStack.size() <= 1) {
        WheelEvent event(_windowStack.empty() ? WheelEvent::SCROLL_ENABLE : WheelEvent::SCROLL_DISABLE);
        display::Stage::globalStage->broadcastEvent(event);
    }
    // Has to follow the broadcast to the stage, which would otherwise turn the wheel off for the
    // top dialog's lists too.
    if (Dialog* const top = currentWindow()) {
        WheelEvent event(WheelEvent::SCROLL_ENABLE);
        top->broadcastEvent(event);
    }
    // The order from the bottom up matters, because dialogs can share the dark veil and each sets
    // its visibility. With A below B, A hides the veil and B shows it again. The walk uses a copy
    // so that a change of the stack can't invalidate it.
    for (const Ref<Dialog>& dialog : std::vector(_windowStack)) {
        dialog->updateVisibility(dialog.get() == currentWindow());
    }
}

DialogManager::Dialog* DialogManager::getWindow(std::string_view id) const {
    const auto dialog = std::ranges::find(_windowStack, id, &Dialog::name);
    return dialog == _windowStack.end() ? nullptr : dialog->get();
}

std::optional<std::string> DialogManager::currentAnalyticsKey() const {
    return currentWindow() ? std::optional(currentWindow()->getAnalyticsKey()) : std::nullopt;
}

bool DialogManager::isWindowOpened(std::string_view id) const {
    return std::ranges::any_of(_windowStack,
                               [&](const Ref<Dialog>& dialog) { return dialog->name() == id && !dialog->closed(); });
}

void DialogManager::closeWindow(std::string_view id) {
    // Walks a copy, since a dialog that closes at once erases itself from the stack. Requests for
    // this id that are still queued stay there.
    for (const Ref<Dialog>& dialog : std::vector(_windowStack)) {
        if (dialog->name() == id) {
            dialog->close();
        }
    }
}

/// A dialog may close at once and so let the next request open during the walk: that one is closed too.
bool DialogManager::closeAll(bool isClearQueue) {
    Cc::logch(CHANNEL, fmt::format("Close all! ClearQueue: {}", isClearQueue));
    const auto nextToClose = [this] { return std::ranges::find_if(_windowStack, &Dialog::canAutoClose); };
    // The search starts afresh each time because close() may change the stack and invalidate the
    // iterator. Erasing before closing ensures progress: a dialog that is still animating isn't
    // found again. With A, B, C, where B doesn't allow it, A and C go, B stays and the result is
    // false.
    for (auto next = nextToClose(); next != _windowStack.end(); next = nextToClose()) {
        const Ref<Dialog> dialog = *next;
        _windowStack.erase(next);
        dialog->close();
    }
    if (isClearQueue) {
        clearQueue();
    }
    return _windowStack.empty();
}

bool DialogManager::onEscapeButtonClicked() {
    if (shell::ITutorialGate::isLessonRunning() || isWaitViewVisible()) {
        return true;
    }
    const Ref<Dialog> top = refTo(currentWindow());
    // While the top dialog is still opening or already closing, the key has no effect but still
    // counts as handled.
    if (top && top->opened() && !top->closed()) {
        top->onEscapeButtonClicked();
    }
    return top != nullptr;
}

// Locks.

Hold DialogManager::addLockShow(bool isCheckQueueAfterwards) {
    Cc::log("addLockShow");
    // The choice is captured with the callback. With false, the queue rests until something else
    // steps it.
    return _lockShow.take(Delegate<void()>::closure(this, [=, this] { onShowLockRemoved(isCheckQueueAfterwards); }));
}

void DialogManager::onShowLockRemoved(bool isCheckQueueAfterwards) {
    Cc::log("removeLockShow isLocked: false");
    if (isCheckQueueAfterwards) {
        checkQueueStep();
    }
}

void DialogManager::removeAllLocks() {
    Cc::log("removeAllLocks");
    // Only show locks are dropped; those from lockAddDialogs() keep refusing requests.
    if (lockedShow()) {
        _lockShow.dropAll();
        checkQueueStep();
    }
}

void DialogManager::toggleFreeze(events::Event& event) {
    const bool isFreeze = event.type() == Repository::FREEZE_PANELS;
    // The reason is tested first, so a freeze for another cause, such as the wait screen's own,
    // leaves _frozen alone. The exchange then filters out repeated events.
    if (event.data() == Repository::BY_REWARD_EFFECT && std::exchange(_frozen, isFreeze) != isFreeze) {
        checkQueueStep();
    }
}

// The wait screen.

Hold DialogManager::showWaitScreen(shell::WaitScreen look) {
    Cc::logch(CHANNEL, "set wait visible: true");
    // Until the common assets are loaded nothing is shown, and the caller gets an empty Hold.
    if (!readyToShowDialogs()) {
        return {};
    }
    if (!_waitLoader) {
        _waitLoader = make<WaitLoader>();
    }
    ApplicationLayers::getInstance()->dialogLayerTop->addChild(_waitLoader);
    _waitLoader->show(look);
    Hold hold = _waiting.take({this, &DialogManager::hideWaitScreen});
    // One freeze serves all users of the wait screen, and hideWaitScreen() ends it.
    if (!_panelsFrozen) {
        _panelsFrozen = Repository::getInstance()->freezePanels(Repository::BY_WAIT_LOADER);
    }
    return hold;
}

void DialogManager::dropWaitScreen() {
    _waiting.dropAll();
    // Called directly so that the loader is hidden and the panels are freed even if nobody holds a
    // share.
    hideWaitScreen();
}

void DialogManager::hideWaitScreen() {
    Cc::logch(CHANNEL, "set wait visible: false");
    if (_waitLoader) {
        _waitLoader->hide();
    }
    _panelsFrozen.release();
}

}  // namespace game::ui
