#include "host/phone/java_side.h"

#include <filesystem>

#include "engine/files.h"
#include "platform/cipher.h"
#include "platform/log.h"
#include "platform/utf8.h"

using java::Call;
using java::Void;
using Text = JavaSide::Text;
namespace fs = std::filesystem;

namespace {

constexpr char kVersion[] = "1.8.5.0";
/// A long game on the desktop must not fill the memory with its calls.
constexpr size_t kCallsRemembered = 20000;

constexpr std::pair<const char*, const char*> kFacts[] = {
    // The build.
    {"getGameVersionName", kVersion},
    {"getTrueVersion", kVersion},
    {"getGameVersionCode", "1850"},
    {"getChanelPlatForm", "zad"},
    {"getChannel", "zad"},
    {"getServerFlag", "zad"},
    {"getChanelPlatFormPay", "webpay"},
    {"isDebugAble", "false"},
    {"isSmall", "false"},
    {"get_surpport_tourist", "false"},
    {"getSysItemState", "false"},
    // The device.
    {"getDeveiceId", "5f1c0a7be2d94c36"},
    {"getLocalIPStr", "127.0.0.1"},
    {"getbatteryState", "80"},
    {"getWifiState", "6"},
    // There is no word filter, and no terms to agree to.
    {"getWordsIsIn", "false"},
    {"getIsPassed", "true"},
    {"getIsAgreed", "true"},
};

/// Whether an SDK has finished something; without an SDK it never has.
constexpr const char* kSdkPolls[] = {
    "isSdkLogoutEnd",     "getIsChangeAccEnd", "getIsKakaoLoginEnd", "getIsGetSinaUserIdEnd", "isGetQqOpenEnd",
    "isGetWeiXinOpenEnd", "getIsLoginEnd",     "isCancelEnd",        "isSwithAccEnd",         "isSwithSuc"};

/// Methods that start something outside the game or give what an SDK would know: accepted, and the answer is empty.
constexpr std::string_view kAcceptedMethods =
    "gameBegin setScreenOn showMsg openDocument setMsgPush goToWifi installGameAPK checkAddTime updateGameSo "
    "setIsNumOnly setEditNum "
    // Logins.
    "loginSdk login360 sinaLogin faceBookLogin getQqCurOpenId getWeiXinCurOpenId getWebLoginAccount getAccessToken "
    "getIsSDKLoginEnd getNickName getSinaUserId getQqOpenIdString getWeiXinOpenIdString getVivoUserName "
    "getProfile_image_url getHashed_talk_user_id getMessage_blocked unregister openCenterSdk changeAccSdk "
    "SdkAccountLogout logoutFromSdk resetFloaticon sendExtInfoToServer "
    // Friends and sharing.
    "getFriendsJson getAppFriendsJson getFriendsInfoJson invitedFriend sendGiftoFriend kakaoStory "
    "getIsSendKakaoMsgSuc kaKaoGetActivationCode getActivationCodeJson battleShare qqShared sinaShared renrenShared "
    "isRenrenOk qqSharedNode sinaSharedNode renrenSharedNode getQqWeiboAccessToken getSinaWeiboAccessToken "
    // Payments.
    "paySDK payFromSdk pay_baiduSdk pay3sdk useOtherPaySDK setPayInfo openPaySdk toPay toPayYuenan setZadLoginName "
    "setZadRoleName setZadServerId setZadGoldenCoins ";

constexpr const char* kAccountNames[] = {"AccountInfo", "VornId", "PelmarAcc", "Accname", "TempAccname"};
constexpr const char* kAccountSecrets[] = {"VornPw", "PelmarPwd", "Accpwd", "TempAccToken"};

std::string madeFolder(Text folder) {
  std::error_code ignored;
  fs::create_directories(folder, ignored);
  return fs::path(folder) / "";
}

int numberArgument(const Call& call, size_t index) {
  const auto* number = index < call.arguments.size() ? std::get_if<int>(&call.arguments[index]) : nullptr;
  return number ? *number : 0;
}

/// Whether `text` has 1 to `longest` characters, all of them `allowed`.
bool consistsOf(Text text, size_t longest, bool (*allowed)(char32_t)) {
  for (size_t at = 0; at < text.size();)
    if (!allowed(utf8::next(text, at))) return false;
  return !text.empty() && utf8::length(text) <= longest;
}

bool isWordCharacter(char32_t character) { return character < 0x80 && (std::isalnum(character) || character == '_'); }

std::string encodeForLink(Text text) {
  std::string encoded;
  for (const unsigned char byte : text) encoded += isWordCharacter(byte) ? std::string(1, byte) : strf("%%%02X", byte);
  return encoded;
}

std::string decodeUnicode(Text text) {
  std::string decoded;
  for (size_t at = 0; at < text.size(); ++at) {
    const std::string digits = text.compare(at, 2, "\\u") == 0 ? text.substr(at + 2, 4) : "";
    if (digits.size() == 4 && digits.find_first_not_of("0123456789abcdefABCDEF") == digits.npos) {
      utf8::append(decoded, std::stoul(digits, nullptr, 16));
      at += 5;
    } else {
      decoded += text[at];
    }
  }
  return decoded;
}

/// Chinese characters are square, Latin ones half as wide.
float widthOf(Text text, int size) {
  float width = 0;
  for (size_t at = 0; at < text.size();) width += utf8::next(text, at) < 0x80 ? size / 2.f : size;
  return width;
}

}  // namespace

