#pragma once

#include "widgets/rewards/ItemCount.h"

namespace game::widgets {

/// An ItemCountWithBack that can also show the farm's items.
class DovizudivItemCountWithBack : public ItemCountWithBack {
protected:
    void initIcon(const std::string& iconName) override;
};

}  // namespace game::widgets
