#include "platform/base/ClassInfo.h"

namespace game {

ClassInfo ClassInfo::root() {
    ClassInfo info;
    info._fullName = "Object";
    return info;
}

}  // namespace game
