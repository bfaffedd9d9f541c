/*
 * Runs the dialog manager through its queue, locks, veils, wait screen, back button, layer
 * animations and broken templates. The fixture registers several ids that share one plain
 * template, and a listener writes the manager's events down as text, so that a test can compare
 * their order. Tests request dialogs, let the player's time pass so that animations can run, then
 * close the dialogs. Several of them finish by checking that no dialog, veil, wait view or tween
 * remains.
 */
#include <gmock/gmock.h>

#include <random>

#include "platform/tween/Tweens.h"
#include "tests/ui/UIFixture.h"
#include "ui/dialogs/DialogWindowClickAreaClose.h"

namespace game::ui {

namespace {

using shell::DialogEvent;
using testing::ElementsAre;

// The single quotes become double quotes in addTemplate. The canvas has an endless reason to own a
// tween through 'idle', and Tip has a closing animation of 0.2 seconds, on which the layer test
// bases its waiting times.
constexpr const char* PLAIN_DIALOG = R"({'width': 950, 'height': 640, 'layers': [
    {'type': 'sprite', 'instanceName': 'PopupCanvas_CC', 'tweenParams': {'idle': [{'duration': 1, 'y': 300}]}, 'layers': [
        {'type': 'text', 'instanceName': 'tfTitle', 'width': 200, 'height': 40, 'fontSize': 20, 'align': 'left'},
        {'type': 'sprite', 'instanceName': 'Tip', 'tweenParams': {'close': [{'duration': 0.2, 'alpha': 0}]}},
        {'type': 'button', 'instanceName': 'ButtonOk', 'layers': [{'type': 'sprite', 'instanceName': 'up'}]}]}]})";

// The base is a parameter so that the same dialog can also be built on a window class with other
// closing behaviour. The using declarations make the base's methods callable from the tests.
template <class Base = DialogWindowScenery>
struct TitledDialog : Base {
    explicit TitledDialog(TemplateVariants names) : variants(std::move(names)) {}

    const ClassInfo& classInfo() const override {
        // Ties title to the text inside the canvas. The path says PopupCanvas although the
        // template's instance name is PopupCanvas_CC. onTemplateChanged uses title without a null
        // check, so the binding has to be made before that call.
        static const ClassInfo info =
            ClassInfo::of<TitledDialog, Base>("TitledDialog").bind(&TitledDialog::title, "PopupCanvas.tfTitle");
        return info;
    }
    void construct() override {
        Base::construct();
        this->setTemplates(variants);
    }
    void onTemplateChanged() override { title->setText("Hello"); }
    bool onEscapeButtonClicked() override {
        this->close();
        return true;
    }
    using Base::hideWhileLoadData;
    using Base::playCloseForLayer;
    using Base::playOpenForLayer;

    TemplateVariants variants;
    display::TextField* title = nullptr;
};

struct DialogStory : Object {
    // Gives one line for each event, such as "openDialog A", taking the name from the queue node
    // rather than from a window.
    void hear(DialogEvent& event) { steps.push_back(event.type() + " " + event.queueNode->windowName); }

    std::vector<std::string> steps;
};

struct DialogManagerTest : UITest {
    DialogManagerTest() {
        addTemplate("plain", PLAIN_DIALOG);
        for (const char* id : {"A", "B", "C", "ErrorTemplate", "ConnectDialog", "PopupGameUpdate"}) {
            add(id, "plain");
        }
        // The story is a member with an initializer, so it exists before this body hands its
        // address to the dispatcher.
        for (const auto& type : {DialogEvent::CREATE_DIALOG, DialogEvent::OPEN_DIALOG,
                                 DialogEvent::START_CLOSING_DIALOG, DialogEvent::CLOSE_DIALOG}) {
            player.context().injector().get<events::EventDispatcher>()->addEventListener(
                type, {story.get(), &DialogStory::hear});
        }
    }

