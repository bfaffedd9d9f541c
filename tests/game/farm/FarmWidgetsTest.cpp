/*
 * Checks the path from which a farm icon is loaded, the order of names and the order of buildings
 * in a list of upgrades. The icon and the names need no running game. The buildings do: their
 * upgrades are started before the farm is entered, and then the list is sorted.
 */
#include <gtest/gtest.h>

#include "farm/field/farmSorters.h"
#include "platform/base/quickSort.h"
#include "tests/game/farm/FarmGame.h"
#include "widgets/farm/MetagameIconConinater.h"

namespace game::test {

TEST(FarmIcon, TakesTheFileThatFitsItsSize) {
    const struct {
        float size;
        // The cases sit on both sides of the limits 78 and 150, and 0 gives "small", not "tiny".
        // The second side is half the first and doesn't lower the choice: 78 by 39 is still
        // "small".
        const char* folder;
    } cases[] = {{0, "small"}, {77, "tiny"}, {78, "small"}, {149, "small"}, {150, "medium"}};
    const auto icon = make<widgets::MetagameIconConinater>();
    for (const auto& [size, folder] : cases) {
        icon->targetSize(size, size / 2);
        EXPECT_EQ(icon->getUrl("egg"), std::string("metaGame/icons/resources/") + folder + "/egg.png");
    }
    icon->setIsCommon();
    EXPECT_EQ(icon->getUrl("egg"), "metaGame/icons/common/egg.png");
    icon->setIconOptions({.isMarket = true});
    EXPECT_EQ(icon->getUrl("egg"), "metaGame/icons/market/egg.png");
}

TEST(FarmSorters, NamesGoAsInADictionary) {
    using Names = std::vector<std::string>;
    Names names{"cow2", "Cow", "Duck", "cow_1", "cows", "cow", "bee"};
    quickSort(names, by(&farm::dictionaryKey));
    // Case doesn't separate words, and an underscore comes before digits, digits before letters.
    EXPECT_EQ(names, (Names{"bee", "cow", "Cow", "cow_1", "cow2", "cows", "Duck"}));
}

TEST(FarmSorters, RunningUpgradesComeFirstByTheTimeThatIsLeft) {
    FarmGame game(FarmGame::Outside);
    for (const char* const tag : {"crop1", "windmill", "kitchen"}) {
        game.build(tag, tag == std::string_view("crop1") ? 2 : 1);
    }
    game.startBuilding("kitchen");
    game.startBuilding("windmill");
    game.enter();
    const std::vector expected{game.object("windmill"), game.object("kitchen"), game.object("crop1")};
    // Begins in reverse order, so a sorter that does nothing fails.
    std::vector buildings(expected.rbegin(), expected.rend());
    quickSort(buildings, farm::BuildingsUpgradeSorter);
    EXPECT_EQ(buildings, expected);
}

}  // namespace game::test
