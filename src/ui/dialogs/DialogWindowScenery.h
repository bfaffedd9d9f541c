#pragma once

#include <stdexcept>
#include <string>
#include <vector>

#include "shell/dialogs/DialogEvent.h"
#include "shell/dialogs/DialogKey.h"
#include "ui/dialogs/BlockerManager.h"
#include "ui/templates/UIOrientation.h"

namespace game::ui {

class DialogManager;

/// The base of every modal dialog. DialogManager makes it, and it is used once:
///
///     construct()     the veil fades in; the subclass calls setTemplates(), which builds it and binds its fields
///     setNode()       it has its parameters; initialize() fills it, and it begins to open
///     close()         it takes no more touches, plays its closing animation, leaves the stack and is disposed
class DialogWindowScenery : public UIOrientation {
public:
    void construct() override;
    void dispose() override;

    void setDialogManager(DialogManager* manager) { _dialogManager = manager; }
    virtual void setNode(const Ref<const shell::DialogQueueNode>& node);
    const Ref<const shell::DialogQueueNode>& queueNode() const { return _queueNode; }
    /// In place of setNode(), for a dialog that is shown without a request.
    void setup(const Ref<Object>& params);

    /// The name that analytics report it by.
    const std::string& getAnalyticsKey() const { return _analyticsKey.empty() ? name() : _analyticsKey; }
    /// Whether it lies in the upper dialog layer, above lessons and the loading curtain.
    virtual bool isInTopLayer() const { return false; }

    virtual void close();
    /// Whether DialogManager::closeAll() may close it.
    virtual bool canAutoClose() const { return true; }
    /// Whether the dialog has begun to close.
    bool closed() const { return _closed; }
    /// Whether the opening animation has ended.
    bool opened() const { return _opened; }

    /// Shows or hides it together with its blocker.
    virtual void updateVisibility(bool visible);
    /// Called when the data that the dialog shows has changed.
    virtual void refresh() {}
    /// Returns whether the dialog used the key.
    virtual bool onEscapeButtonClicked() { return false; }

    void buildOrUpdateUI(const Ref<const TemplateData>& data) override;
    /// A template that fails when the window is turned closes the dialog.
    void onResize() override;

protected:
    /// The parameters of the request. Throws std::logic_error when it has none of the key's type.
    template <class Params>
    Params& params(shell::DialogKey<Params> /*key*/) const {
        auto* const typed = dynamic_cast<Params*>(_params.get());
        return typed ? *typed : throw std::logic_error("The dialog " + name() + " was opened without its parameters");
    }

    /// Reads the parameters, sets texts and listens to buttons.
    virtual void initialize() {}
    /// Initializes and opens the dialog. One that must wait for data first does both later.
    virtual void checkAdditionalData();
    virtual void createBlocker();

    virtual void openTween();
    virtual void completeTweenOpen();
    virtual void closeTween();
    virtual void completeTweenClose();
    /// Each starts the animation, and sees to it that completeTweenOpen() or completeTweenClose() follows.
    virtual tween::Tween createOpenTween();
    virtual tween::Tween createCloseTween();

    /// Puts the wait screen in the dialog's place, until showComleteLoadData() or the dialog's end.
    void hideWhileLoadData();
    void showComleteLoadData();

    /// Play the "open" or "close" steps of one layer, and return their seconds. A closed layer is hidden, and left out
    /// of the whole template's animations.
    double playOpenForLayer(const std::string& layerPath);
    double playCloseForLayer(const std::string& layerPath);

    void onPreResize() override;

    DialogManager* _dialogManager = nullptr;  ///< null for a dialog that isn't shown through one
    Ref<Object> _params;
    std::string _analyticsKey;
    Blocker _clickBlocker;
    bool _closed = false;
    bool _opened = false;

private:
    /// The element "PopupCanvas", or else the dialog itself.
    DisplayObject& getCanvasToTween();
    double playForLayer(const std::string& layerPath, std::string_view animation, bool isShownAfterwards);

    Ref<const shell::DialogQueueNode> _queueNode;
    tween::Tween _tweenOpenClose;
    std::vector<tween::Timeline> _singleLayerTimeLines;
    Hold _waitScreen;
};

}  // namespace game::ui