    template <class Base = DialogWindowScenery>
    void add(const std::string& id, const std::string& landscape, const std::string& portrait = "") {
        // The factory copies the id and the template names, because it runs at a later request,
        // when the arguments of add are gone. Each run makes a new dialog. An empty portrait name
        // means that no separate tall template is given.
        dialogs->registerDialog(
            id, [=] { return make<TitledDialog<Base>>(TemplateVariants{TEMPLATES, landscape, portrait}); });
    }
    void request(std::string_view id, shell::DialogRequestOptions options = {}) {
        dialogs->createWindowById(id, nullptr, options);
    }
    std::string top() const { return dialogs->currentWindow() ? dialogs->currentWindow()->name() : ""; }
    // Needs an open window of the default base: the pointer is dereferenced unchecked, and the
    // cast throws std::bad_cast for a dialog built on another base.
    TitledDialog<>& current() const { return dynamic_cast<TitledDialog<>&>(*dialogs->currentWindow()); }
    int veils() const { return layers->clickBlocker->numChildren(); }

    // Lets a second pass first, so that closing and fading animations can end. Neither child count
    // can be negative, so a sum of 0 proves that both layers are empty.
    void expectNothingLeft() {
        player.seconds(1);
        EXPECT_EQ(veils() + layers->dialogLayer->numChildren(), 0);
        EXPECT_FALSE(dialogs->isWaitViewVisible());
        EXPECT_EQ(tween::Tweens::count(), 0U);
    }

    Ref<DialogStory> story = make<DialogStory>();
};

TEST_F(DialogManagerTest, aTopRequestCoversTheOpenDialogWhileOthersWaitUnderOneVeil) {
    request("A");
    // A weak reference does not keep the veil alive. If the manager replaced the veil, lock()
    // would give null and the comparison below would fail, even if a new veil got the old address.
    const Weak<Object> veil = refTo(layers->clickBlocker->getChildAt(0));
    request("B");
    request("C", {.top = true});
    // An id that was not registered leaves no event in the story and does not disturb the queue.
    request("Unknown");
    EXPECT_FALSE(dialogs->getWindow("A")->visible());
    // C was put on top of A, so it is closed first and A comes back. B has waited since before C
    // was requested, yet it opens only after A has closed.
    for (const char* id : {"C", "A"}) {
        player.seconds(0.5);
        dialogs->closeWindow(id);
        player.seconds(0.4);
    }
    EXPECT_THAT(story->steps, ElementsAre("createDialog A", "openDialog A", "createDialog B", "createDialog C",
                                          "openDialog C", "startClosingDialog C", "closeDialog C",
                                          "startClosingDialog A", "closeDialog A", "openDialog B"));
    EXPECT_EQ(veils(), 1);
    EXPECT_EQ(layers->clickBlocker->getChildAt(0), veil.lock().get());
    dialogs->closeAll();
    expectNothingLeft();
}

TEST_F(DialogManagerTest, aVeilThatFadesOutTakesNoTouches) {
    const auto takesTouches = [&] { return layers->clickBlocker->hitTest({400, 300}, true) != nullptr; };
    request("A");
    player.seconds(0.5);
    EXPECT_TRUE(takesTouches());
    dialogs->closeWindow("A");
    // Stops as soon as the window is gone, while its veil is still fading. The next request takes
    // that veil back into use, so the count stays 1 and touches are blocked again.
    player.waitFor([&] { return !dialogs->currentWindow(); });
    EXPECT_EQ(veils(), 1);
    EXPECT_FALSE(takesTouches());
    request("B");
    EXPECT_EQ(veils(), 1);
    EXPECT_TRUE(takesTouches());
    dialogs->closeAll();
    expectNothingLeft();
}

