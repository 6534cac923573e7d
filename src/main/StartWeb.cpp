// The compiler gives `main` a name of its own that the page's older runtime doesn't look for.
extern "C" int programMain(int count, char** words) __asm__("__main_argc_argv");
extern "C" int start(int count, char** words) __asm__("main");

int start(int count, char** words) { return programMain(count, words); }
