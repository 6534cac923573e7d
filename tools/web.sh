#!/bin/bash
# Builds the web page into build/page, with the pack and the server of another preset:
#   tools/web.sh release
#   tools/web.sh dev check      then plays it in a browser without a window
# Any web server can hand that folder out; HOSTING.md says what it has to know.
set -euo pipefail
cd "$(dirname "$0")/.."
native=$1 page=build/page

tools/packages.sh web ${2:+"$2"}

# Each one begins by removing the page.
mkdir -p build
exec 8>"$page.lock"
flock -n 8 || { echo "Waiting for another build"; flock 8 || true; }

tools/web-deps.sh
echo "Building the game's server and its assets"
tools/build.sh "$native" serve assets
mkdir -p build/web
ln -sfn "../$native/assets" build/web/assets
echo "Building the page"
tools/build.sh web play

# What a phone alone needs stays out, and what is with the program already.
rm -rf "$page"
mkdir -p "$page/assets"
cp web/{index.html,page.css,page.js,ticks.js,icon.svg} build/web/play.{js,wasm,data} "$page"
cp -r "build/$native/assets"/{webData.bin,embed,sounds,graphics} "$page/assets"
rm -r "$page"/assets/{graphics/mobile,embed/{mobileData.json,splash.png,heart.png}}
graphics=$(grep -o '"graphicsRev":[0-9]*' "build/$native/assets/config.json" | cut -d: -f2)
revision=$(cat "$page"/play.* | cksum | cut -d' ' -f1)
files=$(cd "$page" && find play.* assets -type f -exec cksum {} + | sed -E 's/(.*) (.*) (.*)/"\3":[\1,\2]/' | paste -sd,)
sed -i "s/@REVISION@/$revision/g; s/@GRAPHICS@/$graphics/g; s|@FILES@|{$files}|" "$page/index.html"
find "$page" -regextype egrep -regex '.*\.(html|css|js|json|svg|wasm|data|xml|fnt|tex)' -print0 |
  xargs -0 -P 4 -n 8 sh -c 'gzip -9nk "$@"; brotli -q 11 -w 24 "$@"' packing

if [ "${2:-}" = check ]; then
  [ -d web/node_modules/playwright-core ] || npm install --prefix web --loglevel error
  node web/check.js "build/$native/serve"
fi
