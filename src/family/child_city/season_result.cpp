/*
 * Lists the targets of the finished season with a mark for how each turned out, and then leads on.
 * The season counter has already moved forward when this window opens, so the targets are looked
 * up one season back. The button either lets the city go on with the new quarter or, after the
 * last season, leaves the city.
 */
#include "family/child_city/city_scene.h"
#include "state/containers.h"
#include "ui/kit/list.h"

namespace family {
namespace {

using City = RedChildCityScene;

enum Requirement { kOrdinary = 1, kWithHelp };

const char* markOf(XmlRecord target) {
  const bool finished = RedChildData::isFinished(City::child_pos, target.ident());
  const bool helped = holds(GlobelValue::s_redchildAskForHelpEvent.helpEvents, target.ident());
  switch (target.integer("requirementType")) {
    case kOrdinary: return finished ? "d1103.png" : "d1102.png";
    // The better mark needs a finished target that isn't among the helpEvents; a finished one that
    // is listed there looks the same as an unfinished one.
    case kWithHelp: return finished && !helped ? "d1109.png" : "d1110.png";
    default: return nullptr;
  }
}

Node* cardOf(XmlRecord target) {
  Sprite* card = spriteOf("UI/a/a933.png");
  textBlock(card, target.text("name"), {160, 65}, 14, kSchoolInk, {300, 0, Align::Left});
  textBlock(card, City::description(target), {160, 28}, 14, kWhite, {300, 0, Align::Left});
  if (const char* mark = markOf(target)) picture(card, mark, {350, card->height() / 2});
  return card;
}

// What became of the targets of the season that has just ended.
class RCSeasonIncidentResultLayer : public ModalLayer {
 public:
  RCSeasonIncidentResultLayer() : ModalLayer({.back = "UI/a/a913.png", .close = nullptr}) {
    label(background, "wifeandson.city.seasonconclusion1", {background->width() / 2, background->height() - 8}, 16,
          kSchoolInk, kTop);
    // With season() at 1 this reads index 0, which is the attribute "quarter1". It expects
    // season() to be at least 1.
    const std::vector<int> ids = City::targetsOf(City::season() - 1);
    list(this,
         {.pos = {198, 130},
          .view = {403, 300},
          .grid = {1, 0, 84, 202, 42},
          .count = int(ids.size()),
          .cell = [ids](int i) { return cardOf(RedChildData::getIncidentDataById(ids[i])); }},
         1);
    button(menu,
           {.looks = "c207",
            .text = isOver() ? "wifeandson.city.seasonconclusion3" : "wifeandson.city.seasonconclusion2",
            .at = {400, 50},
            .size = 16,
            .colour = kWhite},
           {this, &RCSeasonIncidentResultLayer::ItemCallback});
  }

 private:
  static bool isOver() { return City::season() >= RedChildData::kSeasons; }

  void ItemCallback() {
    removeFromParent();
    // isOver and the calls after it use no member, so they are still possible once the window has
    // been removed.
    if (isOver()) return RedChildCityLayer::BackToSeraglioSence();
    if (auto* city = RedChildCityLayer::onScene()) city->RefreshQuarter();
  }
};

const Door kDoor = door<RCSeasonIncidentResultLayer>("RCSeasonIncidentResultLayer");

}  // namespace
}  // namespace family
