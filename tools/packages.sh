#!/bin/bash
# Installs the Debian packages that the build needs and that aren't there yet. "web" adds those of the page,
# "check" the browser that tries it: tools/packages.sh [web] [check]
set -euo pipefail

need=(g++ cmake ninja-build ccache mold pkg-config python3
  libsdl2-dev libgles-dev libegl-dev libgl1-mesa-dri
  libfreetype-dev libharfbuzz-dev libstb-dev libpng-dev libjpeg62-turbo-dev libpugixml-dev
  libcurl4-openssl-dev libsecret-1-dev zlib1g-dev librsvg2-dev
  libvorbis-dev fonts-comfortaa libgtest-dev)
for extra in "$@"; do
  case $extra in
    web) need+=(emscripten clang-19 lld-19 llvm-19 dpkg-dev) ;;
    check) need+=(npm chromium) ;;
  esac
done

# Programs that somebody installed in another way are as good.
missing=()
for name in "${need[@]}"; do
  case $name in
    g++ | cmake | mold | ccache | pkg-config | python3 | npm | chromium) command -v "$name" >/dev/null && continue ;;
    ninja-build) command -v ninja >/dev/null && continue ;;
  esac
  if command -v dpkg-query >/dev/null; then
    [ "$(dpkg-query -W -f '${db:Status-Status}' "$name" 2>/dev/null)" = installed ] && continue
  fi
  missing+=("$name")
done
[ ${#missing[@]} -gt 0 ] || exit 0

if ! command -v apt-get >/dev/null; then
  echo "This system has no apt-get. Please install what these Debian packages hold, then try again:" >&2
  echo "  ${missing[*]}" >&2
  exit 1
fi
root=
if [ "$(id -u)" != 0 ]; then
  command -v sudo >/dev/null || { echo "Please install as root: apt-get install ${missing[*]}" >&2; exit 1; }
  root=sudo
  echo "Installing what the build needs (asks for your password): ${missing[*]}"
fi
$root apt-get update -qq
$root env DEBIAN_FRONTEND=noninteractive apt-get -o DPkg::Lock::Timeout=300 install -qq -y --no-install-recommends \
  "${missing[@]}" >/dev/null
