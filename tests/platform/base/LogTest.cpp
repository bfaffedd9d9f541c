#include <gtest/gtest.h>

#include <stdexcept>

#include "platform/base/Log.h"

namespace game {

class LogTest : public testing::Test {
protected:
    LogTest() {
        log::setEchoed(false);
        log::setListener([this](std::string_view text, std::string_view, log::Kind kind) {
            lines.push_back(fmt::format("{} {}", static_cast<int>(kind), text));
        });
    }
    ~LogTest() override {
        log::setListener({});
        log::setEchoed(true);
    }

    std::vector<std::string> lines;
};

TEST_F(LogTest, containedStepsReportWhatTheyThrow) {
    EXPECT_TRUE(log::contained("good", [] {}));
    EXPECT_FALSE(log::contained("task", [] { throw std::runtime_error("broken"); }));
    EXPECT_FALSE(log::contained("odd", [] { throw 1; }));
    EXPECT_EQ(lines, (std::vector<std::string>{"4 task: broken", "4 odd: an unknown exception"}));
}

TEST_F(LogTest, aListenerMayLogAndFailAndLeave) {
    int heard = 0;
    log::setListener([&heard](std::string_view, std::string_view, log::Kind) {
        ++heard;
        log::setListener({});
        log::message("from the listener");
        throw std::runtime_error("broken");
    });
    log::message("first");
    log::message("second");
    EXPECT_EQ(heard, 1);
}

TEST_F(LogTest, whatIsNotBuiltIsSaidOnce) {
    log::setListener([this](std::string_view text, std::string_view, log::Kind) {
        lines.emplace_back(text);
        notBuiltYet("a letter about it");
    });
    notBuiltYet("the moon");
    notBuiltYet("the moon");
    EXPECT_EQ(lines, std::vector<std::string>{"not built yet: the moon"});
}

}  // namespace game
