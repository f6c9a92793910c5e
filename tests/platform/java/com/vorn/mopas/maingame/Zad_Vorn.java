package com.vorn.mopas.maingame;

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
}
