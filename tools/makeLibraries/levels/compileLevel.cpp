/*
 * Compiles the text source of a level into one nested Value. compileLevel() feeds the shared files
 * and then the level's own file, line by line, to a single LevelCompiler, whose read() picks an
 * action by the first word and merges the result into _level. Since merging joins lists and
 * replaces plain values, the order of the lines matters: signs come before the board, goal kinds
 * before goals, and the board before goals that count on it. finish() adds what depends on the
 * complete level, namely the stones of special springs and the help.
 */
#include "tools/makeLibraries/levels/compileLevel.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdlib>
#include <map>
#include <stdexcept>

#include "platform/base/Json.h"
#include "tools/Lines.h"
#include "tools/makeLibraries/levels/DrawnBoard.h"
#include "tools/makeLibraries/levels/addSettings.h"

namespace game::tools {

namespace {

/// The weight of each colour that a "colors" line names.
constexpr int COLOR_WEIGHT = 20;

std::string joinedText(const Line& line) {
    std::string text = line.text;
    for (const Line& child : line.children) {
        // The space keeps words apart where a JSON object continues on the next line.
        text += " " + joinedText(child);
    }
    return text;
}

/// The JSON object that ends a line, continued on the lines under it.
Value settingsOf(const Line& line) {
    const std::string text = joinedText(line);
    // What stands before the first brace, such as the keyword and a name, is skipped here; read()
    // takes it from the words.
    const size_t begin = text.find('{');
    if (begin == std::string::npos) {
        throw std::runtime_error("a JSON object is missing");
    }
    std::string reason;
    std::optional<Value> settings = readJson(std::string_view(text).substr(begin), &reason);
    if (!settings) {
        throw std::runtime_error(reason);
    }
    return *settings;
}

int wholeNumber(Words& words) {
    return static_cast<int>(words.number());
}

class LevelCompiler {
public:
    void read(const Line& line) {
        Words words(line.text);
        const std::string_view keyword = words.next();
        if (keyword == "sign") {
            _board.defineSign(std::string(words.next()), settingsOf(line));
        } else if (keyword == "goalKind") {
            _goalKinds[std::string(words.next())] = settingsOf(line);
        } else if (keyword == "board") {
            // The schema goes into the level at once, because a later goal with "all" counts its
            // cells.
            _board.draw(line.children);
            add("schema", _board.schema());
        } else if (keyword == "view") {
            // Replaces the values that the board has set, so it takes effect only below the board.
            // The entries of a braced list are evaluated from left to right, hence the width is
            // read first.
            add("schema", Value::map({{"activeWidth", wholeNumber(words)}, {"activeHeight", wholeNumber(words)}}));
        } else if (keyword == "colors") {
            while (!words.isAtEnd()) {
                addStones(Value::map({{"type", words.next()}, {"onStart", true}}));
            }
        } else if (keyword == "falls") {
            addStones(settingsOf(line));
        } else if (keyword == "goal") {
            addGoal(words, line);
        } else if (keyword == "moves") {
            // Kept besides the requirement, as easierGoals() computes the additional moves from
            // it.
            _moves = wholeNumber(words);
            add("requirements", Value::list({Value::map({{"type", "moves"}, {"count", _moves}})}));
        } else if (keyword == "stars") {
            add("stars",
                Value::map(
                    {{"bronze", wholeNumber(words)}, {"silver", wholeNumber(words)}, {"gold", wholeNumber(words)}}));
        } else if (keyword == "help") {
            // Only stored for now: the help depends on goals and falling stones that later lines
            // may still add.
            const std::string step(words.next());
            _help.emplace_back(step, settingsOf(line));
        } else if (keyword == "hard" || keyword == "superHard") {
            add("hardLevel", keyword == "hard" ? 1 : 2);
        } else if (keyword == "set") {
            addSettings(_level, settingsOf(line));
        } else {
            throw misplaced(keyword);
        }
    }

    /// The level. Call it once, after the last line.
    Value finish() {
        addColorsToSprings();
        // Follows the order of the "help" lines, in which the gifts are then listed. A second run
        // would append them all again.
        for (const auto& [step, help] : _help) {
            addHelp(step, help);
        }
        return _level;
    }

private:
    // Wraps the value in a map, so that addSettings() merges it with what the section already
    // holds.
    void add(std::string_view section, Value value) { addSettings(_level, Value::map({{section, std::move(value)}})); }

