#pragma once

#include "family/school/school_looks.h"

namespace family {

// Where a child gets its teacher and is trained, and where a graduate's figures stand.
class ChooseTeacherBefore : public Layer {
 public:
  static constexpr int kFirstPeriodTrainings = 120;
  static constexpr int kTeacherPrice = 20, kTeacherPrompt = 39;  // of another one than the first
  static constexpr int kBlessingPrice = 10, kBlessingDiscount = 25;
  enum class View { NoTeacher, Training, Graduate };

  ChooseTeacherBefore(int childIndex, View view, bool makeGeneral);

  void chooseTeacherOver();
  void switchBlessing(bool on);
  void startOneKey(int trainings);

  // The ways onward of a graduate.
  void reStudyBack();
  void reStudyAttr();
  void reStudySkill();
  void awakenCallBack();

  bool onTouchBegan(const Touch& touch) override;
  void onTouchEnded(const Touch& touch) override;
  void onTouchCancelled(const Touch& touch) override { onTouchEnded(touch); }
  void onLeave() override;

 private:
  static constexpr int kNothing = -1;
  using RankColours = std::array<Colour, 3>;
  static constexpr RankColours kOfferColours{kCream, kBlue, kRed}, kResultColours{kBlue, kWhite, kRed};
  struct Relearning;

  // ---- What it shows: training_panel.cpp, graduate_view.cpp.
  void init(View view);
  void addDetails(const Child& child);
  void addProgress(const Child& child);
  void showProgress(const std::string& percent);
  void refreshJindu();
  void addTraining(const Child& child);
  void showFreeTrainings(i64 left);
  void refreshMenu(const RankColours& colours);
  void clearItems();
  void clearSelection();
  MenuItem* addItem(int place, int tag, XmlRecord record, const std::string& icon, TapCallback tap);
  void chooseProject(Object* sender);
  void removeBubbles();
  void backpage();
  void goNextPage(int series);
  void oneKeyTrain();
  void previewChildinfo();
  void addGraduate(const Child& child);
  void advancedCallBack();
  void addGraduateFigures(Node* table, const Child& child);
  void showAchivementsGet(const std::vector<int>& achievements);

  // ---- What it asks of the server: training_actions.cpp.
  void toTrain();
  void train();
  void trainProjectSchedule(float);
  void showProjectResult();
  void finishFirstPeriod();
  void changeTo2();
  void trainSeries(const Child& child);
  void toTrainS2Schedule();
  void lastTrainSchedule();
  void makeGeneral(int position);
  void firstOutSchedule();
  void playResult(bool success);
  void reProject();
  void refreshProjects();
  void reProjectSchudule();
  void trainBestProject();
  void stopOneKey();
  bool canPay(i64 gold);
  void confirmUnlessTicked(int prompt, Saying text, std::function<void()> then);
  void askForChild(int position, std::function<void()> then);
  void chooseTeacher();
  void reStudy();
  void reStudySchedule(int position);
  bool isLocked() const;
  void offerRelearning(const Relearning& how);
  void relearn(const Relearning& how);
  void outGeneralSchedule();
  void reStudyScheduleExt(float);
  void awaken();
  void awakenSchedule(float);
  void awakenScheduleExt();
  void chooseAgain();

  int childIndex_;
  View view_ = View::NoTeacher;
  Sprite *background_ = nullptr, *infoPanel_ = nullptr;
  Menu *menu_ = nullptr, *projectMenu_ = nullptr;
  Weak<Sprite> progressBar_;
  Weak<Label> percentLabel_, freeTrainLabel_, skillValueLabel_;
  Weak<TickBox> blessing_;
  Weak<Node> skillTip_;
  std::vector<Weak<Node>> achievementIcons_;
  i64 trainings_ = 0, freeTrainings_ = 0;
  int selection_ = kNothing;  // the place of a project, or the ident of a detail series
  bool detailPage_ = false;
};

}  // namespace family
