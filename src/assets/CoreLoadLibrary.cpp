/*
 * Turns a URL template into the path for this device: "common{postfix}.zip" becomes
 * "common_etc.zip" where ETC1 is the format chosen, and "common.zip" where the library has no
 * variants or a mobile app has the plain file embedded.
 */
#include "assets/CoreLoadLibrary.h"

#include <string_view>

#include "assets/ResourcesConfig.h"
#include "display/tree/Scenery.h"

namespace game::assets {

namespace {

std::string withPostfix(std::string url, std::string_view postfix) {
    constexpr std::string_view PLACE = "{postfix}";
    // The search goes on behind the inserted text, so the postfix itself isn't searched.
    for (size_t at = url.find(PLACE); at != std::string::npos; at = url.find(PLACE, at + postfix.size())) {
        url.replace(at, PLACE.size(), postfix);
    }
    return url;
}

/// The suffix of libraries whose textures this device can read. The constants are the codes of texture formats.
std::string_view postfixForGraphics() {
    constexpr int DXT5 = 0;
    constexpr int PVRTC = 1;
    constexpr int ETC1 = 2;
    // DXT5 is asked for first, and its suffix is also the answer when none of the three formats is
    // supported.
    if (display::Scenery::isATFGPUFormatSupported(DXT5)) {
        return "_dxt";
    }
    if (display::Scenery::isATFGPUFormatSupported(ETC1)) {
        return "_etc";
    }
    return display::Scenery::isATFGPUFormatSupported(PVRTC) ? "_pvr" : "_dxt";
}

}  // namespace

std::string CoreLoadLibrary::url() const {
    const ResourcesConfig& config = ResourcesConfig::getInstance();
    const std::string plain = withPostfix(urlTemplate, "");
    if (!supportGPU || (config.isMobile() && config.embedResources.hasLib(plain))) {
        return plain;
    }
    return withPostfix(urlTemplate, postfixForGraphics());
}

}  // namespace game::assets
