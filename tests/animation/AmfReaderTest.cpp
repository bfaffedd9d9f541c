/*
 * Feeds handmade AMF3 bytes to the reader and checks values, back references, error messages and
 * limits. Each input gets a reader of its own, so nothing remembered from one case can reach the
 * next.
 */
#include <gmock/gmock.h>

#include "animation/reading/AmfReader.h"
#include "tests/animation/BytesInput.h"

namespace game::animation {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

Bytes bytesOf(std::initializer_list<int> values) {
    Bytes bytes;
    for (const int value : values) {
        bytes.push_back(static_cast<std::byte>(value));
    }
    return bytes;
}

TEST(AmfReader, readsNumbersAndTexts) {
    // Integers carry 7 bits in each of the first three bytes and 8 in a fourth: 0x81 0x00 is 1 <<
    // 7 = 128, 0xC0 0x00 is 0x40 << 7 = 8192, and four 0xFF set all 29 bits, which is -1. A text's
    // length is shifted too: 0x07 is 3 << 1 | 1, three bytes.
    const std::pair<Bytes, std::string> cases[] = {
        {bytesOf({4, 0x7F}), "127"},
        {bytesOf({4, 0x81, 0x00}), "128"},
        {bytesOf({4, 0xC0, 0x00}), "8192"},
        {bytesOf({4, 0xFF, 0xFF, 0xFF, 0xFF}), "-1"},
        {bytesOf({5, 0x3F, 0xF8, 0, 0, 0, 0, 0, 0}), "1.5"},
        {bytesOf({6, 0x07, 0xC3, 0xA9, 0x61}), "\u00E9a"},
        {bytesOf({3}), "true"},
        {bytesOf({12, 0x05, 1, 2}), "null"},
        {bytesOf({17, 0x03, 0, 4, 1, 6, 1}), "null"},
    };
    for (const auto& [bytes, text] : cases) {
        BytesInput input(bytes);
        EXPECT_EQ(AmfReader(input).readText(), text);
        // Matters most for the last two cases: they read as null, yet their contents must be
        // consumed, or the next value would start in the middle of them.
        EXPECT_THROW(input.readByte(), std::runtime_error);  // nothing is left
    }
}

// 0x0B describes a class in place, and the later 0x01 points back to class 0. Texts are numbered
// from 0 without the empty ones, so 0x00 is "ab" and 0x02, shifted right by one, is number 1, "x".
TEST(AmfReader, knowsNamesAndClassesAgain) {
    // {ab: "x", cd: {ab: "x"}}: the second object has the first one's class, and the texts their numbers.
    BytesInput input(bytesOf({10, 0x0B, 1, 5, 'a', 'b', 6, 3, 'x', 5, 'c', 'd',  //
                              10, 0x01, 0x00, 6, 0x02, 1,                        //
                              1}));
    AmfReader reader(input);
    std::vector<std::string> found;
    reader.readObject([&](const std::string& key) {
        found.push_back(key);
        if (key == "ab") {
            found.push_back(reader.readText());
        } else {
            reader.readObject([&](const std::string& inner) { found.push_back(inner + reader.readText()); });
        }
    });
    EXPECT_THAT(found, ElementsAre("ab", "x", "cd", "abx"));
}

TEST(AmfReader, refusesWhatItCannotRead) {
    Bytes deep;
    // Each round opens a list of one item (3 is 1 << 1 | 1) with no named part. The data stops
    // after the hundredth, so the depth limit has to strike before the end of the data.
    for (int i = 0; i < 100; ++i) {
        deep.insert(deep.end(), {std::byte{9}, std::byte{3}, std::byte{1}});
    }
    // In the object cases, 0x05 names class 1 although none was described, and the clear low bit
    // of 0x02 makes it a reference to an earlier object.
    const std::pair<Bytes, std::string> cases[] = {
        {bytesOf({18}), "Unknown AMF 18"},
        {bytesOf({7}), "XMLDocument unsupported"},
        {bytesOf({6, 0x07, 'a'}), "Data end"},
        {bytesOf({10, 0x05}), "never described"},
        {bytesOf({10, 0x02}), "stands elsewhere"},
        {bytesOf({9, 0x02}), "stands elsewhere"},
        {deep, "too deep"},
    };
    for (const auto& [bytes, message] : cases) {
        BytesInput input(bytes);
        AmfReader reader(input);
        EXPECT_THAT([&] { reader.read(); }, ThrowsMessage<std::runtime_error>(HasSubstr(message)));
    }
    // The eight bytes of the double are left out on purpose: the type must be refused before they
    // are read.
    BytesInput number(bytesOf({5}));
    AmfReader reader(number);
    EXPECT_THAT([&] { reader.readIntNumber(); }, ThrowsMessage<std::runtime_error>("Unknown int AMF 5"));
}

/// A file of a few bytes that claims to hold a list with as many nulls as possible.
struct Bomb : ByteInput {
    // The four 0xFF make 0x1FFFFFFF, which without its low bit is a count of 268435455. After that
    // the stream gives 1 forever, first as the empty key and then as nulls, so the data never runs
    // out by itself.
    std::byte readByte() override { return ++_read == 1 ? std::byte{9} : _read < 6 ? std::byte{0xFF} : std::byte{1}; }
    int _read = 0;
};

TEST(AmfReader, endsBeforeTheMemoryDoes) {
    Bomb input;
    AmfReader reader(input);
    std::vector<std::string> items;
    EXPECT_THAT([&] { reader.readArray([&] { items.push_back(reader.readText()); }); },
                ThrowsMessage<std::runtime_error>(HasSubstr("too large")));
}

}  // namespace
}  // namespace game::animation
