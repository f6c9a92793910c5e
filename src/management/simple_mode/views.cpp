#include "management/simple_mode/views.h"

#include "config/xml_config.h"
#include "state/client_records.h"
#include "state/containers.h"
#include "state/globel_value.h"
#include "ui/kit/list.h"
#include "ui/widgets/general_tools.h"

namespace management {

constexpr int kTickTag = 180827, kAttributeNpc = 3, kGeneralSlots = 5, kRates = 5;

Menu* GameSimpleView::buttons() { return menu_ ? menu_ : menu_ = listMenu(m_pContentNode, 10); }

Label* GameSimpleView::addStrip(const char* title, float y) {
  Sprite* strip = picture(m_pContentNode, "UI/a/a945.png", {15, y}, kLeft);
  return label(strip, title, {20, strip->height() / 2}, 20, kPaleYellow, kLeft);
}

OptionSwitch* GameSimpleView::addSwitch(Vec at, const Text& text, int tag, bool on, Switched tapped) {
  const TapCallback pressed(this, [tapped](Object* box) { tapped(*static_cast<OptionSwitch*>(box)); });
  auto* box = buttons()->add(make<OptionSwitch>("c206_1.png", "c206_1.png", kTickTag, on, pressed), at, 1, tag);
  label(box, text, {box->width() + 10, box->height() / 2}, 22, kWhite, kLeft);
  return box;
}

void GameSimpleView::addChoreSwitch(int chore, float y, int tag) {
  addSwitch({45, y}, "gamesimple.text8", tag, isOn(chore), [chore](OptionSwitch& box) { switchOn(chore, box.flip()); });
}

void GameSimpleJiuguanView::OnInit(float& extent, bool&) {
  auto& tavern = GlobelValue::s_autoTavernConfigInfo;
  addStrip("gamesimple.jg1", 20);
  addChoreSwitch(kTavern, -30, 0);
  addStrip("gamesimple.jg2", -70);
  addSwitch({45, -120}, "gamesimple.jg3", 1, tavern.isGeneral,
            [](OptionSwitch& box) { GlobelValue::s_autoTavernConfigInfo.isGeneral = box.flip(); });
  all_ = addSwitch({45, -170}, "gamesimple.jg4", 2, tavern.isNpc, [this](OptionSwitch& box) {
    const bool on = box.flip();
    for (OptionSwitch* visitor : visitors_) visitor->set(on);
    ResetConfig();
  });

  float bottom = -220;
  for (XmlRecord npc : config::table(XML_NAME::NPCDialog150).children("Dialog").where("npcType", kAttributeNpc)) {
    const int k = visitors_.size();
    bottom = -220 - 50 * (k / 3);
    const bool wanted = holds(tavern.npcList, npc.ident());
    visitors_.push_back(
        addSwitch({45.f + 200 * (k % 3), bottom}, npc.text("name"), npc.ident(), wanted, [this](OptionSwitch& box) {
          box.flip();
          ResetConfig();
        }));
  }

  addStrip("gamesimple.jg11", bottom - 40);
  for (int slot = 0; slot < kGeneralSlots; ++slot) {
    const Vec at{160.f + 200 * (slot % 3), bottom - 90 - 50 * (slot / 3)};
    label(m_pContentNode, gameText("gamesimple.jg15") + numberedText("number.num", slot + 1), at - Vec{130, 0}, 22,
          {31, 237, 74}, kLeft);
    auto* item = button(buttons(), {.looks = "c404.png", .at = at, .tag = 0}, clicks(0));
    generals_.push_back(label(item, "gamesimple.jg16", {item->width() / 2, item->height() / 2}, 22, kPaleYellow));
  }
  CreateGenerels();
  addSwitch({45, bottom - 190}, "gamesimple.jg17", 3, tavern.isNpc, &OptionSwitch::flip);
  addSwitch({45, bottom - 240}, "gamesimple.jg19", 4, tavern.isNpc, &OptionSwitch::flip);
  extent += 310 - bottom;
}

void GameSimpleJiuguanView::OnClick(int) {
  Boxed<Callback<>> saved({this, &GameSimpleJiuguanView::CreateGenerels});
  openWindow("CCAutoTavernGrantDialog", {.z = kAssistantZ, .with = &saved});
}

void GameSimpleJiuguanView::ResetConfig() {
  auto& tavern = GlobelValue::s_autoTavernConfigInfo;
  tavern.npcList.clear();
  for (OptionSwitch* visitor : visitors_) {
    if (visitor->on()) tavern.npcList.push_back(visitor->tag());
  }
  if (!visitors_.empty()) all_->set(tavern.npcList.size() == visitors_.size());
  tavern.isNpc = all_->on();
}

void GameSimpleJiuguanView::CreateGenerels() {
  const auto& chosen = GlobelValue::s_autoTavernConfigInfo.generalList;
  for (size_t slot = 0; slot < generals_.size(); ++slot) {
    if (slot >= chosen.size()) {
      generals_[slot]->setText(gameText("gamesimple.jg16"));
    } else if (GlobelValue::generalMap.contains(chosen[slot])) {
      generals_[slot]->setText(GeneralTools::getGeneralName(chosen[slot]));
    }
  }
}

void GameSimpleChengzhanView::OnInit(float& extent, bool&) {
  addStrip("gamesimple.chengzhan1", 20);
  addChoreSwitch(kCityBattle, -30, kCityBattle);
  addStrip("gamesimple.chengzhan2", -80);
  for (int rate = 0; rate < kRates; ++rate) {
    addSwitch({45, -130.f - 50 * rate}, numberedText("gamesimple.chengzhan", rate + 3), rate, false,
              [this, rate](OptionSwitch&) { SetRate(rate); });
  }
  SetRate(option(kCityBattle, 0));
  extent += 450;
}

void GameSimpleChengzhanView::SetRate(int rate) {
  for (int each = 0; each < kRates; ++each) switchOf(each).set(each == rate);
  setOption(kCityBattle, 0, rate);
}

}  // namespace management
