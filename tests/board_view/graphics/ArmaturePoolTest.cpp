/*
 * Checks the pool that lends out animated figures, and ArmaturePoolObject, the handle through
 * which a figure is borrowed, played and given back. Creating a handle takes a figure for an id
 * out of the pool and puts it into a container; returnToPool takes it off again and makes it ready
 * for another id. The tests follow this round through the counts of the pool, the children of the
 * container and the active entries of the juggler. Others make sure that missing graphics are
 * reported while loading, not during play.
 */
#include <filesystem>
#include <fstream>

#include "animation/armature/FastArmature.h"
#include "board_view/checkGraphics.h"
#include "board_view/graphics/ArmaturePoolObject.h"
#include "tests/board_view/BoardViewTest.h"

namespace game::board_view {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

struct ArmaturePoolTest : BoardViewTest {
    // Builds a separate pool from a configuration text. The pool looks up armatures and animations
    // while it is built, so a wrong name throws here, before any figure is asked for.
    Ref<ArmaturePool> poolOf(std::string_view text) {
        PoolConfig config;
        appendConfig(config, text);
        return make<ArmaturePool>(assets->graphics(), std::move(config));
    }

    ArmaturePool& pool = *assets->armatures();
    Ref<display::Sprite> parent = make<display::Sprite>();
};

TEST_F(ArmaturePoolTest, warmsUpSoManyFiguresAtATime) {
    const Ref<ArmaturePool> small = poolOf(R"({
        "a": {"type": "mesh", "useCache": true, "armature": "red", "animations": ["red"], "count": 40},
        "b": {"type": "fast", "useCache": true, "armature": "mark", "count": 5},
        "c": {"type": "mesh", "armature": "mark"}})");
    // Asking for 0 figures must be harmless and make none; the 30 counted below all come from the
    // next call.
    small->warmUpNext(0);
    small->warmUpNext(30);
    EXPECT_EQ(small->idleCount(), 30);
    EXPECT_FALSE(small->ready());
    small->warmUpNext(30);
    // The total is 40 + 5 = 45, as \"c\" gives no count. After the first 30 only 15 are left, so
    // this call makes fewer than it is allowed to.
    EXPECT_EQ(small->idleCount(), 45);
    EXPECT_EQ(small->warmedUpCount(), small->totalCount());
    EXPECT_TRUE(small->ready());
}

TEST_F(ArmaturePoolTest, whatTheGraphicsLackShowsAtLoad) {
    EXPECT_NO_THROW(checkGraphics(pool));
    // An empty configuration makes a valid pool; it is the check that finds the first id without
    // an entry.
    EXPECT_THAT([&] { checkGraphics(*poolOf("{}")); },
                ThrowsMessage<std::invalid_argument>("No graphics config for red"));
    EXPECT_THAT([&] { poolOf(R"({"a": {"type": "fast", "armature": "nobody"}})"); },
                ThrowsMessage<std::runtime_error>(HasSubstr("nobody")));
    EXPECT_THAT([&] { poolOf(R"({"a": {"type": "fast", "armature": "red", "animations": ["dance"]}})"); },
                ThrowsMessage<std::runtime_error>(HasSubstr("dance")));
}

TEST_F(ArmaturePoolTest, everyIdThatTheSourcesNameIsCheckedAtLoad) {
    namespace fs = std::filesystem;
    const std::vector<std::string> checked = neededGraphics();
    // Finds the sources through the running program: the entry \"tests\" beside it is resolved to
    // its real place, and the folder above that holds src/board_view.
    const fs::path tests = fs::canonical(fs::read_symlink("/proc/self/exe").parent_path() / "tests");
    int found = 0;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(tests.parent_path() / "src/board_view")) {
        // A folder gives an empty path, so the stream fails to open and the loop below has no
        // turn.
        std::ifstream source(file.is_regular_file() ? file.path() : "");
        // What lies between two quotes is a text, or else code, which is no id.
        for (std::string text; std::getline(source, text, '"');) {
            // Some ids are put together from a text and a colour, so each text is also tried with
            // one colour added.
            for (const std::string& id : {text, text + "_red"}) {
                found += pool.exists(id);
                EXPECT_TRUE(!pool.exists(id) || std::ranges::count(checked, id) > 0)
                    << text << " of " << file.path().filename() << " belongs in checkGraphics.cpp";
            }
        }
    }
    // Guards the test itself: if the walk found no sources or no ids, the expectations inside the
    // loop would have nothing to refuse and the test would pass.
    EXPECT_GT(found, 50);
}

