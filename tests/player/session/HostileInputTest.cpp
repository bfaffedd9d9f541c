// Good replies and saved files, spoiled at random. SPOILED=2000 is the long run; tests/fuzz has the guided fuzzers.
#include <gtest/gtest.h>

#include <random>

#include "net/ApiConnector.h"
#include "platform/base/Numbers.h"
#include "player/M3Repository.h"
#include "player/user/M3User.h"
#include "tests/player/session/hostileInput.h"
#include "tests/support/withWrongShape.h"

namespace game::player {
namespace {

struct HostileInputTest : testing::TestWithParam<const char*> {
    static int rounds() { return std::getenv("SPOILED") ? parseInt(std::getenv("SPOILED")) : 6; }

    Value withWrongShape(Value value) { return test::withWrongShape(value, random); }
    std::string cut(const std::string& text) { return text.substr(0, random() % text.size()); }

    std::mt19937 random{1};
};

using HostileReply = HostileInputTest;
using HostileSavedFile = HostileInputTest;

TEST_P(HostileReply, thatIsCutMisshapenOrWronglySignedDoesNoHarm) {
    const char* const command = GetParam();
    test::ConnectedPlayer game;
    const std::string good = test::goodReply(command);
    ASSERT_EQ(tryReply(game, command, good, true), "");
    ASSERT_TRUE(net::ApiConnector::getInstance().online()) << command << " refuses its good reply";
    ASSERT_EQ(tryReply(game, command, good, false), "") << command;
    ASSERT_EQ(tryReply(game, command, cut(good), true), "") << command;
    ASSERT_FALSE(net::ApiConnector::getInstance().online()) << command << " accepts a cut reply";
    for (int round = 0; round < rounds(); ++round) {
        const std::string text = withWrongShape(test::json(good)).toText();
        ASSERT_EQ(tryReply(game, command, text, true), "") << command << " <- " << text;
    }
}

TEST_P(HostileSavedFile, thatIsCutChangedOrMisshapenDoesNoHarm) {
    const char* const key = GetParam();
    test::HeadlessPlayer game;
    game.win(1);
    game.restart();
    const services::LocalResponseData good =
        *M3Repository::getInstance().localDataUtil().readResponse(key, services::LocalDataUtil::Copy::Saved);
    const auto intact = [](const std::string& json) { return services::LocalDataUtil::calcKey(json) + json; };
    for (const std::string& content : {cut(good.hash + good.json), good.hash + good.json + " ", std::string(),
                                       intact(R"({"a":1})"), intact("[1]"), intact(cut(good.json))}) {
        ASSERT_EQ(trySavedFile(game, key, content), "") << content;
        ASSERT_EQ(M3User::instance().findLastLevel(), 2) << content;
        ASSERT_NE(game.log.takeErrors().find("is damaged"), std::string::npos) << content;
    }
    for (int round = 0; round < rounds(); ++round) {
        const std::string content = intact(withWrongShape(test::json(good.json)).toText());
        ASSERT_EQ(trySavedFile(game, key, content), "") << content;
    }
}

INSTANTIATE_TEST_SUITE_P(Each, HostileReply, testing::ValuesIn(test::FUZZED_COMMANDS));
INSTANTIATE_TEST_SUITE_P(Each, HostileSavedFile, testing::ValuesIn(test::FUZZED_FILES));

}  // namespace
}  // namespace game::player
