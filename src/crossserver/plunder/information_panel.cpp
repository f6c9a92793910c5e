#include "crossserver/plunder/battlefield.h"
#include "crossserver/plunder/panels.h"
#include "state/data_utils.h"
#include "ui/data_tools.h"

namespace crossserver {
namespace {

using Panel = CCCrossPlunderInformationDialog;

constexpr int kMostResources = 100, kTipZ = 100;
constexpr float kLongPress = 0.7f, kLeftColumn = 40, kRightColumn = 190;

struct Figure {
  const char *text, *key;
};
constexpr Figure kFigures[][2] = {
    {{"crossplunder.battlefield4", "han_res"}, {"crossplunder.battlefield5", "pan_res"}},
    {{"crossplunder.battlefield6", "han_streak_num"}, {"crossplunder.battlefield7", "pan_streak_num"}},
    {{"crossplunder.battlefield8", "streak_num"}, {"crossplunder.battlefield9", "integral"}},
};

std::string timeUntil(i64 end, const std::string& over) {
  const i64 left = end - player::serverNow();
  if (left < 1) return over;
  return left < 3600 ? CCDataUitls::getTimeMiniteStr(left) : CCDataUitls::getTimeHourStr(left);
}

}  // namespace

void Panel::OnInit() {
  m_tipLayer = nullptr;
  m_pressedIdent = 0;
  m_pMaskLayer->setVisible(false);
  addFigures();
  label(this, "crossplunder.battlefield3", {790, 90}, 13, plunder::kPureGreen, kRight);
  addSkills();
  addFuryGauge();
}

void Panel::addFigures() {
  float y = 465 + 28;
  const auto nextMarker = [&] { return picture(this, "UI/a/a714.png", {125, y -= 28}); };
  for (const auto& row : kFigures) {
    Sprite* marker = nextMarker();
    for (const Figure& figure : row) {
      label(marker, gameText(figure.text, jsonInt64(m_json, figure.key), kMostResources),
            {&figure == row ? kLeftColumn : kRightColumn, marker->height() / 2}, 13, kWhite, kLeft);
    }
  }
  const auto addClock = [marker = nextMarker()](const char* caption, float x) {
    x += label(marker, caption, {x, 18}, 13, kWhite, kLeft)->width();
    return label(marker, {}, {x, 18}, 13, {102, 255, 255}, kLeft);
  };
  m_endTimeLine = addClock("crossplunder.battlefield10", kLeftColumn);
  m_coolDownLine = addClock("crossplunder.battlefield11", kRightColumn);
}

void Panel::addSkills() {
  m_skillItems.clear();
  const XmlRecords skills = CCDataTools::getPlunderSkillItems();
  float x = 770 - 60 * skills.count();
  for (XmlRecord skill : skills)
    m_skillItems.push_back({skill, picture(this, "Image/" + skill.text("icon"), {x += 60, 55})});
  m_highlight = picture(this, "c51.png", {});
  m_highlight->setScale(0.75f);
  hideSkillHighlight();
}

void Panel::addFuryGauge() {
  const i64 fury = jsonInt64(m_json, "fury");
  Sprite* gauge = picture(this, "b42_1.png", {660, 15});
  const Vec middle = gauge->contentSize().centre();
  addProgress(gauge, "b42_3.png", middle + Vec{2, 3}, ProgressTimer::Kind::LeftToRight, fury, true);
  label(gauge, to_str(fury) + "/100", middle, 13);
}

void Panel::OnTick() {
  m_endTimeLine->setText(timeUntil(jsonInt64(m_json, "end_timestamp"), "00:00"));
  m_coolDownLine->setText(timeUntil(jsonInt64(m_json, "colddown_timestamp"), gameText("crossplunder.battlefield15")));
}

int Panel::skillAt(Vec screenPoint) const {
  for (const stuSkillItem& skill : m_skillItems) {
    if (skill.iconSprite && skill.iconSprite->containsWorldPoint(screenPoint)) return skill.record.ident();
  }
  return 0;
}

const Panel::stuSkillItem* Panel::findSkill(int ident) const {
  for (const stuSkillItem& skill : m_skillItems) {
    if (skill.iconSprite && skill.record.ident() == ident) return &skill;
  }
  return nullptr;
}

int Panel::OnDragBegin(Vec point) {
  const int ident = skillAt(point);
  if (ident == 0) return 0;
  m_pressedIdent = ident;
  m_pressPoint = fromWorld(point);
  schedule(&Panel::tickTimeShowLongPressTip, kLongPress);
  return ident;
}

// A rebuild takes the tip away, but a long press must still release nothing.
void Panel::OnDragEnd(int ident, Vec) {
  const bool brief = isScheduled(&Panel::tickTimeShowLongPressTip);
  unschedule(&Panel::tickTimeShowLongPressTip);
  closeTip();
  if (!brief || ident <= 0) return;
  showSkillHighlightByIdent(ident);
  if (auto* field = CCCrossPlunderBattlefieldDialog::pThis) field->OnSkillRelease(ident);
}

void Panel::showSkillHighlightByIdent(int ident) {
  const stuSkillItem* skill = findSkill(ident);
  if (!skill || !m_highlight) return;
  m_highlight->setPosition(skill->iconSprite->position());
  m_highlight->setVisible(true);
}

// A skill that waits for a tap on a lane stays marked.
void Panel::hideSkillHighlight() {
  if (m_highlight) m_highlight->setVisible(false);
  const auto* field = CCCrossPlunderBattlefieldDialog::pThis;
  if (field && field->armedSkill() != 0) showSkillHighlightByIdent(field->armedSkill());
}

void Panel::tickTimeShowLongPressTip(float) {
  unschedule(&Panel::tickTimeShowLongPressTip);
  openTip(m_pressPoint);
}

void Panel::openTip(Vec point) {
  const stuSkillItem* skill = findSkill(m_pressedIdent);
  if (existTip() || !skill) return;
  const XmlRecord record = skill->record;
  Label* text = labelOf(
      gameText("crossplunder.battlefield12", record.text("name"), record.integer("cost"), record.text("explain")), 16,
      kWhite, {420, 0, Align::Left});
  text->setAnchor(kBottomLeft);
  m_tipLayer = add(make<ColourLayer>(kBlack, 180, Size{430, text->height() + 10}), point - Vec{430, 0}, kTipZ);
  m_tipLayer->add(text, {5, 5});
}

void Panel::closeTip() {
  if (m_tipLayer) m_tipLayer->removeFromParent();
  m_tipLayer = nullptr;
}

}  // namespace crossserver
