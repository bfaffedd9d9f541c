#pragma once

#include <string>

#include "ui/images/IconConinater.h"

namespace game::farm {
struct BuildingDO;
}

namespace game::widgets {

/// The farm's icon: the picture of a good, a building or a collection item, or of any reward. Call targetSize() first,
/// because the size chooses among the files of a picture.
class MetagameIconConinater : public ui::IconConinater {
public:
    /// The name of an entity, of a reward or of an icon. An empty name leaves the container empty.
    void updateByName(const std::string& name) override;
    void updateDO(const farm::BuildingDO& info);
    /// Takes the following pictures from the folder "common".
    void setIsCommon() { _isCommon = true; }

    std::string getUrl(const std::string& icon) const override;

private:
    std::string _type;  // of the entity that is shown; empty for anything else
    bool _isCommon = false;
};

/// The picture of a collection or of one of its items, by the icon's name.
class CollectionIconConinater : public ui::IconConinater {
public:
    void updateByUrl(const std::string& icon) override { updateInternal(icon, true); }
    std::string getUrl(const std::string& icon) const override;
};

}  // namespace game::widgets
