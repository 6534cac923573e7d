#!/bin/bash
# Builds the web page into build/web; with "check" it then opens and plays it in a browser without a window.
# The page's server has to give it /assets/ as well: they lie in build/release/assets.
set -euo pipefail
cd "$(dirname "$0")/.."

tools/packages.sh web "$@"
tools/web-deps.sh
[ -f build/release/build.ninja ] || cmake --preset release >/dev/null
cmake --build --preset release --target assets
[ -f build/web/build.ninja ] || cmake --preset web >/dev/null
cmake --build --preset web
if [ "${1:-}" = check ]; then
  [ -d web/node_modules/playwright-core ] || npm install --prefix web --silent
  node web/check.js
fi
