/*
 * Holds what the court and its pages share: the player's position and rights, the labels and
 * colours of a position, the switch between pages and the report on a largess. Its dialog base
 * class gives each page a row of tabs and a toast layer above the menu.
 */
#include "country/politics_page.h"

#include "config/lookups/master_lookups.h"
#include "protocol/country.h"
#include "state/globel_value.h"

namespace country {

int ownPosition() { return GlobelValue::loadmainInfo.officer; }
// The rights are bits of one number. With 10, binary 1010, bits 1 and 3 are set: issuing an order
// and largess are allowed, while 10 >> 4 & 1 gives 0 for joining a war.
bool getHasRight(Right right) { return MasterLookups::getOfficerRight(ownPosition()) >> right & 1; }
Colour positionColour(int position) { return colourOf(MasterLookups::getOfficerColor(position)); }

Label* positionLabel(Node* parent, int position, Vec at) {
  return label(parent, MasterLookups::getOfficerName(position), at, 18, positionColour(position));
}

void openPage(int page) {
  // Must keep the order of the enum Page, whose value is the index. at throws on a number outside
  // 0 to 3.
  constexpr std::array kWindows{"CCCountryPolitics", "CCCountryWar", "CCCountryOfficer", "CCCountryTreasury"};
  openWindow(kWindows.at(page));
}

std::string pageName(Page page) { return gameText(strf("politics.%d", page)); }

bool tellLargess(CCNoticeLayer* toasts) {
  constexpr std::array kTexts{"politics.largarsssuccess", "politics.havegivenlargerss", "politics.lackresource",
                              "politics.waring", "politics.largarssfail"};
  // Results past the table share its last text: 9 becomes 4, the general failure.
  const size_t result = std::min<size_t>(GlobelValue::largerssRet, kTexts.size() - 1);
  toast(kTexts[result], result == 0 ? kToastPale : kToastRed, kScreenCentre, toasts);
  return result == 0;
}

MenuItem* iconButton(Menu* menu, Looks looks, const char* icon, Vec at, int tag, TapCallback tap) {
  MenuItem* item = button(menu, {.looks = looks, .at = at, .tag = tag}, std::move(tap));
  picture(item, icon, item->contentSize().centre());
  return item;
}

CCPoliticsDialog::CCPoliticsDialog(Page shown)
    : ModalLayer({.back = "UI/a/a107.png"}), toasts(add(make<CCNoticeLayer>(), {}, kToastsZ)) {
  // Under the toasts.
  menu->setZ(kToastsZ - 1);
  float x = 67;
  for (Page page : kPagesWithButton) {
    button(menu, {{"c200_1.png", "c200_1.png", "c200_2.png"}, pageName(page), {x, 455}, page, 17},
           {this, &CCPoliticsDialog::menuCallback})
        ->setEnabled(page != shown);
    x += 110;
  }
}

void CCPoliticsDialog::menuCallback(Object* tab) {
  openPage(static_cast<Node*>(tab)->tag());
  removeFromParent();
}

void CCPoliticsDialog::addPageTurners(TapCallback tap, int previousTag, int nextTag) {
  iconButton(menu, "c56", "d724.png", {195, 41}, previousTag, tap);
  iconButton(menu, "c56", "d725.png", {361, 41}, nextTag, tap);
}

}  // namespace country
