#include "family/beauties/one_key_find.h"

#include "config/lookups/beauty_lookups.h"
#include "family/beauties/search_screen.h"
#include "family/talk/talk_fees.h"
#include "family/talk/talk_screen.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/kit/kit.h"
#include "ui/kit/list.h"
#include "ui/widgets/text_input.h"

namespace family {

using Find = OneKeyFindLayer;

namespace {

constexpr int kWarningZ = 500, kRefusalZ = 160, kMostTalks = 999;
constexpr float kRow = 50, kBand = 40;
constexpr Size kView{700, 320};

struct PeopleKind {
  const char* caption;
  std::vector<int> idents;
  int fromLevel = 0;
};
const PeopleKind kKinds[] = {{"wifeandson.shanggu", {24, 25}},
                             {"wifeandson.fushang", {39, 40}},
                             {"wifeandson.haozu", {93, 94, 95, 96, 97, 98}},
                             {"wifeandson.jufu", {105}, 240}};

constexpr Piece kButtons[] = {
    button("c47", "dialog.dynamic.text2", {200, 35}, calls<&Find::sureCallback>),
    button("c48", "seatrade.nosure", {500, 35}, calls<&Find::closeCallback>),
};

ConfidantNode lastChoice() {
  return GlobelValue::s_confidantConfig.enabled ? GlobelValue::s_confidantConfig : ConfidantNode{};
}
bool holds(const std::vector<int>& idents, int ident) { return std::count(idents.begin(), idents.end(), ident) > 0; }
bool isHis(const Beauty& beauty) { return beauty.isIntimate() || beauty.isWife(); }
void refuse(const char* key) { question(nullptr, {.text = key, .form = Question::Line, .z = kRefusalZ}); }

}  // namespace

Find::OneKeyFindLayer(Node* window)
    : ModalLayer({.back = "UI/a/a136.png", .title = "wifeandson.onekey", .titleSize = 18, .close = nullptr}),
      window_(window) {
  addPieces(background, kButtons, {.owner = this});
  const std::vector<int> beauties = BeautyLookups::getYellowGirlIds();
  const float beautiesTop = kBand + kRow, countTop = beautiesTop + kBand + kRow * ((beauties.size() + 1) / 2);
  const float height = std::max(countTop + 2 * kRow, kView.height);
  content_ = ScrollViewControl::scrollLayerCreate(this, kView, {kView.width, height}, {40, 100}, ScrollView::kVertical);
  boxes_ = listMenu(content_);
  addKinds(height - kBand / 2);
  addBeauties(height - beautiesTop - kBand / 2, beauties);
  addCount(height - countTop - kRow / 2);
}

void Find::onEnter() {
  ModalLayer::onEnter();
  showWindowsMenu(false);
}

void Find::onLeave() {
  showWindowsMenu(true);
  ModalLayer::onLeave();
}

void Find::showWindowsMenu(bool shown) {
  if (Node* buttons = window_ ? window_->childByTag(kHiddenMenuTag) : nullptr) buttons->setVisible(shown);
}

TickBox* Find::addBox(Vec at, const Text& caption, bool ticked, TapCallback changed) {
  label(content_, caption, at + Vec{24, 0}, 18, kWhite, kLeft);
  return boxes_->add(make<TickBox>(ticked, std::move(changed)), at);
}

Node* Find::addBand(const char* caption, float y) {
  label(content_, caption, {174, y}, 18, kGold, kLeft);
  return picture(content_, "UI/a/a520.png", {360, y});
}

void Find::addKinds(float y) {
  const ConfidantNode last = lastChoice();
  addBand("wifeandson.normalallselect", y);
  const auto tickAll = [this] {
    for (const Choice& kind : kinds_) kind.box->setTicked(allKinds_->ticked());
  };
  allKinds_ = addBox({150, y}, {}, last.isNpc == 1, {this, tickAll});
  for (const PeopleKind& kind : kKinds) {
    if (player::cityLevel() < kind.fromLevel) continue;
    const Vec at{150 + 120 * kinds_.size(), y - (kBand + kRow) / 2};
    kinds_.push_back({addBox(at, kind.caption, holds(last.npcList, kind.idents[0]), {}), kind.idents});
  }
}

void Find::addBeauties(float y, const std::vector<int>& beauties) {
  const ConfidantNode last = lastChoice();
  addBand("wifeandson.girlallselect", y);
  allBeauties_ = addBox({150, y}, {}, last.isConfidant == 1, {this, &Find::girlChooseCallback});
  for (int id : beauties) {
    const Beauty beauty(id);
    const int place = beauties_.size();
    const Vec at{place % 2 ? 420 : 150, y - (kBand + kRow) / 2 - kRow * (place / 2)};
    const auto tapped = [this, place, id] { itemCallback(beauties_[place].box, id); };
    beauties_.push_back({addBox(at, beauty.name(), holds(last.confidantList, id), {this, tapped}), {id}});
    label(content_, strf("Lv%d [", beauty.intimacy().level) + beauty.attribute(true) + "]", at + Vec{90, 0}, 18,
          {31, 237, 74}, kLeft);
  }
}

void Find::addCount(float y) {
  addBand("wifeandson.pleaseentertimes", y);
  picture(content_, "UI/a/a318.png", {480, y}, kCentre, 1)->setScaleY(0.7f);
  count_ = content_->add(make<TextFieldTTFDefaultTest>(20), {}, 2);
  count_->place({480, y}, kCentre, {340, y - 23, 281, 46});
  count_->setTextCount(3);
  label(content_, "wifeandson.pleaseentertimescons1", {360, y - 36}, 16);
  label(content_, "wifeandson.pleaseentertimescons2", {360, y - 58}, 16);
}

void Find::tickBeauties(bool ticked, bool alsoHisOwn) {
  allBeauties_->setTicked(ticked);
  for (const Choice& each : beauties_) {
    if (alsoHisOwn || !isHis(Beauty(each.idents[0]))) each.box->setTicked(ticked);
  }
}

void Find::girlChooseCallback() {
  const auto his = [](const Choice& each) { return isHis(Beauty(each.idents[0])); };
  if (!allBeauties_->ticked() || std::none_of(beauties_.begin(), beauties_.end(), his)) {
    return tickBeauties(allBeauties_->ticked(), true);
  }
  allBeauties_->setTicked(false);
  question(this, {.text = "wifeandson.onekeyfindFriendAndWifeNotice",
                  .z = kWarningZ,
                  .yes = [this](bool) { tickBeauties(true, true); },
                  .no = [this] { tickBeauties(true, false); }});
}

void Find::itemCallback(TickBox* box, int womanId) {
  const Beauty beauty(womanId);
  if (!box->ticked() || !isHis(beauty)) return;
  box->setTicked(false);
  question(this, {.text = beauty.isIntimate() ? "wifeandson.onekeyfindFriendNotice" : "wifeandson.onekeyfindWifeNotice",
                  .z = kWarningZ,
                  .yes = [box](bool) { box->setTicked(true); }});
}

void Find::sureCallback() {
  if (count_->text().empty()) return refuse("wifeandson.notimeswrite");
  const int talks = count_->number();
  if (talks < 1 || talks > kMostTalks) return refuse("wifeandson.timewarring");

  ConfidantNode choice{
      .enabled = true, .isConfidant = allBeauties_->ticked(), .isNpc = allKinds_->ticked(), .count = talks};
  std::vector<int> wanted;
  const auto collect = [&](const std::vector<Choice>& choices, std::vector<int>& saved) {
    for (const Choice& each : choices) {
      if (!each.box->ticked()) continue;
      wanted.insert(wanted.end(), each.idents.begin(), each.idents.end());
      saved.push_back(each.idents[0]);
    }
  };
  collect(kinds_, choice.npcList);
  collect(beauties_, choice.confidantList);
  if (wanted.empty()) return refuse("wifeandson.nochooseswrite");

  removeFromParent();
  if (!window_) return;
  GlobelValue::s_confidantConfig = choice;
  GlobelValue::sendGameConfig();
  oneKeyRun::start(wanted, talks);
  TalkFindLayer::replace(window_->childByTag(BeatyTalkLayer::kTag), window_)->oneKeyFindFun();
}

}  // namespace family
