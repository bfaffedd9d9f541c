#pragma once

#include <array>
#include <set>
#include <string>
#include <vector>

#include "display/tree/Sprite.h"
#include "widgets/social/AvatarHolder.h"

namespace game::widgets {

/// The photos of the three best friends along an upright score bar, each at the height of its score. A friend whom the
/// player has overtaken drops off the bar.
class AvatarController : public display::Sprite {
public:
    struct Entry {
        std::string userId;
        std::string photo;
        int scores = 0;
    };

    /// The bar runs down from `top`.
    AvatarController(int top, int barLength) : _minY(top + barLength), _barLength(barLength) {}
    void construct() override;

    /// The score at the top of the bar.
    void setMaxScores(int maxScores);
    /// The best first. An empty list leaves the holders as they are.
    void setTopList(std::vector<Entry> topList);
    void setAvatarsVisible(bool visible);
    /// Drops the friends with less than this score.
    void dropAvatars(int scores);

private:
    int getY(int scores) const;
    size_t shownCount() const { return std::min(_avatars.size(), _topList.size()); }
    void updateAvatarsPosition();
    void positionCheck();

    std::array<Ref<AvatarHolder>, 3> _avatars;
    int _minY;  // the bar's bottom
    int _barLength;
    int _maxScores = 0;
    std::vector<Entry> _topList;
    std::set<std::string> _removed;
};

}  // namespace game::widgets
