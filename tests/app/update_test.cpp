#include <filesystem>

#include "app/update/package_download.h"
#include "engine/files.h"
#include "login/skip_update.h"
#include "platform/threads.h"
#include "state/client_records.h"
#include "state/globel_value.h"
#include "support/robot.h"
#include "support/web_server.h"
#include "ui/kit/kit.h"

using namespace login;

namespace {

constexpr const char *kError = "pretext.updategame.downloaderror", *kBroken = "pretext.updategame.md5checkerror",
                     *kNoWifi = "pretext.updategame.wifistate";

struct Entry : Object, onSkipUpdate {
  void onSkip() override { ++skips; }
  int skips = 0;
};

class Update : public testing::Test {
 protected:
  Update() {
    for (int i = 0; package.size() < 100000; ++i) package += std::to_string(i);
    files::write("expected", package);
    files::makeFolders("apk");
    offer = {.file_path = web.url() + "/new.apk", .file_md5 = CCurl::File_MD5(r.storage() + "expected"), .addtime = 77};
    GlobelValue::gameApkDownLoadPath = path;
    web.answer("/new.apk", {package});
  }

  bool installs() {
    return r.until([&] { return r.java().timesCalled("installGameAPK") > 0; }, 10) && files::read(path) == package;
  }
  Robot& ok() { return r.tapTag(FramedBox::kOkTag); }

  Robot r;
  WebServer web;
  UpdateInfo& offer = GlobelValue::gameUpdateInfo;
  std::string package, path = r.storage() + "apk/zad_vorn.apk";
};

}  // namespace

TEST_F(Update, ShowsTheNotesThenDownloadsAndInstalls) {
  offer.update_c.assign(30, "新增武将：姜维");
  offer.correct_c = {"修复了聊天的问题"};
  r.open("CCGameUpdateInfoDialog").snapshot("update_notes");
  EXPECT_TRUE(r.sees("pretext.updategame.updatecont"));
  EXPECT_FALSE(r.sees("修复了聊天的问题"));
  r.drag({400, 110}, {400, 380}).drag({400, 110}, {400, 380}).run(2);
  EXPECT_TRUE(r.sees("修复了聊天的问题"));

  r.tap("pretext.updategame.updatenow");
  EXPECT_EQ(r.java().lastTexts("checkAddTime"), std::vector<std::string>{"77"});
  EXPECT_TRUE(installs());
  r.run(2).snapshot("update_done");
  EXPECT_EQ(r.java().timesCalled("installGameAPK"), 1);
}

TEST_F(Update, MayBeSkippedUnlessItIsForced) {
  Entry entry;
  offer.is_force = true;
  r.open("CCGameUpdateInfoDialog", {.opener = &entry}).tap("pretext.updategame.skip");
  EXPECT_TRUE(r.sees("pretext.updategame.skiperror"));
  ok();
  EXPECT_EQ(entry.skips, 0);

  r.java().answer("isConnectWifi", false);
  EXPECT_TRUE(r.tap("pretext.updategame.updatenow").sees(kNoWifi));
  ok();
  EXPECT_EQ(r.java().timesCalled("goToWifi"), 1);

  offer.is_force = false;
  EXPECT_FALSE(r.tap("c52").sees("pretext.updategame.title"));
  EXPECT_EQ(entry.skips, 1);
  EXPECT_TRUE(web.requests().empty());
}

TEST_F(Update, ResumesAfterAnErrorPageAndABreak) {
  web.answer("/new.apk", {.body = "<html>busy</html>", .status = 503});
  ASSERT_TRUE(r.open("CCGameUpdate").untilSees(kError));
  web.answer("/new.apk", {.body = package, .breakOffAfter = 40000});
  ASSERT_TRUE(ok().frame().untilSees(kError));
  EXPECT_NEAR(CCurl::downloadPercentage, 40, 1);
  r.run(2).snapshot("update_broken_off");
  EXPECT_EQ(r.all<CCOKDialog>().size(), 1u);

  r.java().answer("isConnectWifi", false);
  EXPECT_TRUE(ok().sees(kNoWifi));
  ASSERT_TRUE(ok().untilSees(kError));

  r.java().answer("isConnectWifi", true);
  web.answer("/new.apk", {package}).hold();
  EXPECT_FALSE(ok().run(1.2).asked()) << "the old failure is forgotten";
  web.release();
  EXPECT_TRUE(installs());
  EXPECT_EQ(web.last().header("range"), "bytes=40000-");
}

TEST_F(Update, InstallsAFileThatIsCompleteAlready) {
  files::write(path, package);
  r.open("CCGameUpdate");
  EXPECT_TRUE(installs());
}

TEST_F(Update, FetchesTheWholePackageWhereAnOlderOneLies) {
  int installed = 0;
  for (const std::string& older : {"longer than the new one: " + package, std::string("shorter")}) {
    files::write(path, older);
    r.open("CCGameUpdate");
    EXPECT_TRUE(r.until([&] { return r.java().timesCalled("installGameAPK") > installed; }, 10)) << older.size();
    EXPECT_EQ(files::read(path), package);
    ++installed;
  }
}

TEST_F(Update, DeletesAFileWithTheWrongDigest) {
  files::write(path, "the start of an older package");
  offer.file_md5 = std::string(32, '0');
  ASSERT_TRUE(r.open("CCGameUpdate").untilSees(kBroken));
  EXPECT_FALSE(files::exists(path));
  ok();
  EXPECT_TRUE(director().ended());
  EXPECT_EQ(r.java().timesCalled("installGameAPK"), 0);
}

TEST_F(Update, ReportsAFullStorageAndALackOfThreads) {
  std::filesystem::create_symlink("/dev/full", path);
  ASSERT_TRUE(r.open("CCGameUpdate").untilSees(kError));
  threads::refuseToStart(true);
  EXPECT_TRUE(ok().frame().untilSees(kError));
  EXPECT_EQ(r.java().timesCalled("installGameAPK"), 0);
}

TEST_F(Update, TheBackKeyAsksOnce) {
  web.hold();
  r.open("CCGameUpdate").back().back();
  EXPECT_EQ(r.all<CCOKDialog>().size(), 1u);
  ok();
  EXPECT_TRUE(director().ended());
}
