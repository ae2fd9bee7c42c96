#!/usr/bin/env bash
# Takes the README's pictures anew, from the game as it now is.
set -euo pipefail
cd "$(dirname "$0")/.."
source tools/prepare.sh

install_packages webp
prepare release build builder drive
shots=$(mktemp -d)
trap 'rm -rf "$shots"' EXIT
root=$PWD
(cd "$shots" && "$root/build/drive" --size 1920x1080 "$root/tools/pictures.txt")
mkdir -p docs/pictures
for shot in "$shots"/*.png; do
  cwebp -quiet -q 82 -resize 1280 0 "$shot" -o "docs/pictures/$(basename "$shot" .png).webp"
done
