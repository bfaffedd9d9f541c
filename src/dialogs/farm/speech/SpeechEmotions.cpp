/*
 * Shows a thought cloud and animated punctuation marks beside a speaker. The marks play an
 * opening, then idle, and play a closing when a line comes without them; _currentMarks holds the
 * prefix of the animation names between these steps.
 */
#include "dialogs/farm/speech/SpeechEmotions.h"

namespace game::dialogs {

const ClassInfo& SpeechEmotions::info() {
    static const ClassInfo info = ClassInfo::of<SpeechEmotions, UIElement>("dialogs.SpeechEmotions")
                                      .bind(&SpeechEmotions::_cloud, "animation_SpeechCloud")
                                      .bind(&SpeechEmotions::_marks, "animation_SpeechMarks");
    return info;
}

void SpeechEmotions::onUIInitialized() {
    UIElement::onUIInitialized();
    touchable = false;
    _cloud->setVisible(false);
    _marks->setVisible(false);
}

void SpeechEmotions::show(bool hasIdea, std::string_view marks) {
    _cloud->setVisible(hasIdea);
    const bool exclaims = marks.find('!') != std::string_view::npos;
    const bool asks = marks.find('?') != std::string_view::npos;
    if (exclaims || asks) {
        // Marks with both signs, such as "?!", take "SpeechMarks", and a single kind takes its
        // own. For "!" the clips are "SignMarkOpen", "SignMarkIdle" and "SignMarkClose".
        _currentMarks = exclaims && asks ? "SpeechMarks" : exclaims ? "SignMark" : "QuestMark";
        _marks->setVisible(true);
        _marks->gotoAndPlay(_currentMarks + "Open", 1, {this, &SpeechEmotions::onMarksOpened});
    } else if (!_currentMarks.empty()) {
        // Emptying the field here means that a second line without marks does not play the closing
        // again.
        _marks->gotoAndPlay(std::exchange(_currentMarks, {}) + "Close", 1, {this, &SpeechEmotions::onMarksClosed});
    }
}

void SpeechEmotions::onMarksOpened() {
    _marks->gotoAndPlay(_currentMarks + "Idle");
}

void SpeechEmotions::onMarksClosed() {
    _marks->setVisible(false);
}

}  // namespace game::dialogs
