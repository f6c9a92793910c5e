/*
 * Lists the roles of an account and lets the player enter with one, make it the default or rename
 * it. The roles stay in LoginStore::multiInfo, and a card's tag is its index there, so the list
 * and the dialog must keep to the same order. Each request names a method that waits for its
 * answer. Entering runs from enterGame through enterAs and enterGameSchedule to loadCharInfo,
 * which opens the city; a rename joins this path at enterAs.
 */
#include "login/roles/role_choice_dialog.h"

#include "login/form_rows.h"
#include "login/login_scene.h"
#include "login/login_tools.h"
#include "login/roles/name_change_dialog.h"
#include "net/role_entry.h"
#include "protocol/account.h"
#include "protocol/requests/account.h"
#include "state/store/login.h"
#include "ui/dialog/socket_error_layer.h"
#include "ui/kit/kit.h"
#include "ui/kit/with_files.h"

using namespace Protocol;

namespace login {
namespace {

constexpr int kNoDefault = -1, kRenameZ = 56;
constexpr Colour kRoleGold{250, 255, 2};
constexpr float kListWidth = 760, kRowHeight = 110;
constexpr const char* kEmblems[] = {"d371.png", "d370.png", "d374.png", "d373.png"};

// Gives the stored list itself, not a copy, so a rename made through it is seen wherever the store
// is read.
std::vector<AccountInfo>& roles() { return LoginStore::multiInfo.roles; }

void fillCard(MenuItem* card, const AccountInfo& role) {
  struct Value {
    Text caption;
    Vec at;
    i64 number;
    Colour colour;
  };
  // i16 reads a value as signed 16 bits: 65535 would show as -1.
  const Value values[] = {{"eq2", {180, 40}, i16(role.eq2Value), kWhite},
                          {"festival.soul", {350, 40}, role.soulValue, {104, 201, 244}},
                          {"dialog.official.text3", {500, 40}, role.officialValue, kWhite},
                          {std::string("VIP"), {180, 10}, i16(role.vipLevel), {253, 154, 0}},
                          {"dialog.intensify.text9", {350, 10}, role.intensifyValue, kRoleGold}};
  label(card, std::string(role.label), {180, 70}, 21, kRoleGold, kBottomLeft);
  // The tag lets changeNameShow find this label again after a rename.
  label(card, std::string(role.roleName), {400, 70}, 21, kRoleGold, kBottomLeft)->setTag(RoleList::kNameTag);
  for (const Value& value : values) {
    label(card, value.caption, value.at, 18, kWhite, kBottomLeft);
    label(card, std::to_string(value.number), value.at + Vec{60, 0}, 18, value.colour, kBottomLeft);
  }
  // A country outside 0 to 3 has no emblem, and the card goes without one.
  if (role.country < std::size(kEmblems)) picture(card, kEmblems[role.country], {65, 55}, kCentre, 100);
  // Each card carries its tick from the start, hidden; tickOnly merely shows or hides it and
  // relies on its being there.
  card->add(spriteOf("d849.png"), {card->width() - 50, card->height() / 2}, 1, RoleList::kTickTag)->setVisible(false);
}

// Whoever scrolls has chosen none.
class RoleMenu : public InScrollView<MyRadioMenu> {
 public:
  // The item is let go before the base class handles the end of the touch, so a drag does not
  // count as a tap on a card.
  void onTouchEnded(const Touch& touch) override {
    if (isDrag(touch.start, touch.location)) letGo(), current_ = nullptr;
    MyRadioMenu::onTouchEnded(touch);
  }
};

const Door kDoor = door("CCMultiLoginDialog", [](const Open& open) -> Node* {
  return make<CCMultiLoginDialog>("UI/a/a416_2.png", dynamic_cast<Node*>(open.opener), open.z);
});

}  // namespace

// True if nothing but digits follows the last "--". In "Zhao--12" the mark is at 4 and the check
// starts at 6, so it is a merge name; "Zhao--a" is not. A name that ends in "--" counts as one
// too, as no other character follows.
bool isMergeName(std::string_view roleName) {
  const size_t mark = roleName.rfind("--");
  return mark != roleName.npos && roleName.find_first_not_of("0123456789", mark + 2) == roleName.npos;
}

// From three roles on, the list scrolls in a view 330 high. Three roles make the content 3 * 110 +
// 20 = 350 high, and their cards are placed at y 295, 185 and 75, the first on top.
RoleList::RoleList(CCMultiLoginDialog* dialog) : dialog_(dialog) {
  const int count = roles().size();
  const bool scrolls = count >= 3;
  const float contentHeight = kRowHeight * count + (scrolls ? 20 : 0);
  setViewSize({kListWidth, scrolls ? 330 : 130 * count});
  setContentSize({kListWidth, contentHeight});
  setDirection(kVertical);
  setPosition({20, 75});

  menu_ = addMenuTo<RoleMenu>(this, 10);
  // Reset before the loop, so that no index from an earlier list remains if none of these roles is
  // the default.
  LoginStore::morenRole = kNoDefault;
  for (int i = 0; i < count; ++i) {
    const Vec at{375, contentHeight - kRowHeight * (i + 0.5f)};
    MenuItem* card = button(menu_, {.looks = "UI/a/a470", .at = at, .tag = i, .z = 200}, {this, &RoleList::select});
    fillCard(card, roles()[i]);
    if (roles()[i].isDefault != 1) continue;
    LoginStore::morenRole = i;
    chosen_ = card;
    // Reaches just the cards made so far, which is enough: those still to come start with a hidden
    // tick.
    tickOnly(i);
    menu_->setOnSelectItem(card);
    dialog->changeButtonStatus(false);
  }
  scrollToStart();
  CCProgress::closeProgress();
}

void RoleList::select(Object* item) {
  const int index = senderTag(item);
  // The cast turns a negative tag into a huge index, which is refused like one past the end.
  if (size_t(index) >= roles().size()) return;
  chosen_ = menu_->child<MenuItem>(index);
  tickOnly(index);
  dialog_->changeNameButton(isMergeName(roles()[index].roleName));
  // The role that is already the default needs no button to make it so.
  dialog_->changeButtonStatus(index != LoginStore::morenRole);
}

void RoleList::tickOnly(int index) {
  for (Node* card : menu_->children()) card->childByTag(kTickTag)->setVisible(card->tag() == index);
}

CCMultiLoginDialog::CCMultiLoginDialog(std::string backgroundFile, Node* parentLayer, int z, float, float, float, float)
    : loading_(parentLayer), m_background(std::move(backgroundFile)) {
  runningScene()->addChild(this, z);
  withFiles(this, {{"UI/a/a470_2.png", "UI/a/a470_1.png"}}, &CCMultiLoginDialog::resCheckRes);
}

// A failed check closes the dialog the same way as its close button. m_ready has to be set before
// init, because the RoleList made there calls changeButtonStatus, which ignores calls until then.
void CCMultiLoginDialog::resCheckRes(bool ok, int) {
  if (!ok) return removeCallBack(nullptr);
  CCProgress::openProgress();
  m_ready = true;
  init(m_background);
}

void CCMultiLoginDialog::init(const std::string& backgroundFile) {
  addFrame({.back = backgroundFile.c_str(), .close = nullptr, .menuZ = 10});
  const int width = background->width(), height = background->height();
  label(background, "hefudenglu.choose", {width / 2, height - 55}, 24, kRoleGold, kCentre, 200);
  button(menu, {.looks = "c52", .at = kScreenCentre + Vec{width / 2 - 50, height / 2 - 40}},
         {this, &CCMultiLoginDialog::removeCallBack});

  const auto addButton = [this](const char* key, float x, void (CCMultiLoginDialog::*tap)(Object*)) {
    return button(menu, {.looks = "c249", .text = key, .at = {x, 42}, .size = 24, .colour = kRoleGold, .off = {5, -5}},
                  {this, tap});
  };
  addButton("hefudenglu.enter", 150, &CCMultiLoginDialog::enterGame);
  m_defaultButton = addButton("hefudenglu.moren", 400, &CCMultiLoginDialog::chooseRole);
  m_renameButton = addButton("hefudenglu.change", 650, &CCMultiLoginDialog::changeRoleName);
  m_renameButton->setVisible(false);

  // Made after the buttons, since its constructor may already hide the default button. m_roleList
  // is not set until that constructor returns.
  m_roleList = make<RoleList>(this);
  addChild(m_roleList, 100);
  // The loading screen below has stopped watching the link.
  if (!parent()->child<CCSocketErrorLayer>()) parent()->addChild(make<CCSocketErrorLayer>());
}

// Without a parent layer the dialog just closes and does not leave the server.
void CCMultiLoginDialog::removeCallBack(Object*) {
  if (loading_) CCNewLoginScene::leaveServer();
  removeFromParent();
}

void CCMultiLoginDialog::changeButtonStatus(bool visible) {
  if (m_ready) m_defaultButton->setVisible(visible);
}

void CCMultiLoginDialog::changeNameButton(bool visible) {
  if (m_ready) m_renameButton->setVisible(visible);
}

void CCMultiLoginDialog::selectRole(Object* item) {
  if (m_ready) m_roleList->tickOnly(senderTag(item));
}

// Null until the dialog is ready, while no card is chosen, or if the card's index lies outside the
// list. The result points into the stored list, so it must not be kept across a change of that
// list.
const AccountInfo* CCMultiLoginDialog::chosenRole() const {
  const MenuItem* card = m_ready ? m_roleList->chosenItem() : nullptr;
  return card && size_t(card->tag()) < roles().size() ? &roles()[card->tag()] : nullptr;
}

void CCMultiLoginDialog::chooseRole(Object*) {
  const AccountInfo* role = chosenRole();
  if (!role) return toast("hefudenglu.choose");
  CCProgress::openProgress();
  // Noted now, because another card may be chosen before the answer comes.
  m_chosenIndex = m_roleList->chosenItem()->tag();
  ask(this, Packet_C2S_UpdateDefaultAccount::of(role->roleName), &CCMultiLoginDialog::chooseGameSchedule);
}

void CCMultiLoginDialog::chooseGameSchedule(float) {
  if (!take<Packet_S2C_UpdateDefaultAccount>(this) || LoginStore::updateAccount.result != 0) return;
  CCProgress::closeProgress();
  LoginStore::morenRole = m_chosenIndex;
  toast("hefudenglu.success");
  changeButtonStatus(false);
}

void CCMultiLoginDialog::enterGame(Object*) {
  const AccountInfo* role = chosenRole();
  if (!role) return toast("hefudenglu.choose");
  // A merge name has to be changed first. The rename dialog then calls enterAs itself, so the
  // player need not press the button again.
  if (isMergeName(role->roleName)) {
    toast("hefudenglu.needchangename");
    return changeRoleName(nullptr);
  }
  enterAs(role->roleName);
}

// awaitServer is matched by serverAnswered, either when entry is refused or when the role's data
// has arrived.
void CCMultiLoginDialog::enterAs(const std::string& roleName) {
  CCProgress::openProgress();
  awaitServer();
  ask(this, Packet_C2S_EnterGame::of(roleName), &CCMultiLoginDialog::enterGameSchedule);
}

void CCMultiLoginDialog::enterGameSchedule(float) {
  if (!take<Packet_S2C_EnterGame>(this)) return;
  if (LoginStore::enterGameInfo.result != 0) return serverAnswered();
  const AccountInfo* role = chosenRole();
  roleEnters(role ? role->roleId : 0);
  // The role's data is asked for only after the server has let the role in.
  ask(this, Packet_C2S_LoadCharInfo(), &CCMultiLoginDialog::loadCharInfo);
}

void CCMultiLoginDialog::loadCharInfo(float) {
  if (!take(this, {kRoleLoadedAnswer}, {.keep = true})) return;
  serverAnswered();
  CCProgress::closeProgress();
  storeAccount();
  goToCity();
}

// The rename dialog lies at 56 or higher and not below this one: with this dialog at 100 it gets
// 100 too.
void CCMultiLoginDialog::changeRoleName(Object*) {
  if (const AccountInfo* role = chosenRole())
    runningScene()->addChild(make<NameChangeDialog>(role->roleId, this, role->roleName), std::max(kRenameZ, z()));
}

// Changes the stored role found by its id, then writes the chosen role's name on its card. A
// length beyond the end of the name cuts nothing off.
void CCMultiLoginDialog::changeNameShow(u64 roleId, const std::string& name, size_t length) {
  for (AccountInfo& role : roles()) {
    if (role.roleId == roleId) role.roleName = name.substr(0, length);
  }
  if (const AccountInfo* role = chosenRole())
    m_roleList->chosenItem()->child<Label>(RoleList::kNameTag)->setText(role->roleName);
}

}  // namespace login
