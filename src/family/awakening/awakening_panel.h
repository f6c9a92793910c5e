/*
 * Declares the awakening panel and the list helpers that its companion windows share. The panel
 * has three ordinary study slots and a special one, and its callbacks lead from a tapped slot to a
 * study. A one-key run is handed over with setAutoAwakenInfo and then started with
 * beginAutoAwaken, in that order. The special event window reports back through
 * waitstudyCallBackExt when its story is over.
 */
#pragma once

#include "family/school/school_looks.h"
#include "ui/kit/with_files.h"

namespace family {

// Progress that counts as complete. The progress window shows progress * 100 / 600, so 300 reads
// as 50 of 100.
inline constexpr int kFullAwakening = 600;

// The part of the server's fixed lists that counts.
std::vector<int> awakeningEvents();
std::vector<int> awakeningStudies();
std::string combinationGift(XmlRecord combination);  // "name*count" of its first reward
void loadAwakeningSheets(Sheets& sheets);

class ResourceItem;

// A graduate's awakening in the school: three studies and a special slot.
class CCAwakenDialog : public Layer {
 public:
  // The values run on from 108, so kBestOnly is 109 and kGoodOrBest is 110. The one-key window
  // also uses them as tick box tags, where they must stay below 200 to be treated as modes.
  enum Mode { kFirstSlot = 108, kBestOnly, kGoodOrBest };

  explicit CCAwakenDialog(int childIndex);

  void setAutoAwakenInfo(int count, int mode, bool unlockSpecial, bool studySkill);
  void beginAutoAwaken();
  void waitstudyCallBackExt();
  void onLeave() override;

 private:
  // Slots 0 to 2 are ordinary and 3 is the special one, which is why slots_ has four entries and
  // hits_ has three.
  static constexpr int kSpecialSlot = 3, kUnlockPrice = 50;
  struct Run {
    int left, mode;
    bool unlockSpecial, studySkill;
  };

  // ---- What it shows.
  void build();
  void addResources();
  void updateResourceInfo();
  void updateLeftTimes(i64 studies, bool refreshIsFree);
  void loadAwakenInfoExt();
  void loadAwakenInfo();
  void showSlots();
  MenuItem* createSlot(int slot, int kind, const Text& title, const std::string& icon, Vec at);
  void createStudyItem(int slot, XmlRecord study, Vec at);
  void createStudySpecialItem(Vec at);
  static int specialSlot();
  static int skillPrice(int skillId);
  static i64 materialCount(int costType);  // no limit for what is no material

  // ---- What the player does.
  void studyCallBack(int slot);
  void studyCallBackExt(int slot);
  void takeSpecialSlot();
  void study(int slot);
  void waitstudyCallBack();
  void refreshCallBack();
  void refreshCallBackExt();
  void stopAwakeCallBack();
  void waitStopAwakeMsg(float);
  void showRules();
  void showProgress();
  void autoAwakenCallBack();

  std::optional<int> getAwakenItemsByType(int kind) const;
  std::optional<int> nextAutoSlot() const;
  void closeAutoAwaken();
  void confirm(int prompt, Question box, std::function<void()> then);
  void confirmPrice(int prompt, const char* key, std::function<int()> price, std::function<void()> then);
  std::string materialsFor(int slot) const;
  bool canPay(i64 gold);
  void askRow(bool refresh);
  void askBlocked(const Protocol::Packet& request, AnswerIds answers, std::function<void()> then);
  void block();
  void unblock();
  void chooseAgain();

  const int childIndex_;
  Sheets sheets_;
  Sprite* panel_;
  Node* effects_;
  Menu* menu_;
  Label *freeStudies_, *freeRefresh_;
  std::vector<ResourceItem*> resources_;
  std::array<Weak<MenuItem>, kSpecialSlot + 1> slots_;
  std::array<bool, kSpecialSlot> hits_{};
  int selectedSlot_ = 0;
  std::string costText_;
  bool skillStudySent_ = false, asking_ = false;
  std::optional<Run> run_;
};

}  // namespace family
