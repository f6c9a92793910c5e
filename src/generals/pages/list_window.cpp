/*
 * Gives the pages their list of generals, the card tied to it and the filling from global state.
 * addList has to come first, because addCard and showGenerals write through the panel that it
 * makes.
 */
#include "generals/pages/list_window.h"

#include "protocol/general.h"
#include "protocol/requests/generals.h"
#include "state/globel_value.h"
#include "ui/generals/info_column.h"

namespace generals {
namespace {

constexpr Vec kListAt{12, 11}, kCardAt{143, 11};
constexpr int kCardZ = 5;

}  // namespace

void ListWindow::addList(em_GeneralType kind, i32& row, int z) {
  // Kept as a pointer until onLeave writes to it, so the caller's variable must outlive the page.
  row_ = &row;
  m_generalsPanel = add(make<CCGeneralsPanel>(kListAt, row, kind, true, true), kListAt, z);
  if (!GlobelValue::isloadGenerals) Protocol::Packet_C2S_AllGeneralInfo().send();
}

CCGeneralInfoPanelNew* ListWindow::addCard(bool restricted) {
  auto* card = add(make<CCGeneralInfoPanelNew>(false, this, restricted), kCardAt, kCardZ);
  m_generalsPanel->setInfoPanel(card);
  return card;
}

void ListWindow::showGenerals() {
  m_generalsPanel->updateGenerals(GlobelValue::generalList, false);
  m_generalsPanel->setMainGeneral(GlobelValue::allGeneralInfo.mainGeneralId);
}

void ListWindow::onLeave() {
  // A page can be left before addList has run, and then row_ is null as well.
  if (m_generalsPanel) *row_ = m_generalsPanel->selectIndex;
  CCDialogBase1::onLeave();
}

}  // namespace generals
