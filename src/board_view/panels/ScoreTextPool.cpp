/*
 * Lends out score text fields and takes them back, with idle ones kept in lists by text and font
 * size. A request takes the last idle field of its list, or lays out a new one if there is none.
 */
#include "board_view/panels/ScoreTextPool.h"

#include "services/scenery/TextStyleHelper.h"

namespace game::board_view {

using display::TextField;

namespace {

struct Stock {
    int score;
    int count;
};
constexpr Stock STOCKS[] = {{1000, 15}, {500, 10}, {60, 5},  {120, 5}, {180, 5}, {240, 5}, {300, 5},
                            {420, 5},   {480, 5},  {540, 5}, {660, 5}, {900, 5}, {1080, 5}};

}  // namespace

// Each call adds 80 fields (15 + 10 + 11 times 5), whatever is idle already.
void ScoreTextPool::warmUp() {
    for (const Stock& stock : STOCKS) {
        for (int i = 0; i < stock.count; ++i) {
            put(create(std::to_string(stock.score), SIZE));
        }
    }
}

Ref<TextField> ScoreTextPool::get(const std::string& text, float size) {
    std::vector<Ref<TextField>>& idle = _pool[{text, size}];
    if (idle.empty()) {
        return create(text, size);
    }
    Ref<TextField> field = std::move(idle.back());
    idle.pop_back();
    return field;
}

void ScoreTextPool::put(Ref<TextField> field) {
    // Idle fields are handed out untouched, so scale and alpha must be back at 1 here.
    field->setScale(1);
    field->setAlpha(1);
    std::vector<Ref<TextField>>& idle = _pool[{field->text(), field->fontSize()}];
    idle.push_back(std::move(field));
}

Ref<TextField> ScoreTextPool::create(const std::string& text, float size) const {
    const auto field = make<TextField>(250.0F, 50.0F, text, _fontName, size, 0x21A1DF);
    field->alignPivot();
    field->setStyle(services::TextStyleHelper::createGlow(4, 0xFFFFFF));
    return field;
}

}  // namespace game::board_view
