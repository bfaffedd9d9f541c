/*
 * Covers restarting the game, reporting errors that nobody caught, choosing the game's language
 * from the machine's, and passing on the escape button. Small helper objects record what reaches
 * them, and the tests compare these records. The restart and language tests need a player, since
 * they work on a running game and its device, while the button test needs nothing but its two
 * users.
 */
#include <gmock/gmock.h>

#include "platform/engine/Device.h"
#include "platform/tween/Delayed.h"
#include "platform/util/Console.h"
#include "services/device/MobileButtonHelper.h"
#include "services/device/NativeAppHelper.h"
#include "services/logs/FileLogExtension.h"
#include "services/text/CountyHelper.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::services {

using testing::ElementsAre;
using testing::EndsWith;

namespace {

// Writes into the test's own string through a reference, so that string must outlive the caller.
struct LateCaller : Object {
    explicit LateCaller(std::string& text) : heard(text) {}
    void call() { heard += '!'; }

    std::string& heard;
};

struct ErrorHandler : Object {
    void handle(const std::string& error, const std::string& place) { heard.push_back(place + ": " + error); }

    std::vector<std::string> heard;
};

// Gives the same answer to each press and counts how often it was asked.
class ButtonUser : public IEscapeButtonUser {
public:
    explicit ButtonUser(bool uses) : _uses(uses) {}
    bool onEscapeButtonClicked() override {
        ++asked;
        return _uses;
    }

    int asked = 0;

private:
    bool _uses;
};

}  // namespace

TEST(NativeAppHelper, restartsBetweenFrames) {
    test::Player player;
    std::string heard;
    player.game().loadScene([&heard] { heard += 's'; });
    player.frames();
    const Ref<LateCaller> caller = make<LateCaller>(heard);
    // Due half a second later, thus after the restart. If the delayed call outlived the restart,
    // its '!' would stand in the text.
    tween::Delayed::call(0.5, caller.get(), &LateCaller::call);

    NativeAppHelper::restartGame();
    // The restart is only requested so far. The scene function runs a second time in a later
    // frame, not inside this call.
    EXPECT_EQ(heard, "s");
    player.seconds(1);
    EXPECT_EQ(heard, "ss");
    EXPECT_EQ(Console::instance().lines().back().text, "Restart finish ");
}

TEST(NativeAppHelper, hearsOfWhatNobodyCaught) {
    const test::LogLines quiet;
    const Ref<ErrorHandler> handler = make<ErrorHandler>();
    const FileLogExtension& file = FileLogExtension::instance();
    const Hold hearing = NativeAppHelper::configureUncaughtErrors({handler.get(), &ErrorHandler::handle});
    log::error("bad");
    log::contained("task", [] { throw std::runtime_error("worse"); });
    // The logged error doesn't reach the handler, but the exception does: its place is
    // "uncaught_exception" and its text "task: worse\n", which handle() joins with a colon.
    EXPECT_THAT(handler->heard, ElementsAre("uncaught_exception: task: worse\n"));
    // The memory log gets an error's text twice, first alone and then with a part for the stack:
    // "bad" and "bad\n\n".
    EXPECT_THAT(file.memoryLog(), EndsWith("badbad\n\ntask: worsetask: worse\n\n"));
}

TEST(NativeAppHelper, knowsTheMachinesLanguage) {
    test::Player player;
    std::vector<std::string>& languages = player.game().device().languages;
    struct Case {
        std::vector<std::string> machine;
        const char* game;
        bool isSNG;
    };
    // The first language decides: "ca" before "es" gives "en", not Spanish. An empty list gives
    // "en" too.
    for (const Case& test : {Case{{"uk", "en"}, "ru", true}, Case{{"ca", "es"}, "en", false}, Case{{}, "en", false},
                             Case{{"pt"}, "pt_br", false}}) {
        languages = test.machine;
        EXPECT_EQ(NativeAppHelper::getDeviceLang(), test.game);
        EXPECT_EQ(CountyHelper::isSNGCountry({}), test.isSNG);
    }
    // A given country decides by itself: the machine still speaks "pt" from the last case.
    EXPECT_TRUE(CountyHelper::isSNGCountry("UZ"));
    EXPECT_FALSE(CountyHelper::isSNGCountry("ru"));
}

TEST(MobileButtonHelper, asksUntilOneUsesThePress) {
    ButtonUser dialogs(true);
    ButtonUser state(false);
    // The dialogs use this press, so the state isn't asked. In the next call the null entry is
    // skipped and the state gets its one question.
    MobileButtonHelper::escapeButtonClicked({&dialogs, &state});
    MobileButtonHelper::escapeButtonClicked({nullptr, &state});
    EXPECT_EQ(dialogs.asked, 1);
    EXPECT_EQ(state.asked, 1);
}

}  // namespace game::services
