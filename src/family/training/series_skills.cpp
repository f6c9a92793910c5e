#include "config/xml_config.h"
#include "family/training/skill_sheet.h"
#include "ui/kit/with_files.h"

namespace family {
namespace {

// The skills and soldiers that a detail series leads to.
class ShowTrainSkillLayer198 : public ChildSkillSheet {
 public:
  explicit ShowTrainSkillLayer198(int ident) : ident_(ident) {
    withFiles(this, {{"UI/a/a961.png"}}, &ShowTrainSkillLayer198::ResCheck);
  }

 private:
  void ResCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a961.png", .close = nullptr});
    textBlock(background, gameText("wifeandson.trainskill.text1", CCDataTools::getDetailSeriesNameById(ident_)),
              {220, background->height() - 50}, 18, kWhite, {400, 40, Align::Left});
    for (int i = 0; XmlRecord skill : CCDataTools::getTrainSkill(player::country(), ident_)) {
      addSkill(skill.integer("skillId"), {i % 4 * 120 + 80, 200 - i / 4 * 50},
               skill.integer("limitCareer") < 1 ? kGreen : kSchoolInk);
      ++i;
    }
    const XmlRecord series = config::table(XML_NAME::ChildTrainSeries).children("Type").byIdent(ident_);
    if (!series) return;
    const auto soldier = [&](const char* key) { return CCDataTools::getSoldierInfo(series.integer(key)).text("name"); };
    textBlock(background,
              gameText("wifeandson.trainskill.text2") + ": " + soldier("soldier1") + "  " + soldier("soldier2"),
              {170, 40}, 18, kWhite, {300, 0, Align::Left});
  }

  const int ident_;
};

const Door kDoor = door(
    "ShowTrainSkillLayer198",
    [](const Open& open) -> Node* { return make<ShowTrainSkillLayer198>(jsonInt(open.p, "series")); },
    R"({"series": 1})");

}  // namespace
}  // namespace family
