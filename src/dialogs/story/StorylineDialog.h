/*
 * Holds the pages of a location's story, the place the player has leafed to and the limit up to
 * which they may read. The click handlers only pass on: turning goes through turn(), and the
 * continue button through the handler of the escape button, so both ways out save the same things.
 */
#pragma once

#include <vector>

#include "player/dialogs/mapDialogs.h"
#include "ui/dialogs/DialogWindowScenery.h"
#include "ui/elements/UICheckBox.h"
#include "ui/scroll/UIScrollController.h"

namespace game::dialogs {

/// Shows a page of a location's story beside its teller. Without a given page it opens on the newest one that the
/// player has reached, and lets them leaf back.
class StorylineDialog : public ui::DialogWindowScenery {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void construct() override;
    void dispose() override;
    void updateVisibility(bool visible) override;
    bool onEscapeButtonClicked() override;

private:
    void initialize() override;
    void onPostResize(int width, int height) override;
    void closeTween() override;

    int findLastIndex() const;
    void showAvatar();
    void setContent();
    void layOutText();
    void fitCheckButton();
    void turn(int pages);
    void reportAndSaveSetting();

    void onPrevClick(display::Event& /*event*/) { turn(-1); }
    void onNextClick(display::Event& /*event*/) { turn(1); }
    // Flips the box and no more. Its state is read and saved in reportAndSaveSetting() when the
    // player leaves.
    void onCheckClick(display::Event& /*event*/) { _cbHide->setChecked(!_cbHide->checked()); }
    void onCloseClick(display::Event& /*event*/) { onEscapeButtonClicked(); }

    display::TextField* _tfTitle = nullptr;
    display::TextField* _tfChapter = nullptr;
    display::TextField* _tfText = nullptr;
    display::TextField* _tfTask = nullptr;
    display::TextField* _tfShow = nullptr;
    ui::UIScrollController* _scrollController = nullptr;
    DisplayObjectContainer* _containerAvatar = nullptr;
    ui::UIButton* _buttonContinue = nullptr;
    ui::UIButton* _buttonPrev = nullptr;
    ui::UIButton* _buttonNext = nullptr;
    ui::UIButton* _buttonCheck = nullptr;
    ui::UICheckBox* _cbHide = nullptr;

    ui::Blocker _blurBlocker;
    // Sorted by level in initialize(). Empty before that, and it stays empty if the parameters
    // hold no pages.
    std::vector<Ref<const player::StorylineItem>> _items;
    int _location = 0;
    int _currentIndex = 0;
    // The limit for leafing forward, or -1 if no page may be read. _currentIndex stays at 0 or
    // above even then.
    int _lastIndex = 0;
    // Counts the turns in both directions. It is reported at the end if it is above 0.
    int _leafOverCount = 0;
    double _openTime = 0;
};

}  // namespace game::dialogs
