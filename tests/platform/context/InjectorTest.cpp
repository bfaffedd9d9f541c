/*
 * Checks how the injector makes, wires, starts and ends objects. Mappings say what a type, with an
 * optional name, resolves to; ClassInfo lists the fields to fill and the steps to run after wiring
 * and before the end. Board and Rules point to each other and write their steps into a shared
 * diary, so the tests can compare the exact order. Child injectors and contexts show which level
 * wires, keeps and ends what.
 */
#include <gmock/gmock.h>

#include "platform/base/Log.h"
#include "platform/context/Context.h"
#include "platform/context/Injector.h"

namespace game::context {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;
using testing::UnorderedElementsAre;

// Shared by all tests and written even by destructors, so it must outlive the injectors.
std::vector<std::string> diary;

// Empties the diary too, so each check sees only what happened since the last one.
std::vector<std::string> readDiary() {
    return std::exchange(diary, {});
}

class Sounds : public Object {};
class LoudSounds : public Sounds {};

/// An interface of a service that isn't derived from Object.
class Clock {
public:
    virtual ~Clock() = default;
    virtual int now() const = 0;
};
class WallClock : public Object, public Clock {
public:
    int now() const override { return 7; }
};

class Rules;

/// The board and the rules have pointers to each other.
class Board : public Object {
public:
    // Defined further down, where Rules is a complete type.
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }
    // The text tells whether the pointer was still set. The tests expect the plain "Board dies",
    // so the rules must have been taken out before.
    ~Board() override { diary.push_back(rules ? "Board dies with its rules" : "Board dies"); }

    virtual void start() { diary.push_back(rules ? "Board starts" : "Board starts without rules"); }
    void end() { diary.push_back(rules ? "Board ends" : "Board ends without rules"); }

    Rules* rules = nullptr;
};

class Rules : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }
    ~Rules() override { diary.push_back("Rules die"); }

    // Starting is right only when the circle is closed: the board is known and points back to
    // these very rules.
    void start() { diary.push_back(board && board->rules == this ? "Rules start" : "Rules start too early"); }
    void end() { diary.push_back(board && board->rules == this ? "Rules end" : "Rules end too late"); }

    Board* board = nullptr;
};

const ClassInfo& Board::info() {
    static const ClassInfo info = ClassInfo::of<Board, Object>("Board")
                                      .inject(&Board::rules)
                                      .postConstruct(&Board::start)
                                      .preDestroy(&Board::end);
    return info;
}

const ClassInfo& Rules::info() {
    static const ClassInfo info = ClassInfo::of<Rules, Object>("Rules")
                                      .inject(&Rules::board)
                                      .postConstruct(&Rules::start)
                                      .preDestroy(&Rules::end);
    return info;
}

/// Has no ClassInfo of its own, so it is wired as a Board.
class WideBoard : public Board {};

/// Has one injected field of each sort, besides those of a board.
class Level : public Board {
public:
    static const ClassInfo& info() {
        // Naming Board as the base adds its fields and steps. The clock is looked up under a name,
        // and the spare may stay null when it has no mapping.
        static const ClassInfo info = ClassInfo::of<Level, Board>("Level")
                                          .inject(&Level::sounds)
                                          .inject(&Level::clock, "wall")
                                          .inject(&Level::spare, "spare", ClassInfo::Need::Optional);
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    Ref<Sounds> sounds;
    Clock* clock = nullptr;
    Sounds* spare = nullptr;
};

class InjectorTest : public testing::Test {
protected:
    // The injector of the test before is destroyed after that test's last check and may have
    // written more entries.
    void SetUp() override { diary.clear(); }