    void addStones(const Value& settings) {
        // Defaults that the settings may replace: {"type": "x", "percent": 5} keeps level 1 and
        // startFall 1, but gets a weight of 5.
        Value stones = Value::map({{"level", 1}, {"startFall", 1}, {"percent", COLOR_WEIGHT}});
        addSettings(stones, settings);
        add("balance", Value::map({{"stones", Value::map({{"weighted", true}, {"stones", Value::list({stones})}})}}));
    }

    void addGoal(Words& words, const Line& line) {
        const std::string name(words.next());
        if (!_goalKinds.contains(name)) {
            throw std::runtime_error(fmt::format("there is no goalKind \"{}\"", name));
        }
        // Several goals may use one kind, so the changes below go to a clone.
        Value goal = _goalKinds[name].clone();
        // Has to precede the removals, because countOnBoard() reads "cellsWith" and "layersOf"
        // from the goal. Both serve the counting only and don't belong in the level.
        goal.set("count", words.take("all") ? countOnBoard(goal) : wholeNumber(words));
        goal.remove("cellsWith");
        goal.remove("layersOf");
        if (!words.isAtEnd()) {
            addSettings(goal, settingsOf(line));
        }
        add("requirements", Value::list({goal}));
    }

    int countOnBoard(const Value& goalKind) const {
        int count = 0;
        for (const Value& cell : _level["schema"]["cells"].items()) {
            for (const Value& key : goalKind["cellsWith"].items()) {
                // A cell counts once for each listed key that it has, so one with two of them adds
                // 2. Layers add their number instead: two cells with 3 and 1 layers make 4.
                count += cell["cfg"].has(key.asString());
            }
            count += cell["cfg"][goalKind["layersOf"].asString("")].asInt();
        }
        if (count == 0) {
            throw std::runtime_error("\"all\" finds nothing to count on the board above it");
        }
        return count;
    }

    /// A special spring for which the level names no stones lets in its colours, and nothing else.
    void addColorsToSprings() {
        Value colors = Value::list();
        for (const Value& stone : _level["balance"]["stones"]["stones"].items()) {
            // The colours are the stones that are there from the start and have no effect.
            if (stone["onStart"].asBool() && !stone.has("effect")) {
                colors.append(stone);
            }
        }
        // Springs that the level itself describes are left alone, since merging would join the
        // colours to their own stones. The key for column 3 in row 0 is arrow_3_0.
        const Value named(_level["balance"]["specialArrows"]);
        for (const Value& cell : _level["schema"]["cells"].items()) {
            const std::string key = fmt::format("arrow_{}_{}", cell["x"].asInt(), cell["y"].asInt());
            if (cell["cfg"]["dropArrow"] == "special" && !named.has(key)) {
                const Value spring = Value::map({{key, Value::map({{"stones", colors}})}});
                add("balance", Value::map({{"specialArrows", spring}}));
            }
        }
    }

    /// Whether stones of this kind fall in somewhere.
    bool falls(const Value& kind) const {
        const auto has = [&](const Value& source) {
            return std::ranges::any_of(source["stones"].items(),
                                       [&](const Value& stone) { return stone["type"] == kind; });
        };
        // Looks at the stones for the whole board first, then at those of each single spring.
        const Value& balance = _level["balance"];
        return has(balance["stones"]) || std::ranges::any_of(balance["specialArrows"].entries(),
                                                             [&](const auto& spring) { return has(spring.second); });
    }

    /// The kinds of falling stones that goals ask for.
    std::vector<std::string> wantedStones() const {
        std::vector<std::string> wanted;
        for (const Value& goal : _level["requirements"].items()) {
            // This goal names no falling stone of its own, but is helped by a fixed kind. Goals
            // for stones that don't fall in add nothing.
            if (goal["type"] == "flower_levels") {
                wanted.emplace_back("flower_ease");
            } else if (falls(goal["stone"])) {
                wanted.push_back(goal["stone"].asString());
            }
        }
        return wanted;
    }

