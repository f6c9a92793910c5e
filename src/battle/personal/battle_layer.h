#pragma once

#include "battle/battle_tools.h"
#include "battle/report/personal_report.h"
#include "config/xml_data.h"
#include "ui/dialog/receivers.h"
#include "ui/kit/with_files.h"

class TextNode;

namespace battle {

// A skill's effect as the tables describe it.
struct CCSkillTxInfo {
  enum Mode { kOrdinary, kFullScreen, kThreeStages };
  enum TypeInTable { kSingleType = 1, kThreeStageType = 2 };

  std::string txName;
  int frameNum = -1;             // -1: there is no effect
  int param1 = -1, param2 = -1;  // its shift; of three stages, the frames of the second and the third
  int mode = kOrdinary;
  std::string suffix;
};

// The field of a personal battle. It loads what the report needs, lines up both sides and shows the records one after
// the other; then it opens the result. Arrays are indexed by position - 1.
class CCPersonerBattleLayer : public Layer, public OnOk, public OnComfirm {
 public:
  using Round = const BattleSingleRound*;
  template <class T>
  using ByPlace = std::array<T, kPlacesOfASide>;
  using BuffSprites = std::map<int, std::map<int, Sprite*>>;  // by position - 1, then by buff type
  using Buffs = std::map<int, std::map<int, ActionBuffNew>>;  // by position, then by buff id

  enum EffectKind : u8 { kLaunchEffect = 1, kTrajectory, kHitEffect, kMoraleEffect };
  static constexpr int flagTag = 100, kInfoPanelTag = 999, kLaunchTag = 1089, kShotTag = 1090;
  static constexpr int soldierTagBase = 100000;
  static constexpr int leaveBoxTag = 1600, kLoadingTag = 1004;  // on the scene
  static constexpr float kFastTimeCoff = 0.8f;

  CCPersonerBattleLayer(PersonalBattleData* data, Node* scene);
  ~CCPersonerBattleLayer() override;

  // ---- The field and the run of records (battle_layer.cpp).
  void startPlayAction();  // once the strategy cards are over
  void nextPlayMastartStrateg(float);
  void actionPerform(float);
  void touchAble(float);
  void actionShow(Round round);
  void showNextRound();
  void showReportRound(int number);  // -1 removes the banner
  void updateSoldierNums(bool left, int position);
  void openResultDialog(PersonalBattleData* data);
  void rePlay();
  void callback_attackIcon(Node* node);
  void callback_label(Node* node);
  void keyBackClicked();
  void onBackKey() override { keyBackClicked(); }
  using OnOk::onOk;
  void onOk(bool) override;
  void onComfirm() override;
  void onLeave() override;

  // ---- Pictures and sounds (preloading.cpp) and what is made of them (troops.cpp).
  void resCheckRes(bool ok, int code);
  void actionPreLoading(float);
  void waitDownloadRes(float);
  void downloadListener(float);
  void loadSkillEffect(std::string icon);
  void loadSpriteCache(const std::string& name, const std::string& path, const std::string& folder);
  void preLoadJNTX(const std::string& name);
  Action preLoadBuffTX(const std::string& name, float duration, int frames);
  static Sprite* getFZ(int soldierType, bool left);
  static Sprite* createFlag(int generalId, int soldierType, const std::string& name, bool left);
  static bool getIsEliteForce(int soldierType);

  // ---- The panel of the general under the finger (general_panel.cpp).
  void onTouchesBegan(std::span<const Touch> touches) override;
  void onTouchesMoved(std::span<const Touch> touches) override;
  void onTouchesEnded(std::span<const Touch> touches) override;
  void onTouchesCancelled(std::span<const Touch> touches) override { onTouchesEnded(touches); }
  Node* getGeneralInfo(const GeneralInfo& general, bool left);  // null if he is not in the tables
  void updateInfoText();
  void addIconToBg(Node* bg, const ActionBuffNew* buff, Vec at);

