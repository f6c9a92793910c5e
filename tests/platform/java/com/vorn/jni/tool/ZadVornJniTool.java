package com.vorn.jni.tool;

/** The natives of the game's library. */
public class ZadVornJniTool {
  public static void load(String library) { System.load(library); }

  public static native void KeploSdkTest(int number);
  public static native void KeploTestStr(String text);
  public static native void ExchangeAcc();
  public static native boolean GetConnectServer();
  public static native void DirectorEnd();
}
