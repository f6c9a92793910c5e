import java.io.File;
import java.net.URL;
import java.net.URLClassLoader;

/** Loads the application's classes with a loader of their own, as Android does: native threads cannot find them. */
public class Launcher {
  private static ClassLoader application;

  public static void launch(String classes, String library) throws Exception {
    application = new URLClassLoader(new URL[] {new File(classes).toURI().toURL()});
    application.loadClass("com.vorn.jni.tool.ZadVornJniTool").getMethod("load", String.class).invoke(null, library);
  }
}
