# shellcheck shell=bash
# What ./run, ./test and ./bench share.

say() { printf '%s\n' "$*"; }
fail() { printf 'Error: %s\n' "$*" >&2; exit 1; }

# install_packages FILE...: installs what is missing of the Debian packages that the files list.
install_packages() {
  command -v dpkg-query >/dev/null || fail "this needs Debian or a system made from it (dpkg-query is missing)."
  local wanted missing
  wanted=$(grep -hv '^#' "$@")
  missing=$(comm -23 <(sort -u <<<"$wanted") \
    <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' 2>/dev/null | sed -n 's/^installed //p' | sort -u))
  [ -n "$missing" ] || return 0
  missing=$(tr '\n' ' ' <<<"$missing")
  local root=()
  if [ "$(id -u)" != 0 ]; then
    root=(sudo)
    sudo -v || fail "packages are missing that you may not install. Ask an administrator for: apt-get install $missing"
  fi
  say "Installing, which takes some minutes on a new system: $missing"
  "${root[@]}" apt-get update -q=2 || fail "the package lists could not be fetched."
  # shellcheck disable=SC2086
  "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -q=2 --no-install-recommends \
    -o DPkg::Lock::Timeout=300 $missing >/dev/null ||
    fail "the packages could not be installed; apt-get says why above. Is there a network?"
}

# build PRESET TARGET...
build() {
  local folder=build/$1 configured_for
  configured_for=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt" 2>/dev/null || true)
  # A folder that is not whole, or was made for this tree in another place, would fail in strange ways.
  if [ ! -f "$folder/build.ninja" ] || [ ! "$configured_for" -ef . ]; then
    say "Configuring …"
    rm -rf "$folder"
    mkdir -p "$folder"
    cmake --preset "$1" >"$folder/configure.log" 2>&1 ||
      { cat "$folder/configure.log" >&2; fail "the build could not be configured."; }
  fi
  say "Building …"
  cmake --build "$folder" --target "${@:2}" || fail "the build failed; the first error above says why."
}

# lay_out_program EXECUTABLE: the program folder with the sample portal. What the program itself has written
# there stays.
lay_out_program() {
  mkdir -p program/Resources
  local kept=(UserSettings.xml Basket.xml guid.txt Messages.xml Defaults.xml Resources.xml Feedback.xml Screenshots.xml)
  local file name
  # The program notes in its list of resources what is installed; a new list of the portal replaces it all the same.
  if ! cmp -s portal/Resources.xml program/Resources.portal.xml; then
    cp portal/Resources.xml program/Resources/
    cp portal/Resources.xml program/Resources.portal.xml
  fi
  cp -ru portal/*/ program/Resources/
  # These go by their content: the sample shop may have pointed them at another port since.
  while IFS= read -r -d '' file; do
    name=${file#portal/}
    if [[ " ${kept[*]} " == *" $name "* && -e "program/Resources/$name" ]]; then continue; fi
    cmp -s "$file" "program/Resources/$name" || cp "$file" "program/Resources/$name"
  done < <(find portal -maxdepth 1 -type f -print0)
  mkdir -p program/Examples
  cp -ru examples/* program/Examples/
  cmp -s "$1" program/VelmoraApp || { cp "$1" program/VelmoraApp.new && mv program/VelmoraApp.new program/VelmoraApp; }
  cmp -s src/app/VelmoraApp.ico program/VelmoraApp.ico || cp src/app/VelmoraApp.ico program/
}
