#pragma once

#include "state/store/rows.h"

struct UpdateInfo;

namespace Protocol {
struct Packet_S2C_ModifyAccNameCost;
struct Packet_S2C_ModifyAccountName;
}  // namespace Protocol

// clang-format off
#define DEVICE_MEMBERS(M) \
  M(ServiceMM,                       {},   lasts, u8) \
  M(s_isLoadTaskXml,                 {},   lasts, u8) \
  M(isRegistEnd,                     {},   lasts, std::atomic<bool>) \
  M(isRegistSuccess,                 {},   lasts, std::atomic<bool>) \
  M(isRegistBindSuccess,             {},   lasts, std::atomic<bool>) \
  M(isRegistBindGetServerSuccess,    {},   lasts, std::atomic<bool>) \
  M(isGetSingleAccInfoEnd,           {},   lasts, std::atomic<bool>) \
  M(getServerRes,                    {},   lasts, std::atomic<bool>) \
  M(isAllowedDownload,               {},   lasts, u8) \
  M(isHasServer,                     {},   lasts, u8) \
  M(getUpdateInfo,                   {},   lasts, std::atomic<bool>) \
  M(isNeedUpdate,                    {},   lasts, std::atomic<bool>) \
  M(isOpenTX,                        true, lasts, u8) \
  M(isShowDownloadComfirm,           true, lasts, u8) \
  M(isFirstOpenKakao,                true, lasts, u8) \
  M(s_pelmar_ourpay,                 1,    lasts, i32) \
  M(backSoundVoice,                  0.5f, lasts, float) \
  M(effecSoundVoice,                 0.5f, lasts, float) \
  M(g_GuideScale,                    1,    lasts, float) \
  M(scaleX,                          1,    lasts, float) \
  M(scaleY,                          1,    lasts, float) \
  M(s_isOpenDebug,                   {},   lasts, std::string) /* "true" turns the debug log on */ \
  M(s_hanguoAgentFlag,               {},   lasts, std::string) \
  M(s_pelmar_aid,                    {},   lasts, std::string) \
  M(b_taiwan_isFB,                   {},   lasts, std::string) \
  M(s_imei,                          {},   lasts, std::string) \
  M(s_androidId,                     {},   lasts, std::string) \
  M(current_server_flag,             {},   lasts, std::string) \
  M(current_chanel_flag,             {},   lasts, std::string) \
  M(current_chanel_modify_pwd,       {},   lasts, std::string) \
  M(current_android_deviceName,      {},   lasts, std::string) \
  M(current_android_version,         {},   lasts, std::string) \
  M(currend_android_deviceId,        {},   lasts, std::string) \
  M(s_http_TaiwanListserverGameCode, {},   lasts, std::string) \
  M(sdcardPath,                      {},   lasts, std::string) \
  M(gameVersionName,                 "1.7.4.0", lasts, std::string) \
  M(pelmar_dhor_key,                 {},   lasts, std::string) \
  M(true_version,                    "1.8.5.0", lasts, std::string) \
  M(gameVersionCode,                 {},   lasts, std::string) \
  M(quillmar_channel,                {},   lasts, std::string) /* sub-channel */ \
  M(gameApkDownLoadPath,             kDefaultApkPath, lasts, std::string) \
  M(game_resource_root_path,         {},   lasts, std::string) \
  M(s_gameIsSamll,                   {},   lasts, std::string) /* "true" in the small package */ \
  M(s_isNeedCheck,                   {},   lasts, std::string) \
  M(s_modifyAccountName,             {},   kept,  Protocol::Packet_S2C_ModifyAccountName) \
  M(s_modifyAccountNameCost,         {},   kept,  Protocol::Packet_S2C_ModifyAccNameCost) \
  M(gameServerNames,                 {},   lasts, std::map<std::string, std::string>) \
  M(gameServerAddress,               {},   lasts, std::map<std::string, std::string>) \
  M(isHasCostNotice,                 {},   kept,  std::map<i32, bool>) /* by question: do not ask again */ \
  M(gameUpdateInfo,                  {},   lasts, UpdateInfo) \
  M(s_mobileBindTimeCountBegin,      {},   lasts, i32) \
  M(s_mobileSmsid,                   {},   lasts, i32) \
  M(baiduAccessToken,                {},   lasts, std::string) \
  M(s_configApkName,                 {},   lasts, std::string) \
  M(friendListVec,                   {},   kept,  std::vector<std::map<std::string, std::string>>) \
  M(giftListVec,                     {},   kept,  std::vector<std::map<std::string, std::string>>) \
  M(inviteFriendListVec,             {},   kept,  std::vector<std::map<std::string, std::string>>) \
  M(s_isSelectAgreeLaw,              {},   lasts, u8) \
  M(s_packageName,                   {},   lasts, std::string) \
  M(s_isShare,                       {},   lasts, u8) \
  M(s_certificationNameState,        {},   lasts, std::atomic<i32>) \
  M(s_isUserOurPay_to_OtherSDKState, {},   lasts, i32) \
  M(s_isSDKPaySwitch,                {},   lasts, i32) \
  M(s_isQuestionnareOpen,            {},   lasts, i32) \
  M(s_isGetQuestionnareOpen,         {},   lasts, i32)
// clang-format on

// The device, the sales channel, the account service and the package update.
struct DeviceStore {
  DEVICE_MEMBERS(DECLARE_MEMBER)
};
