/*
 * Lets the player pick the one skill that a child keeps, and sends the choice to the server.
 * Whether the child is already in the city decides where the offered skills come from and which
 * request goes out. After the confirming question the choice is checked against the skills of
 * brothers and sisters. The answer leads either to an animation or to the collecting of
 * achievements, and both paths end in animationEnd, which renews the generals, closes the window
 * and refreshes the school's list.
 */
#include "family/awakening/awakening_panel.h"
#include "family/school/school_window.h"
#include "protocol/children_city.h"
#include "protocol/requests/family.h"
#include "protocol/requests/generals.h"
#include "state/containers.h"
#include "state/red_child_data.h"
#include "ui/kit/animations.h"
#include "ui/kit/list.h"

namespace family {
namespace {

constexpr int kBoxZ = 60, kAchievementsZ = 5555, kOfOneCity = 2;
// A family that has one of the first two can have none of the three a second time.
constexpr int kRivalSkills[] = {242, 382, 553};

// The field that counts depends on the stage: oldSkillId up to kTrained and skillId from kTrained
// on, so a child exactly at kTrained is checked for both. The walk ends at the first index without
// a child.
bool heldByAnother(int position, u32 skillId) {
  for (int other = 0; const Child* child = childAt(other); ++other) {
    if (other == position) continue;
    if (child->stage >= ChildStage::kTrained && child->skillId == skillId) return true;
    if (child->stage <= ChildStage::kTrained && child->oldSkillId == skillId) return true;
  }
  return false;
}

// The skill of a brother or sister that forbids this one, or 0.
int blockingSkill(int position, int skillId) {
  // A skill outside the rival group clashes only with itself. Within the group only the first two
  // block: choosing 553 while a brother has 382 returns 382, but a brother with 553 blocks
  // nothing.
  if (!holds(kRivalSkills, skillId)) return heldByAnother(position, skillId) ? skillId : 0;
  for (int rival : {kRivalSkills[0], kRivalSkills[1]}) {
    if (heldByAnother(position, rival)) return rival;
  }
  return 0;
}

// Records the targets that the child has newly met and announces them together in one window. An
// id that is already recorded is skipped, so a repeated call does not announce it again.
void collectAchievements(int position) {
  Json::Value earned;
  for (XmlRecord target : RedChildData::standingTargets()) {
    const int id = target.ident();
    const bool forThisCity = target.integer("requirementType") == kOfOneCity &&
                             u32(target.integer("cityId")) == GlobelValue::s_redchildInfoReturn.cityId;
    if (RedChildData::getRedChildAchivementExist(position, id)) continue;
    // A target that is not finished by the child's own data still counts if it asks for the very
    // city named in the last answer.
    if (!RedChildData::isFinished(position, id) && !forThisCity) continue;
    RedChildData::m_rc_achivementsdata[position].push_back(id);
    earned["ids"].append(id);
  }
  // The value stays empty if nothing was added, and then no window opens.
  if (!earned.empty()) openWindow("RedChildAchivementGetAnimLayer", {.z = kAchievementsZ, .p = earned});
}

// The skills that a child has gained, of which it keeps one as a general.
class CCAwakeSkillListBack : public ModalLayer {
 public:
  CCAwakeSkillListBack(int childIndex, SchoolDialog* school)
      : ModalLayer({.back = "UI/a/a677.png", .at = kSchoolPanelAt, .close = nullptr}),
        childIndex_(childIndex),
        inCity_(childOrBlank(childIndex).stage == ChildStage::kInCity),
        school_(school) {
    static constexpr Piece kLayout[] = {
        label("wifeandson.awaken.text38", {205, 290}, 20, kSchoolInk),
        schoolButton("c47", "wifeandson.awaken.text39", {100, 28}, calls<&CCAwakeSkillListBack::clickOkCallBack>,
                     kSchoolInk),
        schoolButton("c47", "wifeandson.awaken.text40", {300, 28}, calls<&ModalLayer::menuCloseCallback>, kSchoolInk),
    };
    loadAwakeningSheets(sheets_);
    buttons_ = addPieces(background, kLayout, {.owner = this});
    addGrid();
  }

