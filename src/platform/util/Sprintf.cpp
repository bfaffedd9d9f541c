/*
 * Walks the format once, copying plain letters until a '%' opens a directive. Each letter after
 * that is offered to convert first; if it is no conversion, a Reader takes it as a flag, width or
 * precision. The conversion letter closes the directive: a format function turns the argument into
 * text, and finish adds sign and padding. The argument's type need not match the letter, since
 * numbers are obtained through numberOf and texts through toText.
 */
#include "platform/util/Sprintf.h"

#include <fmt/format.h>

#include <cmath>

#include "platform/base/Numbers.h"
#include "platform/base/Utf8.h"

namespace game {

namespace {

// Tells a missing precision from an explicit 0, which drops the decimals and shows an integer 0 as
// no digits.
constexpr int NONE = -1;
constexpr int DEFAULT_PRECISION = 6;
/// The largest width and precision. Formats from outside could otherwise ask for all memory.
constexpr int LARGEST_SIZE = 1000;

struct Directive {
    bool zeros = false;
    bool left = false;
    bool plus = false;
    bool blank = false;
    bool alternate = false;
    int width = 0;
    int precision = NONE;
};

// Counts characters instead of bytes, so that widths also hold for text beyond ASCII.
int lengthOf(std::string_view text) {
    return static_cast<int>(utf8::decode(text).size());
}

std::string withZeros(std::string digits, int length) {
    return digits.insert(0, static_cast<size_t>(std::max(length - static_cast<int>(digits.size()), 0)), '0');
}

// An empty string counts as 0, and null and booleans go by their truth value. Text that can't be
// parsed and other kinds, such as lists, become NAN.
double numberOf(const Value& value) {
    if (value.isString()) {
        return value.asString().empty() ? 0 : parseNumber(value.asString()).value_or(NAN);
    }
    if (value.isNumber()) {
        return value.asDouble();
    }
    return value.isNull() || value.isBool() ? value.asBool() : NAN;
}

/// Adds the sign and pads the text to the directive's width, or to its precision if no width is given.
std::string finish(std::string text, bool isNegative, const Directive& directive, std::string_view prefix = {}) {
    std::string sign = isNegative ? "-" : directive.plus ? "+" : directive.blank ? " " : "";
    sign += prefix;
    // With neither width nor precision the target is NONE, which is -1, so nothing is missing and
    // no padding is added.
    const int target = directive.width != 0 ? directive.width : directive.precision;
    // The sign and prefix count towards the width: -5 with "%04d" has one digit and one sign, so 2
    // zeros are missing and the result is "-005".
    const int missing = target - lengthOf(text) - static_cast<int>(sign.size());
    const auto fill = static_cast<size_t>(std::max(missing, 0));
    // Tested before the zeros, because zeros appended behind a number would change its value.
    if (directive.left) {
        return sign + text.append(fill, ' ');
    }
    if (directive.zeros || (directive.width == 0 && directive.precision != NONE)) {
        return sign + text.insert(0, fill, '0');
    }
    return std::string(fill, ' ') + sign + text;
}

std::string formatText(const Value& value, const Directive& directive) {
    // Decoded before it is cut, so that the precision counts characters and can't split a
    // multi-byte one.
    std::u32string text = utf8::decode(value.toText());
    if (directive.precision > 0 && std::ssize(text) > directive.precision) {
        text.resize(static_cast<size_t>(directive.precision));
    }
    // The zeros, plus and blank flags are not passed on, so "%05s" pads with spaces.
    return finish(utf8::encode(text), false,
                  {.left = directive.left, .width = directive.width, .precision = directive.precision});
}

std::string formatInteger(double value, const Directive& directive) {
    const int64_t magnitude = toInt64(std::abs(value));
    std::string digits = magnitude == 0 && directive.precision == 0 ? "" : fmt::format("{}", magnitude);
    // A negative value whose magnitude comes out as 0 gets no minus sign, so "-0" can't appear.
    return finish(withZeros(std::move(digits), directive.precision), value < 0 && magnitude != 0, directive);
}

/// Formats a number as hexadecimal or octal. A negative one shows its 32 bits.
std::string formatBits(double value, char conversion, const Directive& directive) {
    // The conversion wraps modulo 2^32: -1 becomes 4294967295, or ffffffff in hexadecimal.
    const auto bits = static_cast<uint32_t>(toInt64(value));
    std::string digits;
    if (bits != 0 || directive.precision != 0) {
        digits = conversion == 'x'   ? fmt::format("{:x}", bits)
                 : conversion == 'X' ? fmt::format("{:X}", bits)
                                     : fmt::format("{:o}", bits);
    }
    const char* prefix = !directive.alternate ? "" : conversion == 'x' ? "0x" : conversion == 'X' ? "0X" : "0";
    // The prefix is handed over apart from the digits, so that padding zeros land behind it: 255
    // with "%#06x" gives "0x00ff".
    return finish(withZeros(std::move(digits), directive.precision), false, directive, prefix);
}

/// The digits of a number as players read it, so that 1.005 is rounded up though its nearest double lies below.
std::string decimalText(double value) {
    const std::string text = numberToText(value);
    // The caller splits the text at its point, which an exponent would spoil, so such numbers are
    // written out with 20 places.
    return text.find('e') == std::string::npos ? text : fmt::format("{:.20f}", value);
}

// Rounds the decimal digits half up, apart from the whole part. 1.005 with "%.2f" splits into 1
// and "005"; 100 * 0.005 + 0.5 is 1, which is padded back to "01" and gives "1.01".
std::string formatFixed(double value, const Directive& directive) {
    const int precision = directive.precision == NONE ? DEFAULT_PRECISION : directive.precision;
    const auto places = static_cast<size_t>(precision);
    // Infinity and NAN have no digits to split, so their text gets just sign and padding.
    if (!std::isfinite(value)) {
        return finish(numberToText(std::abs(value)), value < 0, directive);
    }
    const std::string text = decimalText(std::abs(value));
    const size_t point = std::min(text.find('.'), text.size());
    std::string fraction = point < text.size() ? text.substr(point + 1) : "";
    double whole = parseNumber(text.substr(0, point)).value_or(0);
    if (fraction.size() > places) {
        const double rounded = std::floor(std::pow(10, precision) * parseNumber("0." + fraction).value_or(0) + 0.5);
        // The fraction may round up to a whole: 1.96 with "%.1f" gives floor(9.6 + 0.5) = 10,
        // which reaches 10, so 1 becomes 2 and the emptied fraction is refilled as "2.0".
        const bool carries = rounded >= std::pow(10, precision);
        whole += carries;
        fraction = carries || precision == 0 ? "" : withZeros(fmt::format("{:.0f}", rounded), precision);
    }
    // Also extends a fraction that was short from the start: 1.5 with two places becomes "1.50".
    fraction.resize(places, '0');
    const char* separator = precision > 0 || directive.alternate ? "." : "";
    Directive filled = directive;
    filled.precision = precision;
    return finish(fmt::format("{:.0f}{}{}", whole, separator, fraction), value < 0, filled);
}

// Formats the magnitude and leaves the sign to finish, so that padding zeros go between the two.
std::string formatExponent(double value, char letter, const Directive& directive) {
    const int precision = directive.precision == NONE ? DEFAULT_PRECISION : directive.precision;
    const double magnitude = std::abs(value);
    return finish(
        letter == 'e' ? fmt::format("{:.{}e}", magnitude, precision) : fmt::format("{:.{}E}", magnitude, precision),
        value < 0, directive);
}

// Picks the shorter form, the fixed one on a tie. By default 1000000 takes 12 letters as
// "1.000000e+06" and 14 as "1000000.000000", so the exponent wins.
std::string formatShorter(double value, char letter, const Directive& directive) {
    Directive narrow = directive;
    // Takes padding out of the comparison; a width of 20 would make both forms equally long.
    narrow.width = 1;
    const bool isExponentShorter = formatExponent(value, letter, narrow).size() < formatFixed(value, narrow).size();
    return isExponentShorter ? formatExponent(value, letter, directive) : formatFixed(value, directive);
}

/// Formats a value; nothing if the letter isn't that of a conversion.
std::optional<std::string> convert(char conversion, const Value& value, Directive directive) {
    switch (conversion) {
        case 'c':
        case 'C':
            directive.precision = 1;
            return formatText(value, directive);
        case 's':
        case 'S':
            return formatText(value, directive);
        case 'd':
        case 'i':
            return formatInteger(numberOf(value), directive);
        case 'f':
            return formatFixed(numberOf(value), directive);
        case 'e':
        case 'E':
            return formatExponent(numberOf(value), conversion, directive);
        case 'g':
        case 'G':
            return formatShorter(numberOf(value), conversion == 'g' ? 'e' : 'E', directive);
        case 'x':
        case 'X':
        case 'o':
            return formatBits(numberOf(value), conversion, directive);
        default:
            // Tells format that the directive goes on and the letter is the Reader's.
            return std::nullopt;
    }
}

/// Reads one directive, letter by letter.
class Reader {
public:
    // Starts with the fault of a directive that simply breaks off; take overwrites it when it
    // meets a more specific one.
    explicit Reader(size_t argument) : fault(fmt::format("** sprintf: invalid format at {} **", argument)) {}