TEST_F(ArmaturePoolTest, aFigureComesBackOnceAndServesAnotherIdAsNew) {
    int completed = 0;
    ArmaturePoolObject first("red_create", *parent);
    const animation::BaseArmature* const figure = &first.armature();
    first.play();
    first.onComplete(Delegate<void()>::closure(parent.get(), [&] { ++completed; }));
    // Leaves traces on the figure, a stopped clock, half transparency and a shifted position,
    // which must be gone when it is lent out again.
    first.armature().animation().setTimeScale(0);
    first.display().setAlpha(0.5F);
    first.display().setX(7);
    EXPECT_EQ(pool.outCount(), 1);
    first.returnToPool();
    // A second return through the same handle must do nothing; counted twice, one figure could be
    // lent to two borrowers.
    first.returnToPool();
    EXPECT_EQ(std::pair(pool.outCount(), pool.idleCount()), std::pair(0, 1));
    EXPECT_EQ(parent->numChildren(), 0);

    ArmaturePoolObject second("mark", *parent);
    // The very same figure now serves an id with another animation, which shows that idle figures
    // aren't bound to the id they were made for.
    EXPECT_EQ(&second.armature(), figure);
    EXPECT_EQ(second.animationName(), "mark");
    EXPECT_EQ(std::pair(second.display().alpha(), second.display().x()), std::pair(1.0F, 0.0F));
    player.seconds(second.play() + 0.1);
    EXPECT_FALSE(second.isPlaying());
    // The second run has finished, yet the callback set by the first borrower stays silent: it was
    // dropped with the return.
    EXPECT_EQ(completed, 0);
}

TEST_F(ArmaturePoolTest, onlyWhatPlaysIsInTheJuggler) {
    const int before = scenery->juggler.activeCount();
    ArmaturePoolObject figure("red_create", *parent);
    EXPECT_EQ(scenery->juggler.activeCount(), before);

    figure.play();
    // Playing a figure that already plays must not add it to the juggler twice, or its time would
    // run at double speed.
    const float seconds = figure.play();
    EXPECT_EQ(scenery->juggler.activeCount(), before + 1);
    // The figure is given back from within its own completion callback, so the handle must bear
    // being emptied while the animation is still reporting its end.
    figure.onComplete(Delegate<void()>::closure(parent.get(), [&] { figure.returnToPool(); }));
    player.seconds(seconds - 0.05);
    EXPECT_TRUE(figure.isPlaying());
    player.seconds(0.1);
    EXPECT_FALSE(figure);
    EXPECT_EQ(scenery->juggler.activeCount(), before);

    figure = ArmaturePoolObject("red_create", *parent);
    // With 0 as the number of plays the animation repeats without end, so it still runs after
    // three times its length.
    figure.play({}, 0);
    player.seconds(3 * seconds);
    EXPECT_TRUE(figure.isPlaying());
    // Showing the figure as a still picture also takes it out of the juggler.
    figure.show();
    EXPECT_EQ(scenery->juggler.activeCount(), before);
}

TEST_F(ArmaturePoolTest, aSlotIsEmptiedWhenItsFigureGoesBack) {
    const auto shownIn = [](const ArmaturePoolObject& figure) {
        return dynamic_cast<animation::FastArmature&>(figure.armature()).getSlot("2")->display();
    };
    ArmaturePoolObject carrier("red_effect_square_container", *parent);
    // Remembers what the slot holds by itself, before anything is hung into it, to compare it once
    // the carrier has been returned.
    const Ref<display::DisplayObject> own = shownIn(carrier);
    EXPECT_EQ(carrier.slot("nowhere"), nullptr);
    ArmaturePoolObject load("blue_effect_bomb", *carrier.slot("2"));
    EXPECT_EQ(load.slot("2"), nullptr);
    EXPECT_EQ(load.display().parent(), shownIn(carrier).get());

    // Returning the carrier must put the slot's own picture back, or the next borrower would see
    // the foreign load. The load is only taken out and not disposed, as it has a handle of its
    // own.
    carrier.returnToPool();
    EXPECT_EQ(shownIn(ArmaturePoolObject("red_effect_square_container", *parent)), own);
    EXPECT_EQ(load.display().parent(), nullptr);
    EXPECT_FALSE(load.display().disposed());
}

TEST_F(ArmaturePoolTest, aFigureThatEndedWithItsContainerIsNotHandedOutAgain) {
    ArmaturePoolObject figure("red", *parent);
    parent->dispose();
    // Disposing the container has ended the figure as well. The return still lowers the count of
    // those out, but the figure must not join the idle ones.
    figure.returnToPool();
    EXPECT_EQ(std::pair(pool.outCount(), pool.idleCount()), std::pair(0, 0));
}

TEST(GraphicsFactory, recordsFewerFramesOnSmallDevices) {
    // The limit of 512 belongs to the small devices: 512 gives 30 frames, 513 gives 45. With false
    // as the second argument the size has no say, and even 0 gives 60.
    EXPECT_EQ(GraphicsFactory::initFps(512, true), 30);
    EXPECT_EQ(GraphicsFactory::initFps(513, true), 45);
    EXPECT_EQ(GraphicsFactory::initFps(0, false), 60);
}

}  // namespace
}  // namespace game::board_view
