#include "citywar/war_map/war_pieces.h"

#include "platform/utf8.h"
#include "ui/kit/countdown.h"
#include "ui/resources/resource_download.h"
#include "ui/resources/resource_manager.h"

namespace citywar {
inline namespace world_war {

std::string numberedText(i64 number) { return gameText("worldfight.label.text" + figure(number)); }

std::string armyStateText(const WorldCityArmyInfo& army) {
  return army.state <= kArmyInBattle ? numberedText(194 + army.state) : "";
}

std::string clockOrNothing(i64 seconds) { return seconds > 0 ? clockText(seconds) : ""; }

Sprite* plateOf(const char* file, Size size) {
  Sprite* sprite = resources().spriteWithFile(file);
  sprite->setContentSize(size);
  return sprite;
}

Sprite* plate(Node* parent, const char* file, Vec at, Size size, Vec anchor) {
  Sprite* sprite = parent->add(plateOf(file, size), at);
  sprite->setAnchor(anchor);
  return sprite;
}

Sprite* portrait(Node* parent, const std::string& icon, Vec at, float scale) {
  Sprite* sprite =
      parent->add(icon.empty() ? make<Sprite>() : resources().spriteWithFile("Image/" + icon, "d756.png"), at);
  sprite->setScale(scale);
  return sprite;
}

Label* labelOn(Node* parent, const Text& text, float size, Colour colour) {
  return label(parent, text, middleOf(parent), size, colour);
}

BitmapLabel* digits(Node* parent, std::string text, const char* font, float scale, Vec at, Vec anchor) {
  auto* made = parent->add(make<BitmapLabel>(std::move(text), font), at, kLabelZ);
  made->setScale(scale);
  made->setAnchor(anchor);
  return made;
}

void addCaptions(Node* bar, int first, int last, Vec at, float step, float size) {
  for (int number = first; number <= last; ++number, at.x += step)
    label(bar, numberedText(number), at, size, kPaleYellow);
}

SpriteItem* overlaid(SpriteItem* item, const char* sign, std::optional<Vec> at) {
  picture(item, sign, at.value_or(middleOf(item)), kCentre, 1);
  return item;
}

void addScrollingText(Node* parent, Rect view, const std::string& text) {
  Label* block = labelOf(text, 18, kCream, {view.width - 5, 0, Align::Left});
  const float height = std::max(block->height() + 5, view.height);
  block->setAnchor(kTopLeft);
  ScrollViewControl::scrollLayerCreate(parent, view.size(), {view.width, height}, view.origin(), ScrollView::kVertical)
      ->add(block, {5, height});
}

TickBox* addGoldSwitch(Node* parent, Menu* menu, Vec at, TapCallback changed) {
  TickBox* box = menu->add(make<TickBox>(false, std::move(changed)), at);
  label(parent, "worldfight.label.text201", at + Vec{box->width() / 2 + 4, 0}, 16, kYellow, kLeft);
  return box;
}

std::string frameBase(XmlRecord record, size_t folderLength) {
  constexpr size_t kEnding = 4;
  const std::string icon = record.text("icon");
  return icon.size() > folderLength + kEnding ? icon.substr(folderLength, icon.size() - folderLength - kEnding) : "";
}

static std::string cityFrameBase(i64 cityId) { return frameBase(cityRecord(cityId), 23); }

std::string cityFrame(i64 cityId) { return cityRecord(cityId) ? cityFrameBase(cityId) + "_1.png" : ""; }

SpriteItem* cityButton(i64 cityId, TapCallback tap) {
  Sprite* faint = spriteOf(cityFrame(cityId));
  faint->setOpacity(150);
  auto* item =
      make<SpriteItem>(spriteOf(cityFrame(cityId)), spriteOf(cityFrameBase(cityId) + "_2.png"), faint, std::move(tap));
  item->setTag(int(cityId));
  label(item, cityName(cityId), middleOf(item) - Vec{0, 40}, 18, kYellow);
  return item;
}

std::string firstCharacter(const std::string& name) { return std::string(utf8::substr(name, 0, 1)); }

Sprite* addOwnerFlag(Node* city, int side) {
  Sprite* flag = playForever(city, {"qz_0" + figure(side) + "_%d.png", 3, 0.4f}, {}, 1);
  flag->setAnchor(kBottomLeft);
  flag->setPosition({10, flag->height() / 2 + 17});
  label(flag, firstCharacter(sideName(side)), {20, 27}, 16, kCream);
  return flag;
}

std::string sideEmblem(i64 side) {
  constexpr const char* kEmblems[] = {"d889_6.png", "d889_1.png", "d889_2.png",
                                      "d889_3.png", "d889_4.png", "d889_5.png"};
  return side >= 1 && side <= std::ssize(kEmblems) ? kEmblems[side - 1] : "";
}

Run defenceRun(i64 defence, i64 cityId) {
  const i64 full = cityRecord(cityId).integer("defend");
  return {figure(defence) + "/" + figure(full), defence * 100 > full * 70   ? kGreen
                                                : defence * 100 > full * 35 ? kYellow
                                                                            : kRed};
}

Run situationRun(bool battle) {
  const double factor = SideStrength().food;
  if (battle) return {"worldfight.label.text251", kRed};
  if (factor < 1) return {"worldfight.label.text357", kRed};
  return factor > 1 ? Run{"worldfight.label.text356", kGreen} : Run{"worldfight.label.text250", kPaleYellow};
}

void tell(const Text& text) { notice(text, kWarWindowZ); }

void confirm(Object* owner, Saying text, std::function<void()> yes, int z) {
  question(owner, {.text = std::move(text), .form = Question::CentredBlock, .z = z, .yes = [yes](bool) { yes(); }});
}

void openWarWindow(const char* door, Json::Value parameters, Callback<> done) {
  Boxed<Callback<>> carried(std::move(done));
  openWindow(door, {.p = std::move(parameters), .with = &carried});
}

Callback<> whenDone(const Open& open) {
  return open.carried<Callback<>>() ? *open.carried<Callback<>>() : Callback<>();
}

void withSheetsOn(Scene* scene, const std::vector<std::string>& sheets, Callback<> then) {
  auto* check = CCResourceDownload::sharedResourceDownload(scene);
  for (const std::string& sheet : sheets) {
    for (const char* ending : {".plist", ".pvr.ccz"}) check->addCheckFile(sheet + ending);
  }
  const auto leave = [scene] { noticeThen("worldfight.label.text31", {scene, [] { goBack(); }}, kWarWindowZ); };
  check->beginCheck({scene, [scene, then, leave](bool ok, int) {
                       if (ok) return then();
                       scene->scheduleOnce("leave", 0, leave);
                     }});
}

void openCityWindow(int cityId) {
  const bool adjacent = findIf(GlobelValue::s_worldCityList.cities, [&](const WorldCityInfo& city) {
    return city.master == ownSide() && holds(neighboursOf(city.cityId), cityId);
  });
  openWarWindow("WarFightCityInfo", jsonOf({{"cityId", cityId}, {"adjacent", adjacent}}));
}

void openWarTab(WarTab tab) { openTab(tab, {.tag = kWarPageTag}); }

void openCreateArmy(int cityId, bool reserve, Callback<> done) {
  openWarWindow("WarFightCreateArmy", jsonOf({{"cityId", cityId}, {"reserve", reserve}}), std::move(done));
}

void openArmyWindow(u32 generalId, bool reserve) {
  openWarWindow("WarFightOperationDialog", jsonOf({{"generalId", int(generalId)}, {"reserve", reserve}}));
}

void toastArrival(const WorldCityArmyInfo& army, u32 cityId) {
  toast(gameText("worldfight.label.text179", army.generalName, cityRecord(cityId).textOr("name", "{1}")), kToastGreen);
}

void toastFallenSide() {
  const auto& news = GlobelValue::s_worldCityMasterLost;
  toast(gameText("worldfight.label.text337", sideRecord(news.lostSide).textOr("name", "{0}"),
                 sideRecord(news.winnerSide).textOr("name", "{1}")),
        kToastYellow);
}

void toastWarError() {
  constexpr i64 kTextBeforeErrors = 357;
  toast(numberedText(kTextBeforeErrors + GlobelValue::s_worldCityErrInfo.errorCode), kToastYellow);
}

WarRowList::WarRowList(const Look& look) : CCScrollViewFix(look.view.size()), look_(look) {
  setDirection(kVertical);
  setPosition(look.view.origin());
  plain_ = add(make<Node>(), {});
  rows_ = add(make<InScrollView<MyMenu>>(), {}, 1);
  buttons_ = add(make<InScrollView<MyMenu>>(), {}, 2);
}

void WarRowList::reset(int rows) {
  const KeptPlace place(this);
  for (Node* holder : std::initializer_list<Node*>{plain_, rows_, buttons_}) holder->removeAllChildren();
  count_ = 0;
  setContentSize({look_.view.width, std::max(look_.view.height, rows * look_.row.height)});
}

void WarRowList::growTo(int rows) {
  const float height = rows * look_.row.height;
  const bool reading = scrolled(*this) > 0;
  const Vec stood = contentOffset();
  setContentSize({look_.view.width, std::max(look_.view.height, height)});
  plain_->setY(contentSize().height - height);
  reading ? setContentOffset(restingOffset(stood)) : scrollToStart();
}

Node* WarRowList::addRowAbove(int number) {
  count_ = number;
  return plain_->add(rowPicture(false), {look_.first.x, (number + 1) * look_.row.height - look_.first.y});
}

Sprite* WarRowList::rowPicture(bool marked) const {
  Sprite* row = plateOf(count_ % 2 ? look_.odd : look_.even, look_.row);
  if (marked) plate(row, look_.mark, middleOf(row), look_.markSize)->setScaleX(look_.markScale);
  return row;
}

Node* WarRowList::addRow(int id) {
  const Vec at{look_.first.x, contentSize().height - look_.first.y - count_ * look_.row.height};
  Node* row = rowPicture(false);
  if (look_.mark) {
    const TapCallback tap{this, [this, id] { onTap ? onTap(id) : choose(id); }};
    row = rows_->add(make<SpriteItem>(row, rowPicture(true), rowPicture(true), tap), at, 0, id);
  } else {
    plain_->add(row, at);
  }
  ++count_;
  return row;
}

void WarRowList::addColumns(Node* row, float x, float step, float size, const std::vector<Run>& columns) {
  for (const Run& column : columns) {
    label(row, column.text, {x, row->height() / 2}, size, column.colour);
    x += step;
  }
}

void WarRowList::choose(int id) {
  const Node* wanted = rows_->childByTag(id);
  for (Node* row : rows_->children()) static_cast<MenuItem*>(row)->setEnabled(row != wanted);
  chosen_ = wanted ? wanted->tag() : 0;
  if (wanted) choice_.set(chosen_);
  onChosen(chosen_);
}

void WarRowList::chooseAgain() {
  const int row = choice_.among(rows_->children(), &Node::tag);
  choose(row == Choice::kNone ? kNoTag : rows_->children()[row]->tag());
}

}  // namespace world_war
}  // namespace citywar
