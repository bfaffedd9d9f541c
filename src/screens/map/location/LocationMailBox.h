#pragma once

#include "animation/SkeletalAnimationClip.h"
#include "display/text/TextField.h"
#include "platform/base/Hold.h"
#include "platform/events/Event.h"
#include "platform/tween/Tween.h"
#include "player/locations/MailBoxInfo.h"
#include "player/user/UserLevel.h"

namespace game::screens {

/// The mailbox of a location, with a letter that the player may open once the location has enough stars. It drives its
/// clip in the art, flies the letter, opens the two dialogs, and shows the hint that asks for the first tap.
class LocationMailBox : public Object {
public:
    /// The name of a mailbox's element in the art contains this.
    static constexpr std::string_view ELEMENT = "locationAnimMailbox";

    LocationMailBox(int locationId, Ref<const player::MailBoxInfo> mailBox, Ref<animation::SkeletalAnimationClip> clip);
    void construct() override;
    /// Takes back the hint, the flying letter and their locks, and calls nobody.
    void dispose() override;

    int location() const { return _location; }
    bool isEmpty() const { return _isEmpty; }
    int curStars() const { return _curStars; }
    int totalStars() const { return _mailBox->needStars; }

    void setMailBoxEmptyness(bool empty);
    /// Shows the player's stars in the location, at most as many as are needed.
    void setStars(int current);

    /// The letter flies from the tapped element to the middle of the screen, and then its dialog opens.
    void openMailBoxDialog(display::DisplayObject& element);
    void openMailBoxNoStarsDialog();

    // The hint.

    /// Starts the hint if the win of this level calls for it; it appears when no dialog is open or queued. The callback
    /// is called when the hint has ended, and only if this returned true.
    bool showMailTutorial(int level, Delegate<void()> callback);
    /// The level to which the map should scroll for the hint; 0 for none.
    int mapScrolledToLevel() const { return _mapScrolledToLevel; }
    void aftreScreenResized();
    /// Ends a hint that waits or is shown, and calls its callback.
    void cancelTutorial();
    /// The same without the callback.
    void destroyTutorial();

    /// Keeps a won level for the next visit of the map, whichever mailbox that has.
    static void setPostponedEndedLevelForCheck(Ref<player::UserLevel> level);
    /// Null when no level was kept.
    static Ref<player::UserLevel> popPostponedEndedLevelForCheck();

private:
    void animateLetterAppearance(display::DisplayObject& element);
    void onLetterArrived();
    void removeLetter();
    void onDialogClosed(events::Event& event);
    void checkNoDialogsToShowTutorial();
    void showOrUpdateDialog();
    void closeTutorial(bool applyCallback);

    int _location;
    Ref<const player::MailBoxInfo> _mailBox;
    Ref<animation::SkeletalAnimationClip> _animationClip;
    Ref<display::TextField> _txtStars;
    int _curStars = 0;
    bool _isEmpty = false;

    Ref<animation::SkeletalAnimationClip> _letterFlyingAnimation;
    tween::Tween _letterFlight;
    Hold _dialogsLockedForLetter;  // while the letter flies

    int _mapScrolledToLevel = 0;
    Delegate<void()> _callbackComplete;
    Hold _dialogsLockedForHint;  // while the hint waits or is shown
    Hold _waitingForDialogs;
    bool _isTutorialActive = false;
};

}  // namespace game::screens
