#!/bin/bash
# Builds the libraries that the web page's program needs, once, from the system's source packages: SDL2, Vorbis, zlib,
# pictures, pugixml and a C++ library as new as the compiler. They go to $WEB_DEPS (default: ~/.cache/game-web-deps).
set -euo pipefail
here=$(cd "$(dirname "$0")" && pwd)
out=${WEB_DEPS:-$HOME/.cache/game-web-deps}
key=$(cat "$here/web-deps.sh" "$here"/web-deps/* | sha256sum)
[ "$(cat "$out/key" 2>/dev/null)" != "$key" ] || exit 0

work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
mkdir -p "$work"/{lists/partial,parts,src}
cd "$work/src"

# A package list of our own with source packages: the system's settings stay as they are.
. /etc/os-release
apt-get indextargets --format 'deb-src $(REPO_URI) $(RELEASE) $(COMPONENT)' 'Created-By: Packages' \
  "Origin: ${NAME%% *}" "Codename: $VERSION_CODENAME" >../parts/s.list
apt="apt-get -qq -o Dir::Etc::sourcelist=/dev/null -o Dir::Etc::sourceparts=$work/parts"
apt="$apt -o Dir::State::lists=$work/lists -o APT::Sandbox::User=root"
$apt update
$apt source --download-only libjpeg-turbo libogg libpng1.6 libsdl2 libvorbis pugixml zlib llvm-toolchain-19
for package in [!l]*.dsc lib*.dsc; do dpkg-source --no-check -x "$package" >/dev/null; done
tar xf llvm*.orig.tar.xz --wildcards '*/libcxx/'{include,src,vendor}'/*' '*/libcxxabi/include/*' \
  '*/libc/src/__support/*'

export EMSDK_PYTHON=/usr/bin/python3 NODE_PATH=/usr/share/nodejs EM_CONFIG=$here/web-deps/emscripten.py
rm -rf "$out"
build() {
  emcmake cmake -G Ninja -S "$here/web-deps" -B ../build -DSRC="$work/src" -DCMAKE_BUILD_TYPE=Release \
    -DCMAKE_INSTALL_PREFIX="$out"
  cmake --build ../build --target install
}
build >../log 2>&1 || { tail -50 ../log >&2; exit 1; }
echo "$key" >"$out/key"
