/*
 * Shows single rows of the leaderboard and of the choice lists on an otherwise empty screen, and
 * checks their texts, marks and taps. The fixture's shown names a row and puts it on the stage,
 * and the tests then look up its parts by paths that begin with that name. Rows are shown at
 * different heights where several are needed at once.
 */
#include <gmock/gmock.h>

#include "shell/Repository.h"
#include "tests/game/EmptyGame.h"
#include "tests/ui/inspectScreen.h"
#include "widgets/choices/CountryItem.h"
#include "widgets/choices/LanguageTile.h"
#include "widgets/leaderboard/LeaderboardInfoItem.h"
#include "widgets/leaderboard/LeaderboardItem.h"
#include "widgets/leaderboard/LeaderboardRewardItem.h"

namespace game::widgets {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct ListRows : testing::Test {
    template <class Row>
    Ref<Row> shown(Ref<Row> row, const std::string& name, float y) {
        row->setName(name);
        game.show(row, {10, y});
        return row;
    }

    test::EmptyGame game;
};

TEST_F(ListRows, onePooledRowShowsEachPlayerWithTheMarksOfTheirPlace) {
    const std::string me = shell::Repository::getInstance()->socialUser.userId;
    // The order makes the reused row both gain and lose marks: place 7 must drop the Place_1 of
    // the case before it, and place 11 the Top10Selection of place 10. The player's own row has
    // PlayerSelection in place of Top10Selection, as at place 5.
    const struct {
        int position;
        std::string socialId;
        std::string marks;
    } cases[] = {
        {1, "a", "Place_1"},
        {7, "b", "tfPlace DefaultPlaceBg Top10Selection"},
        {5, me, "tfPlace DefaultPlaceBg PlayerSelection"},
        {3, "c", "Place_3 Top10Selection"},
        {10, "d", "tfPlace DefaultPlaceBg Top10Selection"},
        {11, "e", "tfPlace DefaultPlaceBg"},
        {1, me, "Place_1 PlayerSelection"},
    };
    // Shared by all the cases; a pool for each of them would have no row to hand on.
    const auto pool = make<ui::ScrollElementsPool>();
    std::set<const display::DisplayObject*> rows;
    for (const auto& each : cases) {
        const player::LeaderboardUser user{"Ann " + each.socialId, 4200, 96, each.position, each.socialId, ""};
        const auto item = shown(make<LeaderboardItemContainer>(user, pool), "Row", 10);
        item->show();
        rows.insert(item->getRealViewItem());
        // Exactly one child with a width means that the photo has loaded and nothing else is left
        // in the slot.
        game.waitUntil("the photo is shown", [&] {
            const auto& slot = dynamic_cast<display::DisplayObjectContainer&>(game.waitFor("Row.ContainerAvatar"));
            return slot.numChildren() == 1 && slot.getChildAt(0)->width() > 0;
        });

        std::string marks;
        for (const char* mark :
             {"Place_1", "Place_2", "Place_3", "tfPlace", "DefaultPlaceBg", "PlayerSelection", "Top10Selection"}) {
            // Marks are joined in the order of this list, so the expected strings have to keep to
            // it.
            marks += game.find(std::string("Row.") + mark) ? (marks.empty() ? "" : " ") + std::string(mark) : "";
        }
        EXPECT_EQ(marks, each.marks) << "place " << each.position;
        // The player's own name stands in a text field of its own.
        EXPECT_EQ(game.textAt(each.socialId == me ? "Row.tfName_player" : "Row.tfName"), user.name);
        game.picture("leaderboard-row-" + std::to_string(each.position));
        // The row has to be given up before the next container asks the pool. The set of addresses
        // then ends with a single entry.
        item->removeFromParent(true);
    }
    EXPECT_EQ(rows.size(), 1);
}

TEST_F(ListRows, aRewardRowShowsAtMostTwoRewards) {
    shown(make<LeaderboardRewardItem>(player::LeaderBoardTaskData{.need = 3, .rewards = {{"coins", 500}}}), "One", 10);
    // The wand's count reads "x2", while 7200 seconds are two hours, so that text has to begin
    // with 2. The plus sign belongs between two rewards, and the row with one reward has none.
    shown(make<LeaderboardRewardItem>(
              player::LeaderBoardTaskData{.need = 1, .rewards = {{"wand", 2}, {"unlimitedLives", 7200}, {"coins", 9}}}),
          "Three", 170);
    const auto info = shown(make<LeaderboardInfoItem>(true), "Info", 330);
    game.picture("leaderboard-rewards");

    EXPECT_EQ(game.textAt("One.tfText"), "Reward for place 3:");
    EXPECT_EQ(game.textAt("One.tfCount_1"), "500");
    EXPECT_FALSE(game.find("One.IconPlus"));
    EXPECT_EQ(game.textAt("Three.tfCount_1"), "x2");
    EXPECT_THAT(game.textAt("Three.tfCount_2"), testing::StartsWith("2"));
    EXPECT_TRUE(game.find("Three.IconPlus"));
    EXPECT_THAT(ui::inspectScreen(*info), IsEmpty());
}

TEST_F(ListRows, aTapChoosesALanguageOrACountry) {
    std::vector<std::string> chosen;
    const auto language = shown(make<LanguageTile>(), "Language", 10);
    // One callback serves both widgets, so chosen also records the order of the taps.
    const auto choose =
        LanguageTile::Callback::closure(language.get(), [&](const std::string& key) { chosen.push_back(key); });
    language->setContent("xx", "Elvish", choose);
    // There is no flag for "xx", and the error is expected. Taking it from the log keeps it apart
    // from errors nobody expected.
    EXPECT_THAT(game.log.takeErrors(), testing::HasSubstr("I need language's flag => LangIcon_xx"));
    // Filling the same tile again must replace the key as well: the tap below reports "ru", not
    // "xx".
    language->setContent("ru", "Русский", choose);
    const auto country = shown(make<CountryItem>(), "Country", 140);
    country->setContent("KZ", "Kazakhstan", choose);

    EXPECT_FALSE(game.find("Language.CheckIcon"));
    game.tap("languageItemButton");
    game.tap("CountryButton");
    game.picture("choices");
    EXPECT_TRUE(game.find("Language.CheckIcon"));
    EXPECT_THAT(chosen, ElementsAre("ru", "KZ"));
}

}  // namespace
}  // namespace game::widgets
