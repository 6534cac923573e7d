#!/bin/bash
# Installs what the build needs and isn't there yet. "test" adds what the tests need, "web" what the page needs,
# "check" the browser that tries it, "tidy" what looks for faults in the sources:
#   tools/packages.sh [test] [web] [check] [tidy]
set -euo pipefail

# Debian's package, and what shows that it's there: a program, a module of pkg-config or a file.
need="
  pkg-config            pkg-config
  g++                   g++
  cmake                 cmake
  ninja-build           ninja
  ccache                ccache
  mold                  mold
  python3               python3
  libsdl2-dev           sdl2.pc
  libgles-dev           glesv2.pc
  libegl-dev            egl.pc
  libgl1-mesa-dri       /usr/share/drirc.d/00-mesa-defaults.conf
  libfreetype-dev       freetype2.pc
  libharfbuzz-dev       harfbuzz.pc
  libstb-dev            stb.pc
  libpng-dev            libpng.pc
  libjpeg-dev           libjpeg.pc
  libwebp-dev           libwebp.pc
  libpugixml-dev        pugixml.pc
  libcurl4-openssl-dev  libcurl.pc
  libsecret-1-dev       libsecret-1.pc
  libsqlite3-dev        sqlite3.pc
  zlib1g-dev            zlib.pc
  librsvg2-dev          librsvg-2.0.pc
  libvorbis-dev         vorbisfile.pc
  fonts-comfortaa       /usr/share/fonts/truetype/comfortaa/Comfortaa-Bold.ttf"
for extra in "$@"; do
  case $extra in
    test) need+="
  libgtest-dev          gtest.pc
  dbus                  dbus-run-session
  gnome-keyring         gnome-keyring-daemon" ;;
    web) need+="
  emscripten            emcc
  clang-19              clang-19
  lld-19                wasm-ld-19
  llvm-19               llvm-ar-19
  brotli                brotli
  dpkg-dev              dpkg-source" ;;
    check) need+="
  npm                   npm
  chromium              chromium" ;;
    tidy) need+="
  clang-tidy-19         clang-tidy-19" ;;
  esac
done

look() {
  missing=()
  while read -r package sign; do
    case $sign in
      '') ;;
      *.pc) pkg-config --exists "${sign%.pc}" 2>/dev/null || missing+=("$package") ;;
      /*) [ -e "$sign" ] || missing+=("$package") ;;
      *) command -v "$sign" >/dev/null || missing+=("$package") ;;
    esac
  done <<<"$need"
  [ ${#missing[@]} -gt 0 ] || exit 0
}
look

if ! command -v apt-get >/dev/null; then
  echo "The build needs what these Debian packages hold, and this system has no apt-get to install them:" >&2
  echo "  ${missing[*]}" >&2
  exit 1
fi

echo "Installing what the build needs: ${missing[*]}"
log=$(mktemp)
trap 'rm -f "$log"' EXIT
# All at once; where one can't be had, the others one by one. Another installation may be under way.
install="apt-get install -y --no-install-recommends -o DPkg::Lock::Timeout"
install="exec 2>&1; export DEBIAN_FRONTEND=noninteractive; apt-get update
  $install=300 ${missing[*]} || for package in ${missing[*]}; do $install=0 \$package; done"
if [ "$(id -u)" = 0 ]; then
  root=(sh -c)
elif command -v sudo >/dev/null; then
  root=(sudo sh -c)
else
  echo "Root's password, please."
  root=(su -c)
fi
"${root[@]}" "$install" | tee -p "$log" | grep -m 1 ^Waiting || true
look
grep -E '^(E|W|Err|dpkg)' "$log" | sort -u >&2 || tail "$log" >&2
echo "These couldn't be installed. Please do that as root, then try again: ${missing[*]}" >&2
exit 1
