/*
 * Turns the text of a level file into the fields of DataSources. readBody accepts XML or JSON and
 * gives one map for both, so the rest of the code doesn't depend on the format. parseData then
 * reads that map section by section, with a small function or a constructor for each. Values that
 * can't be accepted end in an exception, and the fields read before it have already changed by
 * then, so an object whose parseData threw shouldn't be used.
 */
#include "match3/levels/DataSources.h"

#include <fmt/format.h>

#include <algorithm>
#include <stdexcept>

#include "match3/board/FieldTable.h"
#include "match3/board/SettingsReader.h"
#include "match3/levels/ComixDialogData.h"
#include "match3/levels/DataSourcesXMLParser.h"
#include "platform/base/Json.h"

namespace game::match3 {

namespace {

/// The largest size of a level's text: more than any level needs, but small enough for the data that is read from it.
constexpr size_t LONGEST_BODY = 2 << 20;
/// The largest width and height of the active area, because moves are searched in all of it.
constexpr int LARGEST_ACTIVE_SIDE = 32;

Value readBody(std::string_view data) {
    // The size is checked before either parser sees the text. The limit, 2 << 20, is 2097152
    // bytes.
    if (data.size() > LONGEST_BODY) {
        throw std::invalid_argument("the text is too long");
    }
    // The very first character decides: a text with a space before "<" is read as JSON.
    if (data.starts_with('<')) {
        return DataSourcesXMLParser::read(data);
    }
    // This reason is for JSON that is valid but holds no map, such as "[1]". For a text that can't
    // be parsed, readJson gets the string to put its own reason there.
    std::string reason = "it is no object";
    std::optional<Value> body = readJson(data, &reason);
    if (!body || !body->isMap()) {
        throw std::invalid_argument("not a level in JSON: " + reason);
    }
    return *body;
}

// Any name but "old", an empty one included, means "dynamic".
std::string parseMechanicsMode(const std::string& name) {
    return name == "old" ? name : "dynamic";
}

std::vector<FieldCellDataSource> parseLevelData(const Value& schema) {
    std::vector<FieldCellDataSource> cells;
    for (const Value& item : SettingsReader(schema).neededList("cells")) {
        const SettingsReader cell(item);
        cells.push_back({cell.integer("x"), cell.integer("y"), Value(cell.map("cfg"))});
    }
    return cells;
}

LevelSizeDataSource parseLevelSize(const Value& schema) {
    const SettingsReader reader(schema);
    const LevelSizeDataSource size{reader.integer("width"), reader.integer("height"), reader.integer("activeWidth"),
                                   reader.integer("activeHeight")};
    // Used for each direction by itself. 9 active cells of 12 fit; 9 of 8 don't, because the
    // active part can't exceed the board, and 40 of 50 don't, because 32 is the limit. As at least
    // one cell must be active, a width or height of 0 is refused too.
    const auto fits = [](int active, int whole) {
        return active >= 1 && active <= std::min(whole, LARGEST_ACTIVE_SIDE) && whole <= FieldTable::LARGEST_SIDE;
    };
    if (!fits(size.activeWidth, size.width) || !fits(size.activeHeight, size.height)) {
        throw std::invalid_argument(fmt::format("a board can't have {} x {} cells with {} x {} in play", size.width,
                                                size.height, size.activeWidth, size.activeHeight));
    }
    return size;
}

StarsDataSource parseStars(const Value& settings) {
    return {settings["bronze"].toInt(), settings["silver"].toInt(), settings["gold"].toInt()};
}

MoveCountDataSource parseMoveCount(const Value& settings) {
    // Without the section the defaults of MoveCountDataSource stay.
    return settings.isNull() ? MoveCountDataSource()
                             : MoveCountDataSource{settings["move"].toInt(), settings["count"].toInt()};
}

PreviewMechanicsDataSource parseMechanicsPreview(const ValueList& tutorials) {
    PreviewMechanicsDataSource preview;
    for (const Value& item : tutorials) {
        preview.addItem(item["camera"].toInt(), item["mechanic"].toInt(), item["move"].toInt());
    }
    return preview;
}

OrderedMap<std::string, int> parsePostersLimit(const Value& settings) {
    OrderedMap<std::string, int> limits;
    for (const auto& [kind, limit] : settings.entries()) {
        limits.set(kind, limit.toInt());
    }
    return limits;
}

ShuffleDataSource parseShuffleData(const Value& settings) {
    ShuffleDataSource shuffle;
    // A level without the section gets no types, but a section that is there must have its
    // "items".
    if (!settings.isNull()) {
        for (const Value& item : SettingsReader(settings).neededList("items")) {
            shuffle.types.insert(StoneType::getStoneType(SettingsReader(item).text("stoneType")));
        }
    }
    return shuffle;
}

// The type of the fallback decides what is built. With an empty optional as the fallback, a
// missing section gives nullopt, and one that is there builds the value inside the optional from
// the settings.
template <class Section>
Section parseOr(const Value& settings, Section absent) {
    return settings.isNull() ? std::move(absent) : Section(settings);
}

}  // namespace

void DataSources::parseData(std::string_view data) {
    const Value body = readBody(data);
    const SettingsReader reader(body);
    // The schema, the balance and the requirements are read with the needed calls; the other
    // sections may be missing.
    const Value& schema = reader.neededMap("schema");

    mechanicsMode = parseMechanicsMode(reader.text("mechanicsMode"));
    levelData = parseLevelData(schema);
    cameras = parseOr(reader.map("cameras"), CamerasDataSource());
    levelSize = parseLevelSize(schema);
    balanceData = BalanceDataSource(reader.neededMap("balance"));
    requirements = parseRequirements(reader.neededList("requirements"));
    starsData = parseStars(reader.map("stars"));
    backgroundId = reader.integer("img");
    saveColor = reader.flag("saveColor");
    mechanicsPreview = parseMechanicsPreview(reader.list("tutorials"));
    horn = parseMoveCount(reader.map("horn"));
    helpParticles = reader.flag("helpParticles");
    // The key is taken from the table of comics and not from the text, so an unknown or empty name
    // becomes "none", and the characters don't depend on body, which ends with this function.
    comixData = ComixDialogData::findByKey(reader.text("comix")).key;
    comixEndData = ComixDialogData::findByKey(reader.text("comixEnd")).key;
    randomizeColor = reader.flag("randomizeColor");
    // On by default: a level without the key has the hand, and only a false value turns it off.
    isEvilHandEnabled = !reader.has("evilHand") || reader.flag("evilHand");
    inkwell = parseMoveCount(reader.map("inkwell"));
    postersLimit = parsePostersLimit(reader.map("postersLimit"));
    climbPenalty = reader.integer("climbPenalty");
    climbNeighbourOnly = reader.flag("climbNeighbourOnly");
    ghostData = parseOr(reader.map("ghost"), GhostDataSource());
    motionPriorityFree = reader.flag("motionPriorityFree");
    levelVersion = reader.integer("levelVersion");
    boosters = parseOr(reader.map("startBoosters"), std::optional<StartBoosterDataSource>());
    levelDifficulty = reader.integer("hardLevel");
    simplification = parseOr(reader.map("simplification"), std::optional<SimplificationDataSource>());
    shuffleData = parseShuffleData(reader.map("shuffleData"));
}

// Compares the exact type names of the requirements that parseData has read.
bool DataSources::hasRequirement(std::string_view type) const {
    return std::ranges::find(requirements, type, &LevelRequirement::getType) != requirements.end();
}

}  // namespace game::match3
