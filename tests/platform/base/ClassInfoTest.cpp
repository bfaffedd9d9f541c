/*
 * Checks the class descriptions: the chain from an object's class to its bases, and the making and
 * wiring of an object from its description alone. Action declares what it needs and Swap derives
 * from it without adding anything. The last test does by hand what wiring takes: create, set the
 * injections, then run the steps.
 */
#include <gtest/gtest.h>

#include "platform/base/ClassInfo.h"

namespace game {

namespace {

// Has no description of its own and answers with that of Object, which the first test uses as the
// root.
struct Board : Object {};

class Action : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    void start() { started = true; }

    Board* board = nullptr;
    Ref<Board> kept;
    bool started = false;
};

const ClassInfo& Action::info() {
    // Built once, on the first call, so that descriptions can be compared by address. An injection
    // is known by type and name: "Board|" for the unnamed one, "Board|spare" for the other.
    static const ClassInfo info = ClassInfo::of<Action, Object>("timeline.Action")
                                      .inject(&Action::board)
                                      .inject(&Action::kept, "spare", ClassInfo::Need::Optional)
                                      .postConstruct(&Action::start);
    return info;
}

class Swap : public Action {
public:
    // Without a default constructor, create() can't make a Swap and gives null.
    explicit Swap(int) {}
    static const ClassInfo& info() {
        static const ClassInfo info = ClassInfo::of<Swap, Action>("timeline.Swap");
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }
};

// Inherits Swap's description, so its chain starts at timeline.Swap, while className() still gives
// its real name.
struct Undescribed : Swap {
    using Swap::Swap;
};

}  // namespace

TEST(ClassInfo, leadsFromAnObjectThroughItsBasesToTheOneRoot) {
    const Ref<Object> object = make<Undescribed>(1);
    std::vector<std::string> names;
    const ClassInfo* last = nullptr;
    for (const ClassInfo* info = &object->classInfo(); info; info = info->base()) {
        names.push_back(info->fullName());
        last = info;
    }
    EXPECT_EQ(names, (std::vector<std::string>{"timeline.Swap", "timeline.Action", "Object"}));
    EXPECT_EQ(last, &make<Board>()->classInfo());
    EXPECT_EQ(object->className(), "Undescribed");
}

TEST(ClassInfo, makesAndWiresAnObject) {
    EXPECT_EQ(Swap::info().create(), nullptr);
    const Ref<Object> made = Action::info().create();
    const auto action = std::dynamic_pointer_cast<Action>(made);
    ASSERT_TRUE(action);

    const Ref<Board> board = make<Board>();
    std::vector<std::string> ids;
    for (const ClassInfo::Injection& injection : Action::info().injections()) {
        ids.push_back(injection.id.text());
        injection.set(*made, board);
    }
    EXPECT_EQ(ids, (std::vector<std::string>{"Board|", "Board|spare"}));
    for (const ClassInfo::Step& step : Action::info().postConstructSteps()) {
        step(*made);
    }
    EXPECT_EQ(action->board, board.get());
    EXPECT_EQ(action->kept, board);
    EXPECT_TRUE(action->started);
}

}  // namespace game
