#pragma once

#include <string>

#include "ui/templates/UIConstructor.h"

namespace game::farm {

/// A bubble over the field that is a button as a whole.
class MapButtonUI : public ui::UIConstructor {
public:
    explicit MapButtonUI(std::string_view templateName, bool isClickOnTouchBegin = false)
        : _templateName(templateName), _isClickOnTouchBegin(isClickOnTouchBegin) {}
    void construct() override;

private:
    std::string _templateName;
    bool _isClickOnTouchBegin;
};

}  // namespace game::farm
