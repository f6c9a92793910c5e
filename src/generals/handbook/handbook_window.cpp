#include "generals/handbook/handbook_window.h"

#include "generals/handbook/formation_list.h"
#include "generals/handbook/general_facts.h"
#include "generals/handbook/general_grid.h"
#include "protocol/evaluation.h"
#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace generals {
namespace {

enum Tag { kClose, kGeneralsTab, kFormationsTab };
constexpr float kShareOfFullBar = 0.4f;

const Door kDoor = door<CCNewHandBookDialog>("CCNewHandBookDialog");

}  // namespace

HandbookUsage::HandbookUsage(const std::string& generalName) {
  const auto& uses = CCNewHandBookDialog::general_use_now;
  if (auto found = uses.find(generalName); found != uses.end()) share = facts::shareOfUsers(found->second);
}

float HandbookUsage::barFill() const { return std::min(share / kShareOfFullBar, 1.f); }

std::string HandbookUsage::text() const { return strf("%.2f%%", share * 100); }

void CCNewHandBookDialog::ResetData() {
  general_use_all.clear();
  for (const auto& use : GlobelValue::s_allGeneralUsedInfo) general_use_all.emplace(use.generalId, use.usedCount);
  general_use_now.clear();
  for (XmlRecord general : facts::allGenerals()) {
    const auto use = general_use_all.find(general.ident());
    general_use_now[general.text("name")] += use == general_use_all.end() ? 0 : use->second;
  }
}

void CCNewHandBookDialog::OnInit() {
  withFiles(this, {{"UI/a/a317.png", "UI/a/a848.png", "UI/a/a914.png", "UI/a/a{947..954}.png", "UI/a/a{958..959}.png"}},
            &CCNewHandBookDialog::onResourceLoaded);
}

void CCNewHandBookDialog::onResourceLoaded(bool ok, int) {
  if (loaded(this, ok)) OnInitUI();
}

void CCNewHandBookDialog::OnInitUI() {
  Sprite* back = picture(this, "UI/a/a947.png", kScreenCentre);
  const Vec corner = back->contentSize().corner();
  label(back, "newhandbook.text1", {corner.x / 2, corner.y - 24}, 24, kPaleYellow);
  tabs_ = addMenuTo(back);
  button(tabs_, {.looks = "c52", .at = corner - Vec{15, 15}, .tag = kClose}, getHandler());

  constexpr Looks kTab{"c312_1.png", "c313_1.png", "c313_1.png"};
  button(tabs_, {.looks = kTab, .text = "newhandbook.text2", .at = {60, 370}, .tag = kGeneralsTab, .off = {0, -5}},
         getHandler());
  button(tabs_, {.looks = kTab, .text = "newhandbook.text3", .at = {150, 370}, .tag = kFormationsTab, .off = {0, -5}},
         getHandler());
  ask(this, Protocol::Packet_C2S_GeneralUsedInfo(), {facts::kUsageAnswer, facts::kUserNumAnswer},
      &CCNewHandBookDialog::waitUseInfo);
}

void CCNewHandBookDialog::waitUseInfo(float) {
  if (!take(this, {facts::kUsageAnswer, facts::kUserNumAnswer}) || !tabs_) return;
  ResetData();
  generalPage_ = add(make<CCNewHandBookLayer>(), {}, 1);
  // He may be reading the other page meanwhile.
  OnClick(formationPage_ && formationPage_->visible() ? kFormationsTab : kGeneralsTab);
}

void CCNewHandBookDialog::OnClick(int tag) {
  if (tag == kClose) {
    tabs_ = nullptr;  // so that statistics which come in this frame build nothing
    return Close();
  }
  if (tag != kGeneralsTab && tag != kFormationsTab) return;
  for (int tab : {kGeneralsTab, kFormationsTab}) tabs_->child<MenuItem>(tab)->setEnabled(tab != tag);
  if (generalPage_) generalPage_->setShown(tag == kGeneralsTab);
  if (tag == kFormationsTab && !formationPage_) formationPage_ = add(make<CCNewHandBookFormationLayer>(), {}, 2);
  if (formationPage_) formationPage_->setShown(tag == kFormationsTab);
}

}  // namespace generals
