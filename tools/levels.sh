#!/bin/sh
# How hard levels are: tools/levels.sh 21-64,70 [GAMES]
# Prints limit, then for the careful and the careless bot: games won, and the moves (or seconds) by which 10, 50, 70, 80, 90 and 97 % were won;
# last the legal moves at the start (three at least), how often the board is mixed anew in a game, and how many slots run dry.
# With a folder instead of the games it saves a picture of each board as it opens.
set -eu
cd "$(dirname "$0")/.."
dotnet build -v q -c Release tests >&2
case "${2:-40}" in *[!0-9]*) method=Pictures FOLDER=$2 GAMES=0 ;; *) method=Curve GAMES=${2:-40} FOLDER=. ;; esac
export LEVELS=$1 GAMES FOLDER
cores=$(getconf _NPROCESSORS_ONLN)
for part in $(seq "$cores"); do
    PART=$part/$cores dotnet run -c Release --no-build --project tests -- -noColor -explicit only -method "*.LevelCurveTests.$method" &
done | grep -E ' \| |FAIL|rror: ' | sort -u
