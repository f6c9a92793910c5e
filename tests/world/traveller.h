#pragma once

#include "engine/audio.h"
#include "host/server/reply.h"
#include "protocol/area.h"
#include "protocol/city.h"
#include "protocol/guild.h"
#include "protocol/requests/world.h"
#include "protocol/resource_field.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "support/robot.h"
#include "ui/entries/area_maps.h"
#include "ui/kit/kit.h"

using namespace Protocol;

// The veteran on the maps. His home is area 8; area 9 is of the same rank.
struct Traveller : testing::Test {
  static constexpr int kHome = 8, kAbroad = 9;
  static constexpr const char *kWorldButton = "f63.png", *kResourceButton = "f64.png", *kGuildButton = "f56.png",
                              *kNextPage = "d361.png", *kPreviousPage = "d360.png", *kClose = "c52_1.png";
  Robot r;

  Traveller() { GlobelValue::s_isTopWidgetShow = false; }  // his icons would cover half of each map

  Robot& arrive() { return r.settle().answered().run(1); }
  Robot& tap(std::string_view word) { return r.tap(word).answered(); }
  Robot& visitArea(int area = kHome) {
    openAreaMap(area, 1);
    return arrive();
  }
  Robot& visitFields(int area = kHome) {
    openResourceMap(area);
    return arrive();
  }
  Robot& open(const char* window, const char* key, int value) {
    return r.open(window, {.p = jsonOf({{key, value}})}).answered();
  }
  // The button of a city or a field, wherever the map has scrolled to.
  MenuItem* place(int number) {
    const Node* map = r.scene()->childByTag(1)->childByTag(10);
    return map->child<MyMenu>()->child<MenuItem>(number);
  }
  bool canTap(const char* key) {
    const auto buttons = r.buttons();
    return std::any_of(buttons.begin(), buttons.end(),
                       [&](MenuItem* item) { return captionOf(item) && captionOf(item)->text() == gameText(key); });
  }
  void watchBattle() {
    ASSERT_TRUE(r.untilSees("battle.menuitem.result"));
    r.run(1).tap("battle.menuitem.result");
    ASSERT_TRUE(r.untilSees("battle.menuitem.exit"));
    r.run(1).tap("battle.menuitem.exit").settle().run(0.5);
  }
};
