#include "platform/engine/ShapedText.h"

#include <fribidi.h>

#include <algorithm>
#include <functional>

#include "platform/base/Utf8.h"
#include "platform/engine/DynamicFont.h"

namespace game::engine {

namespace {

constexpr FriBidiChar LAM = 0x0644;
constexpr FriBidiChar SHADDA = 0x0651;
constexpr int MARK_GAP = 2;  ///< pixels between a letter and the mark over it, at least

bool isRightToLeft(char32_t character) {
    const FriBidiCharType type = fribidi_get_bidi_type(character);
    return FRIBIDI_IS_LETTER(type) && FRIBIDI_IS_RTL(type);
}

bool isMark(FriBidiChar character) {
    return fribidi_get_bidi_type(character) == FRIBIDI_TYPE_NSM;
}

bool isAlef(FriBidiChar character) {
    return character == 0x0622 || character == 0x0623 || character == 0x0625 || character == 0x0627;
}

/// A vowel mark belongs over the doubling mark: under it, it would be another vowel. Texts often have it first.
void putDoublingFirst(std::vector<FriBidiChar>& characters) {
    auto marks = characters.begin();
    while ((marks = std::find_if(marks, characters.end(), isMark)) != characters.end()) {
        const auto end = std::find_if_not(marks, characters.end(), isMark);
        std::stable_partition(marks, end, [](FriBidiChar mark) { return mark == SHADDA; });
        marks = end;
    }
}

/// Lam and alef are written as one letter also when a vowel mark stands between them. The mark then follows both.
void moveMarksBehindLamAlef(std::vector<FriBidiChar>& characters) {
    auto lam = characters.begin();
    while ((lam = std::find(lam, characters.end(), LAM)) != characters.end()) {
        const auto next = std::find_if_not(++lam, characters.end(), isMark);
        if (next != characters.end() && isAlef(*next)) {
            std::rotate(lam, next, next + 1);
        }
    }
}

/// The direction of a paragraph without letters is that of the one before it, which `direction` remembers.
std::vector<FriBidiLevel> levelsOf(const std::vector<FriBidiChar>& characters,
                                   const std::vector<FriBidiCharType>& types, FriBidiParType& direction) {
    const auto length = static_cast<FriBidiStrIndex>(characters.size());
    std::vector<FriBidiBracketType> brackets(characters.size());
    fribidi_get_bracket_types(characters.data(), length, types.data(), brackets.data());
    std::vector<FriBidiLevel> levels(characters.size());
    if (fribidi_get_par_embedding_levels_ex(types.data(), brackets.data(), length, &direction, levels.data()) == 0) {
        throw std::bad_alloc();
    }
    direction = FRIBIDI_IS_RTL(direction) ? FRIBIDI_PAR_WRTL : FRIBIDI_PAR_WLTR;
    return levels;
}

void appendParagraph(ShapedText& text, std::u32string_view paragraph, FriBidiParType& direction) {
    std::vector<FriBidiChar> characters(paragraph.begin(), paragraph.end());
    putDoublingFirst(characters);
    moveMarksBehindLamAlef(characters);

    auto length = static_cast<FriBidiStrIndex>(characters.size());
    std::vector<FriBidiCharType> types(characters.size());
    fribidi_get_bidi_types(characters.data(), length, types.data());
    std::vector<FriBidiLevel> levels = levelsOf(characters, types, direction);

    std::vector<FriBidiJoiningType> joining(characters.size());
    fribidi_get_joining_types(characters.data(), length, joining.data());
    fribidi_join_arabic(types.data(), length, levels.data(), joining.data());
    fribidi_shape(FRIBIDI_FLAGS_DEFAULT | FRIBIDI_FLAGS_ARABIC, levels.data(), length, joining.data(),
                  characters.data());

    // Control characters for direction and joining have done their work and have no picture.
    length = fribidi_remove_bidi_marks(characters.data(), length, nullptr, nullptr, levels.data());
    text.characters.append(characters.begin(), characters.begin() + length);
    text.levels.insert(text.levels.end(), levels.begin(), levels.begin() + length);
}

/// A letter with the marks that follow it, as indices from first to last.
struct Cluster {
    size_t first;
    size_t end;
    int8_t level;
};

std::vector<Cluster> clustersOf(std::span<const Glyph> glyphs, std::span<const int8_t> levels) {
    std::vector<Cluster> clusters;
    for (size_t i = 0; i < glyphs.size(); ++i) {
        if (glyphs[i].advance == 0 && !clusters.empty()) {
            clusters.back().end = i + 1;
        } else {
            clusters.push_back({i, i + 1, levels[i]});
        }
    }
    return clusters;
}

/// Reverses the runs of right-to-left text, the most deeply nested ones first, so that a text within a text of the
/// other direction is turned back.
void putInDisplayOrder(std::vector<Cluster>& clusters) {
    const int8_t deepest = std::ranges::max(clusters, {}, &Cluster::level).level;
    for (int8_t level = deepest; level > 0; --level) {
        const auto belongs = [level](const Cluster& cluster) { return cluster.level >= level; };
        auto run = clusters.begin();
        while ((run = std::find_if(run, clusters.end(), belongs)) != clusters.end()) {
            const auto end = std::find_if_not(run, clusters.end(), belongs);
            std::reverse(run, end);
            run = end;
        }
    }
}

/// The middle of each mark over the middle of its letter, clear of the letter and of the marks before it.
void placeMarks(std::span<const Glyph> cluster, std::span<Vec2> places) {
    const Glyph& letter = cluster.front();
    int top = letter.maxY;
    int bottom = letter.minY;
    for (size_t i = 1; i < cluster.size(); ++i) {
        const Glyph& mark = cluster[i];
        const bool above = mark.minY + mark.maxY > 0;
        const int shift = above ? std::max(0, top + MARK_GAP - mark.minY) : std::min(0, bottom - MARK_GAP - mark.maxY);
        const int middle = (letter.minX + letter.maxX - mark.minX - mark.maxX) / 2;
        places[i] = places[0] + Vec2{static_cast<float>(middle), static_cast<float>(shift)};
        (above ? top : bottom) = (above ? mark.maxY : mark.minY) + shift;
    }
}

}  // namespace

ShapedText ShapedText::from(std::string_view text) {
    std::u32string characters = utf8::decode(text);
    if (std::ranges::none_of(characters, isRightToLeft)) {
        return {std::move(characters), {}};
    }
    ShapedText shaped;
    FriBidiParType direction = FRIBIDI_PAR_ON;
    std::u32string_view rest = characters;
    while (!rest.empty()) {
        const size_t length = std::min(rest.find_first_of(U"\r\n"), rest.size() - 1) + 1;
        appendParagraph(shaped, rest.substr(0, length), direction);
        rest.remove_prefix(length);
    }
    return shaped;
}

std::vector<Vec2> placesInLine(std::span<const Glyph> glyphs, std::span<const int8_t> levels) {
    std::vector<Vec2> places(glyphs.size());
    if (glyphs.empty()) {
        return places;
    }
    std::vector<Cluster> clusters = clustersOf(glyphs, levels);
    putInDisplayOrder(clusters);
    float x = 0;
    for (const Cluster& cluster : clusters) {
        const size_t count = cluster.end - cluster.first;
        places[cluster.first].x = x;
        placeMarks(glyphs.subspan(cluster.first, count), std::span(places).subspan(cluster.first, count));
        x += static_cast<float>(glyphs[cluster.first].advance);
    }
    return places;
}

}  // namespace game::engine
