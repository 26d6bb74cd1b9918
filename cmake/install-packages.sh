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
install="apt-get update -qq && DEBIAN_FRONTEND=noninteractive apt-get install -y --no-install-recommends$missing"
if [ "$(id -u)" = 0 ]; then
    sh -c "$install"
elif command -v sudo > /dev/null; then
    sudo sh -c "$install"
else # as Debian is where root has a password
    su --login --command "$install"
fi
