/*
 * Builds Object's description on first use; its null base ends walks through base().
 */
#include "platform/base/ClassInfo.h"

namespace game {

const ClassInfo& ClassInfo::root() {
    static const ClassInfo info = [] {
        ClassInfo object;
        object._fullName = "Object";
        return object;
    }();
    return info;
}

}  // namespace game
