#!/bin/bash
# Builds a preset, or only some of its targets, and says no more than how far it is and what went wrong:
#   tools/build.sh PRESET [TARGET ...]
set -euo pipefail
cd -P "$(dirname "$0")/.."
preset=$1 folder=build/$1
shift

# Two at once would tear each other's files.
mkdir -p build
exec 9>"$folder.lock"
flock -n 9 || { echo "Waiting for another build"; flock 9 || true; }

# Where its folder can't be written, ccache would stop every compilation.
cache=${CCACHE_DIR:-${HOME:-}/.cache/ccache}
{ mkdir -p "$cache" && [ -w "$cache" ]; } 2>/dev/null || export CCACHE_DISABLE=1

# Ninja's own lines begin with the percentage; all others come from the tools.
report() {
  local line step=10 end='\n' clear=''
  [ ! -t 1 ] || { step=1 end='' clear='\r\e[K'; }
  local next=$step
  while IFS= read -r line; do
    if [[ $line =~ ^%\ *([0-9]+)% ]]; then
      ((BASH_REMATCH[1] < next)) && continue
      printf "${clear}Building: %d %%$end" "${BASH_REMATCH[1]}"
      next=$((BASH_REMATCH[1] / step * step + step))
    elif [[ $line == FAILED:* ]]; then
      read -r line  # the command, which is long
    elif [[ $line != 'ninja: build stopped'* && $line != 'ninja: no work'* && $line != '-- '* ]]; then
      printf "$clear%s\n" "$line"
    fi
  done
  printf "$clear"
}

# A folder that was moved or copied would go on building the old one's files.
if [ ! -f "$folder/build.ninja" ] || ! grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "$folder/CMakeCache.txt"; then
  cmake --preset "$preset" --fresh >/dev/null
fi
NINJA_STATUS='%%%p ' cmake --build --preset "$preset" ${1:+--target "$@"} 2>&1 | report
