#pragma once

#include <vector>

#include "farm/field/scaffolds/fencePaths.h"
#include "farm/field/scaffolds/scaffoldDecorations.h"
#include "platform/base/Delegate.h"

namespace game::farm {

class BuildingBase;
class DiderScaffoldExtraBuilding;

/// The scaffold of one construction: border pieces along the building's fence path, and decorations. With `animate`
/// they pop up one after another; without, they are simply there, as when the farm opens.
class DiderScaffoldController : public Object {
public:
    DiderScaffoldController(const Ref<BuildingBase>& target, const ScaffoldType& type) : _target(target), _type(type) {}

    /// Null once the building has been replaced.
    Ref<BuildingBase> target() const { return _target.lock(); }

    void create(bool animate);
    /// The construction's time is over.
    void finished(bool animate);
    /// Calls back when the building may show its new look, and removes the pieces after a second. It goes on without an
    /// owner, but not without the field.
    void playDestroyAnimation(const Delegate<void()>& onFinish);
    void destroyScaffold();

private:
    using Piece = DiderScaffoldExtraBuilding;

    void createSide(const BorderPathItem& side, bool animate);
    /// `size` is 2, 1, or 0 for a post.
    void createBorderAt(Point offset, int size, bool isByX, bool reversed, bool animate);
    void createExtraItemForPhase(BuildPhase phase, bool animate);
    void addPiece(const Ref<Piece>& piece, Point offset);
    void popUp(Piece& piece);
    void hideTargetBuildsing(bool animate, double delay) const;

    Weak<BuildingBase> _target;
    const ScaffoldType& _type;
    std::vector<Ref<Piece>> _pieces;
    /// When the next piece pops up, and when the last cloth does.
    double _maxDelay = 0;
    double _lastClothDelay = 0;
    bool _isFinished = false;
};

}  // namespace game::farm
