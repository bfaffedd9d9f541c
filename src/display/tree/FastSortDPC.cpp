/*
 * Reorders children by emptying the list and filling it again without touching their parents,
 * until finishing detaches those left out.
 */
#include "display/tree/FastSortDPC.h"

#include <unordered_set>

namespace game::display {

void FastSortDPC::fakeRemoveAllChildren() {
    // These references keep the children alive while the list is empty.
    _removed.insert(_removed.end(), _children.begin(), _children.end());
    _children.clear();
}

void FastSortDPC::addFakeChildren(DisplayObject* child) {
    _children.push_back(refTo(child));
}

void FastSortDPC::finishChildsOperation() {
    detachLeftOut();
    invalidateZOrder();
}

void FastSortDPC::detachLeftOut() {
    const std::vector<Ref<DisplayObject>> removed = std::exchange(_removed, {});
    if (removed.size() == _children.size()) {
        return;
    }
    const std::unordered_set<Ref<DisplayObject>> kept(_children.begin(), _children.end());
    for (const Ref<DisplayObject>& child : removed) {
        // A child that has moved to another parent meanwhile must stay there.
        if (!kept.contains(child) && child->parent() == this) {
            child->SetParent(nullptr);
        }
    }
}

}  // namespace game::display
