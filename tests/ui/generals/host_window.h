#pragma once

#include "protocol/general.h"
#include "state/generals.h"
#include "state/globel_value.h"
#include "support/robot.h"
#include "ui/dialog/window_bases.h"
#include "ui/generals/general_list.h"
#include "ui/generals/generals_panel.h"
#include "ui/kit/catalogue.h"

// A window with the list of generals at its usual place. Tests put their panels beside it.
struct HostWindow : CCDialogBase1 {
  explicit HostWindow(em_GeneralType kind = em_GeneralType::General)
      : generals(add(make<CCGeneralsPanel>(Vec{12, 11}, 0, kind, true, true), {12, 11})) {}

  // Fills the list with these generals, or with all.
  HostWindow* listing(std::initializer_list<u32> ids = {}) {
    std::vector<Protocol::SGeneralInfo*> some;
    for (u32 id : ids) some.push_back(roster::findGeneral(id));
    generals->updateGenerals(some.empty() ? GlobelValue::generalList : some, false);
    return this;
  }

  CCGeneralsPanel* generals;
};
