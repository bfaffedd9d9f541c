/*
 * Turns named bitmaps into texture pages with descriptions. add() gives the packer a picture's
 * size and keeps its pixels under the same name; pages() has the packer choose the places and then
 * draws each page, looking the pixels up by name. files() puts the finished pages into an
 * archive's form. Pictures and groups have to be added before either is called, as each call packs
 * anew from what is there.
 */
#include "tools/makeLibraries/pictures/Atlas.h"

#include <fmt/format.h>

#include <stdexcept>

#include "tools/makeLibraries/files.h"
#include "tools/makeLibraries/parallelFor.h"

namespace game::tools {

std::string AtlasPage::toXml() const {
    std::string xml = "<TextureAtlas>\n";
    for (const auto& [name, place] : layout.places) {
        const std::string density = densities.contains(name) ? fmt::format(" density=\"{}\"", densities.at(name)) : "";
        xml += fmt::format("  <SubTexture name=\"{}\" x=\"{}\" y=\"{}\" width=\"{}\" height=\"{}\"{}/>\n", name,
                           place.x, place.y, place.width, place.height, density);
    }
    return xml + "</TextureAtlas>\n";
}

Value AtlasPage::toValue(std::string_view skeletonName) const {
    Value pictures = Value::list();
    for (const auto& [name, place] : layout.places) {
        pictures.append(Value::map(
            {{"name", name}, {"x", place.x}, {"y", place.y}, {"width", place.width}, {"height", place.height}}));
    }
    return Value::map({{"name", skeletonName}, {"SubTexture", pictures}});
}

void Atlas::add(const std::string& name, Bitmap bitmap) {
    if (has(name)) {
        throw std::runtime_error(fmt::format("two pictures of one atlas are named \"{}\"", name));
    }
    // The size has to be read before the next line moves the bitmap away.
    _packer.add(name, bitmap.width, bitmap.height);
    _bitmaps[name] = std::move(bitmap);
}

std::vector<AtlasPage> Atlas::pages() const {
    const std::vector<PageLayout> layouts = _packer.pack();
    std::vector<AtlasPage> drawn(layouts.size());
    // Each call writes only to its own element of `drawn` and only reads `_bitmaps`, so the
    // threads need no lock.
    parallelFor(layouts.size(), [&](size_t i) {
        Bitmap page(layouts[i].width, layouts[i].height);
        for (const auto& [name, place] : layouts[i].places) {
            page.paste(_bitmaps.at(name), place.x, place.y);
            if (_bitmaps.at(name).density != 1) {
                drawn[i].densities[name] = _bitmaps.at(name).density;
            }
        }
        drawn[i].layout = layouts[i];
        drawn[i].png = page.toPng();
    });
    return drawn;
}

FileMap Atlas::files(const std::string& name) const {
    std::vector<AtlasPage> drawn = pages();
    FileMap files;
    for (size_t i = 0; i < drawn.size(); ++i) {
        // With one page, "ui" gives ui.xml and ui.png; with two pages, the names start with ui1
        // and ui2.
        const std::string page = drawn.size() == 1 ? name : fmt::format("{}{}", name, i + 1);
        files[page + ".xml"] = toBytes(drawn[i].toXml());
        files[page + ".png"] = std::move(drawn[i].png);
    }
    return files;
}

}  // namespace game::tools
