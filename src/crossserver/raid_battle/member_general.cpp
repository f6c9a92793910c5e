/*
 * Shows one raid member's general in a pop-up: head, name, level, soldier picture and eight lines
 * of details. The constructor looks up the general's record and, if there is one, adds the
 * pictures and then the lines. showLines also fills tips_, which the touch handlers use to open a
 * tip, move it with the finger and remove it. A team leader gets a kick button as well.
 */
#include "crossserver/raid/raid_parts.h"
#include "ui/data_tools.h"
#include "ui/generals/heads.h"
#include "ui/resources/resource_manager.h"
#include "ui/widgets/stretched.h"

namespace crossserver {
namespace {

constexpr int kTipTag = 248, kTipZ = 20000;
constexpr Colour kSkillColour{51, 255, 255};

// Drops the fraction, so 1234.9 gives "1234". Converting a double beyond the range of i64 is
// undefined, so anything from 1e18 up in size gives "0", as does NaN, for which the comparison is
// false.
std::string wholeNumber(double value) { return std::to_string(std::abs(value) < 1e18 ? i64(value) : 0); }

// The general that another member has brought into the raid.
class GeneralDetail : public ModalLayer {
 public:
  explicit GeneralDetail(CBMgr::Member member)
      : ModalLayer({.back = "UI/a/a1256.png", .dim = 100, .close = "c272", .closeInset = 0}),
        m_member(std::move(member)) {
    if (raidState().isTeamLeader()) {
      button(addMenuTo(background),
             {.looks = "c48", .text = "crossBattle.text10", .at = {420, 40}, .size = 16, .colour = raid::kCaption},
             {this, &GeneralDetail::kickCallback})
          ->setScale(0.8f);
    }
    picture(background, "UI/a/a113.png", {75, 155});
    picture(background, "UI/a/a1224.png", {75, 95});
    const XmlRecord general = CCDataTools::getGeneralInfo(m_member.general.generalIdent);
    // Without a record the frame stays bare and tips_ stays empty, so touches find no row.
    if (!general) return;
    showPictures(general);
    showLines(general);
  }

  bool onTouchBegan(const Touch& touch) override {
    for (const Tip& tip : tips_) {
      if (tip.row->containsWorldPoint(touch.location)) showGeneralDetailDes(inDesignPoints(touch.location), tip);
    }
    return true;
  }
  void onTouchMoved(const Touch& touch) override {
    // The tip is found by its tag, not by a kept pointer, so a touch that opened none has nothing
    // to move.
    if (Node* tip = childByTag(kTipTag)) tip->setPosition(inDesignPoints(touch.location));
  }
  void onTouchEnded(const Touch&) override { removeChildByTag(kTipTag); }
  void onTouchCancelled(const Touch&) override { removeChildByTag(kTipTag); }

 private:
  // A row that explains itself when touched. The row belongs to the background; width is where the
  // text wraps, and margin is the space left on each side of it.
  struct Tip {
    Node* row;
    std::string text;
    float width = 132, margin = 6;
  };

  void showPictures(XmlRecord general) {
    background->add(generalHead(general, {.name = false, .asOwned = false}), {75, 155});
    // The name ends and the level begins at the same point, so they meet there however long the
    // name is.
    label(background, general.text("name"), {75, 95}, 14, qualityColour(general.integer("qualityType")), kRight);
    label(background, "Lv." + std::to_string(m_member.general.level), {75, 95}, 14, raid::kCaption, kLeft);
    const std::string file = CCDataTools::getSoldierInfo(m_member.general.soldierIdent).text("file");
    // The first two characters of the file name give way to "bz", so "ab12" loads bz12.png. The
    // length check also keeps substr from throwing on a name shorter than two characters.
    if (file.size() > 2)
      background->add(resources().spriteWithFile("Image/Soldier/bz" + file.substr(2) + ".png"), {220, 70});
  }

  void showLines(XmlRecord general) {
    const Protocol::CrossBattleGeneral& his = m_member.general;
    const XmlRecord soldier = CCDataTools::getSoldierInfo(his.soldierIdent),
                    skill = CCDataTools::getSkillInfo(his.stat4),
                    occupation = CCDataTools::getOccupationInfo(general.integer("occupationType"));
    auto soldierName = [&](const char* field) {
      return CCDataTools::getSoldierInfo(occupation.integer(field)).text("name");
    };
    const std::string growth = gameText("general.info.label8") + ":" + occupation.text("soldierNumIncrease");
    const std::string kinds =
        gameText("changeformation.general.soldier") + ":" + soldierName("soldierId1") + "," + soldierName("soldierId2");

    addLine(0, "general.info.label2", wholeNumber(his.wide1), raid::kBrightGreen);
    addLine(1, "general.newinfo.label4", wholeNumber(his.wide2), raid::kBrightGreen);
    addLine(2, "general.newinfo.label5", wholeNumber(his.wide3), raid::kBrightGreen);
    addLine(3, "general.newinfo.label6", std::to_string(his.stat1) + "/ " + std::to_string(his.stat2), raid::kPlain);
    tips_ = {
        {addLine(4, "general.info.label9", soldier.text("name"), raid::kPlain), soldier.child("Content").content()},
        {addLine(5, "general.info.label6", occupation.text("name"), raid::kPlain), growth + kinds,
         measureText(growth, 12).width, 5},
        {addLine(6, "general.newinfo.label7", skill.text("name"), kSkillColour), skill.text("tooltip")},
        {addLine(7, "ship.attr1.shipsoldier", std::to_string(his.stat6) + gameText("dialog.reward.text3"),
                 kSkillColour),
         gameText("crossBattle.text98")},
    };
  }

  Node* addLine(int line, const char* caption, const std::string& value, Colour colour) {
    Node* row = picture(background, "UI/a/a111.png", {line % 2 ? 400 : 210, 220 - 30 * (line / 2)});
    label(row, caption, {0, row->height() / 2}, 14, raid::kCaption, kLeft);
    label(row, value, row->contentSize().centre() + Vec{20, 0}, 14, colour);
    return row;
  }

  void showGeneralDetailDes(Vec at, const Tip& tip) {
    // Removes an earlier tip first, so that one node at most carries the tag by which the touch
    // handlers find it.
    removeChildByTag(kTipTag);
    Label* words = labelOf(tip.text, 12, {0, 255, 132}, {.width = tip.width, .align = Align::Left});
    // The plate is sized from the wrapped text, so the label has to be made first. A text 132 wide
    // with the default margin gets a plate 144 wide.
    const Size size{words->width() + 2 * tip.margin, words->height() + 2 * tip.margin};
    Node* plate = add(stretched("UI/a/a1120.png", {}, size), at, kTipZ, kTipTag);
    plate->setAnchor(kBottomLeft);
    plate->add(words, size.centre());
  }

  void kickCallback() {
    // The dialog isn't closed here: its removal is handed to askToKick as a callback.
    raid::askToKick(this, m_member, [this] { removeFromParent(); });
  }

  CBMgr::Member m_member;  // a copy: he may leave while this is open
  std::vector<Tip> tips_;
  ScreenName name_{"GeneralDetail", this};
};

const Door kDoor = door(
    "GeneralDetail",
    [](const Open& open) -> Node* {
      // A negative number turns into a huge size_t, so the one comparison below catches it as well
      // as an index past the end; both open the dialog with an empty member.
      const size_t index = jsonInt(open.p, "member");
      const auto& members = raidState().m_members;
      return make<GeneralDetail>(index < members.size() ? members[index] : CBMgr::Member{});
    },
    R"({"member": 1})");

}  // namespace
}  // namespace crossserver