    void take(char letter) {
        // A 0 is a flag only before the width starts: in "%05d" it sets zeros, in "%10d" it is a
        // digit of the width.
        if (letter >= '0' && letter <= '9' && !(letter == '0' && _stage == Stage::Flags)) {
            takeDigit(letter - '0');
        } else if (letter == '.' && _stage != Stage::Precision) {
            _stage = Stage::Precision;
            directive.precision = 0;
        } else if (letter == '.') {
            tooLate(letter);
        } else if (bool* flag = flagOf(letter)) {
            if (_stage == Stage::Flags) {
                *flag = true;
            } else {
                tooLate(letter);
            }
        } else {
            fault = fmt::format("** sprintf: {} not supported **", letter - '0');
        }
    }

    Directive directive;
    std::string fault;

private:
    // The order matters: takeDigit uses std::max, so a digit moves Flags on to Width but leaves
    // Precision as it is.
    enum class Stage { Flags, Width, Precision };

    void takeDigit(int digit) {
        _stage = std::max(_stage, Stage::Width);
        int& number = _stage == Stage::Width ? directive.width : directive.precision;
        // Capped after each digit, so the sum is at most 10009 and can't overflow, however many
        // digits follow.
        number = std::min(number * 10 + digit, LARGEST_SIZE);
    }

