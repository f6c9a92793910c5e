#pragma once

#include "config/xml_data.h"
#include "ui/dialog/file_checked_dialog.h"

namespace generals {

// Offers the generals who may take a free position of the stage.
class ChooseGeneralDialog : public PBDialogBase {
 public:
  static ChooseGeneralDialog* create(int posType);
  explicit ChooseGeneralDialog(int posType) : posType_(posType) {}

  void setHanle(Callback<int> chosen) { chosen_ = std::move(chosen); }  // gets the general's id
  static std::vector<XmlRecord> getGeneralsByType(int posType);

  void addDownloadFiles() override;
  void initUI() override;

 private:
  void ItemMenuCallback();

  const int posType_;
  int generalId_ = 0;
  Callback<int> chosen_;
};

// A general's head with his name on a band, as the stage shows it. Null for an unknown general.
Sprite* bandedHead(int generalId);

}  // namespace generals