  // ---- Skills (skill_effects.cpp).
  void attck_launchIcon(XmlRecord skill, Round round);
  void attck_shotIcon(XmlRecord skill, Round round);
  void lanchSkillTX(u8 effectKind, XmlRecord skill, Round round, int index);
  static CCSkillTxInfo lanchSkillTXExt(int skillId, const std::string& attribute, XmlRecord skill);
  void runLaunchFiniteTimeTX(const std::string& name, float duration, int frameNum, Vec at, bool flipX);
  void runLaunchFiniteTimeTX_01(const std::string& name, float duration, int frameNum, Vec at, bool flipX);
  void runShotFiniteTimeTX(const std::string& name, float duration, int frameNum, Vec from, Vec to, bool flipX);
  void runEffectFiniteTimeTX(const std::string& name, float duration, int frameNum, Vec at, int tag, bool flipX);
  void callback_attackLanch();
  void callback_shotLanch();
  void callback_effectLanch();
  void addSkillBack(float seconds);
  void removeSkillBack(float);

  // ---- What they do to the troops (hits.cpp).
  void attck_effectIcon(XmlRecord skill, Round round);
  void hittedAction(Node* general);
  void attackAction(Node* general);
  void onBuff();
  void add_buff(XmlRecord skill, Round round);
  void showBuff(Round round, XmlRecord skill);
  void shiqi_effect(XmlRecord skill, Round round);
  void initShiQiInfo(Round round);
  Action createBufferAction(const std::string& name, int buffType);

  // ---- The run.
  PersonalBattleData* battleData;  // the scene's
  Weak<Layer> uiLayer;             // the BattleUILayer
  bool isPlaying = false;          // the first record of this run has been shown
  bool seeResult = false;          // the player has asked for the result: the run stops
  bool isOpenTX;                   // effects and their sounds are played
  float timeCoff;                  // multiplies durations
  int curRound = -1;
  XmlRecord lastSkill, lastShotSkill;
  Sprite* roundBanner = nullptr;
  int shownRound = -1;

  // ---- The troops.
  ByPlace<Sprite*> leftGenerals{}, rightGenerals{};
  ByPlace<i64> leftSoldiers{}, rightSoldiers{}, leftMaxSoldiers{}, rightMaxSoldiers{}, leftMorale{}, rightMorale{};
  ByPlace<SoldierSteps> leftSoldierSteps{}, rightSoldierSteps{};
  ByPlace<std::optional<Rect>> leftTouchRects, rightTouchRects;  // in screen points
  BuffSprites generalBuffLeft, generalBuffRight;
  Buffs leftBuffs, rightBuffs;

  // ---- The animations of the current record.
  int launchNum = 0, onLaunchNum = 0, effectNum = 0, onEffectNum = 0;  // started and ended
  std::vector<int> effectTags;
  Vec launchPoint;  // where trajectories start
  float attackDuration = 0;
  bool launcherIsLeft = false, demonShieldReady = false;
  ColourLayer* skillBack = nullptr;
  unsigned effectSoundId = 0;
  std::string effectSoundPath;

  // ---- The general's panel.
  Node* infoPanel = nullptr;
  GeneralInfo infoGeneral;
  bool infoIsLeft = false;
  Weak<Sprite> soldierBar, moraleBar;
  Rect soldierBarRect, moraleBarRect;
  Weak<TextNode> soldierLabel, moraleLabel;

  // ---- The background comes in a full size and in a small one ("2"), which does until the full one is there.
  std::string backImageName, backFrameName;
  std::string backPlist, backTexture, backPlistCopy, backTextureCopy, backPlist2, backTexture2;
  Sprite* backSprite = nullptr;
  bool isBackChecked = false, hasFullBack = false;

