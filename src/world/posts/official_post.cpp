#include "protocol/official.h"
#include "protocol/requests/city.h"
#include "state/data_utils.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/data_tools.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/door_names.h"
#include "ui/kit/kit.h"
#include "ui/kit/sounds.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

namespace world {
namespace {

constexpr int kSilverStore = 1, kLastLevelWithoutDetails = 20;
constexpr int kThirdStageQuality = 3, kTopQuality = 5, kTopQualityLevel = 230;
constexpr Colour kNameColour{204, 255, 153}, kFigureColour{240, 240, 240}, kButtonColour{255, 255, 176};
constexpr const char* kStrip = "UI/a/a193_1.png";

XmlRecord currentPost() { return CCDataTools::getPrestigeInfo(player::prestige()); }
XmlRecord nextPost() { return CCDataTools::getNextPrestigeInfo(player::prestige()); }
XmlRecords recruitsOf(XmlRecord post) { return post.children("Recruit"); }
std::string rateText(XmlRecord post, const char* rate) { return strf("%1.0f%%", post.real(rate) * 100); }
std::string jadeText(XmlRecord post) {
  return post.integer("jade") < 1 ? "" : gameText("gz.text02") + post.text("jade");
}

std::string perkOf(XmlRecord post) {
  if (const XmlRecord perk = post.child("Function")) {
    const int kind = perk.integer("funcType");
    const std::string what = kind >= 1 && kind <= 4 ? gameText(strf("dialog.official.func%d", kind)) : "";
    return post.text("name") + what + std::to_string(perk.integer("value"));
  }
  for (int i = 0; i < 3; ++i) {
    const XmlRecord recruit = recruitsOf(post)[i];
    if (!recruit || recruit.integer("countryType") != player::country()) continue;
    return post.text("name") + gameText("dialog.official.func5") + ":" +
           CCDataTools::getGeneralInfo(recruit.integer("generalId")).text("name");
  }
  return "";
}

// How a panel shows the general that its post lets the player recruit.
struct RecruitCard {
  Vec at, buttonAt;
  const char* caption;
  Colour captionColour;
  const char* mark;
};

// What the panels of the present post and of the next one share.
class PostPanel : public Layer {
 public:
  void addGeneralInfo(XmlRecord post);
  void ckxqCallback();

 protected:
  explicit PostPanel(const RecruitCard& card);

  MyMenu* menu;

 private:
  const RecruitCard look_;
  Node* card_;
  MenuItem* details_;
};

// The player's post, with its salary.
class OfficalPanel : public PostPanel {
 public:
  OfficalPanel();

  void updateInfos();
  void menuCallback();
  void waitRes(float);

  ScreenSound coins{"Sound/5-Collect.mp3"};

 private:
  Label *title_, *prestige_, *attack_, *defence_, *salary_, *jade_;
  MenuItem* draw_;
  CCNoticeLayer* toasts_;
};

// The next post, and what it brings.
class UpOfficalPanel : public PostPanel {
 public:
  UpOfficalPanel();
  void updateInfo();

 private:
  enum Row { kTitle, kPrestige, kAttack, kDefence, kRows };

  TextNode* values_[kRows];
  Label* perk_;
};

// The page of the official post.
class CCOfficialDialog : public CCDialogBase1 {
 public:
  CCOfficialDialog();

  void loadRes(bool ok, int code);
  void initUI();
  void loadInfos(float);
  void preLoadVoice(float);

