/*
 * Gives the beauty tabs their common parts: the list of heads, the chosen woman, the talk with her
 * and, for those already won, parting and the one-key search. A tap on a head reaches chooseWoman,
 * which in the won tabs opens a meeting that sets the choice and marks the head. Rebuilding the
 * list keeps the scroll place and the mark. Parting runs through several answers and questions
 * during which the choice may change, so the steps check it again.
 */
#include "family/beauties/beauty_tab.h"

#include "family/beauties/one_key_find.h"
#include "family/beauties/search_screen.h"
#include "protocol/beauties.h"
#include "protocol/requests/family.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/widgets/builders.h"

namespace family {

using namespace Protocol;
using G = GlobelValue;

namespace {
constexpr int kOneKeyQuestion = 241, kPaidPartingGold = 100;
constexpr u32 kCannotLeave = u32(-1);
constexpr int kColumns = 3;
constexpr float kRow = 65;
}  // namespace

bool BeautyTab::isDirectory(Node* window) {
  // True for a tab that is not one of the won tabs. A null window gives false, as dynamic_cast
  // passes null through.
  return dynamic_cast<BeautyTab*>(window) && !dynamic_cast<WonBeautiesTab*>(window);
}

// The harem reads the answer.
void BeautyTab::backCallback() {
  // The tab goes away when the answer has come and not at once, so the screen below finds the new
  // data.
  askThen(this, Packet_C2S_BosomFriendSysInfo(), [this] { removeFromParent(); });
}

void BeautyTab::addHelpAndBack(float helpX, float backX) {
  label(this, "wifeandson.shuoming11", {helpX, 40}, 14, kWhite, kBottomLeft, 10);
  label(this, "wifeandson.shuoming22", {helpX, 25}, 14, kWhite, kBottomLeft, 10);
  button(buttons, {"c48", "wifeandson.goback", {backX, 35}}, {this, &BeautyTab::backCallback});
}

void BeautyTab::addInfoToggle() {
  const auto toggled = [this] {
    // The flag is global, so other tabs follow it too. Heads read it only while they are built,
    // hence the refresh.
    G::g_isShowbosomFriendInfo = !G::g_isShowbosomFriendInfo;
    refreshWoman();
  };
  auto* box = buttons->add(make<TickBox>(G::g_isShowbosomFriendInfo != 0, TapCallback{this, toggled}), {400, 450});
  label(box, "wifeandson.showinfo.text01", {80, box->height() / 2}, 16, kPaleYellow);
}

Sprite* BeautyTab::addListFrame() {
  // The old frame takes its labels with it, so repeated refreshes do not write one count over
  // another.
  if (listFrame_) listFrame_->removeFromParent();
  return listFrame_ = picture(this, "UI/a/a474.png", {130, 250}, kCentre, 2);
}

ListView* BeautyTab::showHeads(const std::vector<int>& womenIds, List heads, int z) {
  // The scroll place has to be read before the old list is removed; it is put back once the new
  // one exists.
  const float place = heads_ ? scrolled(*heads_) : 0;
  if (heads_) heads_->removeFromParent();
  women_ = womenIds;
  heads.count = women_.size();
  heads.mark = "d472.png";
  heads.markScale = 1.65f;
  // A rebuilt list must not choose its first head, which would open a meeting that nobody asked
  // for.
  heads.pickFirst = false;
  heads.picked = [this](int i) {
    if (!marking_) chooseWoman(women_[i]);
  };
  heads_ = list(this, std::move(heads), z);
  scrollTo(*heads_, place);
  markSelected();
  return heads_;
}

void BeautyTab::markSelected() {
  if (!heads_) return;
  const auto place = std::find(women_.begin(), women_.end(), selected);
  // Raised while the list is marked from code, so that the picked callback does not take it for a
  // tap. Otherwise a meeting would mark the head, and the mark would open the meeting again.
  marking_ = true;
  // With the women 7, 9 and 12 and 9 selected, index 1 is picked. A selected id that is not in the
  // list, such as 0, clears the mark.
  place == women_.end() ? heads_->pickNone() : heads_->pick(place - women_.begin());
  marking_ = false;
}

void BeautyTab::turnTo(int womanId) {
  selected = womanId;
  markSelected();
}

void BeautyTab::meet(int womanId, Meeting meeting) {
  turnTo(womanId);
  // Either the talk or the search layer may be up, so both tags are cleared before the new talk is
  // added.
  removeChildByTag(BeatyTalkLayer::kTag);
  removeChildByTag(TalkFindLayer::kTag);
  add(make<BeatyTalkLayer>(this, womanId, Beauty(womanId).intimacy(), meeting), {}, BeatyTalkLayer::kZ,
      BeatyTalkLayer::kTag);
}

MenuItem* BeautyTab::headOf(const Beauty& beauty, int level, float scale, bool mayShowInfo) {
  auto* head = make<SpriteItem>(beauty.portrait());
  head->setScale(scale);
  if (mayShowInfo && G::g_isShowbosomFriendInfo) {
    label(head, strf("Lv%d", level), head->contentSize().corner() - Vec{15, 10}, 16, kPaleYellow);
    picture(head, "d1302_" + beauty.record.text("attrType") + ".png", {15, 15}, kCentre, 1)->setScale(1.5f);
  }
  return head;
}

WonBeautiesTab::WonBeautiesTab(bool withInfo) : withInfo_(withInfo) {
  // init is virtual and is called when the answer comes, with the derived tab complete. A direct
  // call from this constructor would not reach the override.
  askThen(this, Packet_C2S_BosomFriendInfo(), [this] { init(); }, {.layer = true});
}

void WonBeautiesTab::refreshWoman() {
  const auto& intimates = G::bosomFriendInfo.friends;
  // The count covers all intimates, while the heads below leave out those without a record, so the
  // two can differ.
  label(addListFrame(), strf("%d/%d", int(intimates.size()), BeatyTalkLayer::getTotalBosomFNNum()), {120, 10}, 18);

  std::vector<BosomFriendInfo> known;
  std::copy_if(intimates.begin(), intimates.end(), std::back_inserter(known),
               [](const BosomFriendInfo& each) { return bool(Beauty(each.npcId)); });
  // Rounds up: 7 women make (7 + 2) / 3 = 3 rows. The height is then 65 * 3 + 170 = 365, and 320
  // is the least, which 2 rows with their 300 would fall short of.
  const int rows = (known.size() + kColumns - 1) / kColumns;
  const float height = std::max(kRow * rows + 170, 320.f);
  std::vector<int> ids;
  for (const BosomFriendInfo& each : known) ids.push_back(each.npcId);
  // The cells keep their own copy of known, since the local vector ends with this method.
  const auto cell = [this, known](int i) { return headOf(Beauty(known[i].npcId), known[i].favour, 0.6f, withInfo_); };
  ListView* heads = showHeads(
      ids, {.pos = {30, 95}, .view = {200, 320}, .grid = {kColumns, 60, kRow, 40, 35, height}, .cell = cell}, 3);
  // Centred in the 170 left free under the rows: with 3 rows at 365 - 195 - 85 = 85. It is a child
  // of the list and so goes away with it at the next refresh.
  if (Node* below = belowHeads()) heads->add(below, {100, height - kRow * rows - 85}, 5);
}

void WonBeautiesTab::chooseWoman(int womanId) { meet(womanId, kFromIntimates); }

bool WonBeautiesTab::somebodyIsChosen() {
  // He may also be with a famous beauty of the terrace whom he has yet to win.
  const bool chosen = Beauty(selected).isIntimate();
  // More than a test: it runs choiceMade if she can be parted with and shows a message if not, so
  // callers need only return.
  chosen ? choiceMade() : toast("wifeandson.nonoitce5", kToastGreen);
  return chosen;
}

void WonBeautiesTab::askToPart(Parting parting) {
  if (!somebodyIsChosen()) return;
  // Remembers whom the request was about, because selected may change before the answer arrives.
  const auto confirm = [this, parting, asked = selected] {
    if (selected != asked) return;  // he has turned to another one
    const auto her = G::s_idBosomFriendPersonalInfo.find(selected);
    // Only an entry that carries this mark stops the parting; if there is no entry for her, the
    // question is still asked.
    if (her != G::s_idBosomFriendPersonalInfo.end() && her->second.tie == kCannotLeave) {
      return toast("wifeandson.saybyebye.error1");
    }
    const char* key = parting == kPlain ? "wifeandson.saygoodbayNew" : "wifeandson.saygoodbayNewExt";
    question(this, {.text = gameText(key, Beauty(selected).name()), .yes = [this, parting](bool) { part(parting); }});
  };
  askThen(this, Packet_C2S_BosomFriendPersonalInfo::of(selected), confirm);
}

void WonBeautiesTab::part(Parting parting) {
  if (!Beauty(selected).isIntimate()) return;  // she may have gone under the question
  // The price is checked before anything is sent, and only for the paid kind of parting.
  if (parting == kPaid && player::gold() < kPaidPartingGold) return toast("cities.battle.text120");
  // Her id is captured so that leaveHer deals with the right woman even if he has turned to
  // another while waiting.
  askThen(this, Packet_C2S_BosomFriendDearWith::of(selected, u32(parting)),
          {Packet_S2C_BosomFriendDearWith::kId, kBeautiesAnswer}, [this, id = selected] { leaveHer(id); });
}

void WonBeautiesTab::leaveHer(int womanId) {
  // The choice and the talk are cleared only if she is still the chosen one. This must precede
  // refreshWoman, which marks whatever selected holds.
  if (selected == womanId) {
    selected = 0;
    TalkFindLayer::replace(childByTag(BeatyTalkLayer::kTag), this);
  }
  refreshWoman();
}

void WonBeautiesTab::addOneKeyButton() {
  button(buttons, {.looks = "c47", .text = "wifeandson.onekeyfind", .at = {625, 35}, .size = 16},
         {this, &WonBeautiesTab::oneKeyFindCallback});
}

void WonBeautiesTab::oneKeyFindCallback() {
  // Checked here as well, because addOneKeyButton sets no condition of its own.
  if (player::vip() < kOneKeyVip) return UiBuilders::showVipLvlRequire(kOneKeyVip);
  const auto choose = [this](bool ticked) {
    // The setting is written only when the player confirms with the tick on. The shortcut below
    // passes false, which opens the layer without touching it.
    if (ticked) setDontAskAgain(kOneKeyQuestion);
    showOnScene(make<OneKeyFindLayer>(this), 100);
  };
  if (dontAskAgain(kOneKeyQuestion)) return choose(false);
  question(this, {.text = "wifeandson.onekeyfindNotice", .tick = true, .yes = choose});
}

}  // namespace family
