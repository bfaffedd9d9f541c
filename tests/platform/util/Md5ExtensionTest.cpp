#include <gtest/gtest.h>

#include "platform/util/Md5Extension.h"

namespace game {

TEST(Md5Extension, givesTheStandardDigests) {
    EXPECT_EQ(Md5Extension::encode(""), "d41d8cd98f00b204e9800998ecf8427e");
    EXPECT_EQ(Md5Extension::encode("abc"), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(Md5Extension::encode("ž"), "14d315b1b1c306e91dbbead27a27404d");
    EXPECT_EQ(Md5Extension::hmacSha256("what do ya want for nothing?", "Jefe"),
              "W9zBRr9gdU5qBCQmCJV1x1oAPwidJzmDnexYuWTsOEM=");
}

}  // namespace game
