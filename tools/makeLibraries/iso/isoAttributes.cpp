/*
 * Turns attribute text into numbers and spots; readSpots() cuts a list into words and hands each
 * one to readSpot().
 */
#include "tools/makeLibraries/iso/isoAttributes.h"

#include <algorithm>
#include <string>

#include "tools/Lines.h"

namespace game::tools {

std::vector<float> readNumbers(std::string_view text) {
    std::string spaced(text);
    std::ranges::replace(spaced, ',', ' ');
    std::vector<float> numbers;
    for (Words words(spaced); !words.isAtEnd();) {
        numbers.push_back(static_cast<float>(words.number()));
    }
    return numbers;
}

Spot readSpot(std::string_view word) {
    std::vector<float> numbers = readNumbers(word);
    // Pads with 0 and drops what follows the third number, so "5,2" gives 5, 2, 0.
    numbers.resize(3);
    return {numbers[0], numbers[1], numbers[2]};
}

std::vector<Spot> readSpots(std::string_view words) {
    std::vector<Spot> spots;
    for (Words list(words); !list.isAtEnd();) {
        spots.push_back(readSpot(list.next()));
    }
    return spots;
}

}  // namespace game::tools
