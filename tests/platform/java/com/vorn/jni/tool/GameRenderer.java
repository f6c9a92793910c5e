package com.vorn.jni.tool;

/** The natives that run the game on a surface. */
public class GameRenderer {
  public static native void start(int width, int height, String packageFolder);
  public static native boolean frame();
  public static native void touch(int phase, int finger, float x, float y);
  public static native boolean key(int code);
  public static native void text(String typed);
  public static native void pause();
  public static native void resume();
}