// Force passes the show lock but none of the other three gates, whereas ErrorTemplate passes those
// three without force. PopupGameUpdate passes the show lock without force.
TEST_F(DialogManagerTest, eachGateLetsOnlyItsUrgentDialogsThrough) {
    enum Gate { ShowLock, Reward, AddLock, Connection };
    const struct {
        Gate gate;
        const char* id;
        bool force;
        bool opens;
    } cases[] = {
        {ShowLock, "A", false, false},
        {ShowLock, "A", true, true},
        {ShowLock, "PopupGameUpdate", false, true},
        {Reward, "A", true, false},
        {Reward, "ErrorTemplate", false, true},
        {AddLock, "A", true, false},
        {AddLock, "ErrorTemplate", false, true},
        {Connection, "A", true, false},
        {Connection, "ErrorTemplate", false, true},
    };
    for (const auto& [gate, id, force, opens] : cases) {
        // The hold lives for one round, so its gate opens again before the next case. The
        // connection case needs no hold, because the open ConnectDialog is itself the gate.
        Hold hold = gate == ShowLock  ? dialogs->addLockShow()
                    : gate == Reward  ? repository->freezePanels(shell::Repository::BY_REWARD_EFFECT)
                    : gate == AddLock ? dialogs->lockAddDialogs()
                                      : Hold();
        if (gate == Connection) {
            request("ConnectDialog");
        }
        request(id, {.top = true, .force = force});
        EXPECT_EQ(top() == id, opens) << gate << id;
        dialogs->closeAll();
        player.seconds(0.5);
    }
}

TEST_F(DialogManagerTest, theLastLockRunsTheQueueInWhichNoDuplicateWaits) {
    Hold first = dialogs->addLockShow();
    Hold second = dialogs->addLockShow();
    request("A");
    request("A");
    // One lock is still held, so nothing opens yet. Releasing the second opens A, and the queue is
    // then empty because the repeated request for A added no second entry.
    first.release();
    EXPECT_EQ(top(), "");
    second.release();
    EXPECT_EQ(top(), "A");
    EXPECT_EQ(dialogs->queueWindowsCount(), 0U);

    first = dialogs->addLockShow();
    dialogs->removeAllLocks();
    second = dialogs->addLockShow();
    // This hold belongs to a lock that removeAllLocks has already dropped. Its release must not
    // count against the newer lock, or the manager would be unlocked while second is still held.
    first.release();
    EXPECT_TRUE(dialogs->lockedShow());
}

TEST_F(DialogManagerTest, backAndTouchesCountOnlyOnceTheDialogHasOpened) {
    add<DialogWindowClickAreaClose>("Anywhere", "plain");
    request("Anywhere");
    // The dialog is still opening, so this touch outside it is ignored. The back button is
    // reported as handled, yet the dialog stays open too.
    player.click({5, 5});
    EXPECT_TRUE(dialogs->onEscapeButtonClicked());
    EXPECT_TRUE(dialogs->isWindowOpened("Anywhere"));
    resize(800, 600);  // resizing ends the opening animation at once
    EXPECT_TRUE(dialogs->currentWindow()->opened());
    player.click({5, 5});
    expectNothingLeft();
    EXPECT_FALSE(dialogs->onEscapeButtonClicked());
}

TEST_F(DialogManagerTest, aDialogThatIsClosedWhileItWaitsTakesTheWaitScreenAlong) {
    request("A");
    player.seconds(0.5);
    current().hideWhileLoadData();
    // While the dialog is hidden behind the wait screen, the back button is used up without
    // closing it. closeAll still ends both.
    EXPECT_TRUE(dialogs->onEscapeButtonClicked());
    EXPECT_TRUE(dialogs->isWindowOpened("A"));
    dialogs->closeAll();
    expectNothingLeft();
}

