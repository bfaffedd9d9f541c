/*
 * Stands in for the real dialog manager: requests to open end up in `opened` and `lastParams`, and
 * holds are counted. Tests set `ready` or `opened` to choose the answers and read the fields
 * afterwards.
 */
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "shell/dialogs/IDialogManager.h"

namespace game::test {

/// A dialog manager that only notes what it is asked to show.
struct RecordingDialogs : shell::IDialogManager {
    bool readyToShowDialogs() const override { return ready; }
    void createWindowById(std::string_view id, const Ref<Object>& params,
                          shell::DialogRequestOptions /*options*/) override {
        // An id opened twice is listed twice; closeWindow erases both entries.
        opened.emplace_back(id);
        lastParams = params;
    }
    bool isDialogRegistered(std::string_view /*id*/) const override { return true; }
    bool isWindowOpened(std::string_view id) const override { return std::ranges::count(opened, id) > 0; }
    void closeWindow(std::string_view id) override { std::erase(opened, id); }
    void closeAll() override { opened.clear(); }
    Hold addLockShow(bool /*isCheckQueueAfterwards*/) override {
        ++showLocks;
        // The callback captures this, so the manager must outlive the holds it gives out.
        return Hold([this] { --showLocks; });
    }
    bool lockedShow() const override { return showLocks > 0; }
    // Leaves showLocks as it is, so lockedShow changes just through the holds' callbacks.
    void removeAllLocks() override {}
    Hold showWaitScreen(shell::WaitScreen /*look*/) override {
        ++waitScreenHolds;
        return Hold([this] { --waitScreenHolds; });
    }
    void dropWaitScreen() override {}
    // Claims the key while a window is listed, but closes none.
    bool onEscapeButtonClicked() override { return !opened.empty(); }

    bool ready = true;
    std::vector<std::string> opened;
    Ref<Object> lastParams;
    int waitScreenHolds = 0;
    int showLocks = 0;
};

}  // namespace game::test
