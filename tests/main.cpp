// The main function of all tests. Unlike that of the library, it fails when no test has the name that was asked for.
#include <gmock/gmock.h>

#include <cstdio>

int main(int count, char** arguments) {
    testing::InitGoogleMock(&count, arguments);
    const int result = RUN_ALL_TESTS();
    if (testing::UnitTest::GetInstance()->test_to_run_count() == 0 && !GTEST_FLAG_GET(list_tests)) {
        std::fputs("There is no test of that name.\n", stderr);
        return 1;
    }
    return result;
}