  // ---- Preloading.
  int preloadStep = 0;
  bool isResReady = false;
  std::vector<std::string> loadedPlists, missingPlists;  // sheets of effects
  std::vector<std::string> soldierSheets, missingFiles;  // sheets of soldiers
  std::vector<std::string> preloadedSounds, effectsToCreate, soldierFiles;
  std::map<std::string, bool> loadedEffects;
  std::map<int, bool> usedBuffTypes;
  std::map<std::string, Ref<Animation>> m_TXAnimation, soldierAnimations;

 private:
  using Ended = void (CCPersonerBattleLayer::*)();

  static constexpr int kFullMorale = 100;
  static constexpr int kTextZ = 2;  // names and numbers stay readable over effects and buffs

  // One general's entries in the arrays of his side.
  struct Troop {
    bool left;
    int position;
    Sprite*& sprite;
    i64 &soldiers, &maxSoldiers, &morale;
    SoldierSteps& steps;
    Vec& home;  // where it stands at rest
    std::optional<Rect>& touchRect;
    std::map<int, Sprite*>& buffSprites;

    Sprite* buffSprite(int type) const;
    Vec centre() const { return home + Vec(80, -31); }
    Vec forwards(float points) const { return {left ? points : -points, 0}; }
  };

  Troop place(bool left, int position);                 // 1 to 9
  std::optional<Troop> troop(bool left, int position);  // nothing where nobody stands
  std::optional<Troop> target(Round round, int index);
  const GeneralInfo* generalAt(bool left, int position) const;
  Round currentRound() const;  // null outside the report
  Node* scene() const;

  void buildField();
  void addTroop(const GeneralInfo& general, bool left);
  void resetField();
  void startPlay(bool again);
  void addStrategyCard(bool left, bool startsTheBattle);
  void advance(const char* caller);
  void showRecordAfterCurrent();
  void showLaunch(Round round);
  void showHit(Round round);
  void showRevival(Round round);
  void playSkillSound(XmlRecord skill, const char* attribute);
  void playHitSound();

  void beginLoading(Node* scene);
  void placeBackground(int z);
  void requireSheet(const std::string& plist, std::vector<std::string>& present, std::vector<std::string>& missing);
  void preloadTroops();
  void preloadRecord(const BattleSingleRound& round);
  void showLoading(const char* key, const std::string& progress);
  void closeLoading();
  void createAnimations();
  void fetchFullBackground();

  void closeInfoPanel();
  void addPanelBars(Node* panel);
  void addPanelBuffs(Node* panel);

  Sprite* addEffectSprite(Animation* animation, Vec at, bool flipX, int tag = kNoTag);
  Animation* effectAnimation(const std::string& name, int frameNum);
  void announceSkill(XmlRecord skill, int launchFlag, Vec troopAt);
  Action thenCall(Ended ended);  // unless the record has passed by then
  float secondsFor(int frames) const { return frames * 0.035f * timeCoff; }
  void drawLaunch(XmlRecord skill, const Troop& launcher);
  void drawTrajectory(XmlRecord skill, const Troop& target);
  void drawHit(XmlRecord skill, const Troop& target, int loss, int index);
  void drawMorale(XmlRecord skill, const Troop& target, int index);
  void playLaunchEffect(XmlRecord skill, const std::string& name, float duration, int frameNum, Vec at, bool flipX);
  void playCountedEffect(const std::string& name, float duration, int frameNum, Vec at, int tag, bool flipX);
  void removeEffectSprites();

  void showLoss(int skillId, const Troop& target, int loss);
  void showNumber(const std::string& text, Colour colour, Vec from, float riseSeconds);
  void lunge(const Troop& troop, float forwards, float secondsEachWay, Ended ended);
  int animateFigures(Node* general, const char* animationEnding, float seconds, Ended ended);
  static bool raisesDemonShield(int skillId) { return skillId == 388 || skillId == 470; }
  static void setBuffShown(Sprite* buff, bool shown);

  RecordGate gate_{this, [this] { showRecordAfterCurrent(); }};
  const char* advancedBy_ = "";  // for the log
  Sheets sheets_;
  ByPlace<Vec> leftHomes_, rightHomes_;
};

}  // namespace battle