TEST_F(DialogManagerTest, aLayerThatIsOpenedAgainWhileItClosesStaysVisible) {
    request("A");
    const display::DisplayObject& tip = *current().getElement("PopupCanvas.Tip");
    EXPECT_EQ(current().playCloseForLayer("PopupCanvas.None"), 0);
    current().playCloseForLayer("PopupCanvas.Tip");
    // Half of the 0.2 second closing has passed when the layer is opened again. The check comes
    // 0.3 seconds later, after the old animation would have ended, so a leftover ending that hides
    // the layer would be noticed.
    player.seconds(0.1);
    current().playOpenForLayer("PopupCanvas.Tip");
    player.seconds(0.3);
    EXPECT_TRUE(tip.visible());
    current().playCloseForLayer("PopupCanvas.Tip");
    player.seconds(0.3);
    EXPECT_FALSE(tip.visible());
}

TEST_F(DialogManagerTest, aBrokenTemplateGivesOneErrorAndTheNextDialogOpens) {
    addTemplate("empty", "{'layers': []}");
    add("Missing", "none");
    add("BrokenWhenTall", "plain", "empty");
    request("BrokenWhenTall");
    request("Missing");
    request("A");
    // The window is now taller than wide, so BrokenWhenTall changes from the plain template to the
    // empty one and fails. Missing fails on its absent template, and A opens with its landscape
    // template, having no other. That makes two error lines, one for each broken dialog.
    resize(600, 900);
    EXPECT_EQ(top(), "A");
    const std::string errors = log.takeErrors();
    EXPECT_EQ(std::ranges::count(errors, '\n'), 2) << errors;
    dialogs->closeAll();
    expectNothingLeft();
}

/// ROUNDS=100000 is the long run.
TEST_F(DialogManagerTest, noDamageToATemplateLeavesAnythingBehind) {
    const std::vector<std::string> pieces = {"1e308",   "-1",     "0",       "null",  "[]",    "{}", "'x'",
                                             "'image'", "'text'", "'shape'", "'Tip'", "'a.b'", "''"};
    const int rounds = std::getenv("ROUNDS") ? std::atoi(std::getenv("ROUNDS")) : 150;
    // The fixed seed makes each run damage the template in the same way. The loop stops at the
    // first failure, and the trace prints the damaged text that caused it.
    std::mt19937 random(1);
    for (int round = 0; round < rounds && !HasFailure(); ++round) {
        std::string text = PLAIN_DIALOG;
        for (int change = 0; change < 2; ++change) {
            const size_t colon = text.find(": ", random() % text.size());
            if (colon != std::string::npos) {  // the new value gets the key, and the old one an unknown key
                // For example, 'width': 950 can become 'width': null, 'was': 950. The text keeps
                // its form as JSON while the value gets a wrong type or range. If no colon follows
                // the random position, this change is skipped.
                text.insert(colon + 2, pieces[random() % pieces.size()] + ", 'was': ");
            }
        }
        SCOPED_TRACE(text);
        const std::string id = "damaged" + std::to_string(round);
        addTemplate(id, text);
        // Odd rounds damage the landscape template and even rounds the portrait one. The two
        // resizes below then make the dialog switch between the damaged and the plain template in
        // both directions. A new id for each round keeps earlier texts out of it.
        round % 2 ? add(id, id, "plain") : add(id, "plain", id);
        request(id);
        resize(600, 900);
        player.frames();
        resize(950, 640);
        dialogs->closeAll();
        player.waitFor([&] { return layers->dialogLayer->numChildren() == 0; }, 1300);
        expectNothingLeft();
    }
}

TEST_F(DialogManagerTest, unlockAllRemovesSheetsAndTheVeilStillEndsWithItsLastUser) {
    BlockerManager& blockers = BlockerManager::getInstance();
    const Blocker sheet = blockers.createTransparentBlocker();
    const Blocker blur = blockers.createBlurBlocker();
    request("A");
    request("B", {.top = true});
    // Both blocker handles live until the test ends, so it is this call and not their release that
    // removes the sheets. The veil shared by A and B stays, since the dialogs still use it.
    blockers.unlockAll();
    EXPECT_EQ(veils(), 1);
    dialogs->closeAll();
    player.seconds(0.35);
    request("C");
    dialogs->closeAll();
    expectNothingLeft();
}

}  // namespace

}  // namespace game::ui
