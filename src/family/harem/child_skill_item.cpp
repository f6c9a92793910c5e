#include "config/lookups/general_lookups.h"
#include "config/lookups/store_lookups.h"
#include "config/lookups/type_lookups.h"
#include "family/school/children.h"
#include "family/talk/beauty.h"
#include "protocol/children.h"
#include "protocol/children_city.h"
#include "protocol/requests/family.h"
#include "state/globel_value.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace family {

using namespace Protocol;
using G = GlobelValue;

namespace {

constexpr u32 kUsed = 1;
constexpr int kMostChildren = 4, kCountries = 3;
constexpr Colour kCaption{204, 255, 153}, kFresh{32, 217, 71};

std::string countriesOf(const std::string& camp) {
  const auto flags = TextTools::mySplit(camp, '|');
  if (flags.size() != kCountries) return "";
  if (std::count(flags.begin(), flags.end(), "1") == kCountries) return gameText("childskillitem.country4");
  std::string countries;
  for (int i = 0; i < kCountries; ++i) {
    if (flags[i] == "1") countries += " " + gameText(strf("childskillitem.country%d", i + 1));
  }
  return countries;
}

// The book that teaches one of the player's children a skill.
class CChildSkillItemDialog : public ModalLayer {
 public:
  explicit CChildSkillItemDialog(int itemId)
      : itemId_(itemId), item_(StoreLookups::getItemInfo(itemId)), skillId_(item_.integer("skillID")) {
    withFiles(this, {{"UI/a/a914.png", "UI/a/a959.png", "UI/a/a963.png", "UI/a/a964.png"}},
              &CChildSkillItemDialog::ResCheck);
  }

  void ResCheck(bool ok, int) {
    if (!loaded(this, ok, Fail::Remove)) return;
    addFrame({.back = "UI/a/a963.png", .close = nullptr});
    const float middle = background->width() / 2;
    label(background, "childskillitem.title", {middle, background->height() - 10}, 16, kPaleYellow);
    Sprite* notes = picture(background, "UI/a/a964.png", {middle, 120});
    for (const auto& [text, y] : {std::pair{5, 85}, {6, 63}, {8, 41}, {9, 19}}) {
      label(notes, gameText(strf("childskillitem.text%d", text)), {10, y}, 16, {0, 255, 255}, kLeft);
    }
    describeSkill();
    Sprite* heading = picture(background, "d1084.png", {middle, 330});
    heading->setScale(0.8f);
    label(heading, "childskillitem.text4", heading->contentSize().centre(), 20, kPaleYellow);

    Menu* buttons = addMenuTo(background, 10);
    const int children = std::min<int>(G::generalSchoolChildren.children.size(), kMostChildren);
    for (int i = 0; i < children; ++i) buttons->add(CreateChildSprite(i), {70 + 120 * i, 270}, 0, i);
    button(buttons, {{"c68_1.png", "c68_2.png", "c68_3.png"}, "childskillitem.text10", {120, 40}, kNoTag, 20},
           {this, &CChildSkillItemDialog::ItemCallBack})
        ->enableWhile({this, [this] { return chosen_ != kNoChild; }});
    button(buttons, {.looks = "c69", .text = "childskillitem.text11", .at = {370, 40}, .size = 20},
           {this, &ModalLayer::menuCloseCallback});
  }

  void ItemCallBack() {
    const auto& children = G::generalSchoolChildren.children;
    if (size_t(chosen_) >= children.size()) return;
    const GeneralSchoolChild& child = children[chosen_];
    if (child.skillId == skillId_) return toast("childskillitem.notice1");
    if (child.stage == ChildStage::kAwakening) {
      askThen(this, Packet_C2S_GeneralSchoolAwakeInfo::of(child.slot, 0),
              [this] { useUnlessKnown(G::generalSchoolAwakeInfo.skills); }, {.busy = &asking_});
    } else if (child.stage == ChildStage::kCityOffered || child.stage == ChildStage::kInCity) {
      askThen<Packet_S2C_RedChildSkillInfo>(this, Packet_C2S_RedChildCityChildInfo::of(chosen_),
                                            [this] { useUnlessKnown(G::s_redchildSkillInfo.skills); },
                                            {.busy = &asking_});
    } else {
      UseItem();
    }
  }

 private:
  void describeSkill() {
    const Colour quality = item_.integer("qualityType") == 3 ? kFresh : kRed;
    const std::string skill = StoreLookups::getSkillInfo(skillId_).text("name");
    const auto addBox = [this](float x, const char* caption, const std::string& value, float valueX, Colour colour) {
      Sprite* box = picture(background, "UI/a/a914.png", {x, 410});
      box->setScale(0.8f);
      label(box, caption, {55, box->height() / 2}, 22, kCaption);
      label(box, value, {valueX, box->height() / 2}, 22, colour);
    };
    addBox(130, "childskillitem.text1", skill, 190, quality);
    addBox(360, "childskillitem.text2", countriesOf(item_.text("camp")), 180, kWhite);
    label(background, "[" + skill + "]", {375, 131}, 16, quality, kLeft, 8);

    Sprite* soldiers = picture(background, "UI/a/a959.png", {185, 370});
    const int kind = item_.integer("soldierLimit");
    label(soldiers, "childskillitem.text3", {42, soldiers->height() / 2}, 18, kCaption);
    label(soldiers, kind ? TypeLookups::getSoldierType(kind).text("name") : gameText("childskillitem.soldier0"),
          {200, soldiers->height() / 2}, 18, kFresh);
  }

  MenuItem* CreateChildSprite(int index) {
    const GeneralSchoolChild& child = G::generalSchoolChildren.children[index];
    const std::string icon = child.generalId ? GeneralLookups::getGeneralIconById(child.generalId)
                             : child.sex     ? "General/SJ003.jpg"
                                             : "General/SJ004.jpg";
    auto* head = make<SpriteItem>(tablePicture(icon));
    head->setCallback({this, [this, head] { ChooseChild(head); }});
    head->setScale(0.9f);
    Sprite* plate = picture(head, "d1128_1.png", {head->width() / 2, -20});
    label(plate, std::string(child.name), plate->contentSize().centre(), 18);
    if (child.occupationType > 0) {
      label(head, TypeLookups::getOccupationInfo(child.occupationType).text("name"), {head->width() / 2, -50}, 18,
            kFresh);
    }
    return head;
  }

  void ChooseChild(Node* head) {
    if (asking_) return;
    chosen_ = head->tag();
    if (mark_) mark_->removeFromParent();
    mark_ = picture(head, "d1008_0.png", head->contentSize().centre(), kCentre, 1);
  }

  void useUnlessKnown(const std::vector<u32>& skills) {
    std::count(skills.begin(), skills.end(), skillId_) ? toast("childskillitem.notice1") : UseItem();
  }

  void UseItem() {
    const auto used = [this] {
      if (G::s_redchildUseitemReturn.result == kUsed) removeFromParent();
    };
    askThen(this, Packet_C2S_RedChildUseItem::of(itemId_, chosen_), used, {.busy = &asking_});
  }

  int itemId_;
  XmlRecord item_;
  u32 skillId_;
  int chosen_ = kNoChild;
  Weak<Node> mark_;
  bool asking_ = false;  // the book follows the look-up by itself
};

const Door kDoor = door(
    "CChildSkillItemDialog",
    [](const Open& open) -> Node* { return make<CChildSkillItemDialog>(jsonInt(open.p, "itemId")); },
    R"({"itemId": 608})");

}  // namespace

}  // namespace family
