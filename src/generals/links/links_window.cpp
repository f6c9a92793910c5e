#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "ui/data_tools.h"
#include "ui/dialog/dialog_template.h"
#include "ui/generals/generals_panel.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"
#include "ui/resources/resource_manager.h"

namespace generals {
namespace {

constexpr int kCloseTag = 521, kHelpTag = 522, kListTag = 0, kLinksZ = 70, kHelpZ = 71;
constexpr int kQualityCondition = 1;
constexpr float kRowStep = 157;
constexpr Colour kMet{97, 244, 48}, kUnmet{177, 175, 175};

// Of the forms that one general takes, the one that the player has, else the first.
XmlRecord picturedGeneral(XmlRecord group) {
  const auto ids = TextTools::mySplit(group.text("general"), '|');
  if (ids.empty()) return {};
  const auto owned =
      std::find_if(ids.begin(), ids.end(), [](auto& id) { return CCDataTools::judegeIsHaveGeneral(id) >= 0; });
  return CCDataTools::getGeneralInfo(config::toInt(owned == ids.end() ? ids.front() : *owned));
}

void addPartner(Node* row, XmlRecord group) {
  if (const XmlRecord general = picturedGeneral(group)) {
    const int quality = general.integer("qualityType");
    Sprite* frame =
        picture(row, strf("d1008_%d.png", quality > 3 ? quality - 1 : quality), {60, row->height() / 2 - 10});
    Sprite* head = picture(frame, "d765.png", frame->contentSize().centre());
    head->setScale(0.95f);
    resources().spriteChangeFile(head, "Image/" + general.text("icon"), CCReourceManager::kStandByPicture);
  }
  Sprite* plate = picture(row, "UI/a/a852.png", {60, 10});
  label(plate, group.text("name"), plate->contentSize().centre(), 16);
}

std::string conditionText(XmlRecord effect) {
  const int condition = effect.integer("condition");
  return CCDataTools::getGeneralLinkTypeForType(condition, false) +
         (condition == kQualityCondition
              ? CCDataTools::getGeneralLinkTypeForType(effect.integer("conditionValue"), true)
              : effect.text("conditionValue"));
}

}  // namespace

// Explains what links are.
class CCGeneralLinkPanleHelp : public CCDialogUiExt<CCGeneralLinkPanleHelp> {
 public:
  void OnInit() override {
    textBlock(picture(this, "UI/a/a719.png", kScreenCentre), "general.link.text08", {20, 380}, 18, {255, 255, 9},
              {450, 0, Align::Left}, kTopLeft);
    button(addMenuTo<MyMenu>(this), {.looks = "c52", .at = {630, 440}, .tag = kCloseTag}, getHandler());
  }
  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
  }
};

// One row for each link: the partner, and the conditions with what they grant.
class CCGeneralLinkList : public CCDialogViewUiExt {
 public:
  explicit CCGeneralLinkList(int generalId) : generalId_(generalId) {}

  void OnInit(float& extent, bool&) override {
    const int group = CCDataTools::judegeGenerralIsHaveLinkById(generalId_);
    for (XmlRecord link : CCDataTools::getGeneralLinkDataByGeneralID(group)) {
      fillRow(picture(m_pContentNode, "UI/a/a851.png", {380, -7 - extent}), link);
      extent += kRowStep;
    }
  }

 private:
  void fillRow(Node* row, XmlRecord link) const {
    label(row, link.text("name"), {row->width() / 2, row->height() - 15}, 22, kPaleYellow);
    addPartner(row, CCDataTools::getGeneralLinkCfgByIdent(link.integer("linkId")));
    const Protocol::SwornCondition* progress = CCDataTools::getSwornConditionByIdAndIdent(generalId_, link.ident());
    u32 place = 0;
    for (XmlRecord effect : link.children("Effect")) {
      Sprite* strip = picture(row, "UI/a/a853.png", {300, 100 - 25.f * place});
      const Colour ink = progress && place < progress->metCount ? kMet : kUnmet;
      const float y = strip->height() / 2;
      addLabel(strip, conditionText(effect), {365, y}, ink, Align::Left, 20);
      addLabel(strip, CCDataTools::getEffectById(effect.text("effectType"), false) + "+" + effect.text("value"),
               {550, y}, ink, Align::Left, 20);
      ++place;
    }
  }

  int generalId_;
};

// The links of one general with others, and how far the player has met their conditions.
class CCGeneralLinkPanle : public CCDialogUiExt<CCGeneralLinkPanle> {
 public:
  static CCGeneralLinkPanle* create(int generalId) {
    auto* window = make<CCGeneralLinkPanle>(generalId);
    window->openOnScene(nullptr, {}, kLinksZ);
    return window;
  }
  explicit CCGeneralLinkPanle(int generalId) : generalId_(generalId) {
    if (CCDataTools::judegeGenerralIsHaveLinkById(generalId) > 0)
      Protocol::Packet_C2S_SwornConditionInfo::of(generalId).send();
  }

  void OnInit() override {
    AddCmdIdObserver(Protocol::Packet_S2C_SwornConditionInfo::kId);
    withFiles(this, {{"UI/a/a852.png", "UI/a/a851.png", "UI/a/a853.png", "UI/a/a854.png", "UI/a/a719.png"}},
              &CCGeneralLinkPanle::resourceCheck);
  }
  void resourceCheck(bool ok, int) {
    if (!ok) return Close();
    initUI();
    if (GetView(kListTag)) RefreshView(kListTag);  // it was built before its pictures came
  }
  void OnInitScrollView(std::vector<InitViewStu>& views) override {
    views.push_back({.bRestoreOffset = true,
                     .pos = {160, 115},
                     .size = {480, 320},
                     .pView = make<CCGeneralLinkList>(generalId_),
                     .nTag = kListTag});
  }
  bool OnCmdIdObserver(int) override {
    RefreshView(kListTag);
    // The card below adds the links to his attributes.
    if (CCGeneralsPanel::pThis) CCGeneralsPanel::pThis->updateGeneralInfo();
    return true;
  }
  void OnClick(int tag) override {
    if (tag == kCloseTag) Close();
    if (tag == kHelpTag) CCGeneralLinkPanleHelp::addDialogToScene(nullptr, {}, kHelpZ);
  }

 private:
  void initUI() {
    Sprite* back = picture(this, "UI/a/a719.png", kScreenCentre);
    label(back, "general.link.text01", {back->width() / 2, back->height() - 10}, 16, kPaleYellow);
    label(back, "general.link.text03", {back->width() / 2, 15}, 14, {255, 51, 51});
    static constexpr Piece kFoot[] = {
        picture("UI/a/a854.png", {400, 110}),
        button("c48", "general.link.text02", {460, 75}).font(16).tagged(kCloseTag),
        button("c47", "general.link.text07", {340, 75}).font(16).tagged(kHelpTag),
    };
    addPieces(this, kFoot, {.menu = addMenuTo<MyMenu>(this), .byTag = getHandler()});
  }

  int generalId_;
};

static const Door kHelpDoor = door<CCGeneralLinkPanleHelp>("CCGeneralLinkPanleHelp");
static const Door kDoor = door(
    "CCGeneralLinkPanle", [](const Open& o) -> Node* { return CCGeneralLinkPanle::create(jsonInt(o.p, "generalId")); },
    R"({"generalId": 1})");

}  // namespace generals
