// The helpers of the farm's actions that work in menus and dialogs, or anywhere.
#pragma once

#include <functional>

#include "lessons/map/mapUtils.h"
#include "ui/dialogs/DialogManager.h"

namespace game::lessons {

/// Finds what a helper points at, when the helper is executed. With null the helper shows nothing.
using TargetFinder = std::function<Ref<display::DisplayObject>()>;

/// The topmost dialog, if it is of this class.
template <class Dialog>
Dialog* topDialog() {
    return dynamic_cast<Dialog*>(ui::DialogManager::getInstance().currentWindow());
}

/// Shows the action's message. In a lesson of several actions the name of its text ends in the action's type, and from
/// the second action of a type on in the number of earlier ones: "metaStart_actionMetaDialog1".
class MetaDialogUtil : public MapDialogUtil {
public:
    explicit MetaDialogUtil(TargetFinder findTarget) : _findTarget(std::move(findTarget)) {}

protected:
    void execute() override;

private:
    void resize() override;
    std::string getActionType() const override;

    TargetFinder _findTarget;
};

/// Shows the action's arrow.
class MetaArrowUtil : public flow::TutorialActionUtil {
public:
    explicit MetaArrowUtil(TargetFinder findTarget) : _findTarget(std::move(findTarget)) {}

protected:
    void execute() override;

private:
    void onDispose() override { view().hideArrow(); }

    TargetFinder _findTarget;
};

/// Points at the button of a task in the main dialog, until another tab is chosen.
class TaskArrowUtil : public MetaArrowUtil {
public:
    explicit TaskArrowUtil(const std::string& taskName);

private:
    void execute() override;
    void resize() override { MetaArrowUtil::execute(); }
};

/// Points at each style of the style chooser, or with `isConfirm` at its Done button.
class MetaDecorStyleArrowUtil : public flow::TutorialActionUtil {
public:
    explicit MetaDecorStyleArrowUtil(bool isConfirm) : _isConfirm(isConfirm) {}

private:
    void execute() override;
    void onDispose() override { view().hideArrow(); }

    bool _isConfirm;
};

/// Cuts a rounded rectangle around its target.
class DrawBlockerForTargetUtill : public flow::TutorialActionUtil {
public:
    explicit DrawBlockerForTargetUtill(TargetFinder findTarget) : _findTarget(std::move(findTarget)) {}

private:
    void execute() override;

    TargetFinder _findTarget;
};

/// Cuts a hole around a task in the main dialog, and shows the player's stars above the dialog.
class DrawBlockerTaskTileUtill : public flow::TutorialActionUtil {
public:
    explicit DrawBlockerTaskTileUtill(std::string taskName) : _taskName(std::move(taskName)) {}

private:
    void execute() override;
    void resize() override;

    std::string _taskName;
};

/// Cuts a hole around the main dialog's level bar, which it fills from half way to the next level. In the end the bar
/// shows the player's own progress again.
class TaskLevelDrawBlockerForProgressUtill : public flow::TutorialActionUtil {
private:
    void execute() override;
    void onDispose() override;
};

/// Hides the close button of the topmost dialog, if that is of this class, until the action ends. In a dialog that
/// speeds a job up, this also makes it free.
template <class Dialog>
class TutorialStateInWindowUtil : public flow::TutorialActionUtil {
private:
    void execute() override {
        if (Dialog* const dialog = topDialog<Dialog>()) {
            dialog->tutorialState();
            _subscriptions.hold(Hold(dialog, [dialog] { dialog->leaveTutorialState(); }));
        }
    }
};

/// Reports the start of an action that has an analytics key. The lesson reports its end.
class MetaAnalyticsSendStartStepUtil : public flow::TutorialActionUtil {
private:
    void execute() override;
};

/// The row of a task; null unless the main dialog shows it.
Ref<display::DisplayObject> findTaskTile(std::string_view taskName);
/// Null unless the main dialog is on top.
Ref<display::DisplayObject> findLevelBar();

}  // namespace game::lessons
