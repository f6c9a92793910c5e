/*
 * Finds children in the global list by position or by slot, and turns a child's record into the
 * texts and pictures that the screens show. Callers keep a position and come back here for the
 * record, because the list may change under a pointer. A new name is the one thing written back,
 * to every place here that holds it.
 */
#include "family/school/children.h"

#include "platform/log.h"
#include "protocol/general.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "ui/data_tools.h"

namespace family {

Child* childAt(int position) {
  auto& all = GlobelValue::generalSchoolChildren.children;
  // The cast turns a negative position such as kNoChild into a huge number, so this one comparison
  // rejects both ends.
  return size_t(position) < all.size() ? &all[position] : nullptr;
}

Child childOrBlank(int position) { return childAt(position) ? *childAt(position) : Child(); }

int positionOfSlot(u32 slot) {
  for (int position = 0; const Child* child = childAt(position); ++position) {
    if (child->slot == slot) return position;
  }
  return kNoChild;
}

int answeredChild() { return positionOfSlot(GlobelValue::generalSchollChildInfo.child.slot); }

int bornChildren() {
  const auto& all = GlobelValue::generalSchoolChildren.children;
  // Rows are built for the positions from 0 up to this count, so the born children must stand
  // before the unborn in the list.
  return std::count_if(all.begin(), all.end(), [](const Child& child) { return child.birthSecondsLeft == 0; });
}

void nameChild(int position, const std::string& name) {
  Child* child = childAt(position);
  if (!child) return;
  child->name = name;
  if (auto* general = roster::findGeneral(child->generalId)) general->customName = name;
  if (const XmlRecord record = CCDataTools::getGeneralInfo(child->generalId)) record.set("name", name);
}

std::string childPortraitFile(const Child& child) {
  // An id of 0 means that the child has no general. It then gets the picture for its sex, as does
  // one whose general has no icon.
  const std::string icon = child.generalId ? CCDataTools::getGeneralIconById(child.generalId) : "";
  if (!icon.empty()) return "Image/" + icon;
  return child.sex ? "Image/General/SJ003.jpg" : "Image/General/SJ004.jpg";
}

std::string childSex(const Child& child) { return gameText(child.sex ? "wifeandson.boy" : "wifeandson.girl"); }
std::string childHobby(const Child& child) { return CCDataTools::getHobbyById(child.hobbyId).text("name"); }
std::string childTemperament(const Child& child) { return CCDataTools::getTemperaById(child.temperamentId); }
std::string childOccupation(int occupation) { return CCDataTools::getOccupationInfo(occupation).text("name"); }
std::string childSkillName(int skillId) { return CCDataTools::getSkillInfo(skillId).text("name"); }

// The cut comes first because the format alone would round: 7.9 gives "7" here and not "8".
std::string wholeText(double value) { return strf("%.0f", std::trunc(value)); }
// The small addition keeps 2.3, which a double holds a hair too low, from becoming 2.2.
double cutToTenths(double value) { return std::trunc(value * 10 + 1e-6) / 10; }
// For 2.37 the cut gives 23 tenths, so the text is "2.3", where the format alone would give "2.4".
std::string tenthsText(double value) { return strf("%.1f", cutToTenths(value)); }

void forgetGenerals() {
  GlobelValue::isloadRecruitGenerals = false;
  roster::dropRoster();
}

}  // namespace family
