/*
 * Checks that an event type mapped to a command class makes a fresh command for each event, wires
 * it and runs it. The commands are mapped in a child context, while the events are dispatched in
 * the application's. The World, mapped in the application, records what ran and also owns the
 * child context, so a command can end it from within.
 */
#include <gmock/gmock.h>

#include "platform/context/Context.h"
#include "platform/context/EventCommandMap.h"

namespace game::context {
namespace {

using events::Event;
using testing::ElementsAre;

class SwipeEvent : public Event {
public:
    SwipeEvent(std::string type, int swiped) : Event(std::move(type)), stone(swiped) {}

    int stone;
};

/// Notes what the commands did, and has the objects that they work on.
class World : public Object {
public:
    std::vector<std::string> done;
    std::unique_ptr<Context> level;
    // Weak, so that a test can see whether a command was freed after it ran.
    Weak<Object> lastCommand;
};

class Command : public Object {
public:
    static const ClassInfo& info() {
        static const ClassInfo info = ClassInfo::of<Command, Object>("Command")
                                          .inject(&Command::world)
                                          .inject(&Command::commands)
                                          .inject(&Command::event);
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    void execute() {
        world->lastCommand = weak_from_this();
        world->done.push_back(event->type());
    }
    // Removes the mapping while its own event is still being dispatched. The command has to live
    // on through this, since it uses its fields afterwards.
    void unmapItself() {
        commands->unmap<Command>(event->type());
        execute();
    }
    // Destroys the context whose map is running this command. The step is noted first, while the
    // world and the event are certainly there.
    void endContext() {
        execute();
        world->level.reset();
    }

    World* world = nullptr;
    EventCommandMap* commands = nullptr;
    Event* event = nullptr;
};

// Asks for the derived event class, so it gets at the stone without a cast.
class SwipeCommand : public Object {
public:
    static const ClassInfo& info() {
        static const ClassInfo info = ClassInfo::of<SwipeCommand, Object>("SwipeCommand")
                                          .inject(&SwipeCommand::_world)
                                          .inject(&SwipeCommand::_event);
        return info;
    }
    const ClassInfo& classInfo() const override { return info(); }

    void execute() { _world->done.push_back("stone " + std::to_string(_event->stone)); }

private:
    World* _world = nullptr;
    SwipeEvent* _event = nullptr;
};

class EventCommandMapTest : public testing::Test {
protected:
    // The child context finds the World through its parent, so it must be mapped there for the
    // commands to be wired. The pointer commands belongs to the level and is of no use once
    // endContext has run.
    EventCommandMapTest() {
        application.injector().map<World>().toValue(world);
        world->level = std::make_unique<Context>(&application);
        commands = world->level->injector().get<EventCommandMap>().get();
    }

    void dispatch(Event&& event) { application.injector().get<events::EventDispatcher>()->dispatchEvent(event); }

    Ref<World> world = make<World>();
    Context application;
    EventCommandMap* commands;
};

TEST_F(EventCommandMapTest, eachEventMakesACommandThatKnowsIt) {
    commands->map<Command>("go");
    commands->map<SwipeCommand>("swipe");
    dispatch(Event("go"));
    // Nobody keeps the command after it has run, so the weak pointer is empty.
    EXPECT_TRUE(world->lastCommand.expired());
    dispatch(SwipeEvent("swipe", 5));
    dispatch(Event("other"));
    EXPECT_THAT(world->done, ElementsAre("go", "stone 5"));

    commands->unmap<Command>("go");
    dispatch(Event("go"));
    EXPECT_EQ(world->done.size(), 2);
}

TEST_F(EventCommandMapTest, aCommandCanUnmapItself) {
    // The method given here runs in place of execute.
    commands->map<Command>("go", &Command::unmapItself);
    dispatch(Event("go"));
    dispatch(Event("go"));
    EXPECT_THAT(world->done, ElementsAre("go"));
}

TEST_F(EventCommandMapTest, aCommandCanEndItsContextAndWithItTheCommandsAfterIt) {
    // Both commands are mapped to the same event, and the first one ends the context. So the
    // second doesn't run, neither for this event nor for the next, and only one entry is noted.
    commands->map<Command>("swipe", &Command::endContext);
    commands->map<SwipeCommand>("swipe");
    dispatch(SwipeEvent("swipe", 5));
    dispatch(SwipeEvent("swipe", 6));
    EXPECT_THAT(world->done, ElementsAre("swipe"));
}

}  // namespace
}  // namespace game::context
