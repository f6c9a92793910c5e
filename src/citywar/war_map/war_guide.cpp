#include "citywar/war_map/war_guide.h"

#include "platform/java_tools.h"
#include "state/for_player.h"
#include "state/globel_value.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"

namespace citywar {

namespace {

using Mark = GuideScript::Mark;
constexpr int kOverAll = 10001;
constexpr char kFirstWarOverKey[] = "WorldCityFirstPlay";

Mark rect(Vec at, float width, float height, bool flag = true) { return {Mark::Rectangle, at, {width, height}, flag}; }
Mark circle(Vec at, float scale, bool flag) { return {Mark::Circle, at, {scale, scale}, flag}; }
Mark arrow(Vec at, float angle = 0) { return {.kind = Mark::Arrow, .at = at, .angle = angle}; }

GuideScript scriptOf(WarGuide guide) {
  const std::vector firstBaseRow{rect({400, 353}, 10, 0.7f, false), arrow({400, 320}, 180)};
  // clang-format off
  switch (guide) {
    case WarGuide::ArmyPage: return {"77", false, kOverAll, {{7, {rect({200, 40}, 1.2f, 0.6f), arrow({200, 60})}}}};
    case WarGuide::ArmyCreated: return {"77", true, kOverAll, {
        {11}, {12}, {14, {rect({630, 40}, 1.2f, 0.5f), arrow({630, 65})}},
        {15, {rect({300, 175}, 1.3f, 0.6f), arrow({300, 200})}, {400, 60}},
        {16, {rect({740, 40}, 1.2f, 0.5f, false), circle({720, 360}, 2, false)}, {350, 240}},
        {17}, {18, {rect({375, 455}, 1.2f, 0.5f), arrow({375, 430}, 180)}}}};
    case WarGuide::Bases: return {"77", false, kOverAll, {
        {3, firstBaseRow, {400, 130}}, {4, firstBaseRow, {400, 130}},
        {5}, {6, {rect({270, 455}, 1.1f, 0.6f), arrow({270, 430}, 180)}}}};
    case WarGuide::Battles: return {"77", true, kOverAll, {{26}, {28}}};
    case WarGuide::CreateArmy: return {"77", false, kOverAll, {
        {8}, {9, {rect({91, 312}, 0.5f, 0.5f), arrow({91, 332})}},
        {10, {rect({700, 40}, 1.2f, 0.5f), arrow({700, 65})}}}};
    case WarGuide::Sides: return {"75", false, 50, {
        {1, {rect({158, 230}, 2.5f, 3.5f, false)}, {520, 240}}, {2}, {3}, {4}}};
    case WarGuide::Player: return {"77", false, 50, {
        {27, {rect({645, 240}, 1.3f, 0.6f, false)}, {400, 100}},
        {2, {rect({240, 240}, 1.3f, 0.6f), arrow({240, 255})}, {400, 100}}}};
    case WarGuide::Plots: return {"77", true, kOverAll, {
        {22}, {23, {rect({350, 52}, 3, 0.5f, false)}},
        {24}, {25, {rect({168, 455}, 1.2f, 0.5f), arrow({168, 435}, 180)}}}};
    case WarGuide::Reserves: return {"77", true, kOverAll, {
        {19}, {20}, {21, {rect({480, 455}, 1.2f, 0.5f), arrow({480, 430}, 180)}}}};
    case WarGuide::MapBar: return {"77", false, 50, {{1, {circle({40, 448}, 0.7f, true), arrow({40, 415}, 180)}}}};
    case WarGuide::FirstBase: return {"77", false, 0, {{0, {circle({}, 1.2f, false)}}}};
    case WarGuide::ResourceMap: return {"76", false, 50, {{0}, {2}, {3}}};
  }
  // clang-format on
  return {};
}

}  // namespace

void noteWarEntered() { GlobelValue::s_isWordCityFirstPlay = JavaTools::jniGetValue(kFirstWarOverKey) != 1; }

void noteWarEnded() {
  if (std::exchange(GlobelValue::s_isWordCityFirstPlay, false)) JavaTools::jniSetValue(kFirstWarOverKey, 1);
}

Node* showWarGuide(WarGuide guide, Node* parent, const std::function<void(GuideScript&)>& change) {
  static ForPlayer<std::set<WarGuide>> shown;
  if (!parent) parent = runningScene();
  if (!GlobelValue::s_isWordCityFirstPlay || !parent || !shown.insert(guide).second) return nullptr;
  Boxed<GuideScript> script(scriptOf(guide));
  if (change) change(script.value);
  Node* overlay = makeWindow("CCNewBieGuide"_door, {.with = &script});
  if (overlay) parent->addChild(overlay, script.value.z);
  return overlay;
}

}  // namespace citywar
