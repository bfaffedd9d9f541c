// Lets a test that runs as root meet files without access.
#pragma once

#include <linux/capability.h>
#include <sys/syscall.h>
#include <unistd.h>

#include <stdexcept>

namespace game::test {

/// While it exists, the rights of files hold for this thread and those that it starts, as they do for any other user.
class OrdinaryRights {
public:
    OrdinaryRights() {
        call(SYS_capget, _before);
        __user_cap_data_struct without[2] = {_before[0], _before[1]};
        without[0].effective &= ~(1U << CAP_DAC_OVERRIDE | 1U << CAP_DAC_READ_SEARCH);
        call(SYS_capset, without);
    }
    ~OrdinaryRights() { syscall(SYS_capset, &_header, _before); }
    OrdinaryRights(const OrdinaryRights&) = delete;
    OrdinaryRights& operator=(const OrdinaryRights&) = delete;

private:
    void call(long number, __user_cap_data_struct* sets) {
        if (syscall(number, &_header, sets) != 0) {
            throw std::runtime_error("can't change the thread's capabilities");
        }
    }

    __user_cap_header_struct _header{_LINUX_CAPABILITY_VERSION_3, 0};
    __user_cap_data_struct _before[2] = {};
};

}  // namespace game::test
