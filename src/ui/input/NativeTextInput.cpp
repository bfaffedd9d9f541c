/*
 * Lays an editable text over an existing field and drives it from the keyboard. Once construct()
 * has added it to the juggler, each advanceTime() reads the keys into the editor, shows the result
 * and reports a changed text. It doesn't close itself: Escape, Return in a single line, a touch
 * elsewhere or the field's disposal only call the completed handler. dispose() undoes what
 * construct() set up.
 */
#include "ui/input/NativeTextInput.h"

#include "display/tree/Scenery.h"
#include "display/tree/TouchEvent.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Input.h"
#include "platform/engine/Window.h"

namespace game::ui {

using engine::Key;

namespace {

constexpr std::string_view CARET = "|";
constexpr float SELECTION_ALPHA = 0.5F;

engine::Input& keyboard() {
    return engine::Engine::current().input();
}

}  // namespace

NativeTextInput::NativeTextInput(const Ref<TextField>& field, TextEditor editor, bool isSingleLine, Handlers handlers)
    : TextField(1, 1, "", field->fontName()),
      _field(field),
      _editor(std::move(editor)),
      _isSingleLine(isSingleLine),
      _handlers(std::move(handlers)) {}

void NativeTextInput::construct() {
    TextField::construct();
    setName("inputTextField");
    _selection->setName("selection");
    _selection->setAlpha(SELECTION_ALPHA);
    setAutoScale(true);
    alignToSceneryTextfield();
    showText();
    display::Scenery::current->juggler.add(this);
    _hearingTheStage =
        display::Stage::globalStage->listen(display::TouchEvent::TOUCH, {this, &NativeTextInput::onStageTouch});
    // Releasing this hold in dispose() stops the text input that alignToSceneryTextfield() starts.
    _keyboard = Hold([] { keyboard().stopTextInput(); });
}

void NativeTextInput::dispose() {
    leaveJuggler();
    _hearingTheStage.release();
    _keyboard.release();
    // The selection is a child of the field's parent, not of this object, so the base class would
    // not remove it.
    _selection->removeFromParent(true);
    TextField::dispose();
}

void NativeTextInput::alignToSceneryTextfield() {
    display::DisplayObjectContainer* const holder = _field->parent();
    if (!holder) {
        return;
    }
    removeFromParent();
    // Each index is looked up after the insertion before it. With the field at 2, the selection
    // goes to 3 and this text to 4, so the letters are drawn over the selection.
    holder->addChildAt(_selection, holder->getChildIndex(_field.get()) + 1);
    holder->addChildAt(refTo(this), holder->getChildIndex(_selection.get()) + 1);
    const Rectangle box = _field->getBounds(_field.get());
    // The box is measured in the field's own coordinates, so the size is set at scale 1. The
    // field's matrix then adds its place and scale, and must come after.
    setScale(1);
    setWidth(box.width);
    setHeight(box.height);
    setTransformationMatrix(_field->transformationMatrix());
    _selection->setTransformationMatrix(_field->transformationMatrix());
    setFontSize(_field->fontSize());
    setColor(_field->color());
    setHAlign(_field->hAlign());
    setVAlign(_field->vAlign());

    // An input method shows its choices beside this box, which counts from the bottom of the screen.
    const Rectangle seen = getBounds(display::Stage::globalStage);
    const auto screenHeight = static_cast<float>(display::Stage::globalStage->stageHeight);
    // On a stage 800 high, a box from 100 to 140 below the top is passed as 660 to 700.
    keyboard().startTextInput({{seen.left(), screenHeight - seen.bottom()}, {seen.right(), screenHeight - seen.top()}});
}

void NativeTextInput::advanceTime(float /*time*/) {
    const std::string before = _editor.text();
    readKeys();
    showText();
    // Only the editor's text is compared, so moving the caret or composing a character doesn't
    // count as a change.
    if (_editor.text() != before) {
        _handlers.changed();
    }
    const bool isEnded = keyboard().wentDown(Key::Escape) || (_isSingleLine && keyboard().wentDown(Key::Return));
    // The changed handler may have disposed this object, and then completed must not follow.
    if (!disposed() && (isEnded || _field->disposed())) {
        _handlers.completed();
    }
}

void NativeTextInput::readKeys() {
    const engine::Input& input = keyboard();
    if (!input.composedText().empty()) {
        return;  // the input method handles the keys
    }
    _editor.insert(input.typedText());
    _editor.insert(input.wasStruck(Key::Return) ? "\n" : "");
    // Right counts as 1 and Left as -1, so both in one frame cancel out.
    _editor.moveCaret(input.wasStruck(Key::Right) - input.wasStruck(Key::Left));
    // Copying comes before the table of edits, because Cut erases the selected text there.
    if (_editor.isSelected() && (input.wasStruck(Key::Copy) || input.wasStruck(Key::Cut))) {
        engine::Window::copy(_editor.text());
    }
    constexpr std::pair<Key, void (TextEditor::*)()> EDITS[] = {
        {Key::Backspace, &TextEditor::eraseBeforeCaret}, {Key::Delete, &TextEditor::eraseAfterCaret},
        {Key::Home, &TextEditor::moveCaretToStart},      {Key::End, &TextEditor::moveCaretToEnd},
        {Key::Cut, &TextEditor::eraseSelected},          {Key::SelectAll, &TextEditor::selectAll}};
    for (const auto& [key, edit] : EDITS) {
        if (input.wasStruck(key)) {
            (_editor.*edit)();
        }
    }
}

void NativeTextInput::showText() {
    const bool isSelected = _editor.isSelected();
    // The text being composed and the caret are added only to what is shown, not to the editor's
    // text. The caret is left out while there is a selection.
    setText(_editor.textWith(keyboard().composedText() + std::string(isSelected ? "" : CARET)));
    _selection->setVisible(isSelected);
    if (isSelected) {
        // Measured after setText(), so the box fits the new letters. The selection shares the
        // field's matrix, and a negative pivot moves it onto them: letters that start at x 10 give
        // a pivot of -10, which shifts it 10 to the right.
        const Rectangle letters = textBounds();
        _selection->setSizeQuad(letters.width, letters.height);
        _selection->setPivotX(-letters.x);
        _selection->setPivotY(-letters.y);
    }
}

void NativeTextInput::onStageTouch(display::TouchEvent& event) {
    const display::Touch* const touch = event.getTouch(display::Stage::globalStage, display::TouchPhase::BEGAN);
    // Only the start of a touch counts. On this text it clears the selection, anywhere else on the
    // stage it ends the input.
    if (touch && touch->isTouching(this)) {
        _editor.deselect();
    } else if (touch) {
        _handlers.completed();
    }
}

}  // namespace game::ui
