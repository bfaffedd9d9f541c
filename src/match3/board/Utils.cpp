/*
 * Small helpers without state of their own for random numbers, angles, rounding, years and
 * identifiers.
 */
#include "match3/board/Utils.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/base/Numbers.h"
#include "platform/base/random.h"

namespace game::match3 {

float Utils::randRange(float lower, float upper) {
    return static_cast<float>(randomDouble()) * (upper - lower) + lower;
}

float Utils::gradToRad(float grad) {
    return std::numbers::pi_v<float> * (grad / 180);
}

float Utils::radToGrad(float rad) {
    return rad / std::numbers::pi_v<float> * 180;
}

// The direction from a to b in radians, between -pi and pi.
float Utils::getAngle(Point a, Point b) {
    return std::atan2(b.y - a.y, b.x - a.x);
}

float Utils::round5(float loadSec) {
    const float above = std::fmod(loadSec, 5.0f);
    // Goes up once the remainder exceeds 2: 7 becomes 5, but 7.5 becomes 10.
    return loadSec - above + (above > 2 ? 5.0f : 0.0f);
}

float Utils::numberRoundTo(float input, int charAfterDot) {
    const float power = std::pow(10.0f, static_cast<float>(std::max(charAfterDot, 1)));
    // Cuts digits off rather than rounding: 1.29 with one digit gives 1.2. Fewer than one digit
    // counts as one.
    return std::trunc(power * input) / power;
}

int Utils::getYearSocial(std::string_view input, std::string_view delimetr) {
    while (!input.empty()) {
        const size_t end = delimetr.empty() ? std::string_view::npos : input.find(delimetr);
        const std::string_view part = input.substr(0, end);
        // The first part of four characters is taken as the year, wherever it stands: "12.05.1990"
        // split at "." gives 1990.
        if (part.size() == 4) {
            return parseInt(part);
        }
        // After the last part the input becomes empty, which ends the loop.
        input = end == std::string_view::npos ? std::string_view() : input.substr(end + delimetr.size());
    }
    return 0;
}

std::string Utils::uuid() {
    // The first group used to hold the time, which has long outgrown it, so it always has the largest value.
    std::string text = "7fffffff-xxxx-4xxx-yxxx-xxxxxxxxxxxx";
    // Only x and y are replaced, so the 4 that marks a random UUID stays, and y keeps to the four
    // digits its variant allows.
    for (char& digit : text) {
        if (digit == 'x') {
            digit = "0123456789abcdef"[randomInt(0, 15)];
        } else if (digit == 'y') {
            digit = "89ab"[randomInt(0, 3)];
        }
    }
    return text;
}

}  // namespace game::match3
