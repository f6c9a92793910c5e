#include "state/draw_run.h"

#include "state/globel_value.h"

using G = GlobelValue;

void draw_run::begin(bool ofLuckyDial, int draws) {
  G::s_isAutoOpenBox = ofLuckyDial;
  G::s_isAutoOpenSevenBox = !ofLuckyDial;
  G::s_autoOpenBoxTimes = draws;
}

void draw_run::end() {
  G::s_isAutoOpenBox = G::s_isAutoOpenSevenBox = false;
  G::s_autoOpenBoxTimes = 0;
}

void draw_run::countDraw() {
  if (--G::s_autoOpenBoxTimes <= 0) end();
}
