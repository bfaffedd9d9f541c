/*
 * Builds an armature from each scene of a text file. Lines are taken in order: a sign line ties a
 * letter to a look, a filler line gives the letters that stand in for ".", and a scene line has a
 * board and then its steps as children. Signs and filler are kept from line to line, so they must
 * come before the scenes that use them. A Scene collects the operations and is turned into an
 * armature before the next top-level line is read. The number of the current line is kept as well,
 * for the messages of errors.
 */
#include "tools/makeLibraries/motion/readScenes.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <stdexcept>

#include "tools/Lines.h"
#include "tools/makeLibraries/motion/Scene.h"
#include "tools/makeLibraries/pictures/Drawings.h"

namespace game::tools {

namespace {

/// "b3" is the second cell of the third row.
Cell cellOf(std::string_view word, const Scene& scene) {
    // "b3" gives x = 1 and y = 2. A word of any other length becomes (-1, -1), so that the check
    // below turns it down too.
    const Cell cell = word.size() == 2 ? Cell{word[0] - 'a', word[1] - '1'} : Cell{-1, -1};
    if (!scene.contains(cell)) {
        throw std::runtime_error(fmt::format("there is no cell \"{}\"", word));
    }
    return cell;
}

/// The rest of a line: cells, and rectangles such as "a1-c2".
std::vector<Cell> readCells(Words& words, const Scene& scene) {
    std::vector<Cell> cells;
    while (!words.isAtEnd()) {
        const std::string_view word = words.next();
        const size_t dash = word.find('-');
        const Cell first = cellOf(word.substr(0, dash), scene);
        // Without a dash, the word is a rectangle of one cell. The first corner has to be the
        // upper left one, as the loops only count upwards; "a1-c2" gives a1, b1, c1, a2, b2, c2.
        const Cell last = dash == std::string_view::npos ? first : cellOf(word.substr(dash + 1), scene);
        for (int y = first.y; y <= last.y; ++y) {
            for (int x = first.x; x <= last.x; ++x) {
                cells.push_back({x, y});
            }
        }
    }
    return cells;
}

class ScenesReader {
public:
    ScenesReader(const std::vector<Armature>& armatures, const Drawings& drawings)
        : _armatures(armatures), _drawings(drawings) {}

    // The try spans the whole body, so a mistake found at any depth gets the line number that was
    // noted last. Exceptions other than std::runtime_error pass through unchanged.
    std::vector<Armature> read(const std::vector<Line>& lines) try {
        std::vector<Armature> scenes;
        for (const Line& line : lines) {
            Words words = wordsOf(line);
            if (words.take("sign")) {
                readSign(words);
            } else if (words.take("filler")) {
                _filler = words.next();
            } else if (words.take("scene")) {
                scenes.push_back(readScene(line.children).toArmature(std::string(words.next())));
            } else {
                throw misplaced(words.next());
            }
        }
        return scenes;
    } catch (const std::runtime_error& error) {
        throw std::runtime_error(fmt::format("line {}: {}", _lineNumber, error.what()));
    }

private:
    Words wordsOf(const Line& line) {
        _lineNumber = line.number;
        return Words(line.text);
    }

    // Animations go before elements, and the first armature with a matching animation wins;
    // "bee:idle" picks one where several have an "idle". The result points into the given
    // armatures, which therefore have to outlive it.
    Look lookOf(std::string_view name) const {
        for (const Armature& armature : _armatures) {
            for (const Animation& animation : armature.animations) {
                if (name == animation.name || name == armature.name + ":" + animation.name) {
                    return {{}, &armature, &animation};
                }
            }
        }
        if (!_drawings.has(std::string(name))) {
            throw std::runtime_error(fmt::format("there is no animation and no element \"{}\"", name));
        }
        return {std::string(name)};
    }

    const Sign& signOf(std::string_view letter) const {
        const auto found = letter.size() == 1 ? _signs.find(letter[0]) : _signs.end();
        if (found == _signs.end()) {
            throw std::runtime_error(fmt::format("there is no sign \"{}\"", letter));
        }
        return found->second;
    }

    void readSign(Words& words) {
        const std::string_view letter = words.next();
        if (letter.size() != 1) {
            throw misplaced(letter);
        }
        Sign sign{letter[0], lookOf(words.next())};
        // Collects the changes of all words that aren't options. Just its pose is used, as a sign
        // has no place in time.
        Key key;
        while (!words.isAtEnd()) {
            if (words.take("under")) {
                sign.layer = Layer::Under;
            } else if (words.take("over")) {
                sign.layer = Layer::Over;
            } else if (words.take("ends")) {
                sign.ending = lookOf(words.next());
            } else {
                readChange(words, key);
            }
        }
        sign.pose = key.pose;
        // A second sign with the same letter replaces the first for the scenes that follow.
        _signs.insert_or_assign(sign.letter, sign);
    }

    Scene readBoard(const Line& board) {
        Words words = wordsOf(board);
        // Starts with one open row, and "/" opens the next. "A B / C D" makes two rows of two
        // words, with C in cell (0, 1).
        std::vector<std::vector<std::string_view>> rows(1);
        while (!words.isAtEnd()) {
            if (words.take("/")) {
                rows.emplace_back();
            } else {
                rows.back().push_back(words.next());
            }
        }
        // The first row sets the width. The others are compared with it before their cells are
        // filled, so no word can land outside of the scene.
        Scene scene(static_cast<int>(rows.front().size()), static_cast<int>(rows.size()));
        for (size_t y = 0; y < rows.size(); ++y) {
            if (rows[y].size() != rows.front().size()) {
                throw std::runtime_error("the rows differ in length");
            }
            for (size_t x = 0; x < rows[y].size(); ++x) {
                fillCell(scene, {static_cast<int>(x), static_cast<int>(y)}, rows[y][x]);
            }
        }
        return scene;
    }

