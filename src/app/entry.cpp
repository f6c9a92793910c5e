#include "app/entry.h"

#include "app/application.h"
#include "engine/files.h"
#include "platform/log.h"
#include "platform/settings.h"

void app::start(Size screen, const std::string& packageFolder) {
  if (director().application()) return;
  files::setPackageRoot(packageFolder);
  // Only the package's own: any program can write to the storage, and the settings name hosts and keys.
  if (const auto text = files::readFromPackage("settings.ini")) {
    settings::loadDefaults(*text);
  } else {
    logError("The package has no settings.ini");
  }
  director().setWinSize(screen);
  director().start(std::make_unique<GameApplication>());
}
