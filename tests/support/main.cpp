#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <string>

// Graphics drivers are unloaded at the end, and the leak checker then can't name what they still held.
extern "C" int dlclose(void*) { return 0; }

// SDL asks the desktop's message bus, where there is one, and never frees what it said.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus"; }

int main(int count, char** arguments) {
  setenv("SDL_VIDEODRIVER", "offscreen", 0);
  setenv("SDL_AUDIODRIVER", "dummy", 0);
  setenv("LIBGL_ALWAYS_SOFTWARE", "1", 0);
  testing::InitGoogleTest(&count, arguments);

  // Temporary files of its own: several runs go side by side. What a failed one wrote stays for a second
  // look.
  std::string folder = std::filesystem::temp_directory_path() / "test-XXXXXX";
  if (!mkdtemp(folder.data())) return perror(folder.c_str()), 1;
  setenv("TMPDIR", folder.c_str(), 1);
  setenv("TEST_TMPDIR", folder.c_str(), 1);
  int result = RUN_ALL_TESTS();
  std::error_code ignored;
  if (result == 0)
    std::filesystem::remove_all(folder, ignored);
  else
    std::filesystem::remove(folder, ignored);
  return result;
}
