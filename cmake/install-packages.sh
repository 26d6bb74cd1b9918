#!/bin/sh
# Installs the packages of packages.txt that this machine lacks. Asks for root rights only then.
set -e
cd "$(dirname "$0")"
missing=
while read -r package; do
    dpkg-query --show --showformat='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing="$missing $package"
done < packages.txt
[ -z "$missing" ] && exit
echo "Installing:$missing"
root=
[ "$(id -u)" = 0 ] || root=sudo
$root apt-get update -qq
$root env DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends $missing
