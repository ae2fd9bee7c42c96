#!/usr/bin/env bash
# tools/fresh-debian.sh RELEASE FOLDER [COMMAND...]: runs a command, else ./check, in a clean clone on a bare Debian of that
# release, such as trixie, which it first installs into the folder. Needs root and debootstrap.
set -euo pipefail
release=$1 root=$(realpath -m "$2")
shift 2
cd "$(dirname "$0")/.."

[ -e "$root/etc/debian_version" ] || debootstrap --variant=minbase "$release" "$root"
rm -rf "$root/kaldora3"
git clone --quiet . "$root/kaldora3"

mount --bind /proc "$root/proc"
trap 'umount "$root/proc"' EXIT
chroot "$root" env -C /kaldora3 LANG=C.UTF-8 "${@:-./check}"
