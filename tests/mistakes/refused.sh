#!/bin/sh
# Compiles each mistake of mistakes.cpp and looks for the words that its line asks for.
here=$(dirname "$0")
grep -o 'MISTAKE == .*' "$here/mistakes.cpp" | sed 's/MISTAKE == \([0-9]*\) *\/\/ /\1 /' | while read -r number words; do
    answer=$(LC_ALL=C "$1" -std=c++20 -I"$here/../../src" -fsyntax-only -DMISTAKE="$number" "$here/mistakes.cpp" 2>&1)
    case $answer in
    *error:*"$words"*) ;;
    *) echo "mistake $number is not refused with: $words"; echo "$answer" | head -5; exit 1 ;;
    esac
done
