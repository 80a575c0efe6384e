# Sourced by `play` and `test`: installs the Debian packages that are missing, then builds.

set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

build_packages=(
  g++ cmake ninja-build pkg-config ccache mold
  libsdl2-dev libsdl2-image-dev libsdl2-mixer-dev libvorbis-dev libfreetype-dev libharfbuzz-dev libfribidi-dev
  libboost1.81-dev libboost-json1.81-dev libsqlite3-dev libcurl4-openssl-dev libsodium-dev liblz4-dev
  tzdata
)

install_missing() {
  local missing=()
  for package in "$@"; do
    dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'install ok installed' || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return
  echo "Installing: ${missing[*]}" >&2
  local as_root=()
  [ "$(id -u)" -eq 0 ] || as_root=(sudo)
  "${as_root[@]}" apt-get update -qq
  "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >&2
}

# build PRESET: configures once, then builds what changed.
build() {
  [ -f "build/$1/build.ninja" ] || cmake --preset "$1" >&2
  cmake --build --preset "$1" "${@:2}" >&2
}
