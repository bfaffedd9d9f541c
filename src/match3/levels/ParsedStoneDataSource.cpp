/*
 * Turns the settings of a level's stone entries into plain structs. The constructors do all the
 * work: each wraps its settings in a SettingsReader and copies the values field by field, and an
 * entry builds its own per-camera limits from a nested list.
 */
#include "match3/levels/ParsedStoneDataSource.h"

#include "match3/board/SettingsReader.h"

namespace game::match3 {

ParsedMinMaxOnCameraDataSource::ParsedMinMaxOnCameraDataSource(const Value& settings) {
    const SettingsReader reader(settings);
    minimum = reader.integer("minimum");
    onField = reader.integer("onField");
    cameraPosX = reader.integer("cameraPosX");
    cameraPosY = reader.integer("cameraPosY");
}

ParsedStoneDataSource::ParsedStoneDataSource(const Value& settings) {
    const SettingsReader reader(settings);
    type = StoneType::getStoneType(reader.text("type"));
    // Without the key the effect stays null, which differs from an entry that names an effect.
    if (reader.has("effect")) {
        const std::string name = reader.text("effect");
        // MARK is recognised by its name before the lookup, so getEffect is asked only about other
        // names.
        effect = name == StoneEffect::MARK->name ? StoneEffect::MARK : StoneEffect::getEffect(name);
    }
    percent = reader.number("percent");
    level = reader.integer("level");
    minimum = reader.integer("minimum");
    onField = reader.integer("onField");
    minMaxAllField = reader.flag("minMaxAllField");
    if (reader.has("minMaxOnCameras")) {
        const ValueList& list = reader.list("minMaxOnCameras");
        // Each list element goes through the explicit constructor of the camera limits. An empty
        // list still gives a value, an empty vector and not nullopt.
        minMaxOnCameras.emplace(list.begin(), list.end());
    }
    onStart = reader.flag("onStart");
    startFall = reader.integer("startFall");
    bonusStateOnly = reader.flag("bonusStateOnly");
    isPeriod = reader.flag("isPeriod");
    isCollectPeriod = reader.flag("isCollectPeriod");
    isGlobalPeriod = reader.flag("isGlobalPeriod");
    period = reader.integer("period");
    count = reader.integer("count");
    displayArt = reader.flag("displayArt");
    rndColors = reader.text("rndColors");
    notCheckRecursion = reader.flag("notCheckRecursion");
}

}  // namespace game::match3
