#pragma once

#include <string>

#include "animation/SkeletalAnimationClip.h"
#include "ui/elements/UIElement.h"

namespace game::dialogs {

/// The thought cloud and the marks "!" and "?" over one side of the speech dialog.
class SpeechEmotions : public ui::UIElement {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Shows those of the two marks that the text contains; without any, the present ones close.
    void show(bool hasIdea, std::string_view marks);

private:
    void onUIInitialized() override;
    void onMarksOpened();
    void onMarksClosed();

    animation::SkeletalAnimationClip* _cloud = nullptr;
    animation::SkeletalAnimationClip* _marks = nullptr;
    /// How the names of their animations begin; empty while none are open.
    std::string _currentMarks;
};

}  // namespace game::dialogs
