#include "display/drawing/BlendMode.h"

#include <fmt/format.h>

#include <stdexcept>

namespace game::display {

namespace {

// The numbers of the blend factors in materials.
constexpr int ZERO = 0;
constexpr int ONE = 1;
constexpr int DESTINATION_COLOR = 2;
constexpr int SOURCE_ALPHA = 5;
constexpr int DESTINATION_ALPHA = 7;
constexpr int ONE_MINUS_DESTINATION_ALPHA = 8;
constexpr int ONE_MINUS_SOURCE_ALPHA = 10;

struct Row {
    std::string_view name;
    BlendMode::Factors factors;
};

constexpr Row ROWS[] = {
    {BlendMode::NONE, {ONE, ZERO}},
    {BlendMode::NORMAL, {ONE, ONE_MINUS_SOURCE_ALPHA}},
    {BlendMode::ADD, {ONE, ONE}},
    {BlendMode::MULTIPLY, {DESTINATION_COLOR, ONE_MINUS_SOURCE_ALPHA}},
    {BlendMode::SCREEN, {ONE, ONE_MINUS_SOURCE_ALPHA}},
    {BlendMode::ERASE, {ZERO, ONE_MINUS_SOURCE_ALPHA}},
    {BlendMode::MASK, {ZERO, SOURCE_ALPHA}},
    {BlendMode::BELOW, {ONE_MINUS_DESTINATION_ALPHA, DESTINATION_ALPHA}},
};

const Row& rowOf(std::string_view mode) {
    for (const Row& row : ROWS) {
        if (row.name == mode) {
            return row;
        }
    }
    throw std::invalid_argument(fmt::format("Invalid blend mode {}", mode));
}

}  // namespace

BlendMode::Factors BlendMode::getBlendFactors(std::string_view mode) {
    return rowOf(mode).factors;
}

std::string_view BlendMode::named(std::string_view mode) {
    return rowOf(mode).name;
}

}  // namespace game::display
