/*
 * Turns the settings of one cell into its part in a road, and back into a value or JSON text.
 * Construction draws the stone's kind and derives the lock from the motion type; apply() later
 * carries over only the key count and the portal lock.
 */
#include "match3/board/MotionData.h"

#include "match3/board/Direction.h"
#include "match3/board/SettingsReader.h"
#include "platform/base/Json.h"

namespace game::match3 {

MotionData::MotionData(const Value& settings, double random) {
    if (settings.isNull()) {
        return;
    }
    const SettingsReader reader(settings);
    motionType = reader.integer("motionType");
    id = reader.integer("id");
    keyCount = reader.integer("keyCount");
    portalPivot = reader.direction("portalPivot");
    neighbour = reader.flag("neighbour");
    road = reader.positions("road");
    for (const Value& kind : reader.list("subTypes")) {
        subTypes.push_back(kind.asInt());
    }
    if (!subTypes.empty()) {
        // With three kinds, a random of 0.7 gives 2.1, cut to index 2, the last one. A random of 1
        // would index past the end.
        subType = subTypes[static_cast<size_t>(random * static_cast<double>(subTypes.size()))];
    }
    locked = motionType >= FINISH && motionType <= PORTAL_OUT;
}

void MotionData::apply(const MotionData& origin) {
    keyCount = origin.keyCount;
    lockPortalIn = origin.lockPortalIn;
}

// The drawn subType is left out, so an object built again from this value draws anew from
// subTypes.
Value MotionData::getData() const {
    Value positions = Value::list();
    for (const Position& position : road) {
        positions.append(Value::map({{"x", position.x}, {"y", position.y}}));
    }
    Value data = Value::map({{"motionType", motionType},
                             {"road", positions},
                             {"id", id},
                             {"keyCount", keyCount},
                             {"neighbour", neighbour},
                             {"subTypes", Value::list(ValueList(subTypes.begin(), subTypes.end()))}});
    if (portalPivot) {
        data.set("portalPivot", portalPivot->name);
    }
    return data;
}

std::string MotionData::toJSON() const {
    return writeJson(getData());
}

}  // namespace game::match3
