#pragma once

#include "config/xml_data.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

namespace generals {

// The numbers are the server's.
enum FoodKind {
  kBun,
  kMeat,
  kWine,
  kPearl,
  kJade,
  kCenser,
  kAmber,
  kSapphire,
  kLangyaJade,
  kSnowLotus,
  kGanoderma,
  kPolygonum,
  kFoodKinds
};

// What all epiphany windows share: a bar, a stock and a button for each food, and the epiphany once all bars are full.
class Feeder : public ModalLayer {
 public:
  void sendAncientCityMsg(bool ok, int);
  void ancientCityCallBack(float);

 protected:
  static constexpr int kBoxZ = 100;

  // `requirements` says how much of each food the epiphany takes.
  Feeder(int generalId, XmlRecord requirements);

  void loadAnimations();
  void addBar(int kind, const char* groove, const std::string& fill, Vec at);
  void addStock(int kind, Node* parent, Vec at, Colour colour = {104, 255, 0});
  MenuItem* createEatFoodButton(Menu* buttons, int kind, Vec at);
  void addEpiphanyButton(Menu* buttons, Vec at);  // after the bars; it shows while all are full

  void refreshFoods();
  void showFullIcon(int kind, bool full);
  bool isFull(int kind) const;
  bool allFull() const;  // of the foods that have a bar
  int getNeedFoodNum(int kind) const;

  void confirmFeeding(int kind);
  void offerAncientCity();
  void offerJar();

  virtual void menuEatCallback(int kind) = 0;
  virtual void menuDunWuCallback() = 0;
  virtual void eatFoods(int kind, int need) = 0;
  virtual void offerSource(int kind) = 0;  // of a food that is short
  virtual void goToJar();

  struct Row {
    Sprite* fill = nullptr;
    TextNode *caption = nullptr, *stock = nullptr;
    MenuItem* button = nullptr;
  };

  const int generalId;
  bool nothingIsEnough = false;  // a food of which nothing is asked counts as full
  std::array<Row, kFoodKinds> rows;
  Node* portraitFrame = nullptr;
  MenuItem* epiphanyButton = nullptr;

 private:
  float requirement(int kind) const;
  bool judegeFoodNum(int kind, int need) const;
  void updateExp(int kind);
  void makeWay();

  XmlRecord requirements_;
  Sheets sheets_;
};

std::string foodIcon(int kind);
TextNode* addFigure(Node* parent, std::string text, Vec at, Colour colour, Vec anchor = kCentre);  // in the bitmap font
void addPortrait(Node* frame, XmlRecord general);
Node* addSpecialPortrait(Node* parent, XmlRecord general, Vec at);

inline std::string float2string1(float value) { return strf("%.1f", value); }
inline std::string float2string2(float value) { return strf("%.2f", value); }

}  // namespace generals
