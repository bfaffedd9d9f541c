/*
 * Looks up a rendered cutout in a folder of files named by the MD5 of their key, and renders only
 * on a miss. Without a folder it renders each time. Errors in reading or writing the cache stay
 * inside loadCutout and storeCutout, while those of the render function reach the caller.
 */
#include "tools/makeLibraries/pictures/renderCache.h"

#include <algorithm>
#include <cstdlib>
#include <cstring>
#include <optional>

#include "platform/util/Md5Extension.h"
#include "tools/makeLibraries/files.h"

namespace game::tools {

namespace {

/// Empty when the user has no cache folder.
fs::path cacheFolder() {
    // In order of preference; a variable that is unset or empty is passed over.
    constexpr std::pair<const char*, const char*> PLACES[] = {
        {"GAME_ART_CACHE", ""}, {"XDG_CACHE_HOME", "farm-match3/art"}, {"HOME", ".cache/farm-match3/art"}};
    for (const auto& [variable, subfolder] : PLACES) {
        if (const char* const value = std::getenv(variable); value && *value) {
            return fs::path(value) / subfolder;
        }
    }
    return {};
}

// A cache file is a PNG file followed by the cutout's corner.

std::optional<Cutout> loadCutout(const fs::path& file) {
    try {
        const Bytes bytes = readFile(file);
        Cutout cutout{Bitmap::fromPng(bytes), {}};
        // The pixels may decode although the corner behind them was cut short. So the bytes before
        // the last sizeof(Point) must be exactly the end of a PNG file, its IEND chunk with
        // checksum.
        if (!asText(bytes).substr(0, bytes.size() - sizeof(Point)).ends_with("IEND\xAE\x42\x60\x82")) {
            return std::nullopt;
        }
        std::memcpy(&cutout.corner, &bytes[bytes.size() - sizeof(Point)], sizeof(Point));
        return cutout;
    } catch (const std::runtime_error&) {
        return std::nullopt;
    }
}

void storeCutout(const fs::path& file, const Cutout& cutout) {
    Bytes bytes = cutout.bitmap.toPng();
    std::ranges::copy(std::as_bytes(std::span(&cutout.corner, 1)), std::back_inserter(bytes));
    try {
        writeFile(file, bytes);
    } catch (const std::runtime_error&) {
        // The next build renders it again.
    }
}

}  // namespace

Cutout renderCached(std::string_view key, const std::function<Cutout()>& render) {
    const fs::path folder = cacheFolder();
    if (folder.empty()) {
        return render();
    }
    const fs::path file = folder / Md5Extension::encode(key);
    std::optional<Cutout> cutout = loadCutout(file);
    if (!cutout) {
        cutout = render();
        storeCutout(file, *cutout);
    }
    return std::move(*cutout);
}

}  // namespace game::tools
