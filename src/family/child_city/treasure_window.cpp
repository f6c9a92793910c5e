/*
 * Lets the player dig in three ways and shows the rewards on offer, the skills found and the digs
 * left. A tap goes through offer, which checks the remaining digs and asks if needed, and dig,
 * which checks the gold and sends the request. The answer is either a reward or a skill, and
 * WaitTreatureRuturn then redraws the window from the shared data. The two functions at the end
 * put the last answer into a toast and need no open window.
 */
#include "family/child_city/city_scene.h"
#include "family/prices.h"
#include "protocol/requests/family.h"
#include "state/containers.h"
#include "state/for_player.h"
#include "ui/kit/animations.h"
#include "ui/kit/list.h"

namespace family {
namespace {

using City = RedChildCityScene;

constexpr u32 kRewardAnswer = Protocol::Packet_S2C_RedChildTreatureReturn::kId,
              kSkillAnswer = Protocol::Packet_S2C_RedChildTreatureSkillReturn::kId;
constexpr int kTreasureTag = 1235, kBoxZ = 255, kSkillCard = 53;
// Indexed by the kind of dig, as askFirst is, so the order has to follow the values of Dig.
constexpr const char* kQuestions[] = {"wifeandson.city.treature9", "wifeandson.city.treature11",
                                      "wifeandson.city.treature10"};

// Kept outside the window, so a question that was switched off stays off when the window is opened
// again.
ForPlayer<std::array<bool, 3>> askFirst{{true, true, true}};

// The price depends on the paid digs already made, so it is worked out again at each use and not
// stored.
int priceOf(Dig dig) { return digPrice(dig, City::value(RedChildData::kPaidDigs)); }

std::string rewardName(int type) {
  return type == kSkillCard ? gameText("wifeandson.city.treature13") : CCDataTools::getRewardInfoName(type);
}

const std::vector<int>& foundSkills() { return RedChildData::m_rc_skilldata[City::child_pos]; }

// Digging for treasure and skills in the child's city.
class RCTreatureLayer : public ModalLayer, public ChildCityView {
 public:
  RCTreatureLayer() : ModalLayer({.back = "UI/a/a893.png", .close = "c272", .closeInset = 0}) {
    setTag(kTreasureTag);
    sheets_.load("Image/RedChild/QT198_0.plist");
    const float width = background->width(), height = background->height();
    label(background, "wifeandson.city.treature1", {width / 2, height - 3}, 17, kWhite, kTop);
    addRewards(picture(background, "UI/a/a911.png", {width / 2, height / 2 - 10}));
    addSkills();
    const auto counter = [&](const char* key, float drop) {
      Label* caption = textBlock(background, key, {width - 80, height - drop}, 16, kPaleYellow, {300, 0, Align::Left});
      return label(caption, {}, {150, caption->height() / 2}, 16, {250, 157, 47});
    };
    treasures_ = counter("wifeandson.city.treature4", 130);
    goldTreasures_ = counter("wifeandson.city.treature4_1", 110);
    Menu* digs = addMenuTo<MyMenu>(background, 15);
    schoolButton(digs, "c47", "wifeandson.city.treature6", {width / 2 - 160, 45}, {this, [this] { offer(kFreeDig); }});
    schoolButton(digs, "c48", "wifeandson.city.treature7", {width / 2, 45}, {this, [this] { offer(kGoldDig); }});
    schoolButton(digs, "c48", "wifeandson.city.treature8", {width / 2 + 160, 45}, {this, [this] { offer(kPaidDig); }});
    // RefreshData writes to labels and the skill list, so they all have to be made before this.
    RefreshData();
  }

  void RefreshData() override {
    const auto outOf = [](i64 left, i64 all) { return std::to_string(left) + "/" + std::to_string(all); };
    const int child = City::child_pos;
    gold_->setText(std::to_string(player::gold()));
    treasures_->setText(
        outOf(RedChildData::getRedChildTreatureNumLeft(child), RedChildData::getRedChildTreatureNum(child)));
    goldTreasures_->setText(
        outOf(RedChildData::getRedChildGoldTreatureNumLeft(child), RedChildData::getRedChildGoldTreatureNum(child)));
    // The list is rebuilt only if the number of skills differs, so a refresh that merely changes
    // the gold or the digs left does not disturb it.
    if (skills_->count() != std::ssize(foundSkills())) skills_->reload(foundSkills().size());
  }

  bool onTouchBegan(const Touch& touch) override {
    for (int i = 0; i < skills_->count(); ++i) {
      const Node* cell = skills_->cell(i);
      // One tip is shown at a time, and cells without a skill record have no tag and give none.
      // The last test leaves out cells that the list has scrolled out of view, which still have a
      // position on the screen.
      if (!tip_ && cell->tag() != kNoTag && cell->containsWorldPoint(touch.location) &&
          shownByScrollViews(*cell, touch.location))
        tip_ = add(childSkillTip(cell->tag(), 380), kScreenCentre, 1000);
    }
    // Claims the touch even if no skill was hit, so that its end is reported here and the tip can
    // be taken down.
    return true;
  }
  void onTouchEnded(const Touch&) override {
    // The handle is emptied before the tip is removed, so the next touch can open a new one.
    if (tip_) std::exchange(tip_, nullptr)->removeFromParent();
  }
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }

