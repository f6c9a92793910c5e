import java.io.File;
import java.lang.reflect.Method;
import java.net.URL;
import java.net.URLClassLoader;

/** Loads the application's classes with a loader of their own, as Android does: native threads cannot find them. */
public class Launcher {
  private static ClassLoader application;

  public static String launch(String classes, String library) throws Exception {
    application = new URLClassLoader(new URL[] {new File(classes).toURI().toURL()});
    application.loadClass("com.vorn.jni.tool.ZadVornJniTool").getMethod("load", String.class).invoke(null, library);
    return "";
  }

  /** Calls a method of the main-game class that takes a text, or nothing. */
  public static String call(String name, String argument) throws Exception {
    for (Method method : application.loadClass("com.vorn.mopas.maingame.Zad_Vorn").getMethods()) {
      if (!method.getName().equals(name)) continue;
      return (String) method.invoke(null, method.getParameterCount() == 0 ? new Object[0] : new Object[] {argument});
    }
    throw new NoSuchMethodException(name);
  }
}
