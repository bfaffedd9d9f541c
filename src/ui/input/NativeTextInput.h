#pragma once

#include "display/drawing/Quad.h"
#include "display/text/TextField.h"
#include "platform/base/Hold.h"
#include "platform/tween/IAnimatable.h"
#include "ui/input/TextEditor.h"

namespace game::ui {

/// One edit. It stands in the place of a text field, looks like it, shows the caret and reads the keyboard, until it is
/// disposed. The edit ends with Escape, with Return in a single line, or with a touch elsewhere.
class NativeTextInput : public display::TextField, public tween::IAnimatable {
public:
    struct Handlers {
        Delegate<void()> changed;
        Delegate<void()> completed;
    };

    NativeTextInput(const Ref<TextField>& field, TextEditor editor, bool isSingleLine, Handlers handlers);
    void construct() override;
    void dispose() override;

    std::string editedText() const { return _editor.text(); }

    /// Takes the place and the look of the field again, after that was laid out anew.
    void alignToSceneryTextfield();

    void advanceTime(float time) override;

private:
    void readKeys();
    void showText();
    void onStageTouch(display::TouchEvent& event);

    Ref<TextField> _field;
    TextEditor _editor;
    bool _isSingleLine;
    Handlers _handlers;
    const Ref<display::Quad> _selection = make<display::Quad>(1.0F, 1.0F, 0x3070D0);  // lies under the selected text
    Hold _hearingTheStage;
    Hold _keyboard;
};

}  // namespace game::ui
