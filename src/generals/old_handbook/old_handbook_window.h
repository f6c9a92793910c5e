#pragma once

#include "config/xml_data.h"
#include "protocol/evaluation.h"
#include "ui/dialog/dialog_template.h"

namespace generals {

inline constexpr u32 kTagVotedAnswer = Protocol::Packet_S2C_GeneralEvaluateAdd::kId,
                     kTagCountsAnswer = Protocol::Packet_S2C_GeneralEvaluateInfo::kId;

// The older handbook: a list of generals on the left, the chosen one on the right.
class CCHandBookDialog : public CCDialogUiExt<CCHandBookDialog> {
 public:
  CCHandBookDialog();

  void OnInit() override;
  void OnInitScrollView(std::vector<InitViewStu>& views) override;
  void OnClick(int tag) override;
  bool OnCmdIdObserver(int cmdId) override;
  void TextFieldSearchCallback(int);

  int listChoice = 0;  // whom he has tapped on the list; 0 once he turns the page

  // ---- The right side, in general_detail.cpp.
  static XmlRecords getGeneralInfoByName(const std::string& name);
  void updateGeneralInfo(int generalId);
  void createTag();
  void headIconsCallback(Object* sender);

 private:
  enum Tag { kClose = 1, kFirstCamp, kHotLine = 6, kEvaluate, kSkill, kSearch, kClearSearch };

  // Made anew at every rebuild.
  struct Detail {
    Node *portrait, *tags, *stages;
    Label *name, *usage, *skill, *occupation, *access;
    std::vector<Label*> values;
  };

  void showPage(int page);
  void addDetail(Node* back);
  void addAttributes(Node* sheet);
  void showAccess(const std::string& text);
  void showStages(const XmlRecords& stages);

  int page_ = 0;  // none until the statistics have come
  int generalId_ = 0;
  std::string lastSearch_;
  TextField* searchField_ = nullptr;
  Detail detail_{};
};

}  // namespace generals
