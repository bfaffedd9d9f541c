#pragma once

#include <map>
#include <vector>

#include "display/text/TextField.h"

namespace game::board_view {

/// A pool of score text fields. A cascade shows the same few numbers again and again, so they needn't be laid out each
/// time.
class ScoreTextPool {
public:
    static constexpr float SIZE = 24;

    explicit ScoreTextPool(std::string fontName) : _fontName(std::move(fontName)) {}

    /// Creates the text fields that most moves need.
    void warmUp();
    Ref<display::TextField> get(const std::string& text, float size);
    /// The field must already be removed from its parent.
    void put(Ref<display::TextField> field);

private:
    Ref<display::TextField> create(const std::string& text, float size) const;

    std::string _fontName;
    std::map<std::pair<std::string, float>, std::vector<Ref<display::TextField>>> _pool;
};

}  // namespace game::board_view
