#pragma once

#include "protocol/appointment_stage.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/pieces.h"

namespace generals {

// Asks before a general leaves the stage, and shows the level to which he goes back.
class GeneralAppointStageDownDialog : public PBDialogBase {
 public:
  static GeneralAppointStageDownDialog* create(Protocol::InheritGeneralCell cell);
  explicit GeneralAppointStageDownDialog(Protocol::InheritGeneralCell cell) : cell_(cell) {}

  void setHandle(Callback<> confirmed) { confirmed_ = std::move(confirmed); }
  void addDownloadfiles();
  void initUI() override;

 private:
  void addGeneral(u32 generalId, u32 level, float x, Colour colour);
  void ItemMenuCallback(Object* sender);

  const Protocol::InheritGeneralCell cell_;
  Callback<> confirmed_;
};

}  // namespace generals
