// Points, and what they are for.
#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "platform/base/Numbers.h"

namespace game::match3 {

/// One object for each score type, compared by its address.
class ScoreType {
public:
    // The view owns no text, so what it points to must outlive the type; the definitions below
    // pass string literals, which last as long as the program.
    std::string_view name;
    /// The colour of the displayed number.
    uint32_t color = 0x00CDFA;

    // The view is copied into a std::string before the parts are joined, so RED gives
    // "ScoreType{RED}".
    std::string toString() const { return "ScoreType{" + std::string(name) + "}"; }

    // Only declared here, because the class is still incomplete inside its own body and can't hold
    // constexpr members of its own type. A new name also needs a definition below.
    static const ScoreType WHITE, RED, BLUE, GREEN, YELLOW, ORANGE, PURPLE, PINK;
    static const ScoreType PLATE, WATER, ICE, NET, AMBER, RUNE, MARK, COLOR, COLUMN;
    static const ScoreType LINE, CROSS, BOMB, BIG_CROSS, SUPER, SUPER_LINE, SUPER_DIAGONAL, CLEW, ICE_CREAM_SUPER;
    static const ScoreType SAND, INKWELL, INK_ELEMENT, INK, LOCK, HORN, SWIRL, CHEST, PUDDLE, CRAFT, FISH, SQUARE;
    static const ScoreType MILK, KEY, ENERGY, CLIMB, GHOST, FLOWER, SWIPE, GNOME, WOLF;
};

// Inline lets many source files include these definitions and still share one object, so an
// address taken in one equals that taken in another. As constexpr they are set before any code
// runs, so static tables may point to them.
inline constexpr ScoreType ScoreType::WHITE{"WHITE", 0xCCCCCC};
inline constexpr ScoreType ScoreType::RED{"RED", 0xFF3300};
inline constexpr ScoreType ScoreType::BLUE{"BLUE", 0x0066BB};
inline constexpr ScoreType ScoreType::GREEN{"GREEN", 0x33AA00};
inline constexpr ScoreType ScoreType::YELLOW{"YELLOW", 0xFFFF33};
inline constexpr ScoreType ScoreType::ORANGE{"ORANGE", 0xFF6600};
inline constexpr ScoreType ScoreType::PURPLE{"PURPLE", 0x9933FF};
inline constexpr ScoreType ScoreType::PINK{"PINK", 0xFF57C4};
inline constexpr ScoreType ScoreType::PLATE{"PLATE", 0xCC771A};
// Without a second value the type keeps the default colour, 0x00CDFA.
inline constexpr ScoreType ScoreType::WATER{"WATER"};
inline constexpr ScoreType ScoreType::ICE{"ICE", 0xAAAAAA};
inline constexpr ScoreType ScoreType::NET{"NET", 0xEBA95F};
inline constexpr ScoreType ScoreType::AMBER{"AMBER", 0xEBA95F};
inline constexpr ScoreType ScoreType::RUNE{"RUNE"};
inline constexpr ScoreType ScoreType::MARK{"MARK"};
inline constexpr ScoreType ScoreType::COLOR{"COLOR"};
inline constexpr ScoreType ScoreType::COLUMN{"COLUMN"};
// The types from LINE to ICE_CREAM_SUPER share one colour and stay distinct only by address, so
// the colour can't tell a BOMB from a CROSS.
inline constexpr ScoreType ScoreType::LINE{"LINE", 0xD7006B};
inline constexpr ScoreType ScoreType::CROSS{"CROSS", 0xD7006B};
inline constexpr ScoreType ScoreType::BOMB{"BOMB", 0xD7006B};
inline constexpr ScoreType ScoreType::BIG_CROSS{"BIG_CROSS", 0xD7006B};
inline constexpr ScoreType ScoreType::SUPER{"SUPER", 0xD7006B};
inline constexpr ScoreType ScoreType::SUPER_LINE{"SUPER_LINE", 0xD7006B};
inline constexpr ScoreType ScoreType::SUPER_DIAGONAL{"SUPER_DIAGONAL", 0xD7006B};
inline constexpr ScoreType ScoreType::CLEW{"CLEW", 0xD7006B};
inline constexpr ScoreType ScoreType::ICE_CREAM_SUPER{"ICE_CREAM_SUPER", 0xD7006B};
inline constexpr ScoreType ScoreType::SAND{"SAND"};
inline constexpr ScoreType ScoreType::INKWELL{"INKWELL"};
inline constexpr ScoreType ScoreType::INK_ELEMENT{"INK_ELEMENT"};
inline constexpr ScoreType ScoreType::INK{"INK"};
inline constexpr ScoreType ScoreType::LOCK{"LOCK"};
inline constexpr ScoreType ScoreType::HORN{"HORN"};
inline constexpr ScoreType ScoreType::SWIRL{"SWIRL"};
inline constexpr ScoreType ScoreType::CHEST{"CHEST"};
inline constexpr ScoreType ScoreType::PUDDLE{"PUDDLE"};
inline constexpr ScoreType ScoreType::CRAFT{"CRAFT"};
inline constexpr ScoreType ScoreType::FISH{"FISH"};
inline constexpr ScoreType ScoreType::SQUARE{"SQUARE"};
inline constexpr ScoreType ScoreType::MILK{"MILK"};
inline constexpr ScoreType ScoreType::KEY{"KEY"};
inline constexpr ScoreType ScoreType::ENERGY{"ENERGY"};
inline constexpr ScoreType ScoreType::CLIMB{"CLIMB"};
inline constexpr ScoreType ScoreType::GHOST{"GHOST"};
inline constexpr ScoreType ScoreType::FLOWER{"FLOWER"};
inline constexpr ScoreType ScoreType::SWIPE{"SWIPE"};
inline constexpr ScoreType ScoreType::GNOME{"GNOME"};
inline constexpr ScoreType ScoreType::WOLF{"WOLF"};

// An aggregate, so {1000} means 1000 points without a type. The pointer owns nothing, and copies
// share it.
struct Score {
    // Whole points only: 25 times 1.5 is 37.5 and is kept as 37.
    int value = 0;
    /// Null for none.
    const ScoreType* scoreType = nullptr;

    /// Drops the fraction.
    void multipli(float factor) { value = toInt(static_cast<float>(value) * factor); }

    // Compares the points and the type's address, so 20 for ICE and 20 for WATER differ.
    friend bool operator==(const Score&, const Score&) = default;
};

}  // namespace game::match3
