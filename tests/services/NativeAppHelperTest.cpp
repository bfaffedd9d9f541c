/*
 * These tests cover the helpers between the game and the machine: restarting, reporting uncaught
 * errors, choosing a language and passing on the escape button. Small recording classes write down
 * what they are told, so the order of calls can be compared as text.
 */
#include <gmock/gmock.h>

#include "platform/engine/Device.h"
#include "platform/tween/Delayed.h"
#include "services/Console.h"
#include "services/CountyHelper.h"
#include "services/FileLogExtension.h"
#include "services/MobileButtonHelper.h"
#include "services/NativeAppHelper.h"
#include "services/SingletonManager.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::services {

using testing::ElementsAre;
using testing::EndsWith;

namespace {

struct Singleton : Object {
    Singleton(std::string& heard, char name) : _heard(heard), _name(name) {}
    // Registering here means that make alone puts the object under the manager's care.
    void construct() override { SingletonManager::addSingleton(this); }
    void dispose() override { _heard += _name; }
    void call() { _heard += '!'; }

    std::string& _heard;
    char _name;
};

struct ErrorHandler : Object {
    void handle(const std::string& error, const std::string& place) { heard.push_back(place + ": " + error); }

    std::vector<std::string> heard;
};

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
    const Ref<Singleton> first = make<Singleton>(heard, '1');
    const Ref<Singleton> second = make<Singleton>(heard, '2');
    // No reference is kept, so this one is gone before the restart, which must pass over it: no 3
    // is heard.
    make<Singleton>(heard, '3');
    // Due half a second later, but the restart must cancel it although its target is still alive.
    // Otherwise a '!' would be heard.
    tween::Delayed::call(0.5, first.get(), &Singleton::call);

    NativeAppHelper::restartGame();
    // The request alone changes nothing. In the frames that follow, the singletons are disposed of
    // in the order they were added, and then the scene loads again.
    EXPECT_EQ(heard, "s");
    player.seconds(1);
    EXPECT_EQ(heard, "s12s");
    EXPECT_EQ(Console::instance().lines().back().text, "Restart finish ");
}

TEST(NativeAppHelper, hearsOfWhatNobodyCaught) {
    const test::LogLines quiet;
    const Ref<ErrorHandler> handler = make<ErrorHandler>();
    // Configuring with an empty handler must do no harm, and the later call puts the real one in
    // place.
    NativeAppHelper::configureUncaughtErrors({});
    NativeAppHelper::configureUncaughtErrors({handler.get(), &ErrorHandler::handle});
    log::error("bad");
    log::contained("task", [] { throw std::runtime_error("worse"); });
    // A plain logged error doesn't reach the handler, only the exception that was caught on the
    // way out. The memory log receives both.
    EXPECT_THAT(handler->heard, ElementsAre("uncaught_exception: task: worse\n"));
    EXPECT_THAT(FileLogExtension::instance().memoryLog(), EndsWith("badbad\n\ntask: worsetask: worse\n\n"));
}

TEST(NativeAppHelper, knowsTheMachinesLanguage) {
    test::Player player;
    std::vector<std::string>& languages = player.game().device().languages;
    struct Case {
        std::vector<std::string> machine;
        const char* game;
        bool isSNG;
    };
    // The first language decides: Catalan gives English although Spanish follows, and an empty
    // list gives English too. Without a country, isSNGCountry goes by the same list.
    for (const Case& test : {Case{{"uk", "en"}, "ru", true}, Case{{"ca", "es"}, "en", false}, Case{{}, "en", false},
                             Case{{"pt"}, "pt_br", false}}) {
        languages = test.machine;
        EXPECT_EQ(NativeAppHelper::getDeviceLang(), test.game);
        EXPECT_EQ(CountyHelper::isSNGCountry({}), test.isSNG);
    }
    EXPECT_TRUE(CountyHelper::isSNGCountry("UZ"));
    // Country codes are expected in capitals, so this language code doesn't match.
    EXPECT_FALSE(CountyHelper::isSNGCountry("ru"));
}

TEST(MobileButtonHelper, asksUntilOneUsesThePress) {
    ButtonUser dialogs(true);
    ButtonUser state(false);
    // The first user takes the press, so the second isn't asked. In the next call the null entry
    // is skipped.
    MobileButtonHelper::escapeButtonClicked({&dialogs, &state});
    MobileButtonHelper::escapeButtonClicked({nullptr, &state});
    EXPECT_EQ(dialogs.asked, 1);
    EXPECT_EQ(state.asked, 1);
}

}  // namespace game::services
