#pragma once

#include "farm/field/objects/FactoryBase.h"

namespace game::farm {

/// A factory with an overlay. A tap collects what is ready, else finishes a construction, else opens its dialog.
class DiderFactoryBase : public FactoryBase {
public:
    enum class Shown { Dialog = 1, Map = 2 };

    using FactoryBase::FactoryBase;

    void onClicked() override;
    Point arrowIso() const override;
    bool scrollToBuilding() override;
    bool finishContract(int index) override;

    /// Returns false if it has no dialog.
    virtual bool openDialog(bool /*isOnTop*/) { return false; }
    /// Opens the dialog. If there is something to collect, or no dialog, it moves the camera to the building instead.
    Shown openDialogOrShowOnMap(bool isOnTop);

protected:
    Ref<BaseObjectView> createView() override;
    Ref<BaseObjectUI> createUI() override;
};

/// A workshop: the kitchen, the mills, the dairy and so on.
class DiderFactory : public DiderFactoryBase {
public:
    using DiderFactoryBase::DiderFactoryBase;
    bool openDialog(bool isOnTop) override;
};

class DiderWell : public DiderFactoryBase {
public:
    using DiderFactoryBase::DiderFactoryBase;
    bool openDialog(bool isOnTop) override;
};

}  // namespace game::farm
