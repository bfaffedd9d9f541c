#pragma once

#include <memory>
#include <vector>

#include "board_view/hints/HelpersHand.h"
#include "board_view/mechanics/swipe/SwipeAutoAnimation.h"
#include "flow/tutorial/overlay/TutorialArrow.h"
#include "flow/tutorial/overlay/TutorialMessage.h"
#include "flow/tutorial/overlay/TutorialSkipBtn.h"
#include "flow/tutorial/overlay/drawers.h"
#include "platform/base/Hold.h"
#include "platform/context/AppContext.h"

namespace game::flow {

struct ShowArrowData {
    player::TutorialActionArrowData arrowData;
    /// May be null; see TutorialArrow.
    Ref<display::DisplayObject> target = {};
};

/// The hand's animation, such as "tap" or "swipe_left", and the point of its fingertip. Without one no hand is shown.
struct TutorialHand {
    std::string direction = {};
    Point point = {};
};

/// All that a lesson shows, above the game and its dialogs: the dark overlay with its holes, the message, arrows, the
/// hand and the skip button. Screens also use it for hints of their own.
///
/// There is one overlay at a time. It fades in and out over 0.9 s, and swallows touches from the moment it is drawn. A
/// tap on it counts as the message's OK button; see TutorialMessage::clickBeside().
class TutorialView : public display::Sprite, public tween::IAnimatable {
public:
    inline static const display::EventType IS_TUTORIAL_CHANGE = "isTutorialChange";

    static TutorialView& getInstance() { return context::AppContext::get<TutorialView>(); }

    void construct() override;
    void dispose() override;

    /// Whether a lesson holds the screen. Setting it dispatches IS_TUTORIAL_CHANGE.
    bool isTutorial() const { return _isTutorial; }
    void setIsTutorial(bool value);
    /// Whether the overlay of such a lesson covers the point of the stage.
    bool hitBlocker(Point globalPoint) const;

    /// Lays everything out again, for the present places of its targets.
    void resize();
    void hideAll(bool animate = false);

    // The overlay. With `quick` it appears without fading.

    /// Cuts holes for cells of the board, so a level must run. The hand's point is a column and a row.
    void drawBlockerFromPoints(const std::vector<player::TutorialCellData>& points, const TutorialHand& hand = {});
    void drawMultiCircleBlocker(std::vector<CircleBlockerData> list);
    void drawMultiRoundBlocker(std::vector<CircleBlockerData> list);
    /// The rectangle and the hand's point are in the sprite's coordinates.
    void drawBlockerRectangle(const Ref<DisplayObject>& sprite, const Rectangle& bounds, const TutorialHand& hand = {},
                              bool quick = false);
    /// Cuts a hole around the whole sprite.
    void drawBlockerBounds(const Ref<DisplayObject>& sprite, const TutorialHand& hand = {}, bool quick = false);
    /// Shows the overlay without a hole.
    void drawBlocker();
    /// Also removes the hand. The callback is dropped if another overlay is drawn during the fade.
    void hideBlocker(const Delegate<void()>& callback = {}, bool animate = true);
    TutorialViewBlocker& viewBlocker() const { return *_viewBlocker; }

    // The message; see TutorialMessage::show().

    void showDialog(std::string_view text, const player::TutorialActionDialogData& data,
                    const Ref<DisplayObject>& target = nullptr, const Delegate<void()>& onButtonClick = {});
    void hideDialog() { _dialog->hide(); }
    TutorialMessage& message() const { return *_dialog; }

    // Arrows and the hand.

    /// Replaces those that are shown.
    void showArrow(const std::vector<ShowArrowData>& list);
    void hideArrow();
    const std::vector<Ref<TutorialArrow>>& arrows() const { return _arrows; }
    /// Lets the hand repeat a swipe on the board; see SwipeAutoAnimation::animate().
    void showSwipe(const Ref<board_view::SwipeAutoAnimation>& animator, const match3::GameStone& stone,
                   board_view::SwipeAutoAnimation::Stones list, board_view::SwipeAutoAnimation::Stones stones);
    void hideSwipe();
    /// Where the hand points, on the stage; none while it isn't shown.
    std::optional<TutorialHand> hand() const;

    // The skip button.

    void showSkip(const Delegate<void()>& callback);
    void setSkipSettings(const player::SkipSettingsData& settings) const;
    void hideSkip();

    void advanceTime(float time) override;

private:
    /// The board's layer of cells; null outside a level.
    static Ref<DisplayObject> grid();
    void draw(std::unique_ptr<DrowerBase> drawer, bool quick = false);
    void applySave();
    void blockerClean();
    void onBlockerTouch(display::TouchEvent& event);
    void showHand(const TutorialHand& hand, const Ref<DisplayObject>& target);
    void placeHand();
    void hideHand();

    const Ref<TutorialViewBlocker> _viewBlocker = make<TutorialViewBlocker>();
    const Ref<TutorialMessage> _dialog = make<TutorialMessage>();
    const Ref<display::Sprite> _pointers = make<display::Sprite>();  // arrows and the hand
    std::unique_ptr<DrowerBase> _save;
    std::vector<Ref<TutorialArrow>> _arrows;
    Hold _arrowsShown;
    Ref<TutorialSkipBtn> _skipBtn;
    bool _isTutorial = false;

    Ref<animation::SkeletalAnimationClip> _handClip;
    Ref<DisplayObject> _handTarget;
    TutorialHand _hand;
    const Ref<display::Sprite> _swipeHandLayer = make<display::Sprite>();
    board_view::HelpersHand _swipeHand{*_swipeHandLayer};
    Weak<board_view::SwipeAutoAnimation> _animator;
};

}  // namespace game::flow