 private:
  void addRewards(Node* area) {
    label(area, "wifeandson.city.treature3", {50, 145}, 17, kPaleYellow);
    std::vector<int> types;
    for (int type : RedChildData::digRewards().children("Reward").integers("costType")) {
      // Several rewards can share a type, and each type gets one icon. As types holds those
      // already drawn, its size gives the next place: the third different type stands at x 45 + 65
      // * 2 = 175.
      if (holds(types, type)) continue;
      const Vec at{45 + 65 * types.size(), 100};
      const std::string icon =
          type == kSkillCard ? "Image/SkillCard/jns017.jpg" : CCDataTools::getRewardInfo(type).text("icon1");
      schoolIcon(area, icon, at)->stretchTo({56, 56});
      label(area, rewardName(type), at - Vec{0, 45}, 14);
      types.push_back(type);
    }
    textBlock(area, "wifeandson.city.treature18", {area->width() / 2, 60}, 14, kWhite, {500});
    Sprite* purse = picture(area, "UI/a/a129.png", area->contentSize().corner() - Vec{5, 5}, kTopRight);
    const float y = purse->height() / 2;
    label(purse, "wifeandson.city.treature19", {10, y}, 14, kWhite, kLeft);
    picture(purse, "d906.png", {100, y});
    gold_ = label(purse, {}, {120, y}, 14, kWhite, kLeft);
  }

  void addSkills() {
    Sprite* heading = picture(background, "UI/a/a910.png", {30, background->height() - 60}, kLeft);
    label(heading, "wifeandson.city.treature2", heading->contentSize().centre(), 16, kPaleYellow);
    heading->add(make<ColourLayer>(kBlack, 150, Size{195, 140}), {0, -140});
    const auto cell = [](int i) {
      Sprite* scroll = spriteOf("Image/RedChild/xl050.png");
      if (const XmlRecord skill = CCDataTools::getSkillInfo(foundSkills()[i])) {
        label(scroll, skill.text("name"), {24, -10}, 12);
        // The tag carries the skill's id to onTouchBegan, which opens the tip with it.
        scroll->setTag(skill.ident());
      }
      return scroll;
    };
    skills_ = list(heading, {.pos = {0, -135}, .view = {195, 130}, .grid = {3, 60, 65, 37, 26}, .cell = cell}, 16);
  }

  // The free and the gold dig each have their own count and stop with a toast when it is used up;
  // the paid dig has no such check here. The question can be switched off separately for each
  // kind.
  void offer(Dig kind) {
    if (kind == kFreeDig && RedChildData::getRedChildTreatureNumLeft(City::child_pos) <= 0)
      return toast("wifeandson.city.treature15");
    if (kind == kGoldDig && RedChildData::getRedChildGoldTreatureNumLeft(City::child_pos) <= 0)
      return toast("wifeandson.city.treature16");
    if (!askFirst[kind]) return dig(kind, false);
    // The text is a function, so the price is looked up when the text is made and not fixed here.
    question(this, {.text = [kind] { return gameText(kQuestions[kind], priceOf(kind)); },
                    .form = Question::CentredBlock,
                    .z = kBoxZ,
                    .tick = true,
                    .yes =
                        [this, kind](bool ticked) {
                          askFirst[kind] = !ticked;
                          dig(kind, true);
                        }});
  }

  void dig(Dig kind, bool asked) {
    // The gold is checked here and not in offer, so it is also tested after a question that may
    // have stood open for a while.
    if (player::gold() < priceOf(kind)) return toast("wifeandson.city.treature17");
    // Whoever has just answered the question has seen the price already; it is told only if the
    // question was skipped.
    if (!asked) City::tellPrice(priceOf(kind), "wifeandson.city.treature1");
    ask(this, Protocol::Packet_C2S_RedChildCityTreature::of(City::child_pos, u32{kind}), {kRewardAnswer, kSkillAnswer},
        &RCTreatureLayer::WaitTreatureRuturn);
    // A second dig during the animation replaces it, so two never lie on top of each other. The
    // handle is weak and is empty if the earlier animation has already gone.
    if (digging_) digging_->removeFromParent();
    digging_ = playOnce(this, {"QT198_00%02d.png", 45, 2.25f}, {440, 270}, 20);
  }

  void WaitTreatureRuturn(float) {
    // Either of the two answers will do, and the result tells which one came; zero means that
    // there is nothing to handle yet.
    const u32 answer = take(this, {kRewardAnswer, kSkillAnswer}, {.any = true});
    if (!answer) return;
    RefreshData();
    // This has to follow RefreshData, which adds the new cell. With 7 skills the list then scrolls
    // to index 6, the last one.
    if (answer == kSkillAnswer) skills_->scrollTo(skills_->count() - 1);
  }

  Sheets sheets_;
  Label *treasures_, *goldTreasures_, *gold_;
  ListView* skills_;
  Weak<Node> tip_, digging_;
};

const Door kDoor = door<RCTreatureLayer>("RCTreatureLayer");

}  // namespace

// The skill's id is read from the last answer in the shared state, and its name is appended to two
// fixed texts.
void tellFoundSkill() {
  toast(gameText("wifeandson.city.treature12") + gameText("wifeandson.city.treature14") +
        childSkillName(GlobelValue::s_redchildTreatureSkillReturn.skillId));
}

// The answer holds just the id of the dig; the rewards are looked up with it in the local data.
// Each is added as name*value, so 3 of a kind end in "*3", with no separator between rewards.
void tellFoundRewards() {
  std::string text = gameText("wifeandson.city.treature12");
  for (XmlRecord reward :
       RedChildData::getRedChildTreatureInfo(GlobelValue::s_redchildTreatureReturn.digId).children("Reward"))
    text += rewardName(reward.integer("costType")) + "*" + reward.text("value");
  toast(text);
}

}  // namespace family
