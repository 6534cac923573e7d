#include <gtest/gtest.h>

#include <cstdlib>

// Graphics drivers are unloaded at the end, and the leak checker then can't name what they still held.
extern "C" int dlclose(void*) { return 0; }

int main(int count, char** arguments) {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  setenv("LIBGL_ALWAYS_SOFTWARE", "1", 0);
  testing::InitGoogleTest(&count, arguments);
  return RUN_ALL_TESTS();
}
