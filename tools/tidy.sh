#!/bin/bash
# Looks for faults in the sources by .clang-tidy: in src/platform and src/core, or in the folders and files given.
# It prints nothing when all is well, and takes some minutes.
set -euo pipefail
cd "$(dirname "$0")/.."

tools/packages.sh test tidy
cmake --preset dev >/dev/null
[ $# -gt 0 ] || set -- src/platform src/core
find "$@" -name '*.cpp' ! -name '*Web.cpp' -print0 |
  xargs -0 -n 1 -P "${CMAKE_BUILD_PARALLEL_LEVEL:-$(nproc)}" \
    clang-tidy-19 -p build/dev --quiet --extra-arg=-Wno-unknown-warning-option 2> >(grep -v ' generated\.$' >&2)
