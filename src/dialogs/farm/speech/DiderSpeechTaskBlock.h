#pragma once

#include "display/text/TextField.h"
#include "player/speech/ScenarioData.h"
#include "ui/elements/UIElement.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::dialogs {

/// The card in the speech dialog that shows the task which a line hands to the player.
class DiderSpeechTaskBlock : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Hides the card unless the line's "quest" names a task.
    void setSpeakItem(const player::ScenarioStepItem& line);

private:
    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfTask = nullptr;
    DisplayObjectContainer* _containerImage = nullptr;
    Ref<widgets::MetagameIconConinater> _icon;
};

}  // namespace game::dialogs
