/*
 * Checks the lifetime of what an application context holds: members are found by type while it is
 * current, disposed in reverse order of adding and freed only after that. The members write their
 * steps into a string that outlives the context.
 */
#include <fmt/format.h>
#include <gtest/gtest.h>

#include "platform/context/AppContext.h"

namespace game::context {
namespace {

template <char name>
struct RunMember : Object {
    explicit RunMember(std::string& text) : story(text) {}
    ~RunMember() override { story += fmt::format("~{} ", name); }

    // The member can already be found by its type while it is being constructed.
    void construct() override { EXPECT_EQ(AppContext::find<RunMember>(), this); }
    void dispose() override { story += fmt::format("{}{} ", name, AppContext::find<RunMember<'b'>>() ? "+b" : ""); }

    std::string& story;
};

TEST(AppContext, disposesAllMembersBeforeItFreesAnyTheYoungestFirst) {
    std::string story;
    {
        AppContext context;
        context.add<RunMember<'a'>>(story);
        context.add<RunMember<'b'>>(story);
    }
    // When a is disposed it still finds b, which was disposed before it but not yet freed.
    EXPECT_EQ(story, "b+b a+b ~b ~a ");
    EXPECT_EQ(AppContext::find<RunMember<'a'>>(), nullptr);
    EXPECT_THROW(AppContext::get<RunMember<'a'>>(), std::logic_error);
}

TEST(AppContext, aNewContextBeginsCleanAndGivesWayWhenItEnds) {
    struct Wallet : Object {};
    struct Purse : Wallet {};
    AppContext outer;
    // The object is registered under Wallet, the second type, though it is a Purse.
    const Ref<Purse> purse = outer.add<Purse, Wallet>();
    EXPECT_EQ(outer.injector().get<Wallet>(), purse);
    {
        const AppContext inner;
        EXPECT_EQ(AppContext::find<Wallet>(), nullptr);
        EXPECT_NE(&AppContext::getOrAdd<Wallet>(), purse.get());
    }
    EXPECT_EQ(AppContext::find<Wallet>(), purse.get());
}

}  // namespace
}  // namespace game::context