    /// Moves help with every goal, and a colour that comes more often makes more matches. But where three colours are
    /// wanted, more of two of them would mean less of the third.
    void addHelp(const std::string& step, const Value& help) {
        std::vector<std::string> favoured = wantedStones();
        // Has to be computed before `favoured` is filled up below, because an empty list selects
        // the other setting. A value of 30 makes 130 percent.
        const int percent = 100 + help[favoured.empty() ? "anyStones" : "wantedStones"].asInt();
        if (favoured.empty()) {
            favoured = {"any", "any"};
        } else if (favoured.size() > 2) {
            favoured.clear();
        }
        // There are exactly two places: one wanted stone is followed by "none", and more than two
        // leave "none" in both.
        favoured.resize(2, "none");
        const Value ease = Value::map(
            {{"r", help["losses"]}, {"t1", favoured[0]}, {"c1", percent}, {"t2", favoured[1]}, {"c2", percent}});
        // The step is the key of the ease, while the gift below goes into a list. Both carry the
        // same number of losses.
        add("balance", Value::map({{"allowSimplification", true}, {"eases", Value::map({{step, ease}})}}));

        Value gift = Value::map({{"easeAttempts", help["losses"]},
                                 {"boosters", help["boosters"]},
                                 {"requirements", easierGoals(help["moves"].asInt())}});
        add("simplification", Value::map({{"items", Value::list({gift})}}));
    }

    /// What is added to the limit of moves. A boss who takes turns may win before that is reached, so there it is taken
    /// from the goals instead.
    Value easierGoals(int percent) const {
        // Adding 50 rounds to the nearest whole number: 10 percent of 25 gives 300 / 100 = 3, and
        // of 24 gives 290 / 100 = 2.
        const auto share = [percent](int count) { return (count * percent + 50) / 100; };
        const ValueList& goals = _level["requirements"].items();
        if (std::ranges::none_of(goals, [](const Value& goal) { return goal["type"] == "boss_ai"; })) {
            return Value::list({Value::map({{"type", "moves"}, {"count", share(_moves)}})});
        }
        Value changes = Value::list();
        for (const Value& goal : goals) {
            if (goal["type"] != "moves" && goal["type"] != "boss_ai") {
                // The count is negative because it lowers the goal: 10 percent of 40 gives -4.
                changes.append(Value::map({{"type", goal["type"]}, {"count", -share(goal["count"].asInt())}}));
            }
        }
        return changes;
    }

    DrawnBoard _board;
    std::map<std::string, Value> _goalKinds;
    int _moves = 0;
    std::vector<std::pair<std::string, Value>> _help;
    Value _level = Value::map();
};

}  // namespace

std::vector<std::filesystem::path> findLevelSources(const std::filesystem::path& folder) {
    std::vector<std::filesystem::path> sources;
    if (std::filesystem::exists(folder)) {
        for (const std::filesystem::path& file : std::filesystem::recursive_directory_iterator(folder)) {
            if (file.extension() == ".level") {
                sources.push_back(file);
            }
        }
    }
    // Sorts by number first, since by name alone 10.level would come before 9.level. The path
    // decides between equal numbers.
    std::ranges::sort(sources, {}, [](const auto& file) { return std::pair(levelNumber(file), file); });
    return sources;
}

int levelNumber(const std::filesystem::path& source) {
    // Reads the leading digits, so "12-forest.level" is 12. A name without them gives 0 and is
    // refused below.
    const int number = std::atoi(source.filename().c_str());
    if (number < 1) {
        throw std::runtime_error(fmt::format("{} doesn't begin with a level's number", source.string()));
    }
    return number;
}

std::vector<std::filesystem::path> filesOfLevel(const std::filesystem::path& source) {
    // A bare file name has no parent, so the path is made absolute before the two folders are
    // taken from it.
    const std::filesystem::path folder = std::filesystem::absolute(source).parent_path();
    // From the general to the specific: what the level or its folder defines again replaces the
    // definition from further up.
    std::vector<std::filesystem::path> files{folder.parent_path() / "common.txt", folder / "common.txt"};
    std::erase_if(files, [](const auto& file) { return !std::filesystem::exists(file); });
    files.push_back(source);
    return files;
}

Value compileLevel(const std::filesystem::path& source) {
    LevelCompiler compiler;
    for (const std::filesystem::path& file : filesOfLevel(source)) {
        for (const Line& line : readLines(file)) {
            try {
                compiler.read(line);
            } catch (const std::runtime_error& error) {
                // Adds the place of the mistake, which the functions below read() don't know.
                // Errors from finish() belong to no single line and pass without it.
                throw std::runtime_error(fmt::format("{}:{}: {}", file.string(), line.number, error.what()));
            }
        }
    }
    return compiler.finish();
}

}  // namespace game::tools