    // Every character of the word puts one more sign into the same cell, in the order written. A
    // dash puts nothing, and as the first character it also leaves out the ground.
    void fillCell(Scene& scene, Cell cell, std::string_view word) const {
        if (!word.starts_with('-')) {
            scene.addGround(cell);
        }
        for (const char letter : word) {
            if (letter == '.' && !_filler.empty()) {  // equal stones are a knight's move apart, so none match
                // With the filler "ABCDE", cell (2, 0) gets letter 2, a C, while (0, 0) and (1, 2)
                // both get letter 0, as 1 + 2 * 2 = 5 wraps around. The letters are looked up here
                // and not when the filler is read, so their signs may be defined after it. Without
                // a filler, "." is a sign like any other.
                scene.put(signOf(_filler.substr((cell.x + 2 * cell.y) % _filler.size(), 1)), cell);
            } else if (letter != '-') {
                scene.put(signOf({&letter, 1}), cell);
            }
        }
    }

    Scene readScene(const std::vector<Line>& lines) {
        constexpr int FRAMES_BEFORE = 14;
        constexpr int FRAMES_AFTER = 75;  // the card closes after three plays, so this is also time to read it
        if (lines.empty()) {
            throw std::runtime_error("the scene has no board");
        }
        // The first child is the board, and each later one is a step.
        Scene scene = readBoard(lines.front());
        scene.wait(FRAMES_BEFORE);
        for (auto line = lines.begin() + 1; line != lines.end(); ++line) {
            _lineNumber = line->number;
            scene.nextStep();
            // Operations between commas belong to the same step. "swap a1 b1, wait 5" is cut at
            // 10, which leaves " wait 5" for the next round; without another comma, the whole rest
            // is taken and the loop ends.
            for (std::string_view rest = line->text; !rest.empty();) {
                const size_t comma = std::min(rest.find(','), rest.size());
                Words words(rest.substr(0, comma));
                readOperation(words, scene);
                rest.remove_prefix(std::min(comma + 1, rest.size()));
            }
        }
        // Closes the last step, so that the final wait comes after it instead of running
        // alongside.
        scene.nextStep();
        scene.wait(FRAMES_AFTER);
        return scene;
    }

    void readOperation(Words& words, Scene& scene) const {
        const std::string_view what = words.next();
        const auto nextCell = [&] { return cellOf(words.next(), scene); };
        if (what == "wait") {
            scene.wait(static_cast<int>(words.number()));
        } else if (what == "swap") {
            // Read in a statement of its own, because the order in which arguments are evaluated
            // isn't fixed and the words have to be taken from left to right.
            const Cell from = nextCell();
            scene.swap(from, nextCell());
        } else if (what == "clear" || what == "take") {
            // 0 stands for no particular letter: "clear" names none, whereas "take" is followed by
            // one.
            const char letter = what == "take" ? signOf(words.next()).letter : '\0';
            std::ranges::for_each(readCells(words, scene), [&](Cell cell) { scene.remove(letter, cell); });
        } else if (what == "put") {
            const Sign& sign = signOf(words.next());
            std::ranges::for_each(readCells(words, scene), [&](Cell cell) { scene.put(sign, cell); });
        } else if (what == "join") {
            const Sign& sign = signOf(words.next());
            const Cell target = nextCell();
            scene.join(sign, target, readCells(words, scene));
        } else if (what == "move" || what == "carry" || what == "shift") {
            const char letter = what == "shift" ? signOf(words.next()).letter : '\0';
            // Braces evaluate from left to right, so the first number is x. The same in
            // parentheses could swap the two.
            const Cell by{static_cast<int>(words.number()), static_cast<int>(words.number())};
            scene.move(readCells(words, scene), by, [&](const Sign& sign) {
                // "shift" moves the signs of one letter, "carry" moves all signs, and "move" just
                // those in the stone layer.
                return letter ? sign.letter == letter : what == "carry" || sign.layer == Layer::Stone;
            });
        } else if (what == "beam") {
            const Cell from = nextCell();
            std::ranges::for_each(readCells(words, scene), [&](Cell cell) { scene.beam(from, cell); });
        } else if (what == "play") {
            const Look look = lookOf(words.next());
            const Cell cell = nextCell();
            Key key;
            while (!words.isAtEnd()) {
                readChange(words, key);
            }
            scene.play(look, cell, key.pose);
        } else {
            throw misplaced(what);
        }
    }

    // Looks point into these armatures, so the vector must not change while scenes are read.
    const std::vector<Armature>& _armatures;
    const Drawings& _drawings;
    std::map<char, Sign> _signs;
    std::string _filler;
    // Set by wordsOf and by the loop over the steps, before the words of a line are read.
    int _lineNumber = 0;
};

}  // namespace

std::vector<Armature> readScenes(const std::filesystem::path& file, const std::vector<Armature>& armatures,
                                 const Drawings& drawings) {
    // A new reader for each call, so signs and filler don't carry over to another file. readLines
    // runs before read is entered, so its own errors get no line number added here.
    return ScenesReader(armatures, drawings).read(readLines(file));
}

}  // namespace game::tools
