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
  # apt_get ARGUMENT...: waits while another program fetches lists or packages, as a new desktop does by itself.
  apt_get() {
    local said
    for _ in {1..30}; do
      said=$("${root[@]}" env LC_ALL=C.UTF-8 DEBIAN_FRONTEND=noninteractive apt-get -q=2 "$@" 2>&1 >/dev/null) && return
      [[ $said == *"Could not get lock"* ]] || break
      say "Waiting for another program that fetches packages …"
      sleep 10
    done
    printf '%s\n' "$said" >&2
    return 1
  }
  # Another source of packages may be gone. Then the lists that are here will do.
  apt_get update || true
  # shellcheck disable=SC2086
  apt_get install -y --no-install-recommends $missing ||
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
  lay_out_resources
  mkdir -p program/Examples
  cp -ru examples/* program/Examples/
  cmp -s "$1" program/VelmoraApp || { cp "$1" program/VelmoraApp.new && mv program/VelmoraApp.new program/VelmoraApp; }
  cmp -s src/app/VelmoraApp.ico program/VelmoraApp.ico || cp src/app/VelmoraApp.ico program/
}

# Checksums of the portal's files as they were put into program/Resources.
PUT_THERE=program/Resources.md5
# These the program writes itself.
is_the_programs() {
  [[ " UserSettings.xml Basket.xml guid.txt Messages.xml Defaults.xml Feedback.xml Screenshots.xml " == *" $1 "* ]]
}
sums_in() { (cd "$1" && find . -type f -printf '%P\0' | xargs -0r md5sum); }

lay_out_resources() {
  local -A put=() present=()
  local copied=() changed=() name sum aside
  mkdir -p program/Resources
  [ ! -f "$PUT_THERE" ] || while read -r sum name; do put[$name]=$sum; done <"$PUT_THERE"
  while read -r sum name; do present[$name]=$sum; done < <(sums_in program/Resources)
  while read -r sum name; do
    if [ -n "${present[$name]:-}" ] && [ "${present[$name]}" != "$sum" ]; then
      if is_the_programs "$name"; then continue; fi
      # The other files at the top may hold another port of the sample shop, and always come anew. In its list of
      # resources the program notes what is installed.
      if [[ $name == */* || $name == Resources.xml ]] && [ "${put[$name]:-}" = "$sum" ]; then continue; fi
      [ "${present[$name]}" = "${put[$name]:-}" ] || changed+=("$name")
    fi
    [ "${present[$name]:-}" = "$sum" ] || copied+=("$name")
    put[$name]=$sum
  done < <(sums_in portal)

  if [ ${#changed[@]} != 0 ]; then
    aside=program/Changed/$(date +%Y%m%d-%H%M%S)
    mkdir -p "$aside"
    (cd program/Resources && cp --parents -t "../../$aside" "${changed[@]}")
    say "You have changed files in program/Resources, where ./run puts those of portal/. Yours are now in $aside:"
    printf '  %s\n' "${changed[@]}"
  fi
  [ ${#copied[@]} = 0 ] || (cd portal && printf '%s\0' "${copied[@]}" | xargs -0 cp --parents -t ../program/Resources)
  for name in "${!put[@]}"; do printf '%s  %s\n' "${put[$name]}" "$name"; done >"$PUT_THERE"
}

# The port that the sample shop has written into the addresses is no change of the user's.
note_port() {
  local names=() name
  for name in portal/*.xml; do
    name=${name#portal/}
    is_the_programs "$name" || [ "$name" = Resources.xml ] || names+=("$name")
  done
  # Of two lines for one file the later counts.
  (cd program/Resources && md5sum "${names[@]}") >>"$PUT_THERE"
}
