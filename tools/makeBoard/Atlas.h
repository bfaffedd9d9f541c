// Many pictures side by side on one page.
#pragma once

#include <map>
#include <string>

#include "Drawings.h"
#include "platform/base/Bytes.h"
#include "platform/base/Value.h"

namespace game::tools {

class Atlas {
public:
    /// The picture has to stay until the end. It can get as much room around it as puts its middle where the drawing
    /// has it.
    void add(const std::string& name, const Cutout& picture, bool isCentred = false);

    /// Gives each picture its place.
    void arrange();

    /// As a PNG file.
    Bytes page() const;
    /// What the game's reader of atlases expects.
    Value describe(std::string_view name) const;

private:
    struct Place {
        const Cutout* picture = nullptr;
        int width = 0;
        int height = 0;
        int x = 0;
        int y = 0;
    };

    std::map<std::string, Place> _places;
    int _height = 0;
};

}  // namespace game::tools
