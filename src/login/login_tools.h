#pragma once

#include "login/login_manager.h"
#include "net/web/result_texts.h"
#include "protocol/account.h"
#include "protocol/character.h"
#include "state/channel.h"
#include "ui/dialog/receivers.h"

class CCOKDialog;
class Sprite;

namespace login {

// The steps that the login screens share.

inline constexpr int kServiceAnswered = 200;
inline constexpr int kDialogZ = 50, kBoxZ = 60;

// ---- The device.

inline constexpr char kSeveralRolesChannel[] = "zad3x";  // accounts hold up to three roles a server
bool javaSays(const std::string& method);                // it answers "true"
// "UI/a/a150.png", or "a150.png" in the small package, which keeps its pictures outside any folder.
std::string packagedPicture(std::string_view path);
// Tells the statistics service of a new account.
void reportRegistration(const std::string& account);

// ---- A change of account. The game server knows a player by the login name alone, so a former one must not stay.

// Nothing but his login name leads to a guest's role, so the phone keeps it when somebody logs in. Whoever enters under
// it is that guest, and no account has a share in what he does.
std::string keptGuest();
bool isKeptGuest(const std::string& loginName);
std::string keptName(const std::string& account);  // under which it has played here
// Stores `s_vornId` and `s_vornPw`, which the service has just accepted, and forgets the roles of the account before.
// `ofGuest`: whoever has played here as a guest has made it his, and his role goes along.
void adoptMakerAccount(bool ofGuest = false);
// Keeps `s_loginname` if it names one of these roles; else it becomes the first one's, or empty.
void playOneOf(const std::vector<GameBindPlayerInfo>& roles);

// ---- Entering a server.

// The server that the device last played on, if the list has it.
std::optional<GameServerInfo> storedServerIn(const std::vector<GameServerInfo>& servers);
// Tells the player if the server takes nobody.
bool refuses(const GameServerInfo& server, OnComfirm* receiver = nullptr);
// The list is as old as this run of the game, and a server that has just refused him may be back by his next tap.
void renewServers(ServersCallback then);
// The server as the list has it, or as it was.
GameServerInfo renewed(const GameServerInfo& server, const std::vector<GameServerInfo>& servers);
// Connects to `s_serverInfo`. The small package first checks its files, and then goes on without calling back.
void enterServer(LoginCallback then);
// The usual end of a connect: the waiting layer closes, and the loading scene follows or a box says why not.
void afterConnect(bool ok, const char* failureKey, int z = kBoxZ, OnComfirm* receiver = nullptr);
void goToLoading();
void goToRelogin();  // drops the link and logs in to `s_serverInfo` as `s_loginname`

// ---- What the game server made of the login.

inline constexpr u32 kNoRoleAnswer = Protocol::Packet_S2C_LoginResult::kId,
                     kSeveralRolesAnswer = Protocol::Packet_S2C_AccountMultiInfo::kId,
                     kRoleLoadedAnswer = Protocol::Packet_S2C_CharLoadEnd::kId;
enum class Outcome { None, NoRole, SeveralRoles, RoleLoaded };
Outcome outcome();  // only reads the flags
void forgetOutcome();

// Around a request on the way into the city: if the server stays silent, the scene's link watcher offers a new login.
void awaitServer();
void serverAnswered();

void goToCreation();              // the scene "CCreateCharacterScene"
void openRoleChoice(Node* over);  // the window "CCMultiLoginDialog" at z 56, with `over` as its opener
void storeAccount();              // server, account, password and login name, for the next start
void goToCity();                  // stores nothing

// ---- The cover that stands in for the waiting layer on some editions' login scene.

inline constexpr int kCoverTag = 325;
bool covered();
void removeCover();
void waitUnlessCovered();

// ---- Quitting.

inline constexpr int kQuitTag = 19891004, kLoginQuitTag = 19891005;
// A box whose OK goes to `receiver`. Null, and no second box, while one with this tag is up.
CCOKDialog* askToQuit(OnOk* receiver, const std::string& text, int tag, int z);
// The back key before the game has begun: the channel's own exit if it has one, else the question.
void onBackBeforeGame(OnOk* receiver, bool reportRole);
void quitThroughSdk();  // or plainly, if the channel has no exit of its own

// ---- Role cards.

const char* countryEmblem(int country);
std::string levelText(const GameBindPlayerInfo& role);
// The emblem in the middle of the card, the level and the name.
void fillRoleCard(Node* card, const GameBindPlayerInfo& role, Vec levelAt, Vec nameAt, float fontSize);
// The card that offers a new role; its second line is the text of `key` + "1".
void fillCreateCard(Node* card, const std::string& key, Vec firstAt, Vec secondAt);

}  // namespace login
