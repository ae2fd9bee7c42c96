#!/usr/bin/env bash
# How ctest runs the tests of a program. Starting it costs more than most tests, so a few processes share them. Each says
# at once what failed in it; when all have ended, each test is reported by itself.
#   shard.sh run NUMBER PROGRAM [--gtest_filter=...]   one of those processes
#   shard.sh PROGRAM --gtest_filter=TEST ...           what became of a test
set -euo pipefail

if [ "$1" = run ]; then
  program=$3
  log=$program.logs/$2
  mkdir -p "$program.logs"
  "$program" "${@:4}" >"$log" 2>&1 && exit
  # The failed tests, and what stands behind the last: a crash, a leak.
  awk '/^\[ RUN /{said = ""} {said = said $0 "\n"} /^\[       OK |^\[  SKIPPED /{said = ""}
       /^\[  FAILED  .* ms\)$/{printf "%s", said; said = ""} END{printf "%s", said}' "$log"
  exit 1
fi

program=$1
case $2 in --gtest_filter=*) test=${2#*=} ;; *) exec "$@" ;; esac  # else ctest asks which tests there are
said=$(sed -s -n "\|^\[ RUN      \] $test\$|,\|^\[ .*\] $test[ ,].*ms)\$|p" "$program".logs/*)
echo "${said:-"It never began: a test before it has ended their process."}"
grep -q '^\[       OK \]\|^\[  SKIPPED \]' <<<"$said"
