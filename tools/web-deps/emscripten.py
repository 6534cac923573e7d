EMSCRIPTEN_ROOT = '/usr/share/emscripten'
LLVM_ROOT = '/usr/lib/llvm-19/bin'
CLANG_ADD_VERSION = LLVM_ADD_VERSION = ''
BINARYEN_ROOT = '/usr'
NODE_JS = '/usr/bin/node'
CACHE = '/usr/share/emscripten/cache'
FROZEN_CACHE = True
