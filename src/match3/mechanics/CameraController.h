#pragma once

#include "platform/base/ClassInfo.h"

namespace game::match3 {

class GameField;
struct FieldBuilderDO;

/// Leads the view over a board that is not seen whole.
class CameraController : public Object {
public:
    static const ClassInfo& info();
    const ClassInfo& classInfo() const override { return info(); }

    /// Nothing changes on a board without cameras.
    virtual void selectStartCamera();

    /// It is about to move on.
    bool cameraBeChenged = false;

private:
    FieldBuilderDO* _builderDO = nullptr;
    GameField* _field = nullptr;
};

}  // namespace game::match3
