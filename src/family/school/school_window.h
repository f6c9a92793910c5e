#pragma once

// Open it by name; without "child" the first one is chosen:
//
//   openWindow("SchoolDialog", {.z = 56, .p = jsonOf({{"child", position}})});
//
// What lies in it finds it with `ancestor<SchoolDialog>()`.

#include "family/school/children_list.h"
#include "ui/kit/modal_layer.h"
#include "ui/kit/with_files.h"

namespace family {

class SchoolDialog;

enum class ChildCardMode { Grades, FaceChoice, GraduationChoice, Numbers };

// The school's list: a tap on a child shows the panel of its stage.
class SchoolSonsList : public ChildRows {
 public:
  explicit SchoolSonsList(SchoolDialog* school);

  void chooseChild(int position) override;
  void chooseChild111(int position);  // the same, a moment later
  void resetChildName(const std::string& name, int position);
  bool hasChoice() const { return hasRow(chosen_); }

 private:
  void fillRow(SpriteItem* row, const Child& child) override;
  void renameCallback(int position);
  void waitRedChildInfo(float);

  SchoolDialog* school_;
};

// The children's school, from which every step of a child starts.
class SchoolDialog : public ModalLayer {
 public:
  static constexpr int kTag = 910, kPanelTag = 8989, kTrainingTag = 89898;

  explicit SchoolDialog(int selectedIndex = kNoChild);

  SchoolSonsList* list() const { return list_; }
  // Each takes the place of the panel that is shown.
  void showPanel(Node* panel, int tag = kPanelTag, int z = 10);
  void showCard(int position, ChildCardMode mode);
  void showGraduate(int position, bool makeGeneral = false, int z = 10);

 private:
  friend class SchoolSonsList;

  void init();
  void start();
  void childrenChanged(float);
  void makesure();
  void goToRoom();
  void childNoticeCallBack();

  Sheets sheets_;
  SchoolSonsList* list_ = nullptr;
  MenuItem* goButton_ = nullptr;
  int selectedIndex_;
  bool graduationDue_ = false;
};

}  // namespace family
