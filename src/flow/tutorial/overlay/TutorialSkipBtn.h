#pragma once

#include <optional>

#include "flow/tutorial/overlay/TutorialMessage.h"

namespace game::flow {

/// The button that skips a lesson. It stands in the bottom right corner of the screen, unless an action's settings put
/// it elsewhere: at another edge, or beside the message.
class TutorialSkipBtn : public ui::UIConstructor {
public:
    /// The callback runs at most once.
    TutorialSkipBtn(Ref<TutorialMessage> dialog, Delegate<void()> callback)
        : _dialog(std::move(dialog)), _callback(std::move(callback)) {}
    void construct() override;

    void setSkipSettings(const player::SkipSettingsData& settings);
    void updatePosition();

protected:
    void onLangChanged() override;

private:
    struct Placement {
        Point offset;
        player::AlignSettingsData align;
    };

    void appear();
    std::optional<Placement> chosenPlacement() const;
    Point placeAtEdge(const player::AlignSettingsData& align);

    Ref<TutorialMessage> _dialog;
    Delegate<void()> _callback;
    player::SkipSettingsData _settings;
};

}  // namespace game::flow
