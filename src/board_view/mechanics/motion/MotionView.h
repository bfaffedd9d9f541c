#pragma once

#include <string>

#include "board_view/effects/EffectAnimation.h"
#include "display/text/TextField.h"
#include "match3/board/Direction.h"

namespace game::match3 {
struct MotionData;
}

namespace game::services {
class SoundManager;
}

namespace game::board_view {

/// A finish of a road, or the entry or the exit of a portal. It idles in a loop, which an effect replaces for a while
/// when a stone passes or a key hits it. An entry shows how many keys it still needs.
class MotionView : public display::Sprite {
public:
    MotionView(const match3::MotionData& data, services::SoundManager& sounds) : _data(data), _sounds(sounds) {}
    void construct() override;
    void dispose() override;

    /// Whether cells of this type have a view.
    static bool exists(const match3::MotionData& data);

    // These show the stone, which is hidden meanwhile, and return the seconds that this takes. `postfix` is that of
    // MotionGfx; `fliped` says that the stone faces right.
    float portalEffect(std::string_view postfix, bool fliped);
    float finishEffect(const match3::Direction* direction, std::string_view postfix, bool fliped);

    /// Shows that a key has hit an entry. The view reacts a moment later, once for all keys of that moment.
    void explode();

    /// The id of the clip that is shown.
    const std::string& clipId() const { return _view->id(); }
    const std::string& counterText() const { return _textFied->text(); }

private:
    void createYard();
    float createView(const std::string& id);
    float playEffect(std::string_view name, std::string_view postfix, bool fliped);
    void updateView();
    void pauseExplode();

    const match3::MotionData& _data;
    services::SoundManager& _sounds;
    Ref<EffectAnimation> _view;
    Ref<display::TextField> _textFied;
};

}  // namespace game::board_view
