/*
 * Drives the mailbox of location 1 through its letter flight, its hint and an early exit from the
 * map. The fixture puts a recording dialog manager in the repository, so a dialog that the mailbox
 * asks for ends up in a list, while alerts go to the game's own manager and show whether dialogs
 * are held back. Time moves only by explicit waits, so the checks between them pin down when a
 * request or callback comes.
 */
#include "flow/tutorial/TutorialView.h"
#include "player/M3Repository.h"
#include "player/dialogs/mapDialogs.h"
#include "shell/dialogs/AlertDialogParams.h"
#include "tests/game/location/LocationFixture.h"
#include "tests/game/tutorial/Pupil.h"
#include "tests/shell/RecordingDialogs.h"

namespace game::screens {
namespace {

using testing::ElementsAre;

struct Mailbox : LocationFixture {
    // Twelve levels with 3 stars make 36 stars, yet the text reads 30/30: the count shown stops at
    // the price.
    Mailbox() {
        setLevels(1, std::vector(12, 3));
        player::M3Repository::getInstance().dialogManager = &requests;
        show(1);
    }
    // Runs before the base destructor leaves the map and before `requests` is destroyed, so the
    // repository never keeps a pointer to a dead recorder.
    ~Mailbox() override { player::M3Repository::getInstance().dialogManager = &game.dialogs(); }

    LocationMailBox& mailBox() const { return *location->locationMc()->getMailBox(1); }
    display::DisplayObject& element() const {
        return *location->locationMc()->getChildByName(LocationMailBox::ELEMENT);
    }
    /// Returns whether it has opened.
    bool openAlert() {
        game.dialogs().createWindow(shell::ALERT_DIALOG, make<shell::AlertDialogParams>());
        // A dialog that is held back has been created but does not count as opened, which is how a
        // leftover lock shows.
        return game.dialogs().isWindowOpened(shell::ALERT_DIALOG.id);
    }
    static bool isDark() { return flow::TutorialView::getInstance().viewBlocker().isDrawn(); }
    void closeDialogs() {
        game.dialogs().closeAll();
        wait(1);
    }

    /// Takes what the mailbox opens; its locks are those of the real dialog manager.
    test::RecordingDialogs requests;
};

TEST_F(Mailbox, theLetterFliesOnceAndThenOpensItsDialog) {
    container->setScrollTo(element().y(), false);
    EXPECT_EQ(textIn(&element()), "30/30");
    mailBox().openMailBoxDialog(element());
    wait(0.4);
    game.picture("letter");
    // Both calls come while the letter is in the air, 0.4 s into its flight. They must not add a
    // request: after 0.6 s the list is still empty and after 0.7 s it has one entry.
    mailBox().openMailBoxDialog(element());
    mailBox().openMailBoxNoStarsDialog();
    wait(0.2);
    EXPECT_THAT(requests.opened, ElementsAre());
    wait(0.1);
    EXPECT_THAT(requests.opened, ElementsAre(player::MAILBOX_DIALOG.id));
    EXPECT_FALSE(game.find("LetterAnim"));
    requests.closeAll();

    // The view takes over the reward when it is built, so the location is shown anew after the
    // state has changed.
    openLocation(1, /*mailboxRewarded=*/true);
    show(1);
    EXPECT_TRUE(mailBox().isEmpty());
    EXPECT_FALSE(element().useHandCursor());
    mailBox().openMailBoxDialog(element());
    EXPECT_FALSE(game.find("LetterAnim"));
}

TEST_F(Mailbox, theHintWaitsForDialogsAndEndsAfterTheLetter) {
    container->setScrollTo(element().y(), false);
    // Location 1 ends at level 15, so a hint for level 16 is refused with false and its callback
    // stays unused.
    EXPECT_FALSE(mailBox().showMailTutorial(16, done->callback()));
    // The alert has to be open first, since it is what keeps the accepted hint from darkening the
    // screen.
    ASSERT_TRUE(openAlert());
    ASSERT_TRUE(mailBox().showMailTutorial(12, done->callback()));
    EXPECT_EQ(mailBox().mapScrolledToLevel(), 15);
    EXPECT_FALSE(isDark());
    game.dialogs().closeWindow(shell::ALERT_DIALOG.id);
    game.waitUntil("the hint is shown", [&] { return isDark(); });
    wait(1);
    game.picture("mailboxHint");
    EXPECT_THAT(textIn(game.find("tfMessage")), testing::HasSubstr("mailbox"));
    EXPECT_FALSE(container->scrollController().isActivated());
    test::Pupil(game).expectNothingCovered();

    mailBox().openMailBoxDialog(element());
    // The tap ends the darkness and gives back scrolling at once, but the callback follows only
    // when the letter has landed.
    EXPECT_TRUE(!isDark() && container->scrollController().isActivated());
    EXPECT_EQ(done->calls, 0);
    wait(0.7);
    EXPECT_EQ(done->calls, 1);
}

TEST_F(Mailbox, leavingTheMapAtAnyMomentLetsDialogsOpenAgain) {
    const std::pair<const char*, std::function<void()>> moments[] = {
        {"the hint waits", [&] { ASSERT_TRUE(openAlert() && mailBox().showMailTutorial(12, done->callback())); }},
        {"the hint is shown", [&] { ASSERT_TRUE(mailBox().showMailTutorial(12, done->callback())); }},
        {"the letter flies", [&] { mailBox().openMailBoxDialog(element()); }},
    };
    // Each round builds a new view, leaves it in the middle of the action and waits a second,
    // longer than the letter's 0.7 s, so that a late effect would show. An ASSERT inside `reach`
    // ends that lambda, not the test.
    for (const auto& [moment, reach] : moments) {
        SCOPED_TRACE(moment);
        show(1);
        reach();
        leave();
        closeDialogs();
        EXPECT_FALSE(isDark() || game.find("LetterAnim"));
        EXPECT_TRUE(openAlert());
        closeDialogs();
    }
    // The counter is shared by the three rounds, so zero here means that none of them called back.
    EXPECT_EQ(done->calls, 0);
    EXPECT_THAT(requests.opened, ElementsAre());
}

}  // namespace
}  // namespace game::screens
