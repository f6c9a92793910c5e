package vn.prux.kestravilo;

/** The native of the regional login. */
public class ZadVornJniTool {
  public static native void CppVnLoginGame();
}
