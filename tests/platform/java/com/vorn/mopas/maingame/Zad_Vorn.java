package com.vorn.mopas.maingame;

import com.vorn.jni.tool.GameRenderer;
import com.vorn.jni.tool.ZadVornJniTool;

/** The main-game class, with one method for each type that crosses the bridge. */
public class Zad_Vorn {
  private static String stored = "";

  public static void setStored(String text) { stored = text; }
  public static String getStored() { return stored; }
  public static String getNull() { return null; }
  public static String getHalfAPair() { return "a\ud83d"; }
  public static String getFailure() { throw new IllegalStateException(); }

  public static String getSubStr(String text, int start, int length) { return text.substring(start, start + length); }
  public static int getValuePreferences(String key) { return key.codePointAt(0); }
  public static float measureText(String text, String font, int size) { return text.length() * size / 4f; }
  public static boolean isUserNameRight(String name) { return name.charAt(0) == 'a'; }
  public static void checkAddTime(long time) { stored = "" + time; }
  public static void setIsNumOnly(boolean flag) { stored = "" + flag; }

  public static void callNatives(String text) {
    ZadVornJniTool.KeploSdkTest(-7);
    ZadVornJniTool.KeploTestStr(text);
  }

  public static String getSdCardPath() { return stored; }
  public static String getAccountInfo() { return "刘备"; }
  public static String getNewAccountInfo() { return "guest9"; }

  // The test has the natives called through these.
  public static void start(String packageFolder) { GameRenderer.start(400, 240, packageFolder); }
  public static String frame() { return "" + GameRenderer.frame(); }
  public static void tap(String point) {
    String[] numbers = point.split(" ");
    for (int phase : new int[] {0, 2}) {
      GameRenderer.touch(phase, 0, Float.parseFloat(numbers[0]), Float.parseFloat(numbers[1]));
    }
  }
  public static void key(String code) { GameRenderer.key(Integer.parseInt(code)); }
  public static void type(String text) { GameRenderer.text(text); }
  public static void pause(String unused) { GameRenderer.pause(); }
  public static void resume(String unused) { GameRenderer.resume(); }
  public static String knowsServer() { return "" + ZadVornJniTool.GetConnectServer(); }
  public static void switchAccount(String unused) { ZadVornJniTool.ExchangeAcc(); }
  public static void regionalLogin(String unused) { vn.prux.kestravilo.ZadVornJniTool.CppVnLoginGame(); }
  public static void end(String unused) { ZadVornJniTool.DirectorEnd(); }
}
