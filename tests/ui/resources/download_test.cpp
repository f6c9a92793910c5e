/*
 * Fetches files from a local web server and checks what lands in storage, what the waiting
 * callback hears and what the player sees. Most tests start a check through withFiles() or
 * CCResourceDownload, run frames until the callback has noted a result, then compare files and the
 * server's request log. Dialogs, optional downloads and the update at launch build on the same
 * path. Holding the server's answers back lets a test look at the state in between.
 */
#include <sys/resource.h>

#include <csignal>

#include "config/table_files.h"
#include "host/phone/java_side.h"
#include "mirrors.h"
#include "platform/cipher.h"
#include "platform/java_tools.h"
#include "platform/threads.h"
#include "state/globel_value.h"
#include "ui/dialog/file_checked_dialog.h"
#include "ui/kit/pieces.h"
#include "ui/resources/file_update_check.h"
#include "ui/resources/optional_download_dialog.h"

namespace {

using Texts = std::vector<std::string>;

struct Download : WithMirrors {
  JavaSide java{r.storage(), r.storage()};
  Object opener;
  Texts results;

  CheckCallback noting(std::string name = "") {
    // The name is captured by copy because the callback runs long after noting() has returned. The
    // code becomes a single character, so it has to be from 0 to 9.
    return {&opener,
            [=, this](bool ok, int code) { results.push_back(name + (ok ? "ok " : "failed ") + char('0' + code)); }};
  }
  std::string outcome() {
    EXPECT_TRUE(r.until([this] { return !results.empty(); }));
    EXPECT_FALSE(r.find<CCResourceDownload>());
    // Taking the results out leaves the list empty, so the next outcome() waits for a new result
    // instead of returning this one. If the wait timed out, at(0) throws rather than reading past
    // the end.
    return std::exchange(results, {}).at(0);
  }
  std::string fetch(Texts paths) {
    withFiles({paths}, noting());
    return outcome();
  }
};

TEST_F(Download, NothingMissingCallsBackAtOnce) {
  files::write("UI/a.png", "x");
  withFiles({{"UI/a.png"}}, noting());
  files::setStandIns(true);
  withFiles({{"UI/b.png", "Anim/c*", "d.mp3"}}, noting());
  // No frame has run since the calls, so both callbacks came from inside withFiles().
  EXPECT_EQ(results, (Texts{"ok 0", "ok 0"}));
  EXPECT_FALSE(r.find<CCResourceDownload>());
  EXPECT_FALSE(GetFile::FileExist("table.xml"));
}

TEST_F(Download, BlocksTheScreenAndFallsBackToTheSecondMirror) {
  int taps = 0;
  auto* item = make<MenuItem>(TapCallback{&opener, [&] { ++taps; }});
  item->setContentSize({9999, 9999});
  r.show(MyMenu::menuWithItems(item));
  // Only the second mirror has the file, and hold() keeps its answer back so that the tap below
  // falls into the middle of the download.
  web.answer("/two/UI/a%20b.png", {"body"}).hold();
  withFiles({{"UI/a%20b.png"}}, noting());
  r.tapAt({50, 50}).run(0.2);
  EXPECT_TRUE(results.empty());
  web.release();
  EXPECT_EQ(outcome(), "ok 0");
  // The request keeps %20 as it is, while the stored file gets a real space.
  EXPECT_EQ(files::read("UI/a b.png"), "body");
  r.tapAt({50, 50});
  // One of two taps arrived: the one during the download was blocked, the one after it was not.
  EXPECT_EQ(taps, 1);
}

TEST_F(Download, BadAnswersLeaveNoFileAndALaterCheckTriesAgain) {
  // None of these may be kept as a.png: an error status, an empty body, a partial answer, a body
  // with a wrong length, and two web pages such as a login portal sends in place of the file.
  const WebServer::Response bad[] = {{"gone", {}, 404},
                                     {""},
                                     {"part", {}, 206},
                                     {"0123456789", {}, 200, 4},
                                     {"\r\n<!DOCTYPE HTML><title>Wi-Fi</title>Please log in"},
                                     {"<script>top.location.href='http://portal/'</script>"}};
  for (auto& response : bad) {
    web.answer("a.png", response);
    EXPECT_EQ(fetch({"a.png"}), "failed 1");
    EXPECT_FALSE(files::exists("a.png"));
  }
  EXPECT_EQ(r.frame().alerts, Texts(6, "Error: Download File(a.png) failed!"));
  // Each of the 6 bad answers was asked for at both mirrors, which makes 12 requests, yet the
  // player got a single alert per file check.
  EXPECT_EQ(asked().size(), 12u);
  web.answer("a.png", {"whole"});
  EXPECT_EQ(fetch({"a.png"}), "ok 0");
}

TEST_F(Download, GivesUpOnAStalledServer) {
  settings::set("resources.stall_seconds", "1");
  // The answer is never released, so only the stall limit of one second can end each attempt.
  web.answer("a.png", {"late"}).hold();
  EXPECT_EQ(fetch({"a.png"}), "failed 1");
}

TEST_F(Download, AFullStorageIsAFailureAndKeepsTheOldFile) {
  files::write("a.xml", "old");
  web.answer("a.xml", {std::string(3 << 20, 'x')});
  // By default this signal ends the process when a file grows past its limit. Ignored, it lets the
  // write fail with an error, as on a full disk. The body has 3 MiB and the limit is 1 MiB.
  std::signal(SIGXFSZ, SIG_IGN);
  rlimit limit{1 << 20, 1 << 20};
  setrlimit(RLIMIT_FSIZE, &limit);
  GetFile::DownloadFile("a.xml", "a.xml", true);
  ASSERT_TRUE(settles("a.xml"));
  EXPECT_EQ(GetFile::state("a.xml"), GetFile::kFailed);
  EXPECT_EQ(files::read("a.xml"), "old");
  loaded(r.scene(), false, Fail::Say);
  EXPECT_TRUE(r.frame().sees("清理手机存储空间"));
}

TEST_F(Download, NeverWritesOutsideTheStorage) {
  // An empty pattern answers any path, so a failure here comes from the path being refused, not
  // from a missing file. The empty request log shows that it was refused before anything was sent.
  web.answer("", {"evil"});
  EXPECT_EQ(fetch({"../a.png"}), "failed 1");
  EXPECT_EQ(fetch({"/etc/passwd"}), "failed 1");
  EXPECT_TRUE(asked().empty());
}

TEST_F(Download, NewestFirstEachOnceAlsoAfterThreadsRanOut) {
  web.answer("/one/", {"x"});
  // With no thread to serve it the queue only grows, so its order is settled before the first
  // request goes out.
  threads::refuseToStart(true);
  for (auto* path : {"a", "b", "a"}) GetFile::DownloadFile(path);
  withFiles({{"a", "c"}}, noting());
  r.run(0.3);
  threads::refuseToStart(false);
  EXPECT_EQ(outcome(), "ok 0");
  // Asking for "a" again neither adds a second request nor moves it forward: it was queued first
  // and is fetched last.
  EXPECT_EQ(asked(), (Texts{"/one/c", "/one/b", "/one/a"}));
}

TEST_F(Download, AWrongDigestFetchesTheFileAgainFromItsRemoteFolder) {
  files::write("good.xml", "good");
  files::write("bad.xml", "tampered");
  GetFile::s_gameFileMd5 = {{"good.xml", Cipher::getMD5String("good")}, {"bad.xml", Cipher::getMD5String("new")}};
  web.answer("/one/XmlConfig/1210/bad.xml", {"new"});
  auto* check = CCResourceDownload::sharedResourceDownload(nullptr, false);
  // The total is given ahead of the files, so 2 of 4 added shows as 50.0% before the check begins.
  check->setTotalNum(4);
  for (auto* path : {"good.xml", "bad.xml"}) check->addCheckFile(path, false, "XmlConfig/1210/", true, true);
  EXPECT_EQ(r.find<BitmapLabel>()->text(), "50.0%");
  check->beginCheck(noting());
  EXPECT_EQ(outcome(), "ok 0");
  EXPECT_EQ(files::read("bad.xml"), "new");
  // good.xml matches its digest and costs no request. bad.xml is fetched from the remote folder
  // but stored under its plain name.
  EXPECT_EQ(asked().size(), 1u);
}

TEST_F(Download, AForcedFileIsReplacedAndTheOldCopyDoesNotCountAsDone) {
  files::write("a.xml", "old");
  ASSERT_TRUE(GetFile::FileExist("a.xml"));
  web.answer("/two/a.xml", {"new"}).hold();
  auto* check = CCResourceDownload::sharedResourceDownload();
  check->addForceCheckFile("a.xml");
  check->beginCheck(noting());
  // The old copy can still be read while the new one is on its way, so the check must wait for the
  // download and not for the file to exist.
  EXPECT_TRUE(GetFile::FileExist("a.xml"));
  r.run(0.3);
  EXPECT_TRUE(results.empty());
  web.release();
  EXPECT_EQ(outcome(), "ok 0");
  EXPECT_EQ(files::read("a.xml"), "new");
}

TEST_F(Download, ACheckOutlivesItsSceneButNotItsOpener) {
  web.answer("/one/", {"x"}).hold();
  auto gone = std::make_unique<Object>();
  // This callback belongs to an object that is destroyed below, and must not run after that.
  withFiles({{"a"}}, {gone.get(), [] { ADD_FAILURE(); }});
  withFiles({{"b"}}, noting());
  gone.reset();
  director().replaceScene(make<Scene>());
  r.run(0.3);
  // The check of the living opener has survived the change of scene; none is left for the other.
  EXPECT_EQ(r.all<CCResourceDownload>().size(), 1u);
  web.release();
  EXPECT_EQ(outcome(), "ok 0");
}

TEST_F(Download, MissionsRunInOrderAndARemovedOneIsNotCalled) {
  web.answer("/one/a", {"x"});
  Object other;
  auto* helper = DownloadHelper::getInstance();
  helper->addMission({"a"}, noting("first "));
  helper->addMission({}, {&other, [] { ADD_FAILURE(); }});
  helper->addMission({"b"}, noting("third "));
  helper->removeMission(&other);
  ASSERT_TRUE(r.until([this] { return results.size() == 2; }));
  // The removed mission is skipped without stopping the queue, and the failure of "b" reaches its
  // own callback alone.
  EXPECT_EQ(results, (Texts{"first ok 0", "third failed 1"}));
}

TEST_F(Download, ShowsCountSpeedAndSize) {
  web.answer("/one/big.dat", {std::string(3 << 19, 'x')});
  files::setStandIns(true);
  withFiles({{"big.dat"}, "resdownload.text6", false}, noting());
  // The reference keeps the check alive after it has left the scene, so its texts can still be
  // refreshed and shown.
  Ref<CCResourceDownload> check = r.find<CCResourceDownload>();
  ASSERT_EQ(outcome(), "ok 0");
  check->secTimer(0);
  r.show(check).snapshot("download");
  // 3 << 19 bytes are 1.5 MiB, hence the 1.5M.
  for (auto* word : {"resdownload.text6", "1/1", " 1.5M]", "KB/S"}) EXPECT_TRUE(r.sees(word)) << word;
}

struct Chest : PBDialogBaseEX<Chest> {
  void addDownloadFiles() override { withFiles(this, {{"UI/chest.png"}}, &Chest::resCheck); }
  void initUI() override {
    addBlackBg();
    addBackGround("UI/chest.png", true, true);
    addTitle("宝箱", 20);
  }
};

TEST_F(Download, ADialogBuildsAfterItsPicturesOrGoesAway) {
  Weak<Chest> failing = Chest::addToScene();
  // Nothing answers for the picture yet, so the dialog must remove itself instead of building
  // without it.
  ASSERT_TRUE(r.until([&] { return !failing; }));

  web.answer("chest.png", {png(300, 200)});
  Weak<Chest> chest = Chest::addToScene();
  for (auto* look : {"c52_1.png", "c52_2.png"})
    frames::add(look, make<SpriteFrame>(make<Texture>(look, Pixels(30, 30))));
  EXPECT_FALSE(r.sees("宝箱"));
  ASSERT_TRUE(r.untilSees("宝箱"));
  // A 300 x 200 picture centred on 400, 240 has its top right corner at 550, 340; the button sits
  // 20 inside on both axes.
  EXPECT_NEAR((r.placeOf(chest->m_pCloseItem) - Vec(530, 320)).length(), 0, 0.1);
  r.tap(chest->m_pCloseItem);
  EXPECT_FALSE(chest);
}

TEST_F(Download, AFailedScreenSaysSoAndLeaves) {
  files::setStandIns(true);
  Node* screen = make<Layer>();
  r.show(screen);
  EXPECT_FALSE(loaded(screen, false));
  EXPECT_FALSE(screen->parent());
  EXPECT_TRUE(r.sees("download.texttext1"));
}

TEST_F(Download, OptionalDownloadsAreAskedFor) {
  struct : OnOk {
    int yes = 0;
    void onOk(bool) override { ++yes; }
  } listener;
  files::setStandIns(true);
  // Two taps on c206 cancel out, so the question will be shown again. In the next dialog a single
  // tap turns it off, and the refusal leaves the listener's count at 1.
  r.show(make<CCDynamicDownloadDialog>(&listener)).tap("c206").tap("c206").tap("dialog.dynamic.text2");
  EXPECT_TRUE(GlobelValue::isAllowedDownload && GlobelValue::isShowDownloadComfirm);
  r.show(make<CCDynamicDownloadDialog>(&listener)).tap("c206").snapshot("optional").tap("dialog.dynamic.text3");
  EXPECT_FALSE(GlobelValue::isAllowedDownload || GlobelValue::isShowDownloadComfirm);
  EXPECT_EQ(listener.yes, 1);
  EXPECT_FALSE(r.find<CCDynamicDownloadDialog>());
}

struct FileUpdate : Download {
  FileUpdate() {
    GlobelValue::gameVersionName = "1.0";
    java.answer("updateGameSo", std::string());
    JavaTools::jniSetStrValue("fileVersionCode", "3");
    // The game is "1.0" with file version 3. Version 2 is thus already applied and 4 is new, the
    // group for 0.9 does not concern this game, and the second group for 1.0 must be ignored.
    web.answer("/one/", {"fresh"}).answer("updateFiles.xml", {R"(<List>
      <GameVersion name="0.9"><version name="9"><File name="other"/></version></GameVersion>
      <GameVersion name="1.0">
        <version name="2"><File name="kept"/><File name="lost"/><File name="twice"/></version>
        <version name="4"><File name="twice"/><File name="lib/game.so"/><File name="Image/soldier"/></version>
      </GameVersion>
      <GameVersion name="1.0"><version name="5"><File name="second"/></version></GameVersion></List>)"});
    for (auto* path : {"Update/kept", "Update/twice"}) files::write(path, "stale");
  }
  // The version that is noted as applied when the game launches.
  std::string start() {
    int launches = 0;
    MyCheckFilesUpdate::makeLaunchLayer = [&] { return ++launches, make<Node>(); };
    MyCheckFilesUpdate::getInstance()->checkFilesNeedUpdate(r.scene());
    // Waits for exactly one launch, which has to come whether or not the update worked.
    EXPECT_TRUE(r.until([&] { return launches == 1; }));
    return JavaTools::jniGetStrValue("fileVersionCode");
  }
};

TEST_F(FileUpdate, FetchesNewerAndMissingFiles) {
  EXPECT_EQ(start(), "4");
  // "kept" belongs to an applied version and exists, so it stays stale. "lost" is just as old but
  // missing, and "twice" is named again by version 4, so both are fetched.
  for (auto [path, content] : {std::pair{"kept", "stale"}, {"lost", "fresh"}, {"twice", "fresh"}, {"second", ""}}) {
    EXPECT_EQ(files::read(std::string("Update/") + path).value_or(""), content) << path;
  }
  // Counts each path once: kept, lost, twice, lib/game.so and Image/soldier.
  EXPECT_EQ(config::updatedFiles().size(), 5u);
  EXPECT_EQ(config::updatedFiles()["kept"], "1.0");
}

TEST_F(FileUpdate, TheGameLaunchesWithTheOldVersionWhateverFails) {
  web.answer("lost", {"", {}, 500});
  EXPECT_EQ(start(), "3");
  // One failed file holds back the whole update: neither the version nor the list of updated files
  // changes, though other files may have arrived.
  EXPECT_TRUE(config::updatedFiles().empty());
  GlobelValue::gameVersionName = "2.0";
  EXPECT_EQ(start(), "3");
  web.answer("updateFiles.xml", {"<List><Game"});
  EXPECT_EQ(start(), "3");
  web.answer("updateFiles.xml", {"", {}, 404});
  EXPECT_EQ(start(), "3");
  EXPECT_TRUE(r.frame().alerts.empty());
}

TEST_F(FileUpdate, OnlyALibraryWithTheRightDigestIsInstalled) {
  start();
  for (auto [content, installs] : {std::pair{"other", 0}, {"fresh", 1}}) {
    GetFile::s_gameFileMd5 = {{"lib/game.so", Cipher::getMD5String(content)},
                              {"Image/soldier", Cipher::getMD5String("fresh")}};
    MyCheckFilesUpdate::getInstance()->checkGameSoUpdate();
    // The count runs on across both rounds. The fetched library holds "fresh", so the digest of
    // "other" installs nothing and the matching one installs it once.
    EXPECT_EQ(java.timesCalled("updateGameSo"), installs);
  }
  EXPECT_EQ(java.lastTexts("updateGameSo"), Texts{files::storageRoot() + "Update/lib/game.so"});
}

}  // namespace
