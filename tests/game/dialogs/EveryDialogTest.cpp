// Opens each row of the table in the running game, and treats it as a player would. PICTURES=folder saves what it sees.

#include <fmt/format.h>
#include <gmock/gmock.h>

#include <set>

#include "platform/tween/Tweens.h"
#include "shell/layout/ApplicationLayers.h"
#include "tests/game/dialogs/DialogRow.h"
#include "tests/ui/inspectScreen.h"

namespace game::test {

void PrintTo(const DialogRow& row, std::ostream* out) {
    *out << row.name();
}

namespace {

using testing::IsEmpty;

class EveryDialog : public testing::TestWithParam<DialogRow> {
protected:
    enum class Shape { Landscape, Portrait };

    void turnTo(Shape shape) { game.resize(shape == Shape::Landscape ? 950 : 360, 640); }

    void turnOpenDialogTo(Shape shape) {
        turnTo(shape);
        if (row.closesWhenTurned) {
            expectNothingLeft();
            open();
        }
    }

    void open() {
        if (row.prepare) {
            row.prepare(game);
        }
        _tweensBefore = tween::Tweens::count();
        game.dialogs().createWindowById(row.sample.id, row.sample.params(), {});
        game.waitFor(row.sample.id, 5);
        const Ref<ui::DialogWindowScenery> opening = refTo(game.dialogs().getWindow(row.sample.id));
        dialog = opening;
        game.waitUntil("the dialog has opened", [&] { return opening->opened(); }, 10);
        game.player().seconds(row.secondsToSettle);
    }

    void inspect(const std::string& shot) {
        SCOPED_TRACE(shot);
        game.player().frames(2);
        game.picture(fmt::format("{}-{}", row.name(), shot));
        ASSERT_TRUE(game.dialogs().isWindowOpened(row.sample.id)) << game.log.takeErrors();
        EXPECT_THAT(ui::inspectScreen(*dialog.lock(), ui::SMALLEST_FONT_OF_DIALOGS), IsEmpty());
        EXPECT_EQ(game.log.takeErrors(), "");
    }

    std::vector<ui::Sight> look() {
        game.player().seconds(1);  // bars fill
        return ui::lookAt(*dialog.lock(), game.player());
    }

    /// What a dialog's listeners could still do is safe once it is freed, because they hold it weakly.
    void expectNothingLeft() {
        game.waitUntilGone(row.sample.id, 5);
        game.player().seconds(1);
        for (int second = 0; second < 3 && tween::Tweens::count() > _tweensBefore; ++second) {
            game.player().seconds(1);  // rewards may still be flying
        }
        EXPECT_TRUE(dialog.expired()) << "Something still owns the dialog";
        EXPECT_TRUE(game.dialogs().checkDialogsEmpty()) << "A dialog is open or queued, or the queue is locked";
        EXPECT_FALSE(game.dialogs().isWaitViewVisible());
        EXPECT_EQ(shell::ApplicationLayers::getInstance()->clickBlocker->numChildren(), 0) << "The veil has stayed";
        EXPECT_TRUE(game.tweensComeDownTo(_tweensBefore)) << "Tweens or delayed calls go on";
    }

    const DialogRow& row = GetParam();
    EmptyGame game;
    Weak<ui::DialogWindowScenery> dialog;

private:
    size_t _tweensBefore = 0;
};

TEST_P(EveryDialog, opensTurnsAndCloses) {
    ui::switchLanguage(game.player(), "en");
    turnTo(Shape::Landscape);
    open();
    inspect("en-landscape");
    turnOpenDialogTo(Shape::Portrait);
    inspect("en-portrait");
    if (row.closeButton.empty()) {
        game.dialogs().closeWindow(row.sample.id);
    } else {
        game.tap(row.closeButton);
    }
    expectNothingLeft();

    ui::switchLanguage(game.player(), "ru");
    open();
    inspect("ru-portrait");
    turnOpenDialogTo(Shape::Landscape);
    inspect("ru-landscape");
    EXPECT_THAT(ui::checkBindingsInEveryVariant(*dialog.lock()), IsEmpty());
    game.player().press(engine::Key::Escape);
    if (!row.closesOnBack) {
        game.player().seconds(row.closesByItself ? 0.1 : 1);
        ASSERT_TRUE(game.dialogs().isWindowOpened(row.sample.id)) << "Back has closed it";
        game.dialogs().closeWindow(row.sample.id);
    }
    expectNothingLeft();
}

TEST_P(EveryDialog, looksTheSameAfterTurningAsWhenItOpens) {
    if (row.closesWhenTurned || row.closesByItself) {
        return;
    }
    turnTo(Shape::Landscape);
    open();
    const std::vector<ui::Sight> wide = look();
    turnTo(Shape::Portrait);
    const std::vector<ui::Sight> turnedTall = look();
    game.dialogs().closeWindow(row.sample.id);
    expectNothingLeft();
    open();
    EXPECT_THAT(ui::compareSights(look(), turnedTall), IsEmpty()) << "after a wide window";
    turnTo(Shape::Landscape);
    EXPECT_THAT(ui::compareSights(wide, look()), IsEmpty()) << "after a tall window";
    EXPECT_EQ(game.log.takeErrors(), "");
}

INSTANTIATE_TEST_SUITE_P(, EveryDialog, testing::ValuesIn(DialogRows::all()),
                         [](const testing::TestParamInfo<DialogRow>& row) { return row.param.name(); });

TEST(EveryDialogTable, hasARowForEachRegisteredDialog) {
    const EmptyGame game;
    std::set<std::string> ids;
    for (const DialogRow& row : DialogRows::all()) {
        if (!row.isUnregistered) {
            ids.insert(row.sample.id);
        }
    }
    EXPECT_THAT(game.dialogs().registeredDialogs(), testing::UnorderedElementsAreArray(ids));
}

}  // namespace
}  // namespace game::test
