#pragma once

#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "platform/base/SharedHold.h"
#include "shell/dialogs/IDialogManager.h"
#include "ui/dialogs/DialogWindowScenery.h"

namespace game::ui {

class WaitLoader;

/// The one place through which dialogs are opened. It has the table of dialogs by id, a queue of requests and a stack
/// of open dialogs, of which only the top one is visible. It reports each step as a shell::DialogEvent.
///
/// The head of the queue opens when no dialog is open, or at once when it was requested with `top`. It waits while the
/// connection dialog is open, while a reward flies to the panels, and, unless it is forced or urgent, while anybody
/// holds a show lock. "ErrorTemplate" passes all of these.
///
/// A dialog that fails while it is built gives one error in the log and counts as closed; the game goes on.
class DialogManager : public Object, public shell::IDialogManager {
public:
    static constexpr std::string_view CHANNEL = "Dailog";

    using Dialog = DialogWindowScenery;
    using Factory = std::function<Ref<Dialog>()>;

    static DialogManager& getInstance() { return context::AppContext::get<DialogManager>(); }

    void construct() override;
    void dispose() override;

    // The table.

    /// Throws std::logic_error for an id that is taken.
    void registerDialog(std::string_view id, Factory factory);
    template <std::derived_from<Dialog> Class, class Params>
    void registerDialog(shell::DialogKey<Params> key) {
        registerDialog(key.id, [] { return make<Class>(); });
    }
    bool isDialogRegistered(std::string_view id) const override { return _registedDialogs.contains(id); }
    std::vector<std::string> registeredDialogs() const;
    /// Lets a dialog be open, or be requested under a lock, several times at once.
    void allowManyInstances(std::string_view id, bool allowed);
    bool isAllowManyInstances(std::string_view id) const { return _allowManyInstances.contains(id); }

    // Requests.

    bool readyToShowDialogs() const override;
    /// A request for an id that isn't registered is ignored.
    void createWindowById(std::string_view id, const Ref<Object>& params, shell::DialogRequestOptions options) override;
    void closeWindow(std::string_view id) override;
    void closeAll() override { closeAll(true); }
    /// Closes the dialogs that allow it, and takes them off the stack at once. Returns whether the stack is empty then.
    bool closeAll(bool isClearQueue);
    void clearQueue() { _queue.clear(); }

    // What is open.

    /// The top dialog, also while it closes; null where there is none.
    Dialog* currentWindow() const { return _windowStack.empty() ? nullptr : _windowStack.back().get(); }
    /// The lowest dialog of this id, also while it closes.
    Dialog* getWindow(std::string_view id) const;
    /// Not counting one that closes.
    bool isWindowOpened(std::string_view id) const override;
    std::optional<std::string> currentAnalyticsKey() const override;
    bool windowInQueue(std::string_view id) const;
    bool hasWindow(std::string_view id) const { return isWindowOpened(id) || windowInQueue(id); }
    size_t queueWindowsCount() const { return _queue.size(); }
    bool isDialogCreatableFromQueue() const { return !isConnectDialogShowed() && !lockedShow() && !_frozen; }
    /// Whether nothing is open, queued or locked. Also dispatches EMPTY_DIALOGS or LASTONE_DIALOGS.
    bool checkDialogsEmpty();

    // Locks.

    /// Requests are refused until the Hold ends.
    Hold lockAddDialogs() { return _lockAdd.take(); }
    Hold addLockShow(bool isCheckQueueAfterwards = true) override;
    bool lockedShow() const override { return _lockShow.isHeld(); }
    void removeAllLocks() override;

    // The wait screen.

    Hold showWaitScreen(shell::WaitScreen look) override;
    void dropWaitScreen() override;
    bool isWaitViewVisible() const { return _waiting.isHeld(); }

    /// Swallows the key during a lesson and under the wait screen; else gives it to the top dialog, if there is one.
    bool onEscapeButtonClicked() override;

    // For dialogs.

    /// The dialog's closing animation has ended.
    void dialogOnClose(Dialog& dialog);
    /// Reports the error and removes the dialog, which is null when it couldn't be made, without an animation.
    void dropBrokenDialog(Ref<const shell::DialogQueueNode> node, Dialog* dialog, const std::exception& error);

private:
    using Node = Ref<const shell::DialogQueueNode>;

    bool isConnectDialogShowed() const;
    bool immidiatelyDialogNode() const;
    void checkQueueStep(bool force = false);
    void openWindow(const Node& node);
    void removeWindow(Dialog& dialog);
    void onStackChanged();
    void onShowLockRemoved(bool isCheckQueueAfterwards);
    void hideWaitScreen();
    void toggleFreeze(events::Event& event);

    Ref<events::EventDispatcher> _ed;
    std::map<std::string, Factory, std::less<>> _registedDialogs;
    std::set<std::string, std::less<>> _allowManyInstances;
    std::deque<Node> _queue;
    std::vector<Ref<Dialog>> _windowStack;  // the bottom first
    SharedHold _lockAdd;
    SharedHold _lockShow;
    bool _frozen = false;

    SharedHold _waiting;
    Ref<WaitLoader> _waitLoader;
    Hold _panelsFrozen;
};

}  // namespace game::ui
