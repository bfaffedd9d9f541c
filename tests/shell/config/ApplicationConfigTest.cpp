/*
 * Feeds small JSON objects to one ApplicationConfig and checks how its getters read them. The
 * helper `with` initializes the same object again each time, so cases can run in loops and later
 * input must replace earlier input. App type and platform are read back from PlatformInfo, which
 * is static.
 */
#include <fmt/format.h>
#include <gmock/gmock.h>

#include "platform/base/Json.h"
#include "shell/config/ApplicationConfig.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::shell {
namespace {

struct ApplicationConfigTest : testing::Test {
    /// Initializes the configuration. Without its type, a map would stand for the parameters of a web page.
    ApplicationConfig& with(std::string_view parameters) {
        config->init(*readJson(parameters));
        return *config;
    }

    test::Player player;
    test::LogLines log;
    Ref<ApplicationConfig> config = player.context().add<ApplicationConfig, assets::ResourcesConfig>();
};

TEST_F(ApplicationConfigTest, readsEachKindOfParameterInItsOwnWay) {
    // Text counts as true in capitals too, but the number 1 doesn't. Doubled braces in the format
    // string come out as single ones.
    for (const auto& [json, isOn] : {std::pair{"true", true}, {R"("TRUE")", true}, {"1", false}, {"null", false}}) {
        EXPECT_EQ(with(fmt::format(R"({{"firstSession": {}}})", json)).firstSession(), isOn) << json;
    }
    // The other way round from above: the number 1 makes an admin, while the text "1" and true
    // don't.
    for (const auto& [json, isAdmin] : {std::pair{"1", true}, {"1.0", true}, {R"("1")", false}, {"true", false}}) {
        EXPECT_EQ(with(fmt::format(R"({{"admin": {}}})", json)).isAdmin(), isAdmin) << json;
    }
    // Fractions are cut toward zero, so "-2.5" gives -2. Unreadable text gives 0, and 1e30 is held
    // at INT_MAX.
    for (const auto& [json, number] :
         {std::pair{"3.9", 3}, {R"("-2.5")", -2}, {"true", 1}, {R"("many")", 0}, {"1e30", INT_MAX}, {"null", 0}}) {
        EXPECT_EQ(with(fmt::format(R"({{"played": {}}})", json)).played(), number) << json;
    }
    // A null version falls back to 1, but text that isn't a number gives 0.
    for (const auto& [json, version] : {std::pair{"null", 1}, {R"("42")", 42}, {R"("new")", 0}}) {
        EXPECT_EQ(with(fmt::format(R"({{"actualBundleVersion": {}}})", json)).actualBundleVersion(), version) << json;
    }
}

TEST_F(ApplicationConfigTest, hasAnAnswerForWhatIsMissing) {
    with(R"({"token": "t", "serverVersion": ""})");
    // Initializing again must clear the token from the first call, not merge the two.
    with(R"({"serverVersion": ""})");
    EXPECT_EQ(config->token(), "");
    // An empty version is treated like a missing one.
    EXPECT_EQ(config->serverVersion(), "unknown");
    EXPECT_EQ(config->serverLang(), "null");
    EXPECT_EQ(config->appId(), std::nullopt);
    // Without a list each network passes; a list that names just FB shuts out OK.
    EXPECT_TRUE(config->isSocialNetworkAllowed("OK"));
    EXPECT_FALSE(with(R"({"allowedSocialNetworks": "FB"})").isSocialNetworkAllowed("OK"));
}

TEST_F(ApplicationConfigTest, knowsWhatKindOfGameRuns) {
    // An explicit appType wins over the mobile flag, and with neither the type is canvas.
    for (const auto& [json, type] : {std::pair{R"({"mobile": "true"})", "mobile"},
                                     {"{}", "canvas"},
                                     {R"({"appType": "mobileCanvas", "mobile": true})", "mobileCanvas"}}) {
        with(json);
        EXPECT_EQ(PlatformInfo::getAppType(), type);
    }
    EXPECT_THAT([&] { with(R"({"appType": "desk", "isEditor": 1})"); },
                testing::ThrowsMessage<std::invalid_argument>("Unknown app type desk"));
    // The editor flag must have been taken in although the same call threw over the app type.
    EXPECT_EQ(PlatformInfo::getSocialPlatform(), "EDITOR");
}

}  // namespace
}  // namespace game::shell
