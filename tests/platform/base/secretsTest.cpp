/*
 * Checks that the values of secret names are masked in queries, in JSON and in JSON escaped inside
 * a text, while the rest stays as it was.
 */
#include <gtest/gtest.h>

#include "platform/base/secrets.h"

namespace game {

TEST(Secrets, areMaskedWhereverTheyAreNamed) {
    struct Case {
        const char* text;
        const char* masked;
    };
    // Names match in any case and by their ending, as userToken does, but tokens is left alone. A
    // value that is cut off is masked to the end, and an empty one gets no mask.
    for (const Case& test : {
             Case{"GET http://a/b?token=1f=&v=2&userToken=x y", "GET http://a/b?token=***&v=2&userToken=*** y"},
             Case{R"({"token": "a\"b", "analyticsSecretKey":"c","n":1,"zaraKey": 12})",
                  R"({"token": "***", "analyticsSecretKey":"***","n":1,"zaraKey": ***})"},
             Case{R"({"text":"{\"access_token\":\"a\\\"b\",\"c\":\"d\"}","receipt":"{\"id\":\"1\"}"})",
                  R"({"text":"{\"access_token\":\"***\",\"c\":\"d\"}","receipt":"***"})"},
             Case{R"({"TOKEN":"cut off)", R"({"TOKEN":"***)"},
             Case{"unexpected token: '}', tokens=3, a=b", "unexpected token: '}', tokens=3, a=b"},
             Case{"token=", "token="},
             Case{"=", "="},
         }) {
        EXPECT_EQ(maskSecrets(test.text), test.masked);
    }
    // Each backslash may begin an escape, and the closing quote never comes.
    const std::string backslashes(1'000'000, '\\');
    EXPECT_EQ(maskSecrets("\"token\":\"" + backslashes), "\"token\":\"***");
}

}  // namespace game
