#!/bin/bash
# Builds the web page into build/web, with the pack and the server of another preset:
#   tools/web.sh release
#   tools/web.sh dev check      then plays it in a browser without a window
set -euo pipefail
cd "$(dirname "$0")/.."
native=$1

tools/packages.sh web ${2:+"$2"}
tools/web-deps.sh
tools/build.sh "$native" serve assets
mkdir -p build/web
ln -sfn "../$native/assets" build/web/assets
tools/build.sh web play
if [ "${2:-}" = check ]; then
  [ -d web/node_modules/playwright-core ] || npm install --prefix web --silent
  node web/check.js "build/$native/serve"
fi
