#pragma once

#include "display/tree/BaseLayer.h"

namespace game::display {

/// A layer whose children can be put into another order all at once: empty the list, add them again one by one, finish.
/// Meanwhile they stay where they are in the scene.
class FastSortDPC : public BaseLayer {
public:
    using BaseLayer::BaseLayer;
    ~FastSortDPC() override { detachLeftOut(); }

    void fakeRemoveAllChildren();
    void addFakeChildren(DisplayObject* child);
    /// Children that weren't added again are removed.
    void finishChildsOperation();

private:
    void detachLeftOut();

    std::vector<Ref<DisplayObject>> _removed;
};

}  // namespace game::display
