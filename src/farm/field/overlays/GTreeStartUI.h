#pragma once

#include "ui/templates/UIConstructor.h"

namespace game::farm {

struct ContractData;

/// Offers to water a tree: what it will bear, when, and for how much water. Its button raises a bubbling
/// Event::TRIGGERED.
class GTreeStartUI : public ui::UIConstructor {
public:
    explicit GTreeStartUI(const ContractData& contract) : _contract(contract) {}
    void construct() override;

private:
    const ContractData& _contract;
};

}  // namespace game::farm
