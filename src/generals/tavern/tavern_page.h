#pragma once

#include "generals/tavern/rules.h"
#include "protocol/tavern.h"
#include "ui/kit/kit.h"

namespace generals {

// The tavern: three visitors to talk to, and the ways of bringing new ones in.
class CCTarvernDialog : public ModalLayer {
 public:
  static constexpr int kDialogZ = 100;

  CCTarvernDialog();
  void loadRes(bool ok, int code);
  void waitLoadTavernInfo(float);
  void msgReceiveCallBack(float);
  void updateLeftCDTime(float);

  void menuCallBack(Object* sender);
  void menuNPCTalkCallBack(Object* sender);
  void onOk(bool ticked);  // takes the pending action's next step

  void sendAddAttrMsg(int generalId);  // gives him the points of the last talk
  void createGeneralAtt();
  void createSpecialGenerals();
  const CCTavernActivityInfo* activityNpc(int id) const;

  void autoTalkWithNPCExt();
  void autoTalkWithNPC(float);
  void stopAutoTalkWithNPC();

 private:
  enum ButtonTag { kLookTag = 1, kInviteTag, kCloseTag, kArrowTag, kImmortalTag, kRunTag, kBankTag };
  enum Action { kNothing, kPaidLook, kPaidInvite, kTalk, kLook, kInvite, kFreeLook, kFreeInvite };
  static constexpr int kNobody = -1, kTalkQuestion = 62, kWarningQuestion = 65, kFullProgress = 100;

  // A way of replacing the visitors.
  struct Renewal {
    Action free, paid, send;
    int question, price;
    const char *freeKey, *priceKey;
    int (*freeADay)(int cityLevel);
    u32 Protocol::Packet_S2C_TavernFreeExpireTime::*used;

    bool isFree() const;
  };
  static const Renewal kLooking, kInviting;

  void addCounters();
  void addProgressBar();
  void updateTalkNum(i64 used);
  void updateCityName(int cityId);
  void updateProcess(i64 value, int max);
  static void updateLableInfo(Label* label, const std::string& text);
  void updateGeneralInfo();
  MenuItem* createItem(Vec at, int kind, int id, int tag);
  static void createGeneralAttItem(int kind, int points, Node* panel, Vec at);
  void showSidePanel(bool shown);

  void addActivityNPCInfo();
  void updateActivityTime();

  bool busy() const { return asking_ || allocating_; }
  bool mayMeetImmortal() const { return lastProgress_ >= kFullProgress; }
  bool affords(i64 price);  // if not, tells the player and ends the automatic run
  void askBefore(Action action, Question box);
  void askPrice(Action action, int questionId, const char* key, std::function<i64()> price);
  void offer(const Renewal& renewal);
  void confirm(const Renewal& renewal, bool ticked);
  int findSpecialNpc() const;
  void hearAnswers();
  void request(const Protocol::Packet& packet, u32 answer, AskOpt options);
  void requestImmortal();
  void talk();
  void tellTalkPrice() const;

  void onVisitors(const std::vector<Protocol::TavernNpcInfo>& visitors, u32 progress);
  void onTalked();
  void onSpecialVisitor();
  void onAllocated();
  void dismissSelected();
  Node* openTalk(int id, int kind);
  void closeTalk();

  static int getNPCConfigId(int npcId);
  static int getAutoTalkGeneralId(int effectType, int effectValue);
  bool autoTalk();
  void autoTalked();
  void autoAllocated(u32 generalId);
  void scheduleStep();
  void endTurn();

  std::optional<ScreenName> name_;
  std::map<int, CCTavernActivityInfo> activityNpcs_;
  std::vector<Protocol::TavernNpcInfo> visitors_;
  std::vector<MenuItem*> visitorItems_;
  Protocol::TavernNpcInfo lastTalk_;
  int seat_ = kNobody;  // of the visitor talked to
  Action pending_ = kNothing;
  std::optional<i64> lastProgress_;
  // What a run asks for holds no buttons.
  bool asking_ = false, allocating_ = false, running_ = false;
  int m_iDrinkNum = 0, chosenGeneral_ = kNobody;

  Label *cityLabel_ = nullptr, *talksLabel_ = nullptr, *progressLabel_ = nullptr;
  Label *activityTime_ = nullptr, *activityNote_ = nullptr;
  MenuItem *runButton_ = nullptr, *arrow_ = nullptr, *sidePanel_ = nullptr;
  Sprite* fill_ = nullptr;
  Node* cards_ = nullptr;
  Weak<Node> talkDialog_;
};

inline constexpr Colour kTavernCaption{255, 255, 176};

i64 tavernPrice(i64 gold);  // after the discount

// The page that opened one of the tavern's dialogs, if one did.
inline CCTarvernDialog* tavernOf(const Open& open) { return dynamic_cast<CCTarvernDialog*>(open.opener); }

}  // namespace generals
