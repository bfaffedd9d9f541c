#include <fmt/format.h>
#include <gmock/gmock.h>

#include "game/start/StartParameters.h"
#include "platform/base/Json.h"
#include "platform/engine/Files.h"
#include "platform/util/Console.h"
#include "services/device/InternetExtension.h"
#include "services/text/ErrorT.h"
#include "shell/config/ApplicationConfig.h"
#include "tests/support/LogLines.h"
#include "tests/support/Player.h"

namespace game::app {
namespace {

using services::LocalDataUtil;
using testing::Contains;
using testing::Field;
using testing::HasSubstr;

/// The game's content contains start parameters; a test may add saved ones.
struct StartParametersTest : testing::Test {
    StartParametersTest() {
        player.context().add<shell::ApplicationConfig, assets::ResourcesConfig>();
        embed(R"({"response": {"from": "embedded", "mode": "qa", "apiHost": "http://localhost"}})");
    }

    static std::string intact(std::string_view json) { return LocalDataUtil::calcKey(json) + std::string(json); }
    static std::string changed(std::string_view json) { return std::string(32, '0') + std::string(json); }

    void embed(std::string_view json) {
        engine::Files(content.path()).write("Dynamic/commands/config.flashVars.bytes", intact(json));
    }

    test::FreshFolder content;
    test::Player player{{.recording = true, .contentFolder = content.path()}};
    test::LogLines log;
    LocalDataUtil store;
};

TEST_F(StartParametersTest, areTheFirstGoodOnes) {
    StartParameters::loadVarsFromEmbedStartVars(store);
    EXPECT_EQ(services::InternetExtension::getInstance()->PING_URL, "http://localhost/ping");

    const std::string saved = R"({"response": {"from": "saved", "token": "secret", "appType": "mobile"}})";
    const std::string noPhone = R"({"response": {"from": "saved", "token": "secret", "appType": "web"}})";
    struct Case {
        std::string file, from;
    };
    for (const auto& [file, from] :
         {Case{intact(saved), "saved"}, Case{changed(saved), "embedded"}, Case{intact(noPhone), "embedded"},
          Case{intact(R"({"error": 1})"), "embedded"}, Case{intact("[1"), "embedded"}, Case{"", "embedded"}}) {
        player.game().files().write("localData/commands/config.flashVars", file);
        const Value parameters = StartParameters::getParamsDictionary(store);
        EXPECT_EQ(parameters["from"], from) << file;
        EXPECT_EQ(parameters["socialPlatform"], "GP");
    }
    EXPECT_THAT(Console::instance().lines(),
                Contains(Field(&Console::Line::text, HasSubstr(R"("from": "saved", "token": "***")"))));
}

TEST_F(StartParametersTest, followAnUpdateOfTheGame) {
    store.mode = "qa";
    store.updateSavedResponse("config.flashVars", *readJson(R"({
        "response": {"appType": "mobile", "token": "secret", "testAB": 3, "version": "1", "admin": 1},
        "packed": {"appType": "mobile", "testAB": 0, "version": "1", "admin": 1}})"));
    embed(R"({"response": {"appType": "mobile", "testAB": 0, "version": "2", "policyVersion": 5}})");
    Value parameters = StartParameters::getParamsDictionary(store);
    parameters.remove("socialPlatform");
    EXPECT_EQ(parameters, *readJson(R"({"appType": "mobile", "token": "secret", "testAB": 3, "version": "2",
                                        "policyVersion": 5})"));
}

TEST_F(StartParametersTest, keepTheTokenOnlyForItsServer) {
    store.mode = "qa";
    store.updateSavedResponse("config.flashVars", *readJson(R"({
        "response": {"appType": "mobile", "token": "secret", "apiHost": "https://login"},
        "packed": {"appType": "mobile", "apiHost": "https://old"}})"));
    for (const auto& [packed, now, token] : {std::tuple("https://old", "https://login", "secret"),
                                             {"https://login", "https://login", "secret"},
                                             {"https://new", "https://new", ""}}) {
        embed(fmt::format(R"({{"response": {{"appType": "mobile", "apiHost": "{}"}}}})", packed));
        const Value parameters = StartParameters::getParamsDictionary(store);
        EXPECT_EQ(parameters["apiHost"], now);
        EXPECT_EQ(parameters["token"].asString(), token) << packed;
    }
}

TEST_F(StartParametersTest, areTheBackupOfADamagedOrMissingLogin) {
    store.mode = "qa";
    store.updateSavedResponse("config.flashVars", *readJson(R"({"response": {"from": "saved", "appType": "mobile"}})"));
    player.game().files().write("localData/commands/config.flashVars", "damaged");
    EXPECT_EQ(StartParameters::getParamsDictionary(store)["from"], "saved");
    player.game().files().remove("localData/commands/config.flashVars");
    EXPECT_EQ(StartParameters::getParamsDictionary(store)["from"], "saved");
}

TEST_F(StartParametersTest, areTakenFromAChangedCopyWhenThereIsNoOther) {
    embed("{}");
    store.mode = "qa";
    player.game().files().write("localData/commands/config.flashVars",
                                changed(R"({"response": {"from": "saved", "appType": "mobile"}})"));
    EXPECT_EQ(StartParameters::getParamsDictionary(store)["from"], "saved");
    store.resetCache();
    EXPECT_THAT([&] { StartParameters::getParamsDictionary(store); },
                testing::ThrowsMessage<std::runtime_error>(HasSubstr("has no \"response\"")));
}

TEST_F(StartParametersTest, mustBeInTheContentAndIntact) {
    const auto throwsIt = testing::ThrowsMessage<std::runtime_error>(HasSubstr(services::ErrorT::DAMAGED_MARK));
    const std::string path = "Dynamic/commands/config.flashVars.bytes";
    std::string file = engine::Files(content.path()).readText(path);
    file[file.find("qa")] ^= 1;
    engine::Files(content.path()).write(path, file);
    EXPECT_THAT([&] { StartParameters::loadVarsFromEmbedStartVars(store); }, throwsIt);
    engine::Files(content.path()).remove(path);
    EXPECT_THAT([&] { StartParameters::loadVarsFromEmbedStartVars(store); }, throwsIt);
}

}  // namespace
}  // namespace game::app
