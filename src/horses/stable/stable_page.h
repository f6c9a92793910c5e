#pragma once

#include "horses/bonuses.h"
#include "horses/stable/horse_figure.h"
#include "protocol/horse.h"
#include "ui/dialog/dialog_template.h"
#include "ui/kit/kit.h"

namespace horses {

class CCHorseShowArea;

inline constexpr int kBoxTag = 744355998, kBoxZ = 50;

// The stable: one horse at a time, to unlock, train, rush, inspire and feed. To show another horse, write its stage
// into GlobelValue::s_horseId.
class HorseDialog : public CCDialogUiExt<HorseDialog> {
 public:
  enum ButtonTag {
    kHelp = 300,
    kClose = 301,
    kTrain = 302,
    kRush = 303,
    kOneKey = 304,
    kAttributes = 305,
    kList = 306,
    kUnlock = 308,
    kBuyPlace = 311,
    kDetails = 312,
    kFeed = 314,
  };
  static constexpr int kStarSlots = 10;

  // ---- Opening and timers: stable_page.cpp.
  void OnInit() override;
  void resourceCheck(bool ok, int code);
  void onLeave() override;
  void onComfirm() override { leave(); }  // of the notice that a download has failed
  void getHorseInfo();
  void update(float) override;
  void updataTips(float);
  void updateHorseInspireTime(float);
  void one30SUpdateInfo(float);

  // ---- What the player does: actions.cpp.
  void OnClick(int tag) override;
  void OnOKDialog(int id, bool ticked, bool cancelled) override;
  void feedForage(int units);
  void beginOneKeyTrain(int count);
  void updateOneKeyTrain(float);
  void closeOneKeyTrain();

  // ---- Answers and their effects: answers.cpp.
  bool OnCmdIdObserver(int id) override;

  // ---- rules.cpp.
  static const Protocol::HorseInfo* getHorseInfoByIdent(int ident);
  static const Protocol::HorseInfo* getHorseInfoByBlood(int blood);
  static int getHorseTrainNum();
  static int gethorseInspire(int blood);  // in hundredths of a percent
  static i64 getAchieveNum();
  bool isTrainHorse() const;
  bool IsHaveHorseTrain() const;  // a place is free, or the shown horse has one
  bool isUnlockHorse() const;
  XmlRecord stage() const;
  i64 experience() const;  // 0 of a horse that the player doesn't own

  int m_horseId = 0, m_blood = 0;

 private:
  enum AnswerId : u32 {
    kUnlocked = Protocol::Packet_S2C_HorseUnLock::kId,
    kLevelledUp = Protocol::Packet_S2C_HorseLevelUp::kId,
    kTrained = Protocol::Packet_S2C_HorseTrain::kId,
    kRushed = Protocol::Packet_S2C_HorseTrainRush::kId,
    kListed = Protocol::Packet_S2C_HorseInfo::kId,
    kPlaceBought = Protocol::Packet_S2C_HorseBuyTrainNum::kId,
    kInspired = Protocol::Packet_S2C_HorseInspire::kId,
    kFed = Protocol::Packet_S2C_HorseFeedForage::kId,
  };
  enum BoxId { kRushBox = 1, kPlaceBox, kInspireBox };
  static constexpr int kBackgroundTag = 10010, kLockTextTag = 523;
  using AttributeLabels = std::array<Label*, kAttributeCount>;
  using EffectLabels = std::array<Label*, kShownEffects.size()>;

  void leave();

  // ---- layout.cpp.
  void initUI();
  void addStatus();
  void addEffectRows();
  void addAttributePanel();
  void addStarBar();
  void addButtons();
  void addLockLayer();

  // ---- refresh.cpp.
  void setHorseInfo();
  void updateHorseInfo();
  void showFigure();
  void showStage(XmlRecord record);
  void showEffects(XmlRecord record);
  void showStars(const StarProgress& progress);
  void showTopStage();
  void showTraining(const StarProgress& progress);
  void showAttributes(XmlRecord record, const StarProgress& progress);

  // ---- actions.cpp.
  void train();
  void rushOrInspire();
  void refuseRush(const char* key);
  void offerRush();
  void offerInspire();
  bool refusesWeakerInspire() const;
  void offerOneKey();
  void offerPlace();
  void unlock();
  void openBox(BoxId id, std::function<void(CCOKDialog&)> fill);

  // ---- answers.cpp.
  void onList();
  bool deal30SUpdateInfo();  // false if the snapshot lacks the shown horse
  void runHaveNewStarAction(const Protocol::HorseInfo& old);
  void runUnlockHorseAction(bool unlocked);
  void callBackUnLockHorse(Node* effect);
  void callBackFadeUnLockHorse(Node*) { m_lockLayer->setVisible(false); }
  void replaceMaxEffect(Sprite* effect);
  static void runHaveStateAction(Node* node, bool stop);
  static void runInspireAction(Node* node, bool stop);
  static void runActionByTargetAndType(Node* node, const std::string& prefix, int frames, Vec at, float scale);

  int m_oneKeyCount = -1;
  bool m_isMaxed = false;  // the last stage with all stars lit: it is inspired instead of rushed
  bool rushing_ = false;   // also by the one-key run
  std::vector<Protocol::HorseInfo> m_starSnapshot;
  Sheets sheets_;

  // Null until the files are there.
  Sprite *m_bg{}, *m_levelSprite{}, *m_starBar{};
  HorseSprite* m_horseSprite{};
  Weak<Sprite> m_maxEffect;
  Node* m_lockLayer{};
  CCHorseShowArea* m_showArea{};
  Menu *m_actionMenu{}, *m_oneKeyMenu{};
  MenuItem *m_trainBtn{}, *m_rushBtn{}, *m_oneKeyBtn{}, *m_buyTrainNumBtn{};
  TextNode* m_goldLabel{};
  Label *m_stateLabel{}, *m_trainTimeLabel{}, *m_trainHintLabel{}, *m_inspireLabel{}, *m_inspireTimeLabel{};
  Label *m_horseNameLabel{}, *m_trainBtnLabel{}, *m_oneKeyBtnLabel{}, *m_forageLabel{};
  Label *m_starBarLabel{}, *m_starFullLabel{}, *m_trainsLeftLabel{}, *m_trainSlotsLabel{};
  EffectLabels m_effectNameLabels{}, m_effectValueLabels{};
  AttributeLabels m_curAttrLabels{}, m_nextAttrLabels{};
  std::array<Sprite*, kStarSlots> m_starSlots{}, m_litStars{};
};

}  // namespace horses
