#pragma once

#include "engine/menu.h"

class Label;
class Sprite;
class XmlRecord;
namespace Protocol {
struct PatrolReward;
}

// Toasts: a line stays three seconds and fades in one; each new line pushes the older ones up. Colours are texts such
// as "0x00ff00". For a plain line see `toast` (ui/kit/notices.h).
class CCNoticeLayer : public Layer {
 public:
  using Str = const std::string&;
  enum PowerKind { kPowerRises = 1, kPowerFalls = 2 };
  static constexpr int kSharedTag = 119891004, kSecondSharedTag = 119891005;

  // The running scene's layers, made on first use; z 0 means above everything.
  static CCNoticeLayer* sharedNoticeLayer(int z = 0, bool clickable = false);
  static CCNoticeLayer* sharedNoticeLayer1(int z = 0, bool clickable = false);
  // With `clickable` its links are asked in turn with the windows; else before them.
  explicit CCNoticeLayer(bool clickable = false);

  void showMsg(Str key, Str colour, float x = 400, float y = 240);
  void showMsgCont(Str text, Str colour, float x = 400, float y = 240);
  void showMsgCont(Node* label, float x = 400, float y = 240);
  void showMsgSCont(Str text, Str colour, int fontSize, float x = 400, float y = 240);
  void showCostMsg(Str key, i64 amount, float x = 400, float y = 240);

  void showExchangeOrangeMsg(Str text1, Str text2, Str colour1, Str colour2, float x = 400, float y = 240);
  // These four read: first, third (in colour2), second and extra.
  void showRoundMsg2(Str text1, Str text2, Str text3, Str colour1, Str colour2, float x, float y, Str extra = "");
  void showRoundMsg(Str key1, Str key2, Str text3, Str colour1, Str colour2, float x, float y, Str extra = "");
  void Intensify(Str key1, Str key2, Str text3, Str colour1, Str colour2, Str extra = "");
  void showBattleReward(Str text1, Str text2, Str text3, Str colour1, Str colour2, float x, float y);

  // `levelScaled`: silver, merit and prestige count times the city's level, unless the record says otherwise.
  void showReward(XmlRecord reward, float x, float y, bool levelScaled);
  void showReward(int costType, int value, float x, float y, bool levelScaled, int num);
  void showReward(const Protocol::PatrolReward& reward);

  // The results of a tax collection.
  void showCollectionRes1(i64 amount);
  void showCollectionRes2(i64 amount);
  void showCollectionRes3(i64 amount);
  void showCollectionRes4(i64 amount);

  // Links. They stay until the caller removes them from `clickMenu`.
  void showMsgContByClick(Str text, Str colour, float x, float y, TapCallback callback, int tag = kNoTag);
  void showMsgByClick(Str key, Str colour, float x, float y, TapCallback callback, int tag = kNoTag);
  void showMsgContByClickLeftAlignment(Str text, Str colour, float x, float y, TapCallback callback, int tag = kNoTag);

  // A panel whose number rolls from `startValue` by `change`, which is never negative.
  void showFightForceIncrease(int kind, int startValue, int change);
  void updateFightForce(float);

  void callback_label(Node* part);
  void actionEnd(Node* panel);

  int lineCount = 0;
  Menu* clickMenu;
  i64 powerShown = 0;
  int powerLeft = 0, powerStep = 0, powerKind = 0;
  Weak<Node> powerPanel;
  Weak<Label> powerLabel;

 private:
  struct TaxPart;

  Vec lineAt(float x, float y) const;
  void addLine(std::span<Node* const> parts);
  void addFading(Node* part);
  void nextLine();
  void addRewardLine(std::vector<Node*> parts, float x, float y);
  void addTaxLine(std::initializer_list<TaxPart> parts, i64 amount);
  MenuItem* addLink(Label* label, float x, float y, TapCallback callback, int tag);
};
