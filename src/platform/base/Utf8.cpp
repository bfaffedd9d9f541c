/*
 * Converts between UTF-8 bytes and characters. takeCharacter() does all the decoding: decode() and
 * the case mappings call it until the view is empty, which ends because each call removes at least
 * one byte. encode() is its counterpart and writes through append(), which expects a code already
 * checked by isCharacter().
 */
#include "platform/base/Utf8.h"

#include <utf8proc.h>

#include <cstddef>

namespace game::utf8 {

namespace {

struct Sequence {
    size_t length;
    char32_t smallest;  // the smallest character that needs this many bytes; longer forms of smaller ones are invalid
    char32_t firstBits;
};

// Tells from the first byte how long the sequence should be. C0 and C1 could only begin overlong
// forms, and F5 and above would pass 0x10FFFF. These and stray continuation bytes yield a one-byte
// REPLACEMENT.
Sequence sequenceOf(unsigned char first) {
    if (first < 0x80) {
        return {1, 0, first};
    }
    if (first >= 0xC2 && first < 0xE0) {
        return {2, 0x80, first & 0x1Fu};
    }
    if (first >= 0xE0 && first < 0xF0) {
        return {3, 0x800, first & 0x0Fu};
    }
    if (first >= 0xF0 && first < 0xF5) {
        return {4, 0x10000, first & 0x07u};
    }
    return {1, 0, REPLACEMENT};
}

bool isCharacter(char32_t code) {
    return code <= 0x10FFFF && (code < 0xD800 || code > 0xDFFF);
}

void append(std::string& text, char32_t code) {
    const auto put = [&](char32_t byte) { text.push_back(static_cast<char>(byte)); };
    const auto putRest = [&](int shift) { put(0x80 | (code >> shift & 0x3F)); };
    if (code < 0x80) {
        put(code);
    } else if (code < 0x800) {
        put(0xC0 | code >> 6);
        putRest(0);
    } else if (code < 0x10000) {
        put(0xE0 | code >> 12);
        putRest(6);
        putRest(0);
    } else {
        put(0xF0 | code >> 18);
        putRest(12);
        putRest(6);
        putRest(0);
    }
}

}  // namespace

char32_t takeCharacter(std::string_view& text) {
    const Sequence sequence = sequenceOf(static_cast<unsigned char>(text.front()));
    char32_t code = sequence.firstBits;
    for (size_t i = 1; i < sequence.length; ++i) {
        // A missing byte reads as 0, which fails the continuation test, so a text cut off in
        // mid-sequence counts as invalid.
        const unsigned char next = i < text.size() ? static_cast<unsigned char>(text[i]) : 0;
        if ((next & 0xC0) != 0x80) {
            text.remove_prefix(1);
            return REPLACEMENT;
        }
        // Each continuation byte adds six bits: E2 82 AC goes from 0x2 to 0x82 to 0x20AC.
        code = code << 6 | (next & 0x3Fu);
    }
    // Well-formed bytes can still be wrong: E0 80 80 gives 0, below 0x800, and ED A0 80 gives the
    // surrogate 0xD800.
    const bool valid = code >= sequence.smallest && isCharacter(code);
    text.remove_prefix(valid ? sequence.length : 1);
    return valid ? code : REPLACEMENT;
}

std::u32string decode(std::string_view text) {
    std::u32string characters;
    characters.reserve(text.size());
    while (!text.empty()) {
        characters.push_back(takeCharacter(text));
    }
    return characters;
}

std::string encode(std::u32string_view characters) {
    std::string text;
    text.reserve(characters.size());
    for (const char32_t code : characters) {
        append(text, isCharacter(code) ? code : REPLACEMENT);
    }
    return text;
}

namespace {

std::string mapCharacters(std::string_view text, utf8proc_int32_t (*map)(utf8proc_int32_t)) {
    std::string mapped;
    while (!text.empty()) {
        const std::string_view before = text;
        const char32_t character = takeCharacter(text);
        // Copies the consumed bytes instead of encoding the character, or an invalid byte would
        // grow into the three bytes of REPLACEMENT. A genuine U+FFFD also comes here and is copied
        // unchanged.
        if (character == REPLACEMENT) {
            mapped += before.substr(0, before.size() - text.size());
        } else {
            const auto other = static_cast<char32_t>(map(static_cast<utf8proc_int32_t>(character)));
            mapped += encode({&other, 1});
        }
    }
    return mapped;
}

}  // namespace

std::string lowerCase(std::string_view text) {
    return mapCharacters(text, &utf8proc_tolower);
}

std::string upperCase(std::string_view text) {
    return mapCharacters(text, &utf8proc_toupper);
}

}  // namespace game::utf8
