#!/bin/bash
# Headers include only towards `platform`: platform <- core <- events, util <- the game. Sources of the game may
# include any header of the game; only models know no views, the board (view/game) knows no other view, and what
# all rooms use (view/parts) knows none of them. platform and core never include the game.
# controller/Context.h and controller/SetupMap.h include nothing of the house, so everybody may include them.
set -euo pipefail
cd "$(dirname "$0")/../src"

game='events|util|model|view|ads|controller|main'
bad=$({
  grep -srnE "^#include \"(core|$game)/" platform | sed 's/^/platform: /' || true
  grep -srnE "^#include \"($game)/" core | sed 's/^/core: /' || true
  grep -srnE --include='*.h' "^#include \"(util|model|view|ads|controller|main)/" events || true
  grep -srnE --include='*.h' "^#include \"(ads|controller|main)/" model || true
  grep -srnE "^#include \"view/" model || true
  for room in game parts; do grep -srnE "^#include \"view/" view/$room | grep -v "\"view/$room/" || true; done
  grep -snE "^#include \"(core|$game)/" controller/Context.h controller/SetupMap.h || true
} | grep -vE '^(events|util|model|view|ads).*#include "controller/(Context|SetupMap)\.h"' || true)
[ -z "$bad" ] || { printf 'These lines include the wrong way:\n%s\n' "$bad" >&2; exit 1; }