JavaSide::JavaSide(Text storageFolder, Text packageFolder)
    : m_storage(madeFolder(storageFolder)),
      m_package(fs::path(packageFolder) / ""),
      m_preferences(m_storage + "phone_preferences.txt") {
  for (const auto& [method, fact] : kFacts) answer(method, fact);
  for (const char* method : kSdkPolls) answer(method, "false");
  for (size_t from = 0, to; (to = kAcceptedMethods.find(' ', from)) != kAcceptedMethods.npos; from = to + 1)
    answer(std::string(kAcceptedMethods.substr(from, to - from)), "");
  answer("isInWifiStaus", true).answer("isConnectWifi", true);
  addAccount();
  addPreferences();
  addFiles();
  addTextHelpers();
  java::install([this](const Call& call) { return invoke(call); });
}

JavaSide::~JavaSide() { java::install(nullptr); }

void JavaSide::addStored(Text name, Text otherwise) {
  m_methods["get" + name] = [this, name, otherwise](const Call&) { return m_preferences.get(name, otherwise); };
  m_methods["set" + name] = [this, name](const Call& call) {
    m_preferences.set(name, call.text());
    return Void{};
  };
}

void JavaSide::addAccount() {
  for (const char* name : kAccountNames) addStored(name);
  for (const char* name : {"ServerId", "ServerIp", "ServerPort", "ServerName", "IsWalled"}) addStored(name);
  for (const std::string name : kAccountSecrets) {
    m_methods["get" + name] = [this, name](const Call&) { return m_preferences.getSecret(name); };
    m_methods["set" + name] = [this, name](const Call& call) {
      m_preferences.setSecret(name, call.text());
      return Void{};
    };
  }
  m_methods["getNewAccountInfo"] = [this](const Call&) {
    const std::string number = std::to_string(std::atoi(m_preferences.get("guests").c_str()) + 1);
    m_preferences.set("guests", number);
    m_preferences.set("AccountInfo", "guest" + number);
    return "guest" + number;
  };
  m_methods["clearInfos"] = [this](const Call&) {
    for (const char* name : kAccountNames) m_preferences.remove(name);
    for (const char* name : kAccountSecrets) m_preferences.remove(name);
    return Void{};
  };
}

void JavaSide::addPreferences() {
  addStored("EffectSound", "0.5");
  addStored("BackSound", "0.5");

  const auto numberKey = [this](const Call& call) { return "number/" + m_numbersOwner + "/" + call.text(); };
  m_methods["initPreferences"] = [this](const Call& call) {
    m_numbersOwner = call.text(0) + "/" + call.text(1);
    return Void{};
  };
  m_methods["getValuePreferences"] = [this, numberKey](const Call& call) {
    return std::atoi(m_preferences.get(numberKey(call)).c_str());
  };
  m_methods["setValuePreferences"] = [this, numberKey](const Call& call) {
    m_preferences.set(numberKey(call), std::to_string(numberArgument(call, 1)));
    return Void{};
  };
  m_methods["removePreferences"] = [this, numberKey](const Call& call) {
    m_preferences.remove(numberKey(call));
    return Void{};
  };

  m_methods["getStrValuePreferences"] = [this](const Call& call) { return m_preferences.get("text/" + call.text()); };
  m_methods["setStrValuePreferences"] = [this](const Call& call) {
    m_preferences.set("text/" + call.text(0), call.text(1));
    return Void{};
  };
  m_methods["removeStrPreferences"] = [this](const Call& call) {
    m_preferences.remove("text/" + call.text());
    return Void{};
  };
}

