/*
 * Draws the log and an input line over the stage, and works by polling once per frame. A frame
 * first runs the line entered before, then decides from key and gesture whether the window is
 * visible, and finally scrolls, redraws the log if something has changed and makes sure that an
 * input is open. Console::visible is the state that the window follows. An input lives for one
 * line only: when it ends, its text is kept for the next frame, which also opens a new input.
 */
#include "devtools/ConsoleWindow.h"

#include <algorithm>
#include <cmath>

#include "display/tree/Stage.h"
#include "platform/engine/Clock.h"
#include "platform/engine/Engine.h"
#include "platform/engine/Input.h"

namespace game::devtools {

using display::Stage;
using display::TextField;
using engine::Key;

namespace {

constexpr float LOG_FONT_SIZE = 15;
constexpr float ROW_HEIGHT = 20;
constexpr float INPUT_HEIGHT = 34;
constexpr float MARGIN = 10;
// The assumed width of a character, 9.3 pixels, from which showLog estimates how many fit in a
// row.
constexpr float WIDE_CHARACTER = LOG_FONT_SIZE * 0.62F;
constexpr int LONGEST_INPUT = 100'000;  // a replay is one line
constexpr float PRESS_TOLERANCE = 20;   // pixels
constexpr int ROWS_PER_WHEEL_STEP = 3;

struct LogRow {
    std::string text;
    uint32_t color;
};

uint32_t colorOf(Console::Level level) {
    switch (level) {
        case Console::Level::Debug:
            return 0x9AA5B1;
        case Console::Level::Info:
            return 0x8FD3FF;
        case Console::Level::Warning:
            return 0xFFD866;
        case Console::Level::Error:
            return 0xFF7B72;
        default:
            return 0xF0F0F0;
    }
}

/// Breaks a line at its line feeds and after every `columns` characters.
std::vector<std::string> wrapped(const Console::Line& line, int columns) {
    std::vector<std::string> rows(1);
    int length = 0;
    for (const char byte : line.channel.empty() ? line.text : "[" + line.channel + "] " + line.text) {
        // In UTF-8 the bytes after a character's first have the form 10xxxxxx. They neither count
        // towards the length nor start a row, so no character is torn apart.
        const bool beginsCharacter = (byte & 0xC0) != 0x80;
        // A full row is broken only when another character follows. With 3 columns, "abcd" gives
        // "abc" and "d", while "abc" stays one row and a line feed after it adds a single break.
        if (byte == '\n' || (beginsCharacter && length == columns)) {
            rows.emplace_back();
            length = 0;
        }
        if (byte != '\n') {
            rows.back() += byte == '\t' ? ' ' : byte;
            length += beginsCharacter;
        }
    }
    return rows;
}

/// At least `count` rows if the log has so many, the newest first.
std::vector<LogRow> newestRows(int count, int columns) {
    std::vector<LogRow> rows;
    const auto& lines = Console::instance().lines();
    // The count is tested between lines only, so the last line taken may add more rows than asked
    // for. Older lines aren't wrapped at all.
    for (auto line = lines.rbegin(); line != lines.rend() && std::ssize(rows) < count; ++line) {
        std::vector<std::string> texts = wrapped(*line, columns);
        // A line's rows are added from its last to its first, as the whole list runs from new to
        // old.
        for (auto text = texts.rbegin(); text != texts.rend(); ++text) {
            rows.push_back({std::move(*text), colorOf(line->level)});
        }
    }
    return rows;
}

Ref<TextField> createRow(float width, std::string_view text, uint32_t color) {
    const auto field = make<TextField>(width, ROW_HEIGHT + 4, text, TextField::FALLBACK_FONT, LOG_FONT_SIZE, color);
    field->setHAlign("left");
    field->setX(MARGIN);
    return field;
}

}  // namespace

void ConsoleWindow::construct() {
    BaseLayer::construct();
    touchable = false;
    _back = make<display::Quad>(1.0F, 1.0F, 0x10141A);
    _back->setAlpha(0.9F);
    _inputBack = make<display::Quad>(1.0F, 1.0F, 0x2B3644);
    _rows = make<BaseLayer>("Rows");
    // Never drawn: it only marks the place over which the native input is laid.
    _inputPlace = createRow(1, "", 0xFFFFFF);
    _inputPlace->setVisible(false);
    for (const auto& child : std::initializer_list<Ref<DisplayObject>>{_back, _inputBack, _rows, _inputPlace}) {
        addChild(child);
    }
    setVisible(false);
    // Listens to the stage even while the window is hidden, as the same handler has to notice the
    // gesture or key that opens it.
    _hearingFrames = Stage::globalStage->listen(display::Event::ENTER_FRAME, {this, &ConsoleWindow::onEnterFrame});
}

void ConsoleWindow::dispose() {
    _hearingFrames.release();
    endInput();
    Console::instance().visible = false;
    // The stage may already be gone when the window is disposed of.
    if (Stage::globalStage) {
        Stage::globalStage->touchesCovered = false;
    }
    BaseLayer::dispose();
}

void ConsoleWindow::onEnterFrame(display::Event& /*event*/) {
    Console& console = Console::instance();
    const engine::Input& input = engine::Engine::current().input();
    // The line is taken out before it runs, so it runs once. Its echo is written first and thus
    // stands above its output.
    if (const std::optional<std::string> line = std::exchange(_enteredLine, {})) {
        _scroll = 0;
        console.write({Console::Level::Info, "", "> " + *line});
        console.run(*line);
    }
    // The long press is asked for first and in every frame, even if gestures are disabled, because
    // the call also keeps _wasPressed up to date.
    if ((isLongPressOver() && console.opensByGesture) || input.wentDown(Key::Tab)) {
        console.visible = !console.visible;
    }
    setVisible(console.visible);
    // The touch that opens the window must still end in the tree, or what it has pressed would stay pressed.
    Stage::globalStage->touchesCovered = console.visible && (Stage::globalStage->touchesCovered || !_wasPressed);
    if (!console.visible) {
        endInput();
        return;
    }
    // A positive scroll leads to older rows. The sum may leave the valid range here; showLog
    // clamps it.
    _scroll += input.wheelSteps() * ROWS_PER_WHEEL_STEP + input.wasStruck(Key::Up) - input.wasStruck(Key::Down);
    showLog();
    if (!_input) {
        beginInput();
    }
}

/// True in the one frame in which a finger or the mouse button has rested long enough.
bool ConsoleWindow::isLongPressOver() {
    engine::Engine& engine = engine::Engine::current();
    const engine::Input& input = engine.input();
    const bool isPressed = input.isMouseDown() || !input.touches().empty();
    const engine::Vec2 place = input.touches().empty() ? input.mousePosition() : input.touches().front().position;
    const double now = engine.clock().sinceStart();
    // The exchange stores the new state in each frame; the time and place are taken only in the
    // frame in which the press begins.
    if (!std::exchange(_wasPressed, isPressed) && isPressed) {
        _pressStart = now;
        _pressPlace = place;
    }
    const bool isOver = _pressStart && now - *_pressStart >= LONG_PRESS_SECONDS;
    // Clearing the start makes a press count once, and ends it on release or when it strays too
    // far from where it began. A shift by (12, 16) is exactly 20 pixels and still allowed.
    if (isOver || !isPressed || std::hypot(place.x - _pressPlace.x, place.y - _pressPlace.y) > PRESS_TOLERANCE) {
        _pressStart.reset();
    }
    return isOver;
}

void ConsoleWindow::beginInput() {
    _input = make<ui::NativeTextInput>(_inputPlace, ui::TextEditor("", LONGEST_INPUT, true), true,
                                       ui::NativeTextInput::Handlers{{}, {this, &ConsoleWindow::onInputEnded}});
}

void ConsoleWindow::endInput() {
    if (_input) {
        // _input is emptied before the removal, so a nested call finds nothing left to remove.
        std::exchange(_input, nullptr)->removeFromParent(true);
    }
}

/// The line runs in the next frame, outside the call of the input that has ended.
void ConsoleWindow::onInputEnded() {
    // Escape closes the console and drops the text. An empty line is ignored, and the next frame
    // opens a new input.
    if (engine::Engine::current().input().wentDown(Key::Escape)) {
        Console::instance().visible = false;
    } else if (!_input->editedText().empty()) {
        _enteredLine = _input->editedText();
    }
    endInput();
}

void ConsoleWindow::showLog() {
    const auto& lines = Console::instance().lines();
    const Stage& stage = *Stage::globalStage;
    // The last line's address and the number of lines stand for the log's content, which saves
    // comparing texts in every frame.
    const Shown wanted{stage.stageWidth, stage.stageHeight, _scroll, lines.empty() ? nullptr : &lines.back(),
                       lines.size()};
    if (std::exchange(_shown, wanted) == wanted) {
        return;
    }
    const auto width = static_cast<float>(stage.stageWidth);
    const float logHeight = static_cast<float>(stage.stageHeight) - INPUT_HEIGHT;
    _back->setSizeQuad(width, logHeight);
    _inputBack->setSizeQuad(width, INPUT_HEIGHT);
    _inputBack->setY(logHeight);
    _inputPlace->setWidth(width - 2 * MARGIN);
    _inputPlace->setY(logHeight + 5);
    // An input that is already open was laid over the old place, and has to follow it.
    if (_input) {
        _input->alignToSceneryTextfield();
    }

    // A stage height of 640 leaves 606 for the log, and (606 - 10) / 20 gives 29 rows. A width of
    // 960 gives 940 / 9.3, or 101 columns. Both stay at least 1 on a tiny stage.
    const int fitting = std::max(1, static_cast<int>((logHeight - MARGIN) / ROW_HEIGHT));
    const int columns = std::max(1, static_cast<int>((width - 2 * MARGIN) / WIDE_CHARACTER));
    const std::vector<LogRow> rows = newestRows(fitting + std::max(_scroll, 0), columns);
    const int count = static_cast<int>(rows.size());
    // With 50 rows of which 30 fit, a scroll of 40 becomes 20. The clamped value goes into _shown
    // too, or the next frame would see a difference and rebuild the rows for nothing.
    _shown.scroll = _scroll = std::clamp(_scroll, 0, std::max(count - fitting, 0));
    _rows->removeChildren(0, -1, true);
    // Place 0 is the bottom row and holds the newest text in view; higher places lie further up.
    for (int place = 0; place < fitting && _scroll + place < count; ++place) {
        const LogRow& row = rows[_scroll + place];
        // Twice as wide as the stage, so that a row of wide letters is cut off and not wrapped.
        _rows->addChild(createRow(2 * width, row.text, row.color))
            ->setY(logHeight - MARGIN - static_cast<float>(place + 1) * ROW_HEIGHT);
    }
}

}  // namespace game::devtools