 private:
  void addGrid() {
    const auto& awakened = GlobelValue::generalSchoolAwakeInfo.skills;
    skills_ = inCity_ ? RedChildData::m_rc_skilldata[childIndex_] : std::vector<int>(awakened.begin(), awakened.end());
    // The current skill is not taken from the stored list but added after it, so that the player
    // can choose to keep it.
    if (inCity_) skills_.push_back(childAt(childIndex_)->skillId);
    // Must run before the list is made, since the count and the cell indices refer to the filtered
    // vector.
    std::erase_if(skills_, [](int id) { return !CCDataTools::getSkillInfo(id); });
    // The cells look names up in skills_ by index, so the vector must not change while the list is
    // in use.
    const auto cell = [this](int i) {
      return schoolButton(nullptr, {"c318_1.png", "c318_2.png", "c318_2.png"}, childSkillName(skills_[i]), {}, {});
    };
    const auto picked = [this](int i) {
      selected_ = skills_[i];
      flashSkillTip(this, selected_, {200, 240});
    };
    list(this,
         {.pos = {344, 165},
          .view = {350, 200},
          .grid = {3, 120, 40, 55, 20},
          .count = int(skills_.size()),
          .mark = nullptr,
          .disableChosen = true,
          .cell = cell,
          .picked = picked},
         10);
  }

  void clickOkCallBack() {
    // Zero means that no skill has been tapped yet, and the button then does nothing.
    if (!selected_) return;
    question(this, {.text = gameText("wifeandson.awaken.text41", childSkillName(selected_)),
                    .z = kBoxZ,
                    .yes = [this](bool) { choose(); }});
  }

  void choose() {
    // The check comes before sending, so a clash ends in a message that names both skills and no
    // request goes out.
    if (const int held = blockingSkill(childIndex_, selected_))
      return toast(gameText("wifeandson.awaken.text42", childSkillName(held), childSkillName(selected_)));
    const auto send = [this](const Protocol::Packet& request) {
      askThen(this, request, {kOneChildAnswer}, [this] { chooseSkillCallBack(); }, {.layer = true});
    };
    inCity_ ? send(Protocol::Packet_C2S_RedChildCityChooseSkill::of(childIndex_, selected_))
            : send(Protocol::Packet_C2S_GeneralSchoolAwakeSkillChoose::of(childIndex_, selected_));
  }

  void chooseSkillCallBack() {
    // Keeps both buttons from being tapped again while the animation runs; animationEnd closes the
    // window.
    buttons_->setEnabled(false);
    // The stage is read afresh after the answer and not taken from inCity_, so a child that has
    // entered the city meanwhile goes on to the achievements.
    if (childOrBlank(childIndex_).stage < ChildStage::kInCity) {
      playOnce(background, {"QT130_00%02d.png", 13, 0.65f}, {100, 200}, 20, {this, [this] { animationEnd(); }});
      return;
    }
    collectAchievements(childIndex_);
    animationEnd();
  }

  void animationEnd() {
    // The local state is reset before the new requests go out, so the reset cannot wipe what their
    // answers bring.
    forgetGenerals();
    CCDataTools::ResetFormations();
    Protocol::Packet_C2S_AllGeneralInfo().send();
    Protocol::Packet_C2S_GetRecruitGeneral_Ids().send();
    removeFromParent();
    // The school window may be gone, or something else may have opened this one. The list is
    // rebuilt first so that the child is chosen among the new entries.
    if (!school_) return;
    school_->list()->CreateChildren();
    school_->list()->chooseChild111(childIndex_);
  }

  const int childIndex_;
  // Fixed at construction, so the source of the skills and the request that is sent agree even if
  // the stage changes in between.
  const bool inCity_;
  Weak<SchoolDialog> school_;
  Sheets sheets_;
  Menu* buttons_;
  std::vector<int> skills_;
  int selected_ = 0;
};

const Door kDoor = door(
    "CCAwakeSkillListBack",
    [](const Open& open) -> Node* {
      return make<CCAwakeSkillListBack>(childIndexOf(open), dynamic_cast<SchoolDialog*>(open.opener));
    },
    R"({"child": 1})");

}  // namespace
}  // namespace family
