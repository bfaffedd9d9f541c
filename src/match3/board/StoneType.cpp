/*
 * Keeps the one table of stone kinds and the ways to get from a name to an entry. The named
 * constants are pointers into that table, found by name at compile time, so comparing two kinds
 * means comparing two addresses. Names from data go through getStoneType(), which always answers
 * with a kind, while findStoneType() searches a list of the caller's and may answer null. Nothing
 * here changes at run time, so all callers share the same entries without owning them.
 */
#include "match3/board/StoneType.h"

#include <algorithm>
#include <cctype>

namespace game::match3 {

namespace {

// Rows stand in the order of their ids, which all() promises to its callers. Ids are used as data,
// so a new kind takes a new id at the end rather than one in the middle. A row names only what
// differs from the defaults in the header: "red" sets no unlockFallDelay and so keeps its cell for
// 0.15 seconds. The fields in a row must follow the order of their declaration, or the row does
// not compile.
constexpr StoneType KINDS[] = {
    {.id = 1, .name = "regular_any"},
    {.id = 2, .name = "random_type", .canMatch = true, .skipViewUpdate = true},
    {.id = 3, .name = "platform_btn", .barrier = true, .waitForExplosion = true, .unlockFallDelay = 1.2f},
    {.id = 4, .name = "platform_lever", .barrier = true, .waitForExplosion = true},
    {.id = 5, .name = "red", .canMatch = true, .regular = true},
    {.id = 6, .name = "blue", .canMatch = true, .regular = true},
    {.id = 7, .name = "green", .canMatch = true, .regular = true},
    {.id = 8, .name = "yellow", .canMatch = true, .regular = true},
    {.id = 9, .name = "orange", .canMatch = true, .regular = true},
    {.id = 10, .name = "purple", .canMatch = true, .regular = true},
    {.id = 11, .name = "pink", .canMatch = true, .regular = true},
    {.id = 12, .name = "empty", .skipViewUpdate = true},
    {.id = 13, .name = "empty_net", .barrier = true},
    {.id = 14, .name = "empty_column"},
    {.id = 15, .name = "super", .isSuperStone = true},
    {.id = 16, .name = "ice_cream", .isSuperStone = true},
    {.id = 17, .name = "plate", .barrier = true},
    {.id = 18, .name = "water", .barrier = true},
    {.id = 19, .name = "lock", .barrier = true},
    {.id = 20, .name = "rune_claw", .rune = true, .unlockFallDelay = 1.3f},
    {.id = 21, .name = "rune_ball", .rune = true, .unlockFallDelay = 1.3f},
    {.id = 22, .name = "rune_paw", .rune = true, .unlockFallDelay = 1.3f},
    {.id = 23, .name = "rune_eye", .rune = true, .unlockFallDelay = 1.3f},
    {.id = 24, .name = "runeany", .unlockFallDelay = 1.3f},
    {.id = 25, .name = "milk", .unlockFallDelay = 0.3f},
    {.id = 26, .name = "swirl", .waitForExplosion = true, .unlockFallDelay = 0.5f},
    {.id = 27, .name = "fish", .barrier = true},
    {.id = 28, .name = "chest", .barrier = true},
    {.id = 29, .name = "swipe", .isSuperStone = true},
    {.id = 30, .name = "horn", .barrier = true, .waitForExplosion = true, .unlockFallDelay = 0.5f},
    {.id = 31, .name = "craft", .canMatch = true, .waitForExplosion = true, .unlockFallDelay = 0.3f},
    {.id = 32,
     .name = "craft_destroyed",
     .canMatch = true,
     .skipViewUpdate = true,
     .waitForExplosion = true,
     .unlockFallDelay = 0.3f},
    {.id = 33, .name = "glass", .canMatch = true},
    {.id = 34, .name = "blocker_moved"},
    {.id = 35, .name = "inkwell", .barrier = true, .waitForExplosion = true, .unlockFallDelay = 0.5f},
    {.id = 36, .name = "motion", .waitForExplosion = true, .unlockFallDelay = 0.3f},
    {.id = 37, .name = "ghost", .barrier = true},
    {.id = 38, .name = "flower", .barrier = true, .waitForExplosion = true, .unlockFallDelay = 0.52f},
    {.id = 39, .name = "gnome", .barrier = true, .waitForExplosion = true, .unlockFallDelay = 1.0f},
    {.id = 40, .name = "wolf", .barrier = true, .waitForExplosion = true, .unlockFallDelay = 0.7f},
};
// Stops the build if the table outgrows what StoneTypeSet can hold, instead of letting a set fail
// at run time.
static_assert(StoneTypeSet::canHold(KINDS));

// Compares names exactly, including case, and gives the address of the table's own entry, never of
// a copy. Being constexpr, it serves both the constants below and lookups at run time.
constexpr const StoneType* find(std::string_view name) {
    for (const StoneType& kind : KINDS) {
        if (kind.name == name) {
            return &kind;
        }
    }
    // A constant below whose name is not in the table would still compile, but be null, so a kind
    // has to be renamed in both places.
    return nullptr;
}

// Texts of different length are never equal. The characters are taken as unsigned char because
// std::toupper is undefined for negative values, which a plain char may hold for bytes outside
// ASCII.
bool equalInAnyCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b,
                              [](unsigned char x, unsigned char y) { return std::toupper(x) == std::toupper(y); });
}

}  // namespace

