#pragma once

#include <string>

/// Calls into the sales channel's SDK, with the account and server that the game holds. None waits for a result, and
/// a build without that SDK only logs. Main thread. Part of `CCGameSysTools`.
struct SdkCalls {
  using Text = const std::string&;

  static void openCenterSdk();
  static void changeAccSdk();
  static void SdkAccountlogout();
  static void logoutFromSdk();
  /// 0 while a login screen is open, 1 afterwards.
  static void resetFloaticon(int flag);
  /// Reports the role; each channel takes as many of the texts as it knows. The last is the kind of event.
  static void sendExtInfoToServer(Text first, Text second, Text third, Text fourth, Text fifth, Text sixth,
                                  Text seventh, Text kind);
  enum RoleEvent { kRoleCreated = 1, kRoleEntered = 2, kCityLevelRose = 3, kBackKeyPressed = 4 };
  /// That report, filled with the server and the role that is played.
  static void reportRole(RoleEvent event);

  static void shareRenrenNode(Text text);
  static void shareSinaNode(Text text);
  static void shareQQNode(Text text);

  static void paySDK();
  /// "0" and "0" leave the choice of the amount to the SDK.
  static void payFromSdk(Text payType, Text amount);
  static void payBaiduSdk();
  static void useOtherPaySDK(Text accountId, Text serverId, Text userName);
  static void paySDKPassInfo(Text extra);
  /// Opens a link for the player.
  static void toPay(Text link);
  static void toPayYuenan();
};
