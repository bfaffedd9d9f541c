/*
 * Decodes AMF3 values straight from the byte input and hands members and items to callbacks. The
 * public methods read a marker byte and go on to the body that belongs to it; an unwanted value
 * goes through readBody(), which consumes it so that the next read starts at a marker again.
 * Strings and class descriptions are collected in the order in which they are read, because later
 * references give just their number. So even skipped values must be decoded, and spend() charges
 * each byte read to one budget.
 */
#include "animation/reading/AmfReader.h"

#include <fmt/format.h>

#include <bit>
#include <stdexcept>

namespace game::animation {

namespace {

enum : uint8_t {
    UNDEFINED = 0,
    NULL_VALUE = 1,
    FALSE = 2,
    TRUE = 3,
    INTEGER = 4,
    DOUBLE = 5,
    STRING = 6,
    XML_DOCUMENT = 7,
    DATE = 8,
    ARRAY = 9,
    OBJECT = 10,
    XML = 11,
    BYTES = 12,
    FIRST_VECTOR = 13,
    LAST_VECTOR = 16,
    MAP = 17,
};

// Nested values are read by recursion, so this bounds the use of the stack.
constexpr int MAX_DEPTH = 64;
// A list item may take a single byte in the input but far more once read. With a budget of 256
// MiB, this allows fewer than 1,048,576 items in one reader.
constexpr size_t BYTES_PER_ITEM = 256;  // about what a key frame takes

bool isArray(uint8_t marker) {
    return marker == ARRAY || (marker >= FIRST_VECTOR && marker <= LAST_VECTOR);
}

std::runtime_error unknown(std::string_view what, uint8_t marker) {
    return std::runtime_error(fmt::format("{} {}", what, marker));
}

void refuseReference(uint32_t header) {
    if ((header & 1) == 0) {
        throw std::runtime_error("An AMF object that stands elsewhere");
    }
}

}  // namespace

// Counts a level of nesting for as long as it is in scope. The destructor also lowers the count
// when a callback throws. Level 64 is still accepted, level 65 throws.
class AmfReader::Nesting {
public:
    explicit Nesting(int& depth) : _depth(depth) {
        if (++_depth > MAX_DEPTH) {
            throw std::runtime_error("AMF objects lie too deep in each other");
        }
    }
    ~Nesting() { --_depth; }
    Nesting(const Nesting&) = delete;
    Nesting& operator=(const Nesting&) = delete;

private:
    int& _depth;
};

Value AmfReader::read() {
    return readBody(readMarker());
}

int AmfReader::readIntNumber() {
    const uint8_t marker = readMarker();
    if (marker != INTEGER) {
        throw unknown("Unknown int AMF", marker);
    }
    return readInt();
}

float AmfReader::readNumber() {
    const uint8_t marker = readMarker();
    if (marker != INTEGER && marker != DOUBLE) {
        throw unknown("Unknown number AMF", marker);
    }
    return marker == INTEGER ? static_cast<float>(readInt()) : static_cast<float>(readDouble());
}

std::string AmfReader::readString() {
    const Value value = read();
    // Objects and lists come back from read() as null, so they give an empty string instead of an
    // error.
    if (!value.isString() && !value.isNull()) {
        throw std::runtime_error(fmt::format("An AMF text is expected, not {}", value.toText()));
    }
    return value.asString();
}

void AmfReader::readObject(const std::function<void(const std::string& key)>& onKeyFound) {
    const uint8_t marker = readMarker();
    if (marker == OBJECT) {
        readObjectBody(onKeyFound);
    } else {
        // The value must still be consumed, or the next read would take its content for a marker.
        readBody(marker);
    }
}

void AmfReader::readArray(const std::function<void()>& onItem) {
    const uint8_t marker = readMarker();
    if (isArray(marker)) {
        readArrayBody(onItem);
    } else {
        readBody(marker);
    }
}

bool AmfReader::isArrayNext() {
    // The marker is put aside for readMarker(), so the value can still be read in full afterwards.
    // Asking again gives the same answer.
    _nextMarker = readMarker();
    return isArray(*_nextMarker);
}

Value AmfReader::readBody(uint8_t marker) {
    if (isArray(marker)) {
        // Skipped items are read in full, since strings and class descriptions in them can be
        // referred to later.
        readArrayBody([this] { skip(); });
        return {};
    }
    switch (marker) {
        case UNDEFINED:
        case NULL_VALUE:
            return {};
        case FALSE:
        case TRUE:
            return marker == TRUE;
        case INTEGER:
            return readInt();
        case DOUBLE:
            return readDouble();
        case STRING:
        case XML:
            return readPlainString();
        case XML_DOCUMENT:
            throw std::runtime_error("XMLDocument unsupported");
        case DATE:
            readU29();
            return readDouble();
        case OBJECT:
            readObjectBody([this](const std::string&) { skip(); });
            return {};
        case BYTES:
            skipBytes();
            return {};
        case MAP:
            skipMap();
            return {};
        default:
            throw unknown("Unknown AMF", marker);
    }
}

void AmfReader::readObjectBody(const std::function<void(const std::string& key)>& onKeyFound) {
    const Nesting nesting(_depth);
    // The callbacks may read nested objects that add to _traits. The reference survives that
    // because a deque keeps its elements in place when it grows at the end.
    const Traits& traits = readTraits(readU29());
    for (const std::string& key : traits.keys) {
        onKeyFound(key);
    }
    // A dynamic object has further members behind the described ones, each with its name in front,
    // up to an empty name.
    while (traits.dynamic) {
        const std::string& key = readPlainString();
        if (key.empty()) {
            break;
        }
        onKeyFound(key);
    }
}

const AmfReader::Traits& AmfReader::readTraits(uint32_t header) {
    refuseReference(header);
    // Bit 1 tells a new description from the number of an earlier one. Header 5, binary 101,
    // refers to entry 5 >> 2, which is 1.
    if ((header & 2) == 0) {
        const size_t known = header >> 2;
        if (known >= _traits.size()) {
            throw std::runtime_error("An AMF object of a class that was never described");
        }
        return _traits[known];
    }
    // Bit 3 marks a dynamic class, and the bits from 4 up count its member names. Header 43,
    // binary 101011, describes a dynamic class with two names.
    Traits traits{(header & 8) != 0, {}};
    readPlainString();  // the class name, which isn't needed
    for (uint32_t count = header >> 4; count > 0; --count) {
        traits.keys.push_back(readPlainString());
    }
    // The description is stored before any member's value is read, so classes in nested objects
    // get higher numbers, in the order in which the input refers to them.
    return _traits.emplace_back(std::move(traits));
}

void AmfReader::readArrayBody(const std::function<void()>& onItem) {
    const Nesting nesting(_depth);
    const uint32_t header = readU29();
    refuseReference(header);
    while (!readPlainString().empty()) {
        skip();  // skips a member that is stored by name, which the lists in our files don't have
    }
    // The lowest bit was the reference flag, so header 7 stands for three items.
    for (uint32_t count = header >> 1; count > 0; --count) {
        // Paid before the item is read, so that a list of tiny items runs out of budget before the
        // caller has stored too many.
        spend(BYTES_PER_ITEM);
        onItem();
    }
}

void AmfReader::skipBytes() {
    for (uint32_t count = readU29() >> 1; count > 0; --count) {
        readByte();
    }
}

void AmfReader::skipMap() {
    const Nesting nesting(_depth);
    const uint32_t header = readU29();
    readByte();  // whether its keys are held weakly
    for (uint32_t count = header >> 1; count > 0; --count) {
        // One call for the key and one for the value, as a key can be a value of any type.
        skip();
        skip();
    }
}

const std::string& AmfReader::readPlainString() {
    static const std::string empty;
    const uint32_t header = readU29();
    const size_t number = header >> 1;
    // With the lowest bit clear, the rest is a number in the table: header 4 means string 2. With
    // it set, the rest is a length: header 7 means three bytes.
    if ((header & 1) == 0) {
        const std::string& known = number < _strings.size() ? _strings[number] : empty;
        // A reference takes a few bytes but may be copied by the caller, so it costs as much as
        // the string itself.
        spend(known.size() + sizeof(std::string));
        return known;
    }
    // Empty strings get no number in the table. Storing them would shift all later references.
    if (number == 0) {
        return empty;
    }
    std::string text;
    // The text grows with the bytes that were really read, so a huge length alone allocates
    // nothing.
    while (text.size() < number) {
        text += static_cast<char>(readByte());
    }
    spend(text.size() + sizeof(std::string));
    return _strings.emplace_back(std::move(text));
}

uint8_t AmfReader::readMarker() {
    // Taking the marker also clears it; otherwise the next value would be read with the same one.
    const std::optional<uint8_t> marker = std::exchange(_nextMarker, {});
    return marker ? *marker : readByte();
}

uint8_t AmfReader::readByte() {
    spend(1);
    return std::to_integer<uint8_t>(_input.readByte());
}

/// Reads a number of one to four bytes. The first three hold seven bits each, and their eighth bit says whether another
/// byte follows; the fourth byte holds eight bits.
uint32_t AmfReader::readU29() {
    // For example, the bytes 0x81 and 0x05 give 1 << 7 | 5, which is 133.
    uint32_t value = 0;
    for (int i = 0; i < 3; ++i) {
        const uint8_t byte = readByte();
        value = value << 7 | (byte & 0x7F);
        if (byte < 0x80) {
            return value;
        }
    }
    return value << 8 | readByte();
}

int AmfReader::readInt() {
    const int value = static_cast<int>(readU29());
    // The 29 bits are a signed number, so the upper half of the range is negative: 536870911, with
    // all bits set, becomes -1.
    return value < 1 << 28 ? value : value - (1 << 29);
}

double AmfReader::readDouble() {
    uint64_t bits = 0;
    for (int i = 0; i < 8; ++i) {
        // The highest byte comes first. Shifting it into place gives the same result whatever the
        // machine's byte order.
        bits = bits << 8 | readByte();
    }
    return std::bit_cast<double>(bits);
}

/// Limits the memory that a file can ask for: a few packed bytes can stand for any amount of data.
void AmfReader::spend(size_t bytes) {
    // Comparing before subtracting keeps the unsigned rest from wrapping round. Nothing is ever
    // paid back, so the budget covers the reader's whole life.
    if (bytes > _left) {
        throw std::runtime_error("AMF data are too large");
    }
    _left -= bytes;
}

}  // namespace game::animation