// With constinit the lookups must be done by the compiler, so these pointers are already set when
// static objects of other source files are constructed, whatever the order of those.
constinit const StoneType* const StoneType::REGULAR_ANY = find("regular_any");
constinit const StoneType* const StoneType::RANDOM = find("random_type");
constinit const StoneType* const StoneType::PLATFORM_BTN = find("platform_btn");
constinit const StoneType* const StoneType::PLATFORM_LEVER = find("platform_lever");
constinit const StoneType* const StoneType::RED = find("red");
constinit const StoneType* const StoneType::BLUE = find("blue");
constinit const StoneType* const StoneType::GREEN = find("green");
constinit const StoneType* const StoneType::YELLOW = find("yellow");
constinit const StoneType* const StoneType::ORANGE = find("orange");
constinit const StoneType* const StoneType::PURPLE = find("purple");
constinit const StoneType* const StoneType::PINK = find("pink");
constinit const StoneType* const StoneType::EMPTY = find("empty");
constinit const StoneType* const StoneType::EMPTY_NET = find("empty_net");
constinit const StoneType* const StoneType::EMPTY_COLUMN = find("empty_column");
constinit const StoneType* const StoneType::SUPER = find("super");
constinit const StoneType* const StoneType::ICE_CREAM = find("ice_cream");
constinit const StoneType* const StoneType::PLATE = find("plate");
constinit const StoneType* const StoneType::WATER = find("water");
constinit const StoneType* const StoneType::LOCK = find("lock");
constinit const StoneType* const StoneType::RUNE_CLAW = find("rune_claw");
constinit const StoneType* const StoneType::RUNE_BALL = find("rune_ball");
constinit const StoneType* const StoneType::RUNE_PAW = find("rune_paw");
constinit const StoneType* const StoneType::RUNE_EYE = find("rune_eye");
// This name has no underscore, unlike those of the four runes before it; find("rune_any") would
// give null.
constinit const StoneType* const StoneType::RUNE_ANY = find("runeany");
constinit const StoneType* const StoneType::MILK = find("milk");
constinit const StoneType* const StoneType::SWIRL = find("swirl");
constinit const StoneType* const StoneType::FISH = find("fish");
constinit const StoneType* const StoneType::CHEST = find("chest");
constinit const StoneType* const StoneType::SWIPE = find("swipe");
constinit const StoneType* const StoneType::HORN = find("horn");
constinit const StoneType* const StoneType::CRAFT = find("craft");
constinit const StoneType* const StoneType::CRAFT_DESTROYED = find("craft_destroyed");
constinit const StoneType* const StoneType::GLASS = find("glass");
constinit const StoneType* const StoneType::BLOCKER_MOVED = find("blocker_moved");
constinit const StoneType* const StoneType::INKWELL = find("inkwell");
constinit const StoneType* const StoneType::MOTION = find("motion");
constinit const StoneType* const StoneType::GHOST = find("ghost");
constinit const StoneType* const StoneType::FLOWER = find("flower");
constinit const StoneType* const StoneType::GNOME = find("gnome");
constinit const StoneType* const StoneType::WOLF = find("wolf");

std::span<const StoneType> StoneType::all() {
    return KINDS;
}

// Never gives null. Case matters here: "red" gives RED, but "Red" gives EMPTY.
const StoneType* StoneType::getStoneType(std::string_view typeName) {
    const StoneType* kind = find(typeName);
    // The conditional operator binds last, so all three tests decide between kind and EMPTY. A
    // misspelt name and the text "empty" give the same result, and a caller cannot tell them
    // apart.
    return kind && kind != EMPTY_COLUMN && kind != CRAFT_DESTROYED ? kind : EMPTY;
}

// Unlike getStoneType(), this ignores case and does not screen out EMPTY_COLUMN or CRAFT_DESTROYED
// if the list contains them. The list must hold no null, since each entry looked at is
// dereferenced.
const StoneType* StoneType::findStoneType(std::string_view name, std::span<const StoneType* const> types) {
    const auto found =
        std::ranges::find_if(types, [&](const StoneType* type) { return equalInAnyCase(type->name, name); });
    return found != types.end() ? *found : nullptr;
}

std::span<const StoneType* const> StoneType::regularsTypes() {
    // Static, because the returned span only points at the array and has to stay valid after the
    // call.
    static const StoneType* const regulars[] = {RED, BLUE, GREEN, YELLOW, ORANGE, PURPLE, PINK};
    return regulars;
}

const StoneType* StoneType::getRandomRegular(double random) {
    // The cast cuts off the fraction: 0.5 gives 3.5, then index 3, which is YELLOW, and 0.99 gives
    // 6.93, then index 6, PINK. The argument must stay below 1, as 1 would give index 7, past the
    // end. The factor 7 has to match the number of entries in regularsTypes().
    return regularsTypes()[static_cast<size_t>(7 * random)];
}

}  // namespace game::match3
