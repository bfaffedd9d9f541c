#include <gmock/gmock.h>

#include "match3/board/InputEvents.h"
#include "match3/board/PerkUseHelper.h"
#include "match3/levels/GameContextConfig.h"
#include "match3/levels/LevelsSettings.h"
#include "match3/levels/M3GameConfigurationBase.h"
#include "match3/statistics/ILevelAnalytics.h"
#include "platform/events/Event.h"
#include "tests/support/LogLines.h"

namespace game::match3 {

namespace {

class OwnPerks : public PerkUseHelper {};

class OwnGame : public M3GameConfigurationBase {
public:
    void configureMatch3LogicClasses(context::Injector& gameInjector) override {
        M3GameConfigurationBase::configureMatch3LogicClasses(gameInjector);
        gameInjector.map<PerkUseHelper>().toSingleton<OwnPerks>();
    }
};

}  // namespace

TEST(GameContextConfig, takesTheGamesOwnClasses) {
    context::Context application;
    application.injector().map<M3GameConfigurationBase>().toSingleton<OwnGame>();
    const Ref<GameContextConfig> level = make<GameContextConfig>(application);
    EXPECT_TRUE(std::dynamic_pointer_cast<OwnPerks>(level->injector().get<PerkUseHelper>()));
    EXPECT_FALSE(application.injector().hasMapping<PerkUseHelper>());
}

TEST(GameContextConfig, answersEventsWhileTheLevelLasts) {
    const auto heard = [](std::string_view platform, std::string_view type, bool isOver = false) {
        const test::LogLines log;
        context::Context application;
        application.injector().map<LevelsSettings>().toSingleton();
        application.injector().get<LevelsSettings>()->platform = platform;
        const Ref<GameContextConfig> level = make<GameContextConfig>(application);
        if (isOver) {
            level->dispose();
        }
        application.injector().get<events::EventDispatcher>()->dispatchEvent(events::Event(std::string(type)));
        return !log.lines.empty();
    };
    EXPECT_FALSE(heard("GP", SwipeEvent::SWIPE_START, true));
    EXPECT_TRUE(heard("GP", SwipeEvent::SWIPE_START));
}

TEST(GameContextConfig, hasTheApplicationsAnalyticsExceptInTheEditor) {
    struct Analytics : ILevelAnalytics {
        void mapLevelCommands(context::Injector&) override { ++levels; }
        int levels = 0;
    };
    for (const auto& [platform, levels] : {std::pair{"EDITOR", 0}, {"GP", 1}}) {
        Analytics analytics;
        context::Context application;
        application.injector().map<ILevelAnalytics>().toValue(&analytics);
        application.injector().map<LevelsSettings>().toSingleton();
        application.injector().get<LevelsSettings>()->platform = platform;
        make<GameContextConfig>(application);
        EXPECT_EQ(analytics.levels, levels) << platform;
    }
}

}  // namespace game::match3
