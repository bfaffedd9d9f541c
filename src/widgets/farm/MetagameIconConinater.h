#pragma once

#include <string>

#include "ui/images/IconConinater.h"

namespace game::farm {
struct BuildingDO;
}

namespace game::widgets {

/// The icon of any item by its name: of a reward from the atlas, of a farm entity from a file whose folder depends on
/// the target size.
class MetagameIconConinater : public ui::IconConinater {
public:
    void updateByName(const std::string& name) override;
    void updateDO(const farm::BuildingDO& info);
    /// Takes files from the folder of common icons.
    void setIsCommon() { _isCommon = true; }

    std::string getUrl(const std::string& icon) const override;

private:
    std::string _type;
    bool _isCommon = false;
};

}  // namespace game::widgets
