#pragma once

#include <string>
#include <string_view>

namespace game::services {

/// The texts of one domain.
class DomainTranslator {
public:
    explicit DomainTranslator(std::string_view domain) : _domain(domain) {}

    std::string text(std::string_view id) const;

private:
    std::string _domain;
};

}  // namespace game::services
