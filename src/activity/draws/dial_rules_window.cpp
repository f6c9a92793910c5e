#include "activity/draws/dial_rules_window.h"

#include "activity/draws/draw_rules.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "ui/items/label_line.h"
#include "ui/kit/kit.h"

namespace activity {

constexpr int kDialRuleZ = 100;

TransDialog::TransDialog(int tableKind, const std::string& titleKey)
    : ModalLayer({.back = "UI/a/a413.png", .closeAt = {730, 440}}) {
  const bool byRecharge = tableKind == DrawContent::kRechargeTable;
  const auto [width, height] = background->contentSize();
  picture(background, "UI/a/a471.png", {width / 2, height / 2 - 60}, kCentre, kDialRuleZ - 1);
  label(background, titleKey.empty() ? "lucydial.headshuoming" : titleKey.c_str(), {width / 2, height - 20}, 24,
        {255, 255, 51});
  addPeriod();
  firstRule_ = addRule("lucydial.content", 360);
  addRule(byRecharge ? "lucydial.content3" : "lucydial.content2", 310);
  textBlock(background, "lucydial.tips", {width / 2, 50}, 18, {255, 0, 0}, {width - 200}, kCentre, kDialRuleZ);
  addChestLines(byRecharge);
}

Label* TransDialog::addRule(const char* key, float top) {
  return textBlock(background, key, {30, top}, 18, kWhite, {background->width() - 70, 0, Align::Left}, kTopLeft,
                   kDialRuleZ);
}

void TransDialog::addPeriod() {
  constexpr Colour kDates{0, 255, 0};
  addLabelLine(background,
               {{"lucydial.time"},
                {CCDataUitls::getTimeYearStr(u32(GlobelValue::spinStartTime)), kDates},
                {"chaegereward.to", kDates},
                {CCDataUitls::getTimeYearStr(u32(GlobelValue::spinEndTime)), kDates}},
               {30, 390}, 18, 0, kTopLeft);
}

void TransDialog::addChestLines(bool byRecharge) {
  constexpr Colour kAmount{255, 255, 53};
  Vec at{160, 220};
  for (const DrawChest& chest : publishedDrawChests()) {
    labelRow(background,
             {{byRecharge ? "lucydial.chongzhi" : "lucydial.xiaofei"},
              {std::to_string(chest.threshold) + gameText("gold"), kAmount},
              {"lucydial.willget"},
              {std::to_string(chest.draws) + gameText("lucydial.timessss"), kAmount},
              {"lucydial.nomoneyget"}},
             at, 18, Round::Exact, kDialRuleZ);
    at.y -= 25;
  }
}

void TransDialog::addExtLable(const std::string& text) {
  textBlock(background, text, {30, 280}, 15, {255, 0, 0}, {600, 50, Align::Left}, kTopLeft, kDialRuleZ);
  firstRule_->setText(gameText("lucydial.content11"));
}

static const Door kDoor = door("TransDialog", [](const Open& open) -> Node* {
  return make<TransDialog>(jsonInt(open.p, "kind"), jsonText(open.p, "title"));
});

}  // namespace activity
