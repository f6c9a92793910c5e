/*
 * Times a crowded moment of a battle between two full sides. A scripted report is played in the
 * real scene up to its last round, and the frame found there is set against its bare quads.
 */
#include "battle/personal/battle_layer.h"
#include "battle/personal/battle_scene.h"
#include "bench.h"
#include "frame.h"
#include "host/reports/report_maker.h"
#include "support/robot.h"
#include "ui/kit/navigation.h"

using namespace battle;

// Everybody carries two buffs, and a skill has just struck five troops.
BENCH(battle_frame) {
  using namespace reports;
  Robot r;
  Script script;
  for (int position = 1; position <= kPlacesOfASide; ++position) {
    script.attacker(position).defender(position);
    for (Side side : {kAttacker, kDefender})
      script.buff(side, position, {position}).buff(side, 10 + position, {position});
  }
  script.mark(1).launch(kAttacker, 5, 6, 3).hit(kDefender, {{1, 50}, {3, 60}, {5, 70}, {7, 80}, {9, 90}});
  PersonalBattleData report = script.end();

  auto* scene = make<CCPersonerBattleScene>(&report);
  push(scene);
  // If the last round is not reached, the bench ends without printing a row.
  if (!r.until([&] { return scene->battleLayer->curRound == report.roundCount - 1; })) return;
  // A short step into the round, so that the frame is taken soon after the strike.
  r.run(0.05);
  bench::frameAgainstQuads("the busiest frame of a battle of nine against nine");
}
