/*
 * Shows the frame rate and memory figures on a black box. After construct() the Scenery's juggler
 * drives advanceTime(), which adds up frames and seconds. Once more than UPDATE_INTERVAL has
 * passed, it places the box, rewrites the text and starts counting anew, so fps() and memory()
 * give the figures of the last update.
 */
#include "display/text/StatsDisplay.h"

#include <fmt/format.h>
#include <malloc.h>

#include <fstream>

#include "display/drawing/Color.h"
#include "display/drawing/Quad.h"
#include "display/text/MiniBitmapFont.h"
#include "display/tree/Scenery.h"
#include "platform/base/Numbers.h"

namespace game::display {

namespace {

float megabytes(size_t bytes) {
    return static_cast<float>(bytes) / (1024 * 1024);
}

/// All that the process has in memory.
size_t residentBytes() {
    constexpr size_t PAGE = 4096;
    size_t total = 0;
    size_t resident = 0;
    // The second number counts resident pages: 25600 of them make 100 megabytes. If the file can't
    // be read, the result is 0.
    std::ifstream("/proc/self/statm") >> total >> resident;
    return resident * PAGE;
}

}  // namespace

void StatsDisplay::construct() {
    addChild(make<Quad>(W, H, Color::BLACK));
    _textField = make<TextField>(48, H, "", MiniBitmapFont::NAME, IBitmapFont::NATIVE_SIZE, Color::WHITE);
    _textField->setX(2);
    _textField->setHAlign(HAlign::LEFT);
    _textField->setVAlign(VAlign::TOP);
    addChild(_textField);
    Scenery::current->juggler.add(this);
}

void StatsDisplay::dispose() {
    leaveJuggler();
    BaseLayer::dispose();
}

void StatsDisplay::alignPosition(std::string_view hAlign, std::string_view vAlign) {
    _hAlign = hAlign;
    _vAlign = vAlign;
}

void StatsDisplay::advanceTime(float time) {
    ++_frameCount;
    _totalTime += time;
    if (_totalTime > UPDATE_INTERVAL) {
        updatePosition();
        updateText();
        _frameCount = 0;
        _totalTime = 0;
    }
}

void StatsDisplay::updatePosition() {
    const Stage& stage = *Scenery::current->stage();
    // The space left beside the scaled box: a stage 800 wide and a scale of 2 leave 800 - 50 * 2 =
    // 700.
    const Point room{static_cast<float>(stage.stageWidth) - W * scaleX(),
                     static_cast<float>(stage.stageHeight) - H * scaleY()};
    const Point place = DrawnObject::alignedIn(room, _hAlign, _vAlign);
    setX(place.x);
    setY(place.y);
}

void StatsDisplay::updateText() {
    const struct mallinfo2 heap = mallinfo2();
    // advanceTime() resets the counters only after this call, so the time is above 0 here. 31
    // frames in 0.52 seconds show as 60.
    _fps = static_cast<float>(_frameCount) / _totalTime;
    _totalMemory = megabytes(residentBytes());
    // HEAP is the resident memory of the whole process, ALC what malloc has handed out, and MONO
    // what it has obtained from the system. Blocks mapped directly are counted apart, in hblkhd,
    // and so are added to both.
    _textField->setText(fmt::format("FPS: {}\nHEAP: {}\nALC: {}\nMONO: {}", roundToInt(_fps), roundToInt(_totalMemory),
                                    roundToInt(megabytes(heap.uordblks + heap.hblkhd)),
                                    roundToInt(megabytes(heap.arena + heap.hblkhd))));
}

}  // namespace game::display