    void tooLate(char letter) { fault = fmt::format("** sprintf: \"{}\" came too late **", letter); }

    // Returns the field instead of setting it, so that take can first check whether flags are
    // still allowed.
    bool* flagOf(char letter) {
        switch (letter) {
            case '0':
                return &directive.zeros;
            case '-':
                return &directive.left;
            case '+':
                return &directive.plus;
            case ' ':
                return &directive.blank;
            case '#':
                return &directive.alternate;
            default:
                return nullptr;
        }
    }

    Stage _stage = Stage::Flags;
};

}  // namespace

std::string Sprintf::format(std::string_view format, const ValueList& args) {
    std::string result;
    size_t next = 0;
    std::optional<Reader> reader;
    for (const char letter : format) {
        if (!reader) {
            if (letter == '%') {
                // Claims an argument as soon as the directive opens, so next then stands one past
                // the argument in use.
                reader.emplace(next++);
            } else {
                result += letter;
            }
            continue;
        }
        if (letter == '%') {
            result += letter;
            // Gives back the claimed argument, so that "%%%d" still formats the first one.
            --next;
            reader.reset();
            continue;
        }
        const Value& argument = next <= args.size() ? Value(args[next - 1]) : Value();
        if (const std::optional<std::string> text = convert(letter, argument, reader->directive)) {
            result += *text;
            reader.reset();
        } else {
            reader->take(letter);
        }
    }
    // A reader still open here means that the format ended before a conversion letter came.
    return reader && DEBUG ? result + reader->fault : result;
}

}  // namespace game
