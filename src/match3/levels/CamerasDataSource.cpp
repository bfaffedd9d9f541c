/*
 * Reads a level's camera stops, the mode that moves the camera on and the optional preview flight
 * from the settings. The constructor checks the number of stops, turns each entry into a
 * CameraItem with its requirements, and then reads what concerns the whole list. Texts that are
 * left out get a default through textOr.
 */
#include "match3/levels/CamerasDataSource.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>

#include "match3/board/SettingsReader.h"
#include "platform/base/Numbers.h"

namespace game::match3 {

namespace {

// An empty text counts as left out, so the fallback also replaces a key that is given as "".
std::string textOr(const SettingsReader& reader, std::string_view key, std::string_view fallback) {
    const std::string text = reader.text(key);
    return text.empty() ? std::string(fallback) : text;
}

CameraRequirement parseCameraRequirement(const Value& settings) {
    const SettingsReader reader(settings);
    return {std::make_shared<LevelRequirement>(reader.neededMap("requirement")), reader.flag("activeRequirement"),
            reader.flag("checkFeasibility")};
}

CameraItem parseCamera(const Value& settings) {
    const SettingsReader reader(settings);
    CameraItem camera{reader.integer("posX"), reader.integer("posY")};
    std::ranges::transform(reader.list("requirements"), std::back_inserter(camera.requirements),
                           parseCameraRequirement);
    camera.triggerMode = textOr(reader, "triggerMode", "AND");
    camera.destroyBlockers = reader.flag("destroyBlockers");
    camera.ghostPeriod = reader.integer("ghostPeriod");
    camera.ghostOnFieldCount = reader.integer("ghostOnFieldCount");
    return camera;
}

/// Parses positions like "2:3;5:0". A missing number counts as 0.
std::vector<Position> parseCameraManualPreview(std::string_view text) {
    std::vector<Position> result;
    for (const auto stop : std::views::split(text, ';')) {
        const std::string_view position(stop.begin(), stop.end());
        // For "2:3" the colon is at 1, so the row begins at 2. Without a colon find gives npos,
        // the minimum is size - 1, and the row begins at the end, where substr is still valid and
        // empty. For an empty position size - 1 wraps round to npos, and adding 1 gives 0.
        const size_t rowBegins = std::min(position.find(':'), position.size() - 1) + 1;
        result.push_back({parseInt(position), parseInt(position.substr(rowBegins))});
    }
    return result;
}

}  // namespace

CamerasDataSource::CamerasDataSource(const Value& settings) {
    constexpr size_t MOST_CAMERAS = 100;  // limited, because moves are searched in the view of each camera
    const SettingsReader reader(settings);
    const ValueList& cameras = reader.neededList("cameras");
    // Checked before the entries are parsed, so an oversized list costs no further work.
    if (cameras.size() > MOST_CAMERAS) {
        throw std::invalid_argument("too many cameras");
    }
    std::ranges::transform(cameras, std::back_inserter(list), parseCamera);
    mode = textOr(reader, "mode", "default");
    levelPreview = reader.flag("levelPreview");
    // An empty text has to leave manualPreview at nullopt, because an optional with an empty list
    // would mean a flight without stops.
    if (const std::string preview = reader.text("manualPreview"); !preview.empty()) {
        manualPreview = parseCameraManualPreview(preview);
    }
}

}  // namespace game::match3
