/*
 * Holds the fixed table of everything the help dialog can introduce and finds entries in it by id.
 * The table is private to this code; others reach it through ALL, NONE or the lookup, which all
 * refer to the same constant rows. Nothing is copied or changed at run time, so references to
 * entries stay valid for as long as the program runs.
 */
#include "player/tutorial/HelpObject.h"

#include <algorithm>

namespace game::player {

namespace {

// Each row gives id, board width, label, animation and, for boosters, the animation on top; rows
// without the last one get an empty commonArmature(). The id is not the position: 50 stands
// seventh, right after 5, and numbers such as 7 and 35 have no row. Ids must stay unique, because
// the lookup stops at the first match and a second row would never be found. Animation names are
// keys as well: "boosterSward" leads to "_boosterSward" and to the text "txtMessage_boosterSward",
// so a spelling changed here alone would break both links.
constexpr HelpObject HELP_OBJECTS[] = {
    {0, 3, "none", "none"},
    {1, 3, "3 в ряд", "match3"},
    {2, 5, "4 в ряд", "4InLine"},
    {3, 5, "5 в ряд", "5InLine"},
    {4, 5, "Бомба T", "bombT"},
    {5, 5, "Cвайп L", "swypeL"},
    {50, 5, "Диагональ", "diagonalCrossL"},
    {52, 3, "Кот", "catSquare"},
    {6, 3, "Сетка", "destructionThorns"},
    {36, 3, "Чернила на поле", "inkAndInkElement"},
    {9, 5, "Рупор", "megaphone"},
    {11, 5, "Руны", "runes"},
    {12, 3, "Банты", "collectPiecesOfText"},
    {13, 3, "Постеры", "poster"},
    {14, 3, "Друзья", "saveFriends"},
    {16, 3, "Паутина", "destructionWeb"},
    {17, 5, "Цепь/ключик/замок", "chainLockKey"},
    {19, 3, "Туча", "cloud"},
    {20, 5, "Янтарь", "amberWithCrown"},
    {21, 3, "Листья", "leaves"},
    {18, 5, "Супер+Линия", "5InLineAnd4InLine"},
    {22, 5, "Swipe+Линия", "swypeLPlus4InLine"},
    {23, 3, "Линия+Линия", "4InLinePlus4InLine"},
    {24, 3, "Линия+Бомба", "4InLinePlusBombT"},
    {48, 5, "Линия+Кот", "catSquarePlus4InLine"},
    {53, 5, "Линия+Диагональ", "4InLinePlusDiagonalCrossL"},
    {25, 5, "Бомба+Бомба", "bombTPlusBombT"},
    {26, 5, "Супер+Бомба", "5InLinePlusBombT"},
    {27, 5, "Супер+Супер", "5InLinePlus5InLine"},
    {54, 5, "Супер+Кот", "5InLinePlusCatSquare"},
    {30, 5, "Swipe+Бонус", "swypeLPlus5InLinePlusSwypeL"},
    {49, 5, "Кот+Кот", "catSquarePlusCatSquare"},
    {46, 5, "Мороженное+Диагональ", "5Plus1StoneAndDiagonalCrossL"},
    {47, 5, "Мороженное+Кот", "5Plus1StoneAndCatSquare"},
    {51, 5, "Мороженое+Камень", "5Plus1Stone"},
    {28, 5, "Свет", "colorCellLight"},
    {29, 5, "Свет AI", "colorCell1PlusColorCell2"},
    {31, 3, "Крафт 1", "craftLvl1Lvl2"},
    {32, 3, "Крафт 2", "craftLvl1Lvl2Lvl3"},
    {55, 5, "Портал", "teleporAndCloud"},
    {15, 3, "Бустер 'хлопушка'", "boosterPetard", "boosterPetard"},
    {33, 5, "Бустер 'Меч'", "boosterSward", "boosterSward"},
    {34, 5, "Бустер 'Призрак'", "boosterGhost", "boosterGhost"},
    {44, 5, "Бустер 'Когти'", "boosterPaw", "boosterPaw"},
    {45, 5, "Бустер 'Lollipop'", "boosterLollipop", "boosterLollipop"},
    {37, 5, "Муза финиш", "motionStoneFinish"},
    {38, 5, "Муза портал", "motionStonePortalIn"},
    {39, 5, "Муза блокер", "motionStoneAndBlocker"},
    {40, 5, "Кнопка платформы", "buttonAndPlatform"},
    {41, 5, "Рычаг платформы", "leverAndPlatform"},
    {42, 3, "Цветы рандом", "flowerRandomTypeColor"},
    {43, 3, "Цветы цвет", "flowerOrangeAndPurpleColor"},
    {56, 5, "Сундуки", "chests"},
    {57, 5, "Конвейер", "conveyors"},
    {58, 5, "Заборы", "fences"},
    {59, 5, "Гномы", "gnomes"},
    {60, 3, "Банки", "jars"},
    {61, 5, "Шары", "balloons"},
    {62, 5, "Брёвна", "logs"},
    {63, 3, "Поле по частям", "nextPart"},
    {64, 5, "Рыбки", "fishes"},
    {65, 5, "Улитки", "snails"},
    {66, 5, "Течение", "current"},
    {67, 5, "Привидения", "ghosts"},
    {68, 5, "Плоты", "rafts"},
    {69, 3, "Кляксы", "inkBlots"},
    {70, 5, "Чернильницы", "inkwells"},
    {71, 5, "Зеркала", "mirrors"},
    {72, 5, "Волки", "wolves"},
    {73, 5, "Загоны", "pens"},
    {74, 3, "Падение вверх", "upwards"},
    {75, 5, "Стенки", "walls"},
    {76, 5, "Несколько мышек", "mice"},
    {77, 5, "Руны в песке", "buriedRunes"},
    {78, 5, "Лента от взрыва", "busyBelts"},
    {79, 5, "Трубы", "springs"},
    {80, 5, "Облака", "clouds"},
    {85, 5, "Бонусы как цель", "bonusGoals"},
    {86, 5, "Цветные рычаги", "winches"},
    {87, 5, "Золотые раковины", "goldenShells"},
    {88, 5, "Очки как цель", "scores"},
    {89, 5, "Прочные банки", "strongJars"},
    {90, 5, "Темнота", "darkness"},
    {95, 5, "Карусели", "carousels"},
    {96, 5, "Колёса", "wheels"},
    {97, 5, "Пустые сетки", "emptyNets"},
    {98, 5, "Бочки", "barrels"},
};

}  // namespace

// Bound to the first row, so the "none" entry has to stay at the top; a row put before it would
// become the answer for unknown ids.
const HelpObject& HelpObject::NONE = HELP_OBJECTS[0];
// Includes the "none" row, which code that lists the entries for a choice has to expect. Like
// NONE, it is set up from constants, before any initialisation that runs code at start.
const std::span<const HelpObject> HelpObject::ALL = HELP_OBJECTS;

const HelpObject& HelpObject::getStartingHelpObjectById(int id) {
    // Searches by the id field, since ids and positions differ. Id 7 has no row, so it gives NONE;
    // id 0 finds that same row directly, so a caller can't tell the two cases apart by the result.
    const auto found = std::ranges::find(ALL, id, &HelpObject::id);
    return found != ALL.end() ? *found : NONE;
}

}  // namespace game::player
