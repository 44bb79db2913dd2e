# Sourced by run, test and bench: installs what is missing, then defines `build <folder> <targets>`.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

packages=(g++ cmake ninja-build ccache mold pkg-config python3
  libsdl2-dev libsdl2-image-dev libsdl2-mixer-dev libpng-dev libfreetype-dev libcairo2-dev
  libgles2-mesa-dev libegl1 libgl1-mesa-dri libcurl4-openssl-dev libssl-dev zlib1g-dev
  nlohmann-json3-dev libcpp-httplib-dev libgtest-dev libbenchmark-dev fonts-noto-cjk fonts-noto-cjk-extra)
missing=()
for package in "${packages[@]}"; do
  name=${package/openssl/*}  # any kind of libcurl serves, and each removes the others
  dpkg-query -W -f='${Status}' "$name" 2>/dev/null | grep -q "ok installed" || missing+=("$package")
done
if ((${#missing[@]})); then
  echo "Installing ${missing[*]}"
  sudo=$([ "$(id -u)" = 0 ] || echo sudo)
  $sudo apt-get update -qq
  DEBIAN_FRONTEND=noninteractive $sudo apt-get install -y -qq --no-install-recommends --no-remove "${missing[@]}" >/dev/null || {
    echo "This tells why, and asks before it removes anything: apt-get install ${missing[*]}" >&2
    exit 1
  }
fi

build() {
  local folder=$1 targets=$2 sanitize=OFF
  [ "$folder" != build/test ] || sanitize=ON
  mkdir -p "$folder"
  exec {lock}>"$folder/lock"
  flock $lock  # two builds at once would leave broken files
  if [ ! -f "$folder/build.ninja" ]; then
    echo "The first build in $folder takes some minutes"
    cmake -S . -B "$folder" -G Ninja -DSANITIZE=$sanitize >/dev/null
  fi
  local options=${CMAKE_BUILD_PARALLEL_LEVEL:+-j $CMAKE_BUILD_PARALLEL_LEVEL}
  [ -t 1 ] || options+=" --quiet"  # only a terminal shows progress
  ninja -C "$folder" $options $targets
  exec {lock}>&-
}
