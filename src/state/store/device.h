#pragma once

#include "state/store/rows.h"

struct UpdateInfo;

namespace Protocol {
struct Packet_S2C_ModifyAccNameCost;
struct Packet_S2C_ModifyAccountName;
}  // namespace Protocol

// clang-format off
#define DEVICE_MEMBERS(M) \
  M(ServiceMM,                       {},   kept,  u8) \
  M(s_isLoadTaskXml,                 {},   kept,  u8) \
  M(isRegistEnd,                     {},   kept,  std::atomic<bool>) \
  M(isRegistSuccess,                 {},   kept,  std::atomic<bool>) \
  M(isRegistBindSuccess,             {},   kept,  std::atomic<bool>) \
  M(isRegistBindGetServerSuccess,    {},   kept,  std::atomic<bool>) \
  M(isGetSingleAccInfoEnd,           {},   kept,  std::atomic<bool>) \
  M(getServerRes,                    {},   kept,  std::atomic<bool>) \
  M(isAllowedDownload,               {},   kept,  u8) \
  M(isHasServer,                     {},   kept,  u8) \
  M(getUpdateInfo,                   {},   kept,  std::atomic<bool>) \
  M(isNeedUpdate,                    {},   kept,  std::atomic<bool>) \
  M(isOpenTX,                        true, kept,  u8) \
  M(isShowDownloadComfirm,           true, kept,  u8) \
  M(isFirstOpenKakao,                true, kept,  u8) \
  M(s_pelmar_ourpay,                 1,    kept,  i32) \
  M(backSoundVoice,                  0.5f, kept,  float) \
  M(effecSoundVoice,                 0.5f, kept,  float) \
  M(g_GuideScale,                    1,    kept,  float) \
  M(scaleX,                          1,    kept,  float) \
  M(scaleY,                          1,    kept,  float) \
  M(s_isOpenDebug,                   {},   kept,  std::string) /* "true" turns the debug log on */ \
  M(s_hanguoAgentFlag,               {},   kept,  std::string) \
  M(s_pelmar_aid,                    {},   kept,  std::string) \
  M(b_taiwan_isFB,                   {},   kept,  std::string) \
  M(s_imei,                          {},   kept,  std::string) \
  M(s_androidId,                     {},   kept,  std::string) \
  M(current_server_flag,             {},   kept,  std::string) \
  M(current_chanel_flag,             {},   kept,  std::string) \
  M(current_chanel_modify_pwd,       {},   kept,  std::string) \
  M(current_android_deviceName,      {},   kept,  std::string) \
  M(current_android_version,         {},   kept,  std::string) \
  M(currend_android_deviceId,        {},   kept,  std::string) \
  M(s_http_TaiwanListserverGameCode, {},   kept,  std::string) \
  M(sdcardPath,                      {},   kept,  std::string) \
  M(gameVersionName,                 "1.7.4.0", kept,  std::string) \
  M(pelmar_dhor_key,                 {},   kept,  std::string) \
  M(true_version,                    "1.8.5.0", kept,  std::string) \
  M(gameVersionCode,                 {},   kept,  std::string) \
  M(quillmar_channel,                {},   kept,  std::string) /* sub-channel */ \
  M(gameApkDownLoadPath,             kDefaultApkPath, kept,  std::string) \
  M(game_resource_root_path,         {},   kept,  std::string) \
  M(s_gameIsSamll,                   {},   kept,  std::string) /* "true" in the small package */ \
  M(s_isNeedCheck,                   {},   kept,  std::string) \
  M(s_modifyAccountName,             {},   kept,  Protocol::Packet_S2C_ModifyAccountName) \
  M(s_modifyAccountNameCost,         {},   kept,  Protocol::Packet_S2C_ModifyAccNameCost) \
  M(gameServerNames,                 {},   fresh, std::map<std::string, std::string>) \
  M(gameServerAddress,               {},   fresh, std::map<std::string, std::string>) \
  M(isHasCostNotice,                 {},   kept,  std::map<i32, bool>) /* by question: do not ask again */ \
  M(gameUpdateInfo,                  {},   kept,  UpdateInfo) \
  M(s_mobileBindTimeCountBegin,      {},   kept,  i32) \
  M(s_mobileSmsid,                   {},   kept,  i32) \
  M(baiduAccessToken,                {},   kept,  std::string) \
  M(s_configApkName,                 {},   kept,  std::string) \
  M(friendListVec,                   {},   kept,  std::vector<std::map<std::string, std::string>>) \
  M(giftListVec,                     {},   kept,  std::vector<std::map<std::string, std::string>>) \
  M(inviteFriendListVec,             {},   kept,  std::vector<std::map<std::string, std::string>>) \
  M(s_isSelectAgreeLaw,              {},   kept,  u8) \
  M(s_packageName,                   {},   kept,  std::string) \
  M(s_isShare,                       {},   kept,  u8) \
  M(s_certificationNameState,        {},   kept,  std::atomic<i32>) \
  M(s_isUserOurPay_to_OtherSDKState, {},   kept,  i32) \
  M(s_isSDKPaySwitch,                {},   kept,  i32) \
  M(s_isQuestionnareOpen,            {},   kept,  i32) \
  M(s_isGetQuestionnareOpen,         {},   kept,  i32)
// clang-format on

// The device, the sales channel, the account service and the package update.
struct DeviceStore {
  DEVICE_MEMBERS(DECLARE_MEMBER)
};
