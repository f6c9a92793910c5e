#include "medals/medal_page.h"

#include "medals/medal_list.h"
#include "protocol/requests/player.h"
#include "state/medal_data.h"
#include "state/player.h"
#include "state/store/medal.h"
#include "ui/data_tools.h"
#include "ui/kit/kit.h"

namespace medals {

namespace {

constexpr int kSeniorLevel = 100, kMenuZ = 100, kListZ = 111, kEffectsZ = 255, kLightTag = 233;
constexpr Colour kIvory{254, 252, 226};

enum Action { kSenior = 3, kWearBest = 5, kAllEffects };

SlotOffer nextSlot() { return slotOffer(MedalStore::s_totalMedalNum); }

bool isOpen(int slot) { return slot < MedalStore::s_totalMedalNum; }

const Door kDoor = door<CCMedalDialog>("CCMedalDialog");

}  // namespace

CCMedalDialog::CCMedalDialog() {
  withFiles(this,
            {{"Image/Medal*", "Image/Medal2*", "Image/Medal3*", "UI/a/a867.png", "UI/a/a867_1.png", "UI/a/a867_2_1.png",
              "UI/a/a867_3.png", "UI/a/a867_5.png", "UI/a/a221_0.png", "UI/a/a221_2.png", "UI/a/a1002.png",
              "UI/a/a1009.png"}},
            &CCMedalDialog::resCheck);
}

void CCMedalDialog::resCheck(bool ok, int) {
  if (!loaded(this, ok)) return;
  sheets_.loadIcons();
  sound_.preload();
  initUI();
}

void CCMedalDialog::onEnter() {
  CCDialogBase1::onEnter();
  setTag(getUserDefTag());  // the notice of a new medal looks for it
}

void CCMedalDialog::onLeave() {
  if (list_) {
    ShowList(false);
    list_->removeFromParent();
    list_ = nullptr;
  }
  CCDialogBase1::onLeave();
}

void CCMedalDialog::initUI() {
  buttonMenu_ = addMenuTo<MyMenu>(this, kMenuZ);
  slotMenu_ = addMenuTo<MyMenu>(this, kMenuZ);
  Sprite* back = picture(this, "UI/a/a867.png", {10, 60}, kBottomLeft);
  const auto action = [&](const char* caption, float dx, Action tag) {
    return button(buttonMenu_, {"c69", caption, {back->width() / 2 + dx, 35}, tag, 18, kCream},
                  {this, &CCMedalDialog::menuCallback});
  };
  action("secondMedal.label.strengthening", 0, kSenior)->setVisible(player::cityLevel() >= kSeniorLevel);
  action("secondMedal.label.onekeyequip", -200, kWearBest);
  action("secondMedal.label.allinfo", 200, kAllEffects);
  for (int x : {70, 320, 570}) picture(back, "UI/a/a867_1.png", {x, 200});
  for (int slot = 0; slot < kSlots; ++slot) createMedalInfoPanel(slot);
  ask(this, Packet_C2S_LoadMedalInfo(), &CCMedalDialog::loadMedals, {.layer = true});
}

void CCMedalDialog::createMedalInfoPanel(int slot) {
  const Vec at{80 + 250 * (slot / 3), 350 - 90 * (slot % 3)};
  panels_[slot] = picture(this, "UI/a/a867_2_1.png", at + Vec{115, 0}, kCentre, 2);
  MenuItem* item = button(slotMenu_, {"UI/a/a221.png", {}, at, slot}, {this, &CCMedalDialog::menuMedalCallback});
  faces_[slot] = item->add(make<Node>(), item->contentSize().centre(), 1);
}

void CCMedalDialog::loadMedals(float) {
  if (!take<Packet_S2C_MedalInfo>(this)) return;
  updateInfos();
  SetLight(std::max(MedalData::getEmptyMedalPlace() - 1, 0));
}

void CCMedalDialog::updateInfos() {
  for (int slot = 0; slot < kSlots; ++slot) updateMedalInfoPanel(slot);
}

void CCMedalDialog::updateMedalInfoPanel(int slot) {
  faces_[slot]->removeAllChildren();
  panels_[slot]->removeAllChildren();
  panels_[slot]->setVisible(isOpen(slot));
  if (!isOpen(slot)) return void(picture(faces_[slot], "UI/a/a221_2.png", {}));
  if (const int id = MedalStore::newMedalPos[slot]) return showMedal(slot, id);
  picture(faces_[slot], "UI/a/a221_0.png", {});
  label(panels_[slot], "dialog.medal.text15", {55, 58}, 16, {0, 255, 30});
}

void CCMedalDialog::showMedal(int slot, int id) {
  Node* face = faces_[slot];
  picture(face, iconOf(id), {});
  if (const MedalInfo* medal = medalOf(id); medal && medal->level > 0) {
    const Vec foot{0, 10 - face->position().y};
    picture(face, "UI/a/a1002.png", foot, kCentre, 4);
    label(face, "Lv." + std::to_string(medal->level), foot, 16, kIvory);
  }
  const std::vector<EffectInfo> lines = MedalData::getMedalEffect(id);
  float y = 35 + 10 * lines.size();
  for (const EffectInfo& line : lines) {
    textBlock(panels_[slot], line.label, {70, y}, 14, kIvory, {90, 0, Align::Left});
    label(panels_[slot], line.value, {130, y}, 14, {255, 154, 0});
    y -= 20;
  }
}

void CCMedalDialog::SetLight(int slot) {
  if (light_) light_->removeFromParent();
  Node* item = slotMenu_->childByTag(slot);
  light_ = item->add(spriteOf("d602.png"), item->contentSize().centre() + Vec{-2, 2}, 2, kLightTag);
}

int CCMedalDialog::selectedMedal() const {
  return selectedSlot_ == kNoSlot ? 0 : MedalStore::newMedalPos[selectedSlot_];
}

void CCMedalDialog::menuMedalCallback(Object* sender) {
  const int slot = tagOf(sender);
  if (!isOpen(slot)) return offerSlot();
  SetLight(selectedSlot_ = slot);
  ShowList(true);
}

void CCMedalDialog::ShowList(bool show) {
  // It lies over the chat and the notices, so it is the scene's child and not the page's.
  if (!list_) list_ = parent()->add(make<MedalListPanel>(this), {}, kListZ);
  list_->setVisible(show);
  for (Menu* each : {buttonMenu_.get(), slotMenu_.get()}) each->setEnabled(!show);
  show ? list_->updateInfos() : updateInfos();
}

void CCMedalDialog::offerSlot() {
  const SlotOffer offer = nextSlot();
  if (player::cityLevel() < offer.cityLevel)
    return toast(gameText("dialog.medal.text16_1", MedalStore::s_totalMedalNum + 1, offer.cityLevel));
  question(this, {.yes = [this](bool ticked) { onOk(ticked); },
                  .fill = [](CCOKDialog& box) { box.buyNotice("dialog.medal.text13", nextSlot().price); }});
}

void CCMedalDialog::onOk(bool) {
  if (isOpen(kSlots - 1)) return;  // an earlier order has brought the last one
  if (player::gold() < nextSlot().price) return toast("politics.notgoal");
  ask(this, Packet_C2S_BuyMedalPos(), &CCMedalDialog::waitBuyPosRes);
}

void CCMedalDialog::waitBuyPosRes(float) {
  if (!take<Packet_S2C_BuyMedalPos>(this)) return;
  toast("pay.text19", kToastGreen);
  updateInfos();
}

void CCMedalDialog::menuCallback(Object* sender) {
  switch (tagOf(sender)) {
    case kSenior: return openSeniorMedals();
    case kWearBest: return OnekeyEquipMedals();
    case kAllEffects: openWindow("MedalAllEffectInfoDialog", {.z = kEffectsZ});
  }
}

void CCMedalDialog::openSeniorMedals() {
  removeFromParent();
  if (auto* senior = dynamic_cast<CCDialogBase1*>(openWindow("CSecondMedalDialog")))
    senior->setDialogTopTag(m_vecTagIds, std::to_string(kMedalTab));
}

void CCMedalDialog::OnekeyEquipMedals() {
  const int place = MedalData::getEmptyMedalPlace(), id = MedalData::getToEquipMedalId();
  if (place == 0) toast("secondMedal.label.noempty", kToastGreen);
  if (id == -1) toast("secondMedal.label.nomedal", kToastGreen);
  if (place == 0 || id == -1) return;
  selectedSlot_ = place - 1;
  ask(this, Packet_C2S_HandleMedal::of(id, place), &CCMedalDialog::waitRes, {.layer = true});
}

void CCMedalDialog::waitRes(float) {
  if (!take<Packet_S2C_HandleMedal>(this)) return;
  showWornChange();
  // A slot that stayed empty would be asked for without end.
  if (selectedMedal() != 0) OnekeyEquipMedals();
}

void CCMedalDialog::showWornChange() {
  sound_.play();
  updateInfos();
}

}  // namespace medals
