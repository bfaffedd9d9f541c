#include "dialogs/map/StarsBlock.h"

#include <fmt/format.h>

#include <algorithm>

#include "platform/tween/Tween.h"

namespace game::dialogs {

const ClassInfo& StarsBlock::info() {
    static const ClassInfo info = ClassInfo::of<StarsBlock, UIElement>("dialogs.StarsBlock")
                                      .bind(&StarsBlock::_tfStarsCount, "tfStarsCount")
                                      .bind(&StarsBlock::_clapsProgressBar, "ClapsProgressBar");
    return info;
}

void StarsBlock::setStars(const player::NoStarsWindowParams& stars) {
    _curStars = stars.curStars;
    _needStars = stars.needStars;
    _share = std::min(1.0F, stars.sizeProgress());
    _barWidth = _clapsProgressBar->width();
    setStarsProgress(0);
}

void StarsBlock::animate() {
    tween::to(this, 0.5, {{tween::property<&StarsBlock::starsProgress, &StarsBlock::setStarsProgress>, 1}});
}

void StarsBlock::setStarsProgress(float progress) {
    constexpr float SHORTEST = 0.1F;
    _starsProgress = progress;
    _tfStarsCount->setText(
        fmt::format("{}/{}", static_cast<int>(_curStars * static_cast<double>(progress)), _needStars));
    _clapsProgressBar->setWidth(_barWidth * std::max(SHORTEST, progress * _share));
}

}  // namespace game::dialogs
