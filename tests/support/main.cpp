#include <gtest/gtest.h>

// Graphics drivers are unloaded at the end, and the leak checker then can't name what they still held.
extern "C" int dlclose(void*) { return 0; }

int main(int count, char** arguments) {
  testing::InitGoogleTest(&count, arguments);
  return RUN_ALL_TESTS();
}
