#pragma once

#include "engine/node.h"

class CCResourceDownload;
class XmlRecord;

// Between the logo and the launch: brings resource files up to date from the mirrors' update list.
// The files that the list names are recorded in config::updatedFiles().
class MyCheckFilesUpdate : public Object {
 public:
  static inline MyCheckFilesUpdate* mThis = nullptr;
  static MyCheckFilesUpdate* getInstance();

  // Makes the layer that launches the game. Filled in by the application.
  static inline std::function<Node*()> makeLaunchLayer;

  void checkFilesNeedUpdate(Node* scene);
  void resCheck(bool ok, int code);     // the list has been fetched, or not
  void filesUpdate(bool ok, int code);  // and then its files
  void launchGame();
  // Hands updated native libraries to the Java side, if their digest is known and right.
  void checkGameSoUpdate();

 private:
  void listFiles(XmlRecord gameVersion, CCResourceDownload& check);

  int fileVersionCode_ = 0;
};
