# Shared by the commands: tells what they can do, installs what is missing and builds. Source it from the project's root.

# The comment at the top of a command is its help.
for word; do
  if [[ $word == --help ]]; then
    sed -nE '2,/^[^#]/s/^# ?//p' "${0##*/}"
    exit
  fi
done

# refuse WORD PLACE WORDS...: none of them is the one that was meant, so the nearest is named.
refuse() {
  local nearest
  nearest=$(printf '%s\n' "${@:3}" | awk -v word="$1" '
    {
      for (j = 0; j <= length(word); ++j) row[j] = j
      for (i = 1; i <= length($0); ++i) {
        before = row[0]++
        for (j = 1; j <= length(word); ++j) {
          changes = before + (substr($0, i, 1) != substr(word, j, 1))
          if (changes > row[j] + 1) changes = row[j] + 1
          if (changes > row[j - 1] + 1) changes = row[j - 1] + 1
          before = row[j]
          row[j] = changes
        }
      }
      if (NR == 1 || row[length(word)] < least) { least = row[length(word)]; found = $0 }
    }
    END { print found }')
  echo "There is no $1$2. The nearest is $nearest. ./${0##*/} --help tells more." >&2
  exit 2
}

# lacks OPTION: its value is missing.
lacks() {
  echo "$1 needs a value. ./${0##*/} --help tells more." >&2
  exit 2
}

PACKAGES=(clang lld llvm libclang-rt-dev cmake ninja-build ccache pkg-config
  libsdl2-dev libsdl2-image-dev libsdl2-ttf-dev libsdl2-mixer-dev libgles-dev libegl1 libegl-mesa0 libgl1-mesa-dri
  libexpat1-dev liblua5.1-0-dev libtolua++5.1-dev zlib1g-dev libssl-dev libcurl4-openssl-dev libjsoncpp-dev
  libtinyxml2-dev libgtest-dev libcpp-httplib-dev default-jdk-headless)

install_missing() {
  local installed missing=() package root=()
  installed=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' "${PACKAGES[@]}" 2>/dev/null || true)
  for package in "${PACKAGES[@]}"; do
    grep -qxF "installed $package" <<<"$installed" || missing+=("$package")
  done
  ((${#missing[@]})) || return 0
  echo "Installing ${missing[*]}"
  ((EUID == 0)) || root=(sudo)
  "${root[@]}" apt-get update -qq
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" >/dev/null
}

# Checkouts side by side share their objects.
export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_DEPEND=1
export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime

# Large pages spare the compiler most of its page faults: a third of its time on a virtual machine.
QUICK_HEAP=GLIBC_TUNABLES=glibc.malloc.hugetlb=1

# build checked|release|fuzz|arm [target...]
build() {
  local kind=$1 folder=build/$1 compiler=clang++ toolchain=()
  shift
  install_missing
  # A checkout that was copied or renamed brings what CMake had set up for the old place.
  if [[ -f $folder/CMakeCache.txt && ! $(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt") -ef . ]]; then
    rm -rf "$folder"/{CMakeCache.txt,CMakeFiles,build.ninja}
  fi
  if [[ ! -f $folder/build.ninja ]]; then
    echo "Building in $folder for the first time. That takes some minutes."
    if [[ $kind == arm ]]; then compiler+=-16 toolchain=(--toolchain cmake/arm.cmake); fi
    cmake -S . -B "$folder" -G Ninja -DKINGDOMS_BUILD="$kind" -DCMAKE_CXX_COMPILER="$compiler" \
      -DCMAKE_CXX_COMPILER_LAUNCHER=ccache "${toolchain[@]}" >/dev/null
  fi
  local ninja=(env "$QUICK_HEAP" ninja -C "$folder" -k 40 -j "$(nproc)" -l "$(($(nproc) * 2))" "$@")
  if [[ -t 1 ]]; then
    "${ninja[@]}"
  else
    # In a log only the compiler's words matter, not the progress and the command lines.
    "${ninja[@]}" --quiet 2>&1 | sed -E '/^(ccache |: && |ninja: (Entering|no work)|-- )/d'
  fi
}
