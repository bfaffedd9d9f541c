/*
 * Checks that a contained step turns whatever it throws into a logged line, and that a listener
 * may take itself off while it is being called. The fixture turns echoing off and collects each
 * line as its kind in digits plus its text, so a test compares plain strings.
 */
#include <gtest/gtest.h>

#include <stdexcept>

#include "platform/base/Log.h"

namespace game {

class LogTest : public testing::Test {
protected:
    LogTest() {
        log::setEchoed(false);
        listening = log::listen([this](const log::Line& line) {
            lines.push_back(fmt::format("{} {}", static_cast<int>(line.kind), line.text));
        });
    }
    ~LogTest() override { log::setEchoed(true); }

    std::vector<std::string> lines;
    Hold listening;
};

TEST_F(LogTest, containedStepsReportWhatTheyThrow) {
    EXPECT_TRUE(log::contained("good", [] {}));
    EXPECT_FALSE(log::contained("task", [] { throw std::runtime_error("broken"); }));
    EXPECT_FALSE(log::contained("odd", [] { throw 1; }));
    EXPECT_EQ(lines, (std::vector<std::string>{"4 task: broken", "4 odd: an unknown exception"}));
}

TEST_F(LogTest, aListenerMayLogAndFailAndLeave) {
    int heard = 0;
    listening = log::listen([&](const log::Line&) {
        ++heard;
        // The hold is given up before the nested message is logged, so neither that message nor
        // "second" comes back here and heard stays 1.
        listening.release();
        log::message("from the listener");
        throw std::runtime_error("broken");
    });
    log::message("first");
    log::message("second");
    EXPECT_EQ(heard, 1);
}

}  // namespace game