 private:
  OfficalPanel* current_ = nullptr;
  UpOfficalPanel* next_ = nullptr;
};

const Door kDoor = door<CCOfficialDialog>("CCOfficialDialog");

PostPanel::PostPanel(const RecruitCard& card) : look_(card) {
  menu = addMenuTo<MyMenu>(this, 1);
  details_ = button(menu, {.looks = "c442", .text = "ckxq", .at = card.buttonAt, .size = 20, .colour = kButtonColour},
                    {this, &PostPanel::ckxqCallback});
  details_->setVisible(false);  // until there is a general to tell of
  card_ = add(make<Node>(), {}, 1);
}

void PostPanel::addGeneralInfo(XmlRecord post) {
  card_->removeAllChildren();
  const XmlRecord recruit = recruitsOf(post).where("countryType", player::country()).last();
  const XmlRecord general = recruit ? CCDataTools::getGeneralInfo(recruit.integer("generalId")) : XmlRecord();
  details_->setVisible(bool(general));
  if (!general) return;
  details_->setTag(recruit.integer("generalId"));

  picture(card_, "UI/a/a535.png", look_.at, kCentre, 1)->setScale(0.8f);
  label(card_, look_.caption, look_.at, 21, look_.captionColour, kCentre, 1);
  Sprite* face = resources().spriteWithFile("Image/" + general.text("icon"), CCReourceManager::kStandByPicture);
  card_->add(face, look_.at - Vec{0, 55})->setScale(0.8f);
  picture(face, look_.mark, face->contentSize().centre());
  label(card_, general.text("name"), face->position() - Vec{0, 25}, 20, kButtonColour);
}

void PostPanel::ckxqCallback() {
  if (player::cityLevel() <= kLastLevelWithoutDetails) {
    notice("dialog.epiphqny.text10");
    return;
  }
  const int id = details_->tag();
  const XmlRecord general = id > 0 ? CCDataTools::getGeneralInfo(id) : XmlRecord();
  if (!general) return;
  const int quality = GlobelValue::curEpiphqnyQualityType = general.integer("qualityType");
  if (quality == kTopQuality && player::cityLevel() < kTopQualityLevel) {
    return toast("dialog.epiphqny.text35", kToastGreen);
  }
  openWindow(quality == kThirdStageQuality ? "CCThirdEpiphqnyDialog"_door : "CCSecondEpiphqnyDialog"_door,
             {.z = 100, .p = jsonOf({{"generalId", id}, {"owned", false}, {"quality", quality}})});
}

OfficalPanel::OfficalPanel() : PostPanel({{680, 130}, {680, 20}, "gz.text03", {32, 239, 76}, "d1008_4.png"}) {
  const Sprite* back = picture(this, "UI/a/a834.png", {}, kBottomLeft);
  label(this, "gz", {back->width() / 2, back->height() - 16}, 16, {253, 253, 219});
  Sprite* rows[5];
  for (int i = 0; i < 5; ++i) {
    rows[i] = picture(this, i < 4 ? kStrip : "UI/a/a836.png", {i % 2 ? 350 : 60, 100 - 40 * (i / 2)}, kBottomLeft);
    label(rows[i], gameText(strf("offPos%d", i)), {40, rows[i]->height() / 2}, 17, kNameColour);
  }
  auto value = [&](int row, float fromMiddle, float size, Colour colour) {
    return label(rows[row], {}, rows[row]->contentSize().centre() + Vec{fromMiddle, 0}, size, colour);
  };
  title_ = value(0, 35, 17, {51, 255, 255});
  prestige_ = value(1, 40, 18, kFigureColour);
  attack_ = value(2, 40, 18, kFigureColour);
  defence_ = value(3, 40, 18, kFigureColour);
  salary_ = value(4, -40, 18, kWhite);
  jade_ = value(4, 130, 18, {255, 197, 59});

  draw_ = button(
      menu,
      {.looks = {"c47_1.png", "c47_2.png", "c47_3.png"}, .text = "lqfl", .at = {340, -200}, .colour = kNameColour},
      {this, &OfficalPanel::menuCallback});
  draw_->setEnabled(false);
  toasts_ = add(make<CCNoticeLayer>(), {}, 10);
}

void OfficalPanel::updateInfos() {
  const XmlRecord post = currentPost();
  title_->setText(post.textOr("name", gameText("dialog.official.temp1")));
  prestige_->setText(std::to_string(player::prestige()));
  attack_->setText(post ? rateText(post, "atkDamageRate") : "");
  draw_->setEnabled(post && GlobelValue::officialPosition.salaryDrawn != 1);
  if (!post) return;
  defence_->setText(rateText(post, "defDamageRate"));
  salary_->setText(gameText("dialog.official.text2") + post.text("salary"));
  logDebug("salaryChar=%s", salary_->text().c_str());
  jade_->setText(jadeText(post));
  if (!jade_->text().empty()) logDebug("jadeChar=%s", jade_->text().c_str());
  addGeneralInfo(post);
}

void OfficalPanel::menuCallback() {
  const XmlRecord post = currentPost();
  if (!post) return;
  if (player::silver() > CCDataUitls::getMaxCoin(player::buildingLevel(kSilverStore)) - post.integer("salary")) {
    return toast("dialog.official.error2", kToastRed, {240, 100}, toasts_);
  }
  ask(this, Protocol::Packet_C2S_DrawSalary(), &OfficalPanel::waitRes);
}

void OfficalPanel::waitRes(float) {
  if (!take<Protocol::Packet_S2C_DrawSalary>(this) || GlobelValue::drawSalaryRet != 0) return;
  coins.play();
  if (const XmlRecord post = currentPost()) {
    std::string text = gameText("dialog.official.text1") + post.text("salary") + gameText("dialog.official.text2");
    if (const std::string jade = jadeText(post); !jade.empty()) text += "  " + jade;
    logDebug("temp=%s", text.c_str());
    toast(text, "0x33cc00");
  }
  updateInfos();
}

UpOfficalPanel::UpOfficalPanel() : PostPanel({{690, 200}, {690, 90}, "gz.text04", {254, 0, 0}, "d1008_1.png"}) {
  picture(this, "d1026.png", {340, 200});
  label(this, "sgxx", {340, 200}, 14, kPaleYellow);
  for (int i = 0; i < kRows; ++i) {
    Sprite* row = picture(this, kStrip, {i % 2 ? 500 : 210, 165 - 40 * (i / 2)});
    label(row, gameText(strf("official%d", i)), {38, row->height() / 2}, 17, kNameColour);
    values_[i] = i == kTitle ? static_cast<TextNode*>(labelOf({}, 17)) : make<BitmapLabel>("", "fonts/arial16.fnt");
    row->add(values_[i], {175, row->height() / 2});
  }
  Sprite* plate = picture(this, "UI/a/a837.png", {355, 87});
  perk_ = textBlock(plate, {}, {12, plate->height() - 5}, 17, kCream, {500, 0, Align::Left}, kTopLeft);
}

void UpOfficalPanel::updateInfo() {
  const XmlRecord next = nextPost();
  values_[kTitle]->setText(next.text("name"));
  values_[kPrestige]->setText(next.text("prestige"));
  const XmlRecord told = next ? next : currentPost();
  values_[kAttack]->setText(rateText(told, "atkDamageRate"));
  values_[kDefence]->setText(rateText(told, "defDamageRate"));
  if (!next) return;
  addGeneralInfo(next);
  perk_->setText(perkOf(next));
}

CCOfficialDialog::CCOfficialDialog() {
  withFiles(this,
            {{"UI/a/a535.png", "UI/a/a834.png", "UI/a/a833.png", kStrip, "UI/a/a836.png", "UI/a/a837.png",
              "UI/a/a832.png", "UI/a/a841_1.png", "UI/a/a841.png"}},
            &CCOfficialDialog::loadRes);
}

void CCOfficialDialog::loadRes(bool ok, int) {
  if (loaded(this, ok, Fail::Remove)) initUI();
}

void CCOfficialDialog::initUI() {
  picture(this, "UI/a/a833.png", {400, 220});
  current_ = add(make<OfficalPanel>(), {25, 240});
  next_ = add(make<UpOfficalPanel>(), {12, 11});
  ask(this, Protocol::Packet_C2S_LoadOfficialPosition(), &CCOfficialDialog::loadInfos);
  schedule(&CCOfficialDialog::preLoadVoice, 0.05f);
}

void CCOfficialDialog::loadInfos(float) {
  if (!take<Protocol::Packet_S2C_LoadOfficialPosition>(this)) return;
  current_->updateInfos();
  next_->updateInfo();
}

void CCOfficialDialog::preLoadVoice(float) {
  unschedule(&CCOfficialDialog::preLoadVoice);
  current_->coins.preload();
}

}  // namespace
}  // namespace world
