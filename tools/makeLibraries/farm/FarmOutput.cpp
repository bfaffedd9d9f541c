/*
 * Collects the records of the farm's configuration and checks that the names in them fit together.
 * Sections set `place`, then define names and use others while they append records; uses are
 * merely noted, so the order of sources doesn't matter. Once everything is read, checkNames()
 * compares the notes with the definitions and reports all gaps at once. The other functions turn
 * the short notation of the sources into the longer records, and note the names they come across.
 */
#include "tools/makeLibraries/farm/FarmOutput.h"

#include <fmt/format.h>

#include <stdexcept>

namespace game::tools {

namespace {

// Names of all kinds share one set, and the kind in front keeps an item "barn" apart from a tag
// "barn". Error messages show the same text.
std::string describeName(const char* kind, const std::string& name) {
    return fmt::format("{} \"{}\"", kind, name);
}

void appendTo(Value parent, std::string_view key, Value record) {
    Value list = parent.edit(key);
    list.append(std::move(record));
    parent.set(key, list);
}

}  // namespace

void FarmOutput::fail(std::string_view message) const {
    throw std::runtime_error(fmt::format("{}: {}", place, message));
}

void FarmOutput::define(const char* kind, const std::string& name) {
    if (!_defined.insert(describeName(kind, name)).second) {
        fail(fmt::format("the {} is defined twice", describeName(kind, name)));
    }
}

void FarmOutput::defineShared(const char* kind, const std::string& name) {
    // A repeated name changes nothing here. The set is the one that define() uses, though, so a
    // later define() of this name fails.
    _defined.insert(describeName(kind, name));
}

std::string FarmOutput::use(const char* kind, const std::string& name) {
    // The place is copied, as it will have moved on to other records by the time checkNames()
    // reports it.
    _uses.push_back({describeName(kind, name), place});
    return name;
}

void FarmOutput::checkNames() const {
    // A set, so that lines come out sorted and a name that one place uses several times is
    // reported once.
    std::set<std::string> lines;
    for (const Use& use : _uses) {
        if (!_defined.contains(use.kindAndName)) {
            lines.insert(fmt::format("{}: there is no {}", use.place, use.kindAndName));
        }
    }
    if (!lines.empty()) {
        throw std::runtime_error(fmt::format("{}", fmt::join(lines, "\n")));
    }
}

void FarmOutput::add(std::string_view list, Value record) {
    appendTo(response.edit("builder"), list, std::move(record));
}

void FarmOutput::addToResponse(std::string_view list, Value record) {
    appendTo(response, list, std::move(record));
}

void FarmOutput::addEntity(Value record) {
    // The name is read before the record is moved away in the next line.
    define(ENTITY, record["name"].asString());
    add("buildEntities", std::move(record));
}

// For example, {"finish": {"coin*": 5}} becomes {"finish": [{"items": [{"item": "coin", "q": 5,
// "m": 1}]}]}.
Value FarmOutput::reward(const Value& actions) {
    Value result = Value::map();
    for (const auto& [action, amounts] : actions.entries()) {
        Value items = Value::list();
        for (const auto& [key, quantity] : amounts.entries()) {
            if (!quantity.isNumber()) {
                fail(fmt::format("the quantity of \"{}\" is not a number", key));
            }
            const bool isMultiplied = key.ends_with('*');
            // The flag counts as 1 or 0, so it cuts off just the star: of "coin*" four of five
            // characters stay.
            Value item = Value::map({{"item", use(ITEM, key.substr(0, key.size() - isMultiplied))}, {"q", quantity}});
            if (isMultiplied) {
                item.set("m", 1);
            }
            items.append(item);
        }
        result.set(action, Value::list({Value::map({{"items", items}})}));
    }
    return result;
}

Value FarmOutput::requirements(const Value& record) {
    Value list = Value::list();
    for (const Value& task : record["after"].items()) {
        list.append(Value::map({{"type", "quest"}, {"name", use(TASK, task.asString())}}));
    }
    for (const auto& [tag, level] : record["needs"].entries()) {
        // The returned name isn't needed, as the record holds tag and level separately; the call
        // is there so that checkNames() notices a level that doesn't exist.
        use(UPGRADE, upgradeName(tag, level.asInt()));
        list.append(Value::map({{"type", "building"}, {"tag", tag}, {"level", level}, {"value", 1}}));
    }
    return list;
}

Value FarmOutput::effects(const Value& record) {
    Value list = Value::list();
    for (const Value& effect : record["effects"].items()) {
        list.append(use(EFFECT, effect.asString()));
    }
    return list;
}

void FarmOutput::setTexts(Value target, const std::string& id, std::string_view descriptionKey) {
    target.set("title", use(TEXT, id));
    target.set(descriptionKey, use(TEXT, id + "_description"));
}

// Definitions and uses of a level have to be spelled alike to match, as in "barn, level 2".
std::string upgradeName(const std::string& tag, int level) {
    return fmt::format("{}, level {}", tag, level);
}

// The changes come second and so replace what the base has set: {a: 1, b: 2} with {b: 3} gives {a:
// 1, b: 3}. Values are replaced whole; maps inside them aren't merged.
Value overlaid(const Value& base, const Value& changes) {
    Value result = Value::map();
    for (const Value* map : {&base, &changes}) {
        for (const auto& [key, value] : map->entries()) {
            result.set(key, value);
        }
    }
    return result;
}

// Costs are negative quantities: a farm level of 3 becomes -3, and 10 coins become -10. An amount
// that isn't a number is passed on unchanged. A "farmLevel" among the amounts would replace the
// record's, as it is set later.
Value costs(const Value& record, const Value& amounts) {
    Value items = Value::map();
    if (record.has("farmLevel")) {
        items.set("farmLevel", -record["farmLevel"].asInt());
    }
    for (const auto& [item, amount] : amounts.entries()) {
        items.set(item, amount.isNumber() ? Value(-amount.asInt()) : Value(amount));
    }
    return items;
}

}  // namespace game::tools
