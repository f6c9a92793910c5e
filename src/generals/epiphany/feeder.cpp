#include "generals/epiphany/feeder.h"

#include "protocol/ancient_city.h"
#include "protocol/training.h"
#include "state/globel_value.h"
#include "state/player.h"
#include "ui/entries/entries.h"
#include "ui/items/item_cells.h"
#include "ui/kit/animations.h"
#include "ui/kit/door_names.h"
#include "ui/kit/figures.h"
#include "ui/widgets/stretched.h"

namespace generals {
namespace {

constexpr int kJarLevel = 21, kAncientCityLevel = 140;
constexpr int kJarZ = 60, kTooLowZ = 1111;
constexpr int kEpiphanyTag = 4, kFoodCaptionTag = 10, kFoodIconTag = 25;

struct Food {
  const char *key, *icon, *name;
};
constexpr Food kFoods[kFoodKinds] = {
    {"bun", "d784_1.png", "dialog.epiphqny.text1"},
    {"meat", "d784_2.png", "dialog.epiphqny.text2"},
    {"wine", "d784_3.png", "dialog.epiphqny.text3"},
    {"pearl", "d784_6.png", "dialog.epiphqny.text11"},
    {"jade", "d784_7.png", "dialog.epiphqny.text12"},
    {"censer", "d784_8.png", "dialog.epiphqny.text13"},
    {"amber", "d784_9.png", "dialog.epiphqny.text24"},
    {"sapphire", "d784_10.png", "dialog.epiphqny.text25"},
    {"langyaJade", "d784_11.png", "dialog.epiphqny.text26"},
    {"snowLotus", "Image/ResType/zabao51.png", "dialog.epiphqny.text32"},
    {"ganoderma", "Image/ResType/zabao52.png", "dialog.epiphqny.text33"},
    {"polygonumMultiflorum", "Image/ResType/zabao53.png", "dialog.epiphqny.text34"},
};

float progressOf(int kind) { return float(GlobelValue::epiphanyInfo.progress[kind]); }
int stockOf(int kind) { return int(GlobelValue::epiphanyInfo.count[kind]); }

}  // namespace

std::string foodIcon(int kind) { return kFoods[kind].icon; }

TextNode* addFigure(Node* parent, std::string text, Vec at, Colour colour, Vec anchor) {
  TextNode* figure = figureLabel(parent, std::move(text), at, kLabelZ);
  figure->setAnchor(anchor);
  figure->setColour(colour);
  return figure;
}

void addPortrait(Node* frame, XmlRecord general) {
  if (general) frame->add(iconOf("Image/" + general.text("icon")), frame->contentSize().centre())->setScale(0.8f);
}

Node* addSpecialPortrait(Node* parent, XmlRecord general, Vec at) {
  Node* frame = parent->add(stretched("UI/a/a113.png", {{20, 20}, {60, 60}}, {120, 120}), at);
  addPortrait(frame, general);
  picture(frame, "d1008_4.png", frame->contentSize().centre());
  return frame;
}

Feeder::Feeder(int generalId, XmlRecord requirements) : generalId(generalId), requirements_(requirements) {}

void Feeder::loadAnimations() {
  sheets_.load("Image/Anim/DW1.plist");
  sheets_.load("Image/Anim/DW2.plist");
}

// ---- Building

void Feeder::addBar(int kind, const char* groove, const std::string& fill, Vec at) {
  Sprite* bar = picture(this, groove, at);
  const Vec middle = bar->contentSize().centre();
  rows[kind].fill = picture(bar, fill, {3, middle.y}, {0.012f, 0.5f});
  rows[kind].caption = addFigure(bar, "1000/1000", middle - Vec{10, 0}, kCream);
}

void Feeder::addStock(int kind, Node* parent, Vec at, Colour colour) {
  rows[kind].stock = addFigure(parent, "", at, colour, kLeft);
}

MenuItem* Feeder::createEatFoodButton(Menu* buttons, int kind, Vec at) {
  const int tag = (kind >= kAmber && kind <= kLangyaJade ? kind - kAmber : kind) + 1;
  MenuItem* item =
      button(buttons, {.looks = "c243", .at = at, .tag = tag, .z = 1}, {this, [this, kind] { menuEatCallback(kind); }});
  label(item, kFoods[kind].name, {item->width() / 2, 20}, 16, kPaleYellow)->setTag(kFoodCaptionTag);
  rows[kind].button = item;
  showFullIcon(kind, false);
  return item;
}

void Feeder::addEpiphanyButton(Menu* buttons, Vec at) {
  epiphanyButton = button(buttons,
                          {.looks = {"c48_1.png", "c48_2.png", "c47_3.png"},
                           .text = "dialog.epiphqny.text9",
                           .at = at,
                           .tag = kEpiphanyTag,
                           .z = 4},
                          {this, &Feeder::menuDunWuCallback});
  // Who has taken a food back isn't ready any more.
  const Condition ready{this, &Feeder::allFull};
  epiphanyButton->showWhile(ready);
  playForever(epiphanyButton, {"DW2_%02d.png", 13, 1.5f}, epiphanyButton->contentSize().centre(), 1);
  playForever(portraitFrame, {"DW1_%02d.png", 20, 1.5f}, portraitFrame->contentSize().centre(), 1)->showWhile(ready);
}

// ---- Showing the record

float Feeder::requirement(int kind) const { return requirements_.real(kFoods[kind].key); }

bool Feeder::isFull(int kind) const {
  return (nothingIsEnough || requirement(kind) > 0) && requirement(kind) == progressOf(kind);
}

bool Feeder::allFull() const {
  for (int kind = 0; kind < kFoodKinds; ++kind) {
    if (rows[kind].fill && !isFull(kind)) return false;
  }
  return true;
}

int Feeder::getNeedFoodNum(int kind) const {
  return requirements_ ? int(std::clamp(requirement(kind) - progressOf(kind), -1e9f, 1e9f)) : -1;
}

bool Feeder::judegeFoodNum(int kind, int need) const { return stockOf(kind) >= need; }

void Feeder::refreshFoods() {
  for (int kind = 0; kind < kFoodKinds; ++kind) {
    if (rows[kind].fill) updateExp(kind);
    if (rows[kind].stock) rows[kind].stock->setText(std::to_string(stockOf(kind)));
  }
}

void Feeder::updateExp(int kind) {
  const float most = requirement(kind);
  if (most <= 0 && !nothingIsEnough) return;
  rows[kind].fill->setScaleX(most > 0 ? std::min(progressOf(kind) / most, 1.f) : 1);
  rows[kind].caption->setText(strf("%1.0f/%1.0f", progressOf(kind), most));
}

void Feeder::showFullIcon(int kind, bool full) {
  MenuItem* item = rows[kind].button;
  if (!item) return;
  if (Node* old = item->childByTag(kFoodIconTag)) old->removeFromParent();
  const bool large = !full && kind >= kSnowLotus;
  Sprite* icon = picture(item, full ? "c496_1.png" : kFoods[kind].icon,
                         item->contentSize().centre() + Vec{0, large ? 0 : 10}, kCentre, 1);
  icon->setTag(kFoodIconTag);
  if (large) icon->setScale(0.6f);
}

// ---- Feeding, and where more food is found

void Feeder::confirmFeeding(int kind) {
  const auto offer = [this, kind] {
    return gameText("dialog.epiphqny.text30", std::to_string(getNeedFoodNum(kind)) + gameText(kFoods[kind].name),
                    requirements_.text("name"));
  };
  question(this, {.text = offer, .z = kBoxZ, .yes = [this, kind](bool) {
                    const int stillNeeded = getNeedFoodNum(kind);
                    judegeFoodNum(kind, stillNeeded) ? eatFoods(kind, stillNeeded) : offerSource(kind);
                  }});
}

void Feeder::offerJar() {
  question(this, {.text = "dialog.epiphqny.text7", .z = kBoxZ, .yes = [this](bool) {
                    if (player::cityLevel() < kJarLevel) return void(notice("targettask.tips20", kTooLowZ));
                    goToJar();
                  }});
}

// What opens in this window's place has its own height, and so have its pages. What has lain below goes below them.
void Feeder::makeWay() {
  for (Node* each : std::vector(parent()->children())) {
    if (each == this) return;
    if (each->z() > Open().z) each->setZ(Open().z);
  }
}

void Feeder::goToJar() {
  makeWay();
  removeFromParent();
  openWindow("CCPlayJarDialog"_door, {.z = kJarZ});
}

void Feeder::offerAncientCity() {
  question(this, {.text = "dialog.epiphqny.text14", .z = kBoxZ, .yes = [this](bool) {
                    if (player::cityLevel() < kAncientCityLevel) return void(notice("targettask.tips140", kTooLowZ));
                    enter(Feature::AncientCity, this, {this, &Feeder::sendAncientCityMsg});
                  }});
}

void Feeder::sendAncientCityMsg(bool ok, int) {
  afterFiles(Feature::AncientCity, this, ok, &Feeder::ancientCityCallBack);
}

void Feeder::ancientCityCallBack(float) {
  if (!arrived(this, Protocol::Packet_S2C_EnterAncientCity::kId)) return;
  makeWay();
  afterAnswer(Feature::AncientCity, this);
  removeFromParent();
}

}  // namespace generals
