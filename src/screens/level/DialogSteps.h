#pragma once

#include <functional>

#include "platform/base/Delegate.h"
#include "platform/base/Hold.h"
#include "platform/events/Event.h"
#include "shell/dialogs/IDialogManager.h"

namespace game::shell {
class DialogEvent;
}

namespace game::screens {

class LevelState;

/// Takes a level's opening and ending from one step to the next. No step runs once the level is being left, and no
/// dialog that fails to open can hold the level up. Only one dialog is waited for at a time.
class DialogSteps : public Object {
public:
    using Step = std::function<void()>;

    explicit DialogSteps(const LevelState& state) : _state(state) {}
    void dispose() override;

    /// Opens a dialog whose parameters have a `callback`. `next` runs once: after that callback, or after the dialog
    /// has closed without calling it, or at once if the game has no such dialog.
    template <class Params>
    void show(shell::DialogKey<Params> key, const Ref<Params>& params, Step next,
              shell::DialogRequestOptions options = {}) {
        if constexpr (requires { params->callback1; }) {
            params->callback1 =
                decltype(params->callback1)::closure(this, [this, id = key.id](const Ref<Object>&) { onDone(id); });
        } else {
            params->callback = Delegate<void()>::closure(this, [this, id = key.id] { onDone(id); });
        }
        open(key.id, params, std::move(next), options);
    }
    void after(double seconds, Step next);
    /// Drops the steps that after() has scheduled.
    void cancelDelayed();

private:
    void open(std::string_view id, const Ref<Object>& params, Step next, shell::DialogRequestOptions options);
    void onCloseDialog(shell::DialogEvent& event);
    void onDone(std::string_view id);

    const LevelState& _state;
    std::string_view _awaitedDialog;
    Step _next;
    Hold _hearingClose;
};

}  // namespace game::screens
