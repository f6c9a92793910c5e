#include "config/lookups/horse_lookups.h"
#include "config/lookups/state_lookups.h"
#include "horses/bonuses.h"
#include "horses/windows/views.h"
#include "protocol/horse.h"
#include "state/globel_value.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

namespace horses {
namespace {

class CCHorseView : public BloodLineView {
 public:
  explicit CCHorseView(DialogCore* owner) : BloodLineView({380, -30}), m_owner(owner) {}

  void OnClick(int tag) override {
    const int line = tag - kFirstLineTag;
    logDebug("onclick-----tag===%d", line);
    if (const int stage = HorseLookups::getHorseIdentByBlood(line)) GlobelValue::s_horseId = stage;
    m_owner->Close();
  }

 private:
  Button lookOf(XmlRecord line, int stage) const override {
    return {.looks = {"c334_1.png", "c334_2.png", "c334_3.png"},
            .size = 14,
            .colour = stage == GlobelValue::s_horseId ? kWhite : lineColour(line)};
  }

  void finish(MenuItem* item, int stage) const override {
    item->setEnabled(stage != GlobelValue::s_horseId);
    const Protocol::HorseInfo* horse = StateLookups::getHorseInfoByIdent(stage);
    if (!horse) return;
    if (horse->isTraining) addMark(item, "d471.png");
    const XmlRecord record = HorseLookups::getHorseCfgByIdent(stage);
    if (record && record.integer("nextID") == 0 && StarProgress(record, horse->exp).full())
      picture(item, "d1015.png", {item->width() / 4 - 16, item->height() / 2});
  }

  DialogCore* m_owner;
};

// Picks the horse that the stable shows. A touch beside the list closes it.
class CCHorseListDialog : public CCDialogUiExt<CCHorseListDialog> {
 public:
  void OnInit() override { m_background = picture(this, "UI/a/a785.png", kScreenCentre); }

  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.pos = {325, 42}, .size = {150, 400}, .pView = make<CCHorseView>(this)});
  }

  void OnDragEnd(int, Vec point) override {
    if (!m_background->containsWorldPoint(point)) Close();
  }

 private:
  Sprite* m_background = nullptr;
};

const Door kDoor = door<CCHorseListDialog>("CCHorseListDialog");

}  // namespace
}  // namespace horses
