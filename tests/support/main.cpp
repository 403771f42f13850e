#include <gtest/gtest.h>
#include <sanitizer/lsan_interface.h>

int main(int count, char** words) {
    testing::InitGoogleTest(&count, words);
    const int failed = RUN_ALL_TESTS();
    // Now, and not while the program ends: the graphics driver's threads end then, too, and the check trips over one that
    // is half gone.
    __lsan_do_leak_check();
    return failed;
}