    Injector injector;
};

TEST_F(InjectorTest, mappingsGiveWhatTheyAreMadeFor) {
    injector.map<Sounds>().toClass<LoudSounds>();
    EXPECT_NE(std::dynamic_pointer_cast<LoudSounds>(injector.get<Sounds>()), nullptr);
    // toClass makes a new object for each request, unlike toSingleton.
    EXPECT_NE(injector.get<Sounds>(), injector.get<Sounds>());

    injector.map<WallClock>().toSingleton();
    // The interface has no object of its own: asking for its mapping leads on to the singleton of
    // WallClock.
    injector.map<Clock>().toSameAs<WallClock>();
    EXPECT_EQ(injector.get<Clock>(), injector.get<WallClock>());
    EXPECT_EQ(injector.get<Clock>()->now(), 7);
    EXPECT_EQ(injector.mappingOf<Clock>()->kind, Mapping::Kind::Singleton);
    EXPECT_EQ(*injector.mappingOf<Clock>()->maker.type, typeid(WallClock));

    const auto given = make<Sounds>();
    injector.map<Sounds>("given").toValue(given);
    // A mapped null is an answer and not a missing mapping.
    injector.map<Sounds>("none").toValue(nullptr);
    EXPECT_EQ(injector.get<Sounds>("given"), given);
    EXPECT_EQ(injector.get<Sounds>("none"), nullptr);
    EXPECT_TRUE(injector.hasMapping<Sounds>("none"));
}

TEST_F(InjectorTest, unmappedClassesAreBuiltAnewAndOthersAreAnError) {
    EXPECT_NE(injector.get<Sounds>(), nullptr);
    // get builds an unmapped class on the spot, but getOrNull only looks for mappings.
    EXPECT_EQ(injector.getOrNull<Sounds>(), nullptr);
    // An abstract class can't be built, so its key is reported: the type, a bar and the name,
    // which is empty here.
    EXPECT_THAT([&] { injector.get<Clock>(); }, ThrowsMessage<std::runtime_error>(HasSubstr("Clock|")));
    // A name must be mapped, even for a class that could be built.
    EXPECT_THAT([&] { injector.get<Sounds>("loud"); }, ThrowsMessage<std::runtime_error>(HasSubstr("Sounds|loud")));
}

TEST_F(InjectorTest, sealedMappingsStay) {
    injector.map<Sounds>().toSingleton().sealed = true;
    EXPECT_THROW(injector.map<Sounds>().toClass(), std::runtime_error);
    EXPECT_THROW(injector.unmap<Sounds>(), std::runtime_error);
    // Sounds is sealed, so the whole call fails, and WallClock, which stands before it in the
    // list, must not stay mapped.
    EXPECT_THROW(injector.construct({Component::of<WallClock>(), Component::of<Sounds>()}), std::runtime_error);
    EXPECT_FALSE(injector.hasMapping<WallClock>());
    EXPECT_EQ(injector.get<Sounds>(), injector.get<Sounds>());
}

TEST_F(InjectorTest, fillsItsOwnFieldsAndThoseOfTheBases) {
    injector.map<Rules>().toSingleton();
    injector.map<Board>().toSingleton();
    injector.map<Sounds>().toClass();
    injector.map<Clock>("wall").toSingleton<WallClock>();
    const auto level = make<Level>();
    injector.injectInto(*level);
    EXPECT_EQ(level->rules, injector.get<Rules>().get());
    EXPECT_EQ(level->clock, injector.get<Clock>("wall").get());
    EXPECT_NE(level->sounds, nullptr);
    EXPECT_EQ(level->spare, nullptr);
}

TEST_F(InjectorTest, membersInACircleStartWhenAllAreWiredAndEndWhileAllStand) {
    {
        Injector level(&injector);
        // The mapping in the parent chooses the class, but the object made from it becomes a
        // member of the child.
        injector.map<Board>().toClass<WideBoard>();
        const auto members = level.construct({Component::of<Board>(), Component::of<Rules>()});
        EXPECT_NE(std::dynamic_pointer_cast<WideBoard>(members.front()), nullptr);
        EXPECT_TRUE(level.hasDirectMapping<Board>());
        // Wires all members before the first one starts, which is why both find the circle closed.
        level.injectInto(members);
        EXPECT_THAT(readDiary(), ElementsAre("Board starts", "Rules start"));
    }
    // Steps run in reverse order of starting, and both have ended before either is freed.
    EXPECT_THAT(readDiary(), ElementsAre("Rules end", "Board ends", "Rules die", "Board dies"));
}

TEST_F(InjectorTest, whatWasDestroyedEarlierDoesntEndAgain) {
    injector.map<Board>().toSingleton();
    // A value that was made elsewhere is only handed out: the injector runs no start or end step
    // for these rules.
    injector.map<Rules>().toValue(make<Rules>());
    injector.destroy(*injector.get<Board>());
    EXPECT_THAT(readDiary(), ElementsAre("Board starts", "Board ends"));
    // The board has had its end step already, so the teardown only frees it.
    injector.teardown();
    EXPECT_THAT(readDiary(), UnorderedElementsAre("Board dies", "Rules die"));
}

TEST_F(InjectorTest, whatLivesOnHoldsNothingOfWhatHasEnded) {
    injector.map<Clock>("wall").toSingleton<WallClock>();
    const auto level = make<Level>();
    {
        Injector child(&injector);
        child.map<Rules>().toSingleton();
        // The level is held by the test as well, so it outlives the child that wired it.
        child.map<Board>().toValue(level);
        child.map<Sounds>().toValue(make<Sounds>());
        child.injectInto(*level);
    }
    // What came from the child is cleared, even the Ref to the sounds, which could have kept its
    // object alive. The clock came from the parent and stays.
    EXPECT_EQ(level->rules, nullptr);
    EXPECT_EQ(level->sounds, nullptr);
    EXPECT_NE(level->clock, nullptr);
}

TEST_F(InjectorTest, anErrorOnTheWayLeavesNothingBehind) {
    injector.map<Rules>().toSingleton();
    injector.map<Board>().toSingleton<Level>();
    injector.map<Sounds>().toSingleton();
    // Rules need a Board, which is a Level here, and that needs the unmapped clock. The error
    // arises before any step has run, so both objects are freed without having started or ended.
    EXPECT_THAT([&] { injector.get<Rules>(); },
                ThrowsMessage<std::runtime_error>(AllOf(HasSubstr("Level"), HasSubstr("Clock|wall"))));
    EXPECT_THAT(readDiary(), ElementsAre("Rules die", "Board dies"));

    // The failed attempt left no half-wired singleton in the mappings, so with the clock in place
    // the same request succeeds.
    injector.map<Clock>("wall").toSingleton<WallClock>();
    injector.get<Rules>();
    EXPECT_THAT(readDiary(), ElementsAre("Board starts", "Rules start"));
}

TEST_F(InjectorTest, aFailingStepTakesBackWhatStartedBeforeIt) {
    // Without a ClassInfo of its own it is wired as a Board, and the step registered there is
    // virtual, so this override runs.
    class BadBoard : public Board {
        void start() override { throw std::runtime_error("no"); }
    };
    injector.map<Board>().toSingleton<BadBoard>();
    injector.map<Rules>().toSingleton();
    EXPECT_THROW(injector.get<Board>(), std::runtime_error);
    // The rules start first, as the board depends on them. When the board fails they are ended
    // again, while the board, which never started, gets no end step.
    EXPECT_THAT(readDiary(), ElementsAre("Rules start", "Rules end", "Rules die", "Board dies"));
}

TEST_F(InjectorTest, aPlainPointerCantHoldWhatIsMadeForItAlone) {
    // Each request makes new rules, and the plain pointer in Board wouldn't own them, so nobody
    // would keep them alive.
    injector.map<Rules>().toClass();
    injector.map<Board>().toValue(nullptr);
    EXPECT_THAT([&] { injector.build<Board>(); }, ThrowsMessage<std::runtime_error>(HasSubstr("must be a Ref")));
}

TEST_F(InjectorTest, parentsWireWhatTheyKeepAndChildrenWhatIsNew) {
    injector.map<Rules>().toSingleton();
    injector.map<Board>().toSingleton();
    injector.map<Board>("new").toClass();
    Injector child(&injector);
    child.map<Rules>().toValue(make<Rules>());
    // The parent keeps this board and wires it from its own mappings; otherwise it would point to
    // rules that end with the child.
    EXPECT_EQ(child.get<Board>()->rules, injector.get<Rules>().get());
    // This mapping makes a new object for each request, so the child that asked wires it with its
    // own rules.
    EXPECT_EQ(child.get<Board>("new")->rules, child.get<Rules>().get());
}

TEST_F(InjectorTest, singletonsThatWereMappedAnewStayForThoseWhoKnowThem) {
    // Rules need a Board, and a mapped null satisfies that.
    injector.map<Board>().toValue(nullptr);
    injector.map<Rules>().toSingleton();
    const Weak<Rules> first = injector.get<Rules>();
    injector.map<Rules>().toSingleton();
    EXPECT_NE(injector.get<Rules>(), first.lock());
    // Only a weak pointer is held here, so it is the injector that keeps the replaced singleton
    // alive.
    EXPECT_FALSE(first.expired());
}

/// Creates a context of its own while the one to which it belongs is being built, and destroys it in its pre-destroy
/// step.
class Hints : public Object {
public:
    static const ClassInfo& info() {
        static const ClassInfo info = ClassInfo::of<Hints, Object>("Hints")
                                          .inject(&Hints::_parent)
                                          .inject(&Hints::_rules)
                                          .postConstruct(&Hints::start)
                                          .preDestroy(&Hints::end);
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

private:
    // Runs in the middle of the parent's wiring, so building the clone must not disturb the
    // objects that the parent has yet to start.
    void start() {
        _clone = std::make_unique<Context>(_parent);
        Injector& injector = _clone->injector();
        injector.injectInto(injector.construct({Component::of<Board>(), Component::of<Rules>()}));
        EXPECT_NE(injector.get<Rules>().get(), _rules);
        // Each context can be found in its own injector, so here the clone hides the parent.
        EXPECT_EQ(injector.get<Context>().get(), _clone.get());
        diary.push_back("Hints start");
    }
    void end() {
        // The clone is a child of the parent context, so it goes while the parent still stands.
        // Its members end and die inside this step.
        _clone.reset();
        diary.push_back("Hints end");
    }

    Context* _parent = nullptr;
    Rules* _rules = nullptr;
    std::unique_ptr<Context> _clone;
};

TEST_F(InjectorTest, aContextCanBeBuiltWhileAnotherIs) {
    {
        Context level;
        Injector& members = level.injector();
        members.injectInto(members.construct({Component::of<Hints>(), Component::of<Board>(), Component::of<Rules>()}));
        // Members start in the order of the list, so Hints come first. The first pair of entries
        // is the clone's, written before "Hints start", and the last pair is the level's own.
        EXPECT_THAT(readDiary(),
                    ElementsAre("Board starts", "Rules start", "Hints start", "Board starts", "Rules start"));
    }
    EXPECT_THAT(readDiary(), ElementsAre("Rules end", "Board ends",                             // the level's
                                         "Rules end", "Board ends", "Rules die", "Board dies",  // the clone's
                                         "Hints end", "Rules die", "Board dies"));
}

}  // namespace
}  // namespace game::context
