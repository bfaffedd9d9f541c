#pragma once

#include <map>
#include <vector>

#include "display/text/TextField.h"

namespace game::board_view {

/// Numbers that wait to be shown. A cascade shows the same few again and again, and they needn't be laid out anew.
class ScoreTextPool {
public:
    static constexpr float SIZE = 24;

    explicit ScoreTextPool(std::string fontName) : _fontName(std::move(fontName)) {}

    /// Makes those that most moves need.
    void warmUp();
    Ref<display::TextField> get(const std::string& text, float size);
    /// It must have left its parent.
    void put(Ref<display::TextField> field);

private:
    Ref<display::TextField> create(const std::string& text, float size) const;

    std::string _fontName;
    std::map<std::pair<std::string, float>, std::vector<Ref<display::TextField>>> _pool;
};

}  // namespace game::board_view