void JavaSide::addFiles() {
  answer("getSdCardPath", m_storage);
  m_methods["getFileMd5"] = [](const Call& call) { return Cipher::md5OfFile(call.text()); };
  m_methods["createDir"] = [this](const Call& call) {
    if (files::staysInside(call.text())) madeFolder(m_storage + call.text());
    return Void{};
  };
  m_methods["CopySingleFile"] = [this](const Call& call) {
    std::error_code ignored;
    const fs::path from = m_package + call.text(), to = m_storage + call.text();
    if (files::staysInside(call.text()) && fs::is_regular_file(from, ignored)) {
      madeFolder(to.parent_path());
      fs::copy_file(from, to, fs::copy_options::overwrite_existing, ignored);
    }
    return Void{};
  };

  // Which version's files, and which single tables of it, have been copied out of the package.
  addStored("IsNeedCheck");
  m_methods["isNeedCheck"] = m_methods["getIsNeedCheck"];
  m_methods["setIsFileNeedCheckName"] = [this](const Call& call) {
    m_fileAskedAbout = call.text();
    return Void{};
  };
  m_methods["isFileNeedCheck"] = [this](const Call&) {
    return m_preferences.get("checked/" + m_fileAskedAbout) == kVersion ? "false" : "true";
  };
  m_methods["setIsFileNeedCheck"] = [this](const Call& call) {
    m_preferences.set("checked/" + call.text(), kVersion);
    return Void{};
  };
}

void JavaSide::addTextHelpers() {
  m_methods["getSubStr"] = [](const Call& call) {
    return std::string(utf8::substr(call.text(), std::max(0, numberArgument(call, 1)), numberArgument(call, 2)));
  };
  m_methods["decodeUnicode"] = [](const Call& call) { return decodeUnicode(call.text()); };
  m_methods["measureText"] = [](const Call& call) { return widthOf(call.text(), numberArgument(call, 2)); };
  m_methods["getEncodeString"] = [](const Call& call) { return encodeForLink(call.text()); };
  m_methods["getNoEncodeString"] = m_methods["getWordsPassed"] = [](const Call& call) { return call.text(); };
  m_methods["getEncodeStr"] = [this](const Call&) { return m_encoded; };
  m_methods["setEncodeStr"] = [this](const Call& call) { return m_encoded = encodeForLink(call.text()); };
  m_methods["getClipInfo"] = [this](const Call&) { return m_clipboard; };
  m_methods["saveClipInfo"] = [this](const Call& call) { return m_clipboard = call.text(); };

  constexpr size_t kLongestName = 32;
  m_methods["isUserNameRight"] = [](const Call& call) {
    return consistsOf(call.text(), kLongestName, isWordCharacter);
  };
  m_methods["isPassWordRight"] = [](const Call& call) {
    return consistsOf(call.text(), kLongestName,
                      [](char32_t character) { return character > ' ' && character <= '~'; });
  };
  m_methods["isAreaFlagNameRight"] = m_methods["isArmyGroupNameRight"] = [](const Call& call) {
    return consistsOf(call.text(), kLongestName, [](char32_t character) {
      return isWordCharacter(character) || (character >= U'一' && character <= U'龥');
    });
  };
}

std::optional<java::Value> JavaSide::invoke(const Call& call) {
  const std::lock_guard guard(m_lock);
  if (m_calls.size() == kCallsRemembered) m_calls.pop_front();
  m_calls.push_back(call);
  const auto found = m_methods.find(call.method);
  if (found == m_methods.end()) return std::nullopt;
  const java::Side method = found->second;  // it may replace itself
  const std::optional<java::Value> result = method(call);
  return result && call.signature.ends_with(")V") ? Void{} : result;
}

JavaSide& JavaSide::answer(Text method, java::Value result) {
  return answerWith(method, [result](const Call&) { return result; });
}

JavaSide& JavaSide::answerWith(Text method, java::Side function) {
  const std::lock_guard guard(m_lock);
  m_methods[method] = std::move(function);
  return *this;
}

JavaSide& JavaSide::remove(Text method) {
  const std::lock_guard guard(m_lock);
  m_methods.erase(method);
  return *this;
}

std::vector<Call> JavaSide::calls() const {
  const std::lock_guard guard(m_lock);
  return {m_calls.begin(), m_calls.end()};
}

std::vector<Call> JavaSide::calls(Text method) const {
  std::vector<Call> matching = calls();
  std::erase_if(matching, [&](const Call& call) { return call.method != method; });
  return matching;
}

std::vector<std::string> JavaSide::lastTexts(Text method) const {
  const auto written = []<class T>(const T& value) -> std::string {
    if constexpr (std::is_same_v<T, bool>)
      return value ? "true" : "false";
    else if constexpr (std::is_arithmetic_v<T>)
      return std::to_string(value);
    else if constexpr (std::is_same_v<T, std::string>)
      return value;
    else
      return {};
  };
  std::vector<std::string> texts;
  if (const std::vector<Call> matching = calls(method); !matching.empty())
    for (const java::Value& argument : matching.back().arguments) texts.push_back(std::visit(written, argument));
  return texts;
}

JavaSide& JavaSide::forgetCalls() {
  const std::lock_guard guard(m_lock);
  m_calls.clear();
  return *this;
}
