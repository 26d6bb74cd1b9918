#!/bin/sh
# Runs a command in a copy of these sources, in a fresh Debian of any release:
#     cmake/in-debian.sh trixie ./check
# Needs root rights. Nothing of it stays, neither files nor mounts nor processes: only the compiler's cache is shared.
set -e
cd "$(dirname "$0")/.."
export release=$1
shift
if ! command -v mmdebstrap > /dev/null; then
    apt-get update -qq
    apt-get install -y --no-install-recommends mmdebstrap
fi

export root="$PWD/build/debian-$release" cache="${CCACHE_DIR:-$HOME/.cache/ccache}"
finish() {
    [ -z "$debian" ] || kill -KILL "$debian" 2> /dev/null || true
    wait
    rm -rf --one-file-system "$root"
}
trap finish EXIT
trap 'exit 1' HUP INT TERM
rm -rf --one-file-system "$root" # of a run that was killed
mkdir -p "$root" "$cache"

# All processes end with the first one, this one with its parent, and the mounts with the last.
setpriv --pdeathsig KILL unshare --mount-proc --pid --fork --kill-child sh -ec '
    mmdebstrap --quiet --variant=apt --include=ca-certificates "$release" "$root" ||
        { echo "No Debian $release could be made." >&2; exit 1; }
    folder="/root/Sentrel client" # a blank does no harm
    mkdir -p "$root$folder" "$root/root/.cache/ccache"
    tar --exclude=./build --exclude=./.git --create . | tar --extract --directory "$root$folder"
    mount --rbind /dev "$root/dev"
    mount -t proc proc "$root/proc"
    mount --bind "$cache" "$root/root/.cache/ccache"
    chroot "$root" env --ignore-environment --chdir="$folder" \
        HOME=/root PATH=/usr/sbin:/usr/bin:/sbin:/bin CI="$CI" "$@"' sh "$@" <&0 &
debian=$!
wait "$debian"
