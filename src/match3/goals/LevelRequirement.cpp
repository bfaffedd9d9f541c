#include "match3/goals/LevelRequirement.h"

namespace game::match3 {

namespace {

std::string textOf(const Value& value) {
    return value.isNull() ? "" : value.toText();
}

}  // namespace

LevelRequirement::LevelRequirement(const Value& settings)
    : count(settings["count"].toInt()),
      _type(textOf(settings["type"])),
      _subType(textOf(settings["subType"])),
      _stone(textOf(settings["stone"])) {}

const std::string& LevelRequirement::getKey() const {
    return !_subType.empty() ? _subType : !_stone.empty() ? _stone : _type;
}

}  // namespace game::match3
