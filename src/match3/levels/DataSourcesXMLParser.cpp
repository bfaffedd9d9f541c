/*
 * Turns a level written in XML into the Value structure of a JSON level. The parser's tree goes
 * through a table that pairs section names with translators, and the balance and the tutorials are
 * added afterwards because they need more than one element of the body. Children sit in lists,
 * even single ones, so much of the work is taking a first child and its text, or gathering
 * repeated children into one list. Old levels count cells from 1, and positions are shifted to
 * count from 0 on the way. Malformed structure ends in std::invalid_argument through one helper.
 */
#include "match3/levels/DataSourcesXMLParser.h"

#include <fmt/format.h>

#include <ranges>
#include <stdexcept>

#include "match3/board/SettingsReader.h"
#include "match3/board/StoneType.h"
#include "platform/base/Json.h"
#include "platform/util/Cc.h"
#include "platform/util/XMLManager.h"

namespace game::match3 {

namespace {

// An element is a map of its attributes, its text and lists of its children, see XMLManager.

template <class... Args>
[[noreturn]] void fail(fmt::format_string<Args...> format, Args&&... args) {
    throw std::invalid_argument(fmt::format(format, std::forward<Args>(args)...));
}

template <size_t count>
bool isOneOf(const std::string_view (&names)[count], std::string_view name) {
    return std::ranges::find(names, name) != std::end(names);
}

// The callers also use this for children that may be missing and go on reading from the result, so
// a missing child has to read as a null Value. The reference points into the element's tree.
const Value& first(const Value& element, std::string_view child) {
    return element[child][0];
}

Value text(const Value& element) {
    return Value(element["nodeValue"]);
}

// Serves sections whose settings are all attributes: the element's map already has the shape that
// JSON has. It exists to fit the signature that the table of sections asks for.
Value asItIs(const Value& element) {
    return Value(element);
}

/// A map from each child's name to what `translate` makes of the first child of that name. The element may contain
/// nothing else.
template <class Translate>
Value eachChild(const Value& element, Translate translate) {
    Value result = Value::map();
    for (const auto& [name, children] : element.entries()) {
        // Attributes and text are not lists, so this check finds them among the child elements.
        if (!children.isList()) {
            fail("\"{}\" stands where only elements may", name);
        }
        result.set(name, translate(children[0]));
    }
    return result;
}

Value textsOfChildren(const Value& element) {
    return eachChild(element, text);
}

/// Older levels don't give their size, and count cells from 1.
bool isOldSchema(const Value& schema) {
    // The missing width marks an old level. A level without a schema gives a null Value here,
    // which is no map, so it counts as new and its positions are not shifted.
    return schema.isMap() && !schema.has("width");
}

Value schema(const Value& element) {
    const bool isOld = isOldSchema(element);
    Value result = Value::map();
    for (const char* name : {"width", "height", "activeWidth", "activeHeight"}) {
        // An old level gets 9 for all four sizes, so its whole board is active.
        result.set(name, isOld ? Value(9) : text(first(element, name)));
    }
    ValueList cells;
    for (const Value& cell : element["cell"].items()) {
        if (!cell.has("posX") || !cell.has("posY") || !cell.has("cfg")) {
            fail("a cell lacks \"posX\", \"posY\" or \"cfg\"");
        }
        // isOld is subtracted as 0 or 1: posX 1 of an old level becomes 0, while posX 1 of a new
        // one stays 1.
        const auto position = [&](const char* name) { return int64_t{text(first(cell, name)).toInt()} - isOld; };
        cells.push_back(Value::map(
            {{"x", position("posX")}, {"y", position("posY")}, {"cfg", textsOfChildren(first(cell, "cfg"))}}));
    }
    // A schema without cells leaves the key out instead of setting an empty list.
    if (!cells.empty()) {
        result.set("cells", Value::list(std::move(cells)));
    }
    return result;
}

Value requirement(const Value& element) {
    // The clone keeps the attributes. The area and the boss settings are then replaced, because as
    // children they are still lists: the area becomes its first element, the boss settings become
    // plain text.
    Value result = element.clone();
    if (element.has("area")) {
        result.set("area", first(element, "area"));
    }
    if (element.has("bossSettings")) {
        result.set("bossSettings", text(first(element, "bossSettings")));
    }
    return result;
}

// The two flags come from a separate argument because they stand on the camera itself when it has
// a single goal, and on each camera_requirement when it has several.
Value cameraRequirement(const Value& element, const Value& flags) {
    return Value::map({{"requirement", requirement(first(element, "requirement"))},
                       {"activeRequirement", flags["activeRequirement"]},
                       {"checkFeasibility", flags["checkFeasibility"]}});
}

/// A camera's single goal is written into its own attributes, several goals are a list.
Value camera(const Value& element) {
    Value goals = Value::list();
    if (element.has("requirement")) {
        goals.append(cameraRequirement(element, element));
    } else {
        for (const Value& goal : first(element, "requirements")["camera_requirement"].items()) {
            goals.append(cameraRequirement(goal, goal));
        }
    }
    Value result = element.clone();
    // Overwrites the child element of the same name, if there was one, so both ways of writing
    // goals end as the same flat list.
    result.set("requirements", goals);
    return result;
}

/// Sorts the cameras by their numbers.
Value cameras(const Value& element) {
    const ValueList& found = element["camera"].items();
    if (found.empty()) {
        return {};
    }
    ValueList list(found.size());
    for (const Value& item : found) {
        const int id = item["id"].toInt();
        // With n cameras, the ids must lie in 0 to n-1 and no slot may be filled twice, so at the
        // end no slot is left empty. Ids 2, 0, 1 pass and are sorted; 0, 1, 1 fails at the second
        // 1, and 1, 2, 3 fails at 3.
        if (id < 0 || id >= std::ssize(list) || !list[static_cast<size_t>(id)].isNull()) {
            fail("the ids of the cameras are not 0, 1, 2 and so on, each once");
        }
        list[static_cast<size_t>(id)] = camera(item);
    }
    return Value::map({{"cameras", Value::list(std::move(list))},
                       {"mode", element["mode"]},
                       {"levelPreview", element["levelPreview"]},
                       {"manualPreview", element["manualPreview"]}});
}

// The element's text is itself JSON. An element without text gives a null Value; text that can't
// be read, or is JSON but no object, is refused.
Value startBoosters(const Value& element) {
    const Value json = text(element);
    if (json.isNull()) {
        return {};
    }
    std::optional<Value> settings = readJson(json.toText());
    if (!settings || !settings->isMap()) {
        fail("\"startBoosters\" holds no JSON object");
    }
    return *settings;
}

/// The list of mechanics that the level explains. A single one is an element of its own instead of a list.
Value tutorials(const Value& body) {
    if (body.has("tutorial")) {
        return Value::list({Value::map({{"mechanic", text(first(body, "tutorial"))}})});
    }
    // Without either element, the items are null and so is the result; an element "tutorials" that
    // lists nothing is refused.
    const Value& items = first(body, "tutorials")["item"];
    if (items.isNull() && body.has("tutorials")) {
        fail("\"tutorials\" holds no \"item\"");
    }
    return Value(items);
}

/// Reads the settings of one kind of stone. By default, colours are dealt at the start and all kinds may fall in later.
Value stone(const std::string& kind, const Value& element) {
    constexpr std::string_view VALUES[] = {"percent", "period",    "minimum",   "onField", "count",
                                           "level",   "startFall", "rndColors", "effect",  "minMaxOnCameras"};
    constexpr std::string_view FLAGS[] = {"isPeriod",   "isCollectPeriod", "isGlobalPeriod", "bonusStateOnly",
                                          "displayArt", "onStart",         "minMaxAllField", "notCheckRecursion"};
    // The loop below overwrites these defaults with whatever the element gives.
    Value result = Value::map({{"type", kind}, {"percent", 1}, {"level", 1}, {"startFall", 1}});
    for (const auto& [name, value] : element.entries()) {
        if (isOneOf(VALUES, name)) {
            result.set(name, value);
        } else if (isOneOf(FLAGS, name)) {
            // Flags may be written as numbers: the fallback handed to asBool is true for a number
            // other than 0.
            result.set(name, value.asBool(SettingsReader(element).number(name) != 0));
        } else {
            // An unknown setting is logged and skipped, so the level still loads, whereas an
            // unknown kind of stone is refused.
            Cc::log("ERROR: Data not have Field -> " + name);
        }
    }
    result.set("onStart", element["onStart"].asBool(StoneType::getStoneType(kind)->regular));
    return result;
}

Value stones(const Value& element) {
    constexpr std::string_view SETTINGS[] = {"random", "weighted", "fallingUniqueStones", "fallingStart",
                                             "uniqueStonePercent"};
    Value list = Value::list();
    // The list is put into the result while still empty and filled afterwards, which relies on
    // copies of a Value sharing one list.
    Value result = Value::map({{"stones", list}});
    for (const auto& [name, value] : element.entries()) {
        if (StoneType::getStoneType(name) != StoneType::EMPTY) {
            // A kind may occur several times, and each occurrence becomes an entry of its own.
            for (const Value& item : value.items()) {
                list.append(stone(name, item));
            }
        } else if (isOneOf(SETTINGS, name)) {
            result.set(name, value);
        } else {
            fail("\"{}\" is no kind of stone", name);
        }
    }
    return result;
}

Value stonesOnCamera(const Value& element) {
    Value result = stones(first(element, "stones"));
    result.set("x", element["cameraPosX"]);
    result.set("y", element["cameraPosY"]);
    return result;
}

/// Divides the common limit among the runes by their counts; each gets at least 1.
void shareLimit(ValueList& runes, int limit, int period) {
    // A double, so that the division below keeps its fraction.
    double total = 0;
    for (const Value& rune : runes) {
        total += rune["count"].toInt();
    }
    double left = limit;
    for (Value& rune : runes) {
        // For limit 5 and counts 3 and 1, the parts are 3.75 and 1.25, rounded to 4 and 1. For
        // limit 3 and counts 1 and 1, both parts are 1.5 and round to 2, but the second is cut to
        // the 1 that is left. If the counts add up to 0, each part is 0.
        const double part = total != 0 ? rune["count"].toInt() / total * limit : 0;
        const double share = std::min(left, std::floor(part + 0.5));
        left -= share;
        // The minimum of 1 can push the sum over the limit: limit 2 among three runes of equal
        // count gives 1, 1 and a share of 0 that is raised to 1.
        rune.set("onField", std::max(share, 1.0));
        rune.set("isPeriod", true);
        // A moveCount of 0 gives the period 9999.
        rune.set("period", period ? period : 9999);
    }
}

Value runes(const Value& element) {
    ValueList list;
    for (const auto& [name, value] : element.entries()) {
        if (StoneType::getStoneType(name)->rune) {
            // Takes the first element of a kind, so a rune has one entry, unlike the stones above.
            list.push_back(stone(name, value[0]));
        } else if (name != "runeOnField" && name != "moveCount") {
            fail("\"{}\" is no rune", name);
        }
    }
    const Value& limit = element["runeOnField"];
    if (element.has("moveCount")) {
        // Without moveCount, the runes keep the onField and period of their own elements.
        shareLimit(list, limit.toInt(), element["moveCount"].toInt());
    }
    return Value::map({{"runeOnField", limit}, {"runes", Value::list(std::move(list))}});
}

/// The stones that fall in at a cell: either a text like "red,blue,red", or one element for each stone.
Value dropStonesAtCell(const Value& element, bool isOld) {
    if (!element.has("list")) {
        return Value(element);
    }
    const auto position = [&](const char* name) { return int64_t{element[name].toInt()} - isOld; };
    Value result = Value::map({{"posX", position("posX")}, {"posY", position("posY")}});
    int order = 0;
    // "red,blue,red" becomes red with the orders 0 and 2, and blue with the order 1. The order
    // counts through the whole text, so the sequence survives the grouping by kind.
    for (const auto part : std::views::split(element["list"].toText(), ',')) {
        const std::string kind(part.begin(), part.end());
        Value ofKind = result.has(kind) ? result.edit(kind) : Value::list();
        ofKind.append(Value::map({{"order", order++}}));
        result.set(kind, ofKind);
    }
    return result;
}

Value dropStones(const Value& element, bool isOld) {
    Value result = Value::list();
    for (const auto& [name, lines] : element.entries()) {
        if (name != "line") {
            fail("\"{}\" is no \"line\" of falling stones", name);
        }
        for (const Value& line : lines.items()) {
            result.append(dropStonesAtCell(line, isOld));
        }
    }
    return result;
}

Value balance(const Value& element, bool isOld) {
    Value onCameras = Value::list();
    for (const Value& item : element["stonesOnCameras"].items()) {
        onCameras.append(stonesOnCamera(item));
    }
    // The balance of a special arrow has the same form as the level's, hence the recursion, which
    // ends where an element has no specialArrows. Positions inside an arrow's balance are taken as
    // they stand, because isOld is passed as false.
    return Value::map({
        {"allowSimplification", text(first(element, "allowSimplification"))},
        {"stones", stones(first(element, "stones"))},
        {"stonesOnCameras", onCameras},
        {"runes", runes(first(element, "runes"))},
        {"dropStones", dropStones(first(element, "dropStones"), isOld)},
        {"specialArrows",
         eachChild(first(element, "specialArrows"), [](const Value& arrow) { return balance(arrow, false); })},
    });
}

struct Section {
    const char* name;
    Value (*translate)(const Value& element);
};

// To add a section that depends on its own element alone, add a line here. The balance can't be a
// line, since it also needs to know whether the schema is old.
constexpr Section SECTIONS[] = {
    {"mechanicsMode", text},
    {"img", text},
    {"saveColor", text},
    {"randomizeColor", text},
    {"helpParticles", text},
    {"levelVersion", text},
    {"hardLevel", text},
    {"comix", text},
    {"comixEnd", text},
    {"evilHand", text},
    {"motionPriorityFree", text},
    {"climbPenalty", text},
    {"climbNeighbourOnly", text},
    {"stars", asItIs},
    {"horn", asItIs},
    {"inkwell", asItIs},
    {"ghost", asItIs},
    {"postersLimit", textsOfChildren},
    {"schema", schema},
    {"requirements", DataSourcesXMLParser::requirements},
    {"cameras", cameras},
    {"startBoosters", startBoosters},
};

}  // namespace

Value DataSourcesXMLParser::read(std::string_view xml) {
    const Value body = XMLManager::XMLStringToObject(xml);
    Value result = Value::map();
    // Goes through the table rather than the body, so a section that the level leaves out is
    // missing from the result too, and an element with an unknown name is passed over.
    for (const Section& section : SECTIONS) {
        if (body.has(section.name)) {
            result.set(section.name, section.translate(first(body, section.name)));
        }
    }
    if (body.has("balance")) {
        result.set("balance", balance(first(body, "balance"), isOldSchema(first(body, "schema"))));
    }
    result.set("tutorials", tutorials(body));
    return result;
}

Value DataSourcesXMLParser::requirements(const Value& element) {
    Value result = Value::list();
    for (const Value& item : element["requirement"].items()) {
        result.append(requirement(item));
    }
    return result;
}

}  // namespace game::match3
