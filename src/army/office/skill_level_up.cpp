#include "army/office/elite_skill.h"
#include "army/office/force_card.h"
#include "army/office/orders.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/resources/resource_manager.h"

namespace army {
namespace {

constexpr Vec kArc[CMilitaryMgr::kSkillMaterials] = {{-185, 105}, {-120, 200}, {0, 240}, {120, 200}, {185, 105}};
constexpr int kCountTag = 1112;

// Raises one skill of an elite force for five kinds of material.
class CMilitarySkillLvUPLayer : public PBDialogBase {
 public:
  explicit CMilitarySkillLvUPLayer(EliteSkill skill) : skill_(skill) {
    withFiles(this, {{"UI/a/a1312.png"}}, &PBDialogBase::resCheck);
  }

  void initUI() override {
    addBackGround("UI/a/a1312.png", true, true);
    addTitle(gameText("MilitarySkill.lvup"), 16);
    const float middle = m_bgSize.width / 2;
    materials_ = m_pBackground->add(make<Node>(), {middle, 0});

    MenuItem* item = button(m_pMenu, {"c501", {}, {middle, 120}}, {this, &CMilitarySkillLvUPLayer::skillCallback});
    const Vec centre = item->contentSize().centre();
    if (skill_.force()) {
      const std::string icon = CMilitaryMgr::getEliteSkillIconPath(skill_.force(), skill_.position);
      item->add(resources().spriteWithFile(icon), centre)->setScale(0.8f);
    }
    picture(item, "c500_1.png", centre, kCentre, 1);
    level_ = label(item, std::string("Lv.0"), {centre.x, 15}, 14, kTitleYellow);
    button(m_pMenu, {{"c47_1.png", "c47_2.png", "c47_3.png"}, "MilitaryOffice.text8", {middle, 35}, kNoTag, 16},
           {this, &CMilitarySkillLvUPLayer::ItemLvUPCallback})
        ->enableWhile({this, [this] { return skill_.mayRise(); }});
    need_ = label(m_pBackground, {}, {middle, 65}, 14);

    for (const char* event : {events::kEliteSkillRaised, events::kMaterialsCame, events::kEliteForcesCame}) {
      notifications::observe(event, {this, &CMilitarySkillLvUPLayer::refreshUI});
    }
    refreshUI();
  }

  void refreshUI() {
    const int level = skill_.level();
    materials_->removeAllChildren();
    for (auto [id, count] : CMilitaryMgr::getEliteSkillLVUpMaterialNum(skill_.soldierId, skill_.position, level + 1)) {
      addMaterial(id, count);
    }
    if (!skill_.force()) return;
    level_->setText("Lv." + std::to_string(level));
    if (skill_.isTop(level)) return need_->setText(gameText("MilitarySkill.lvup.max"));
    need_->setText(gameText("MilitarySkill.lvup.needLv", skill_.force().text("name"), skill_.forceLevelFor(level + 1)));
    need_->setColour(skill_.mayRise() ? kGreen : kRed);
  }

  void ItemLvUPCallback() { order_.offer(skill_.soldierId, skill_.position); }
  void skillCallback() { openWindow("CMilitarySkillShowInfoLayer", {.z = kZ, .p = skill_.parameters()}); }

 private:
  void addMaterial(int id, int needed) {
    const int index = id - CMilitaryMgr::kFirstSkillMaterial, owned = CMilitaryMgr::materialsOwned(id);
    const char* ending = CMilitaryMgr::isExclusiveItem(skill_.soldierId, id) ? "_1_1.png" : "_1.png";
    Sprite* item = picture(materials_, "c50" + std::to_string(index + 2) + ending, kArc[index]);
    const float x = item->width() / 2;
    label(item, gameText("MilitaryOffice.text" + std::to_string(index + 2)), {x, 12}, 12, kPaleYellow);
    label(item, strf("%d/%d", owned, needed), {x, -10}, 14, owned >= needed ? kTitleYellow : Colour{242, 0, 0})
        ->setTag(kCountTag);
  }

  EliteSkill skill_;
  Node* materials_ = nullptr;
  Label *level_ = nullptr, *need_ = nullptr;
  SkillLevelUpDioalog order_{this};
  ScreenName name_{"CMilitarySkillLvUPLayer", this};
};

const Door kDoor = door(
    "CMilitarySkillLvUPLayer", [](const Open& o) -> Node* { return make<CMilitarySkillLvUPLayer>(EliteSkill::of(o)); },
    EliteSkill::kExample);

}  // namespace
}  // namespace army
