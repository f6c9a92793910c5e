#pragma once

#include "config/xml_data.h"
#include "ui/dialog/window_bases.h"
#include "ui/kit/kit.h"

namespace Protocol {
struct Packet_C2S_ResetMasterSkill;
}

namespace lord {

enum TalentPageId { kAttackPage = 1, kDefensePage, kEconomyPage, kUniversalPage, kStrategyPage };

// One page of the master's talents: a row for each, the points that are left, and the reset.
class TalentPage : public CCDialogBase1 {
 public:
  void loadMasterInfos(float);
  void waitAddRes(float);
  void menuResetCallback();
  void waitResetRes(float);

  void onLeave() override;

 protected:
  static constexpr int kQuestionZ = 2048;
  static constexpr Colour kPointsGreen{0, 255, 0};

  struct Row {
    XmlRecord talent;
    int key;      // by which the server knows the talent
    float lineY;  // of its labels, on the panel
    MenuItem* icon;
    Label *effect = nullptr, *count = nullptr;
    MenuItem* add = nullptr;
  };

  explicit TalentPage(TalentPageId id);

  virtual int keyOf(XmlRecord talent) const = 0;
  virtual void addLabels(Row& row) = 0;
  virtual int spentOn(XmlRecord, int points) const { return points; }  // what so many upgrades have cost
  // True while the talent takes more points.
  virtual bool showPoints(Row& row, int points) = 0;
  virtual void menuCallback(const Row& row) = 0;
  virtual void noticeMenuCallback(const Row& row);
  virtual std::string pointsLine() const;
  virtual Protocol::Packet_C2S_ResetMasterSkill resetRequest() const;
  virtual void rowsBuilt() {}
  virtual void pointAdded() {}

  int recordedPoints(int key) const;
  void askToAdd(const Protocol::Packet& request);

  const TalentPageId pageId;
  std::vector<Row> rows;
  Menu* addMenu = nullptr;
  Sprite* panel = nullptr;
  int pointsLeft = 0;

 private:
  void load();
  void addRow(XmlRecord talent);
  void setAddButtonVisiable();
  void resetLeftPointLableStr(int left);
  void resetButtonStr(int allocated);
  static void loadOtherSkill();

  XmlRecord record_;
  Menu* iconMenu_ = nullptr;
  MenuItem* reset_ = nullptr;
  Label* pointsLabel_ = nullptr;
  int total_ = 0;
};

}  // namespace lord
