#pragma once

#include "config/xml_data.h"
#include "ui/dialog/window_bases.h"

namespace generals {

// A general's skill, what further levels add to it, and the cards that buy them.
class GeneralSkillUpgradePanel : public ModalLayer {
 public:
  // The general, his skill and its upgrade must be known: see `canShow`.
  GeneralSkillUpgradePanel(int generalId, CCDialogBase1* owner);
  static bool canShow(int generalId);

  void updateSkillDesInfoExt();
  i64 getCardNum() const;
  static i64 getCardNumExt(int cardId);
  static std::string getTotalDes(XmlRecord upgrade, int level);
  static std::string getTotalDesExt(XmlRecord upgrade, int step);  // of an ordinary level (1) or a tenth one
  void closeDialog();

  void waitUpGradeCallBack(float);
  void runBattleSence(float);

 private:
  struct CardRow {
    Node* tick = nullptr;
    Label* count = nullptr;
  };

  void addDescriptions();
  CardRow addCardRow(const Text& name, int tag, float y);
  void menuRadioCallBack(Object* sender);
  void menuShowCampaignCallBack();
  void menuUpGradeCallBack();
  void showCallBack(Object* sender);

  int generalId_, skillId_, level_;
  XmlRecord upgrade_;
  Weak<CCDialogBase1> owner_;
  bool universalChosen_ = false;
  Menu* buttons_;
  Label *description_, *levelLine_, *total_;
  CardRow own_, universal_;
};

}  // namespace generals
