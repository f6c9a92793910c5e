// The entry's ways in for developers.

#include "login/game_entry.h"
#include "login/login_tools.h"
#include "platform/settings.h"
#include "ui/kit/kit.h"
#include "ui/resources/resource_download.h"
#include "ui/widgets/text_input.h"

namespace login {
namespace {

constexpr Piece kForm[] = {
    picture("UI/a/a328.png", {400, 290}),
    picture("UI/a/a356.png", {400, 255}),
    picture("UI/a/a356.png", {280, 305}).scaled(0.6f, 1),
    picture("UI/a/a356.png", {510, 305}).scaled(0.6f, 1),
    button("c48", "login", {400, 190}, calls<&CCGameEnter::menuOkCallback>).font(18, kWhite),
};

TextFieldTTFDefaultTest* addField(Node* parent, Vec at, float width) {
  auto* field = parent->add(make<TextFieldTTFDefaultTest>(), {});
  field->place(at, kBottomLeft, {at, {width, 35}});
  return field;
}

}  // namespace

void CCGameEnter::getServers(float) {
  unschedule(&CCGameEnter::getServers);
  loginManager().registGame_pelmar(settings::text("login.test_account"), settings::text("login.test_password"), {});
}

void CCGameEnter::waitGetServer(int, std::vector<GameServerInfo>& servers) {
  if (servers.empty()) {
    notice("pretext.login.text12", 100, this);
    return;
  }
  chosenServer_ = storedServerIn(servers).value_or(servers.front());
  schedule(&CCGameEnter::loginGame);
}

void CCGameEnter::loginGame(float) {
  unschedule(&CCGameEnter::loginGame);
  loginManager().loginDebug(loginManager().getLoginName(), chosenServer_, {this, &CCGameEnter::debugLoginCallback});
}

void CCGameEnter::debugLogin() {
  runningScene()->removeChildByTag(CCResourceDownload::kTag);
  addPieces(this, kForm, {.menu = addMenuTo(this, 10000)});
  accountField_ = addField(this, {259, 240}, 270);
  addressField_ = addField(this, {209, 300}, 162);
  reportField_ = addField(this, {439, 300}, 162);
  walledField_ = addField(this, {384, 300}, 50);
  addressField_->setTextFieldDetachCallback({this, &CCGameEnter::ipTextCallback});
  initDebugData();
}

void CCGameEnter::initDebugData() {
  addressField_->setText(settings::text("login.debug_server"));
  ipTextCallback();
  walledField_->setText("0");
  accountField_->setText(settings::text("login.debug_account"));
}

void CCGameEnter::ipTextCallback() { reportField_->setText(addressField_->text()); }

void CCGameEnter::menuOkCallback(Object*) {
  CCProgress::openProgress();
  const std::string walled = walledField_->text().empty() ? "0" : walledField_->text();
  const GameServerInfo server(
      {"yomyomyxo", addressField_->text(), reportField_->text(), "9118", "zad", "", walled, "kilok", "zuczuc"});
  std::string account = accountField_->text();
  loginManager().loginDebug(TextTools::trim(account), server, {this, &CCGameEnter::debugLoginCallback});
}

// The loading screen tries a failed connect once more.
void CCGameEnter::debugLoginCallback(bool, int) {
  CCProgress::closeProgress();
  GameUserData::s_isLogined = true;
  goToLoading();
}

}  // namespace login
