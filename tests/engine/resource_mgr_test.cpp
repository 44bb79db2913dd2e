/*
 * Checks how sheets and single files are loaded, counted, downloaded and painted, without a GPU
 * and with a fake network. A test writes a sheet into the package folder, asks ResourceMgr for it
 * and looks at the result through Pictures, which belongs to the same engine. Asynchronous answers
 * go through Note into one string, and they arrive while Run pumps the engine's posted work. Time
 * stands still until a test adds to now, so waiting periods pass without real waiting.
 */
#include "engine/render/resource_mgr.h"

#include <gtest/gtest.h>

#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "engine/base/log.h"
#include "engine/engine.h"
#include "engine/io/files.h"
#include "engine/render/image_file.h"
#include "engine/render/pictures.h"
#include "tests/engine/fake_http.h"

namespace {

struct ResourceMgrTest : testing::Test {
  ResourceMgrTest() {
    Engine::Get<FileUtils>().setSearchPaths({folder, UtilEx::getDataPath() + "main/data/"});
    SetLogSink([this](const std::string& line, bool) { log += line + "\n"; });
    SetHighPrecisionClock([this] { return now; });
  }
  ~ResourceMgrTest() override {
    // Both hooks capture this. They are taken down before the members are destroyed, since the
    // engine goes last and could still log or ask for the time.
    SetLogSink(nullptr);
    SetHighPrecisionClock(nullptr);
  }
  // A sheet is two files of one name: a white picture of 32 by 32, and a text with a line for each
  // piece, giving name, x, y, width, height and optionally a cap rectangle.
  void WriteSheet(const std::string& name,
                  const std::string& description = "a 0 0 20 20 cap 4 4 12 10\nb 20 0 12 32\n") {
    WritePng(folder + name + ".png", {32, 32, std::vector<uint8_t>(32 * 32 * 4, 255)});
    UtilEx::writeText(folder + name + ".sheet", description);
  }
  ResourceMgr::Done Note() {
    return [this](const std::string& path, bool ok) { answers += path + (ok ? " yes " : " no "); };
  }
  // Runs frames until there is an answer.
  std::string Run(int frames = 1) {
    answers = "";
    // Runs the given number of turns in any case, then up to 200 more while there is no answer. A
    // larger count therefore also catches surplus answers that come after the first. The sleep
    // gives work on other threads time to finish.
    for (int i = 0; i < frames || (answers.empty() && i < frames + 200); ++i) {
      Engine::Instance->RunPosted();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return answers;
  }

  Engine engine{{.gpu = false, .sound = false}};
  std::string folder = UtilEx::getDataPath() + "package/";
  ResourceMgr& resources = Engine::Get<ResourceMgr>();
  Pictures& pictures = Engine::Get<Pictures>();
  std::string log, answers;
  double now = 100;
};

TEST_F(ResourceMgrTest, AnswersLaterAndNeverAfterAnAbort) {
  WriteSheet("ui");
  // Three requests for one sheet get consecutive numbers. The first is aborted from outside before
  // it is answered, the third by the second's answer, so a single "yes" remains.
  int first = resources.asyncLoadPlist("ui.png", Note());
  resources.asyncLoadPlist("ui.png", [&](const std::string& path, bool ok) {
    Note()(path, ok);
    resources.abortAsyncLoad(path, first + 2);  // the next to be told
  });
  resources.asyncLoadPlist("ui.png", Note());
  resources.abortAsyncLoad("ui.png", first);
  EXPECT_EQ(answers, "");
  EXPECT_EQ(Run(20), "ui.png yes ");
  EXPECT_TRUE(pictures.Has("ui/a.png"));
  // The description counts y from the top and the cap from the bottom: 20 - 4 - 10 = 6.
  EXPECT_EQ(pictures.Get("ui/a.png")->cap, Rect(4, 6, 12, 10));
  EXPECT_EQ(pictures.Get("ui/b.png")->size, Size(12, 32));
}

TEST_F(ResourceMgrTest, SheetsStayUntilTheLastRelease) {
  WriteSheet("ui");
  EXPECT_TRUE(pictures.Has("ui/a.png")) << "loads its sheet";
  for (int i = 0; i < 2; ++i) EXPECT_TRUE(resources.loadPlist("ui.png"));
  // With the file gone, a later success can only come from what is still in memory.
  UtilEx::removeFile(folder + "ui.png");
  resources.releasePlist("ui.png", 1, false);
  // Two loads and one release leave one hold, so this must free nothing.
  resources.releaseUnused();
  EXPECT_TRUE(pictures.Has("ui/a.png"));
  resources.releasePlist("ui.png", 1, false);
  EXPECT_TRUE(resources.loadPlist("ui.png"));  // still in the pages
  resources.releasePlist("ui.png", 1, false);
  resources.releasePlist("ui.png", 1, false);  // one too many
  // Releasing the last hold frees nothing by itself; the memory goes here. The surplus release
  // before it must not upset the count.
  resources.releaseUnused();
  EXPECT_FALSE(pictures.Has("ui/a.png"));
  EXPECT_EQ(pictures.GetBytes(), 0u);
  EXPECT_FALSE(resources.loadPlist("ui.png"));
}

TEST_F(ResourceMgrTest, BrokenSheetsFailWithOneLine) {
  struct Case {
    std::string name, description;
  };
  // The picture is 32 wide and high. "outside" ends at 20 + 20 = 40. "huge" has a right edge that
  // overflows a 32-bit int, so a check that simply adds could let it pass. "cap" ends at 4 + 8 =
  // 12 in a piece of 8.
  for (const Case& c : {Case{"outside", "a 20 20 20 20"},
                        {"negative", "a -1 0 5 5"},
                        {"huge", "a 2147483647 0 2147483647 1"},
                        {"words", "a b c"},
                        {"cap", "a 0 0 8 8 cap 4 4 8 8"},
                        {"empty", "\n"}}) {
    WriteSheet(c.name, c.description);
    log = "";
    EXPECT_FALSE(resources.loadPlist(c.name + ".png")) << c.name;
    EXPECT_EQ(std::count(log.begin(), log.end(), '\n'), 1) << log;
  }
  WriteSheet("cut");
  // Twenty bytes hold the PNG signature and little more, so the description is good but the
  // picture can't be decoded.
  UtilEx::writeText(folder + "cut.png", UtilEx::readText(folder + "cut.png").substr(0, 20));
  EXPECT_FALSE(resources.loadPlist("cut.png"));
  EXPECT_TRUE(pictures.GetBytes() == 0);
}

TEST_F(ResourceMgrTest, MissingFilesAreFetchedOnce) {
  FakeHttp& http = FakeHttp::Provide();
  resources.setDownloadUrl("http://cdn/");
  WriteSheet("ui");
  http.pages["http://cdn/new.png"] = UtilEx::readText(folder + "ui.png");
  http.pages["http://cdn/new.sheet"] = UtilEx::readText(folder + "ui.sheet");
  http.pages["http://cdn/res/a.wav"] = "sound";
  resources.asyncLoadPlist("new.png", Note());
  EXPECT_EQ(Run(), "new.png yes ");
  resources.asyncLoadTexture("res/a.wav", Note());
  EXPECT_EQ(Run(), "res/a.wav yes ");
  EXPECT_EQ(UtilEx::readText("res/a.wav"), "sound");
  resources.asyncLoadPlist("../../out.png", Note());
  EXPECT_EQ(Run(), "../../out.png no ");
  // Picture, description and sound make three requests. The path that leads out of the folder was
  // answered without one.
  EXPECT_EQ(http.asked.size(), 3u);

  // Missing music is requested again after each answer, so the answer comes late, and without another
  // download.
  for (int i = 0; i < 3; ++i) {
    answers = "";
    resources.asyncLoadTexture("res/b.mp3", Note());
    // A hundred turns bring no answer while the clock stands still: the delay is measured in time,
    // not in frames.
    for (int frame = 0; frame < 100; ++frame) Engine::Instance->RunPosted();
    EXPECT_EQ(answers, "");
    now += 4;
    EXPECT_EQ(Run(), "res/b.mp3 no ");
  }
  EXPECT_EQ(http.asked.size(), 4u);
}

TEST_F(ResourceMgrTest, AnswersRequestsThatAreMadeWhileItAnswersOthers) {
  WriteSheet("ui");
  for (const std::string path : {"ui.png", "none.png"}) {
    for (int i = 0; i < 2; ++i)
      resources.asyncLoadPlist(path, [&](const std::string& path, bool ok) {
        // Gives back this request's hold before asking again, so the new request meets a sheet
        // that was just released.
        if (ok) resources.releasePlist(path);
        resources.asyncLoadPlist(path, Note());
      });
    const std::string answer = path + (path == "ui.png" ? " yes " : " no ");
    // Two requests are answered by asking twice more through Note, so exactly two answers are
    // recorded, for a sheet that loads as well as for one that fails.
    EXPECT_EQ(Run(20), answer + answer);
  }
}

TEST_F(ResourceMgrTest, AFailingAddressIsNotAskedForAWhile) {
  FakeHttp& http = FakeHttp::Provide();
  resources.setDownloadUrl("http://cdn/");
  resources.asyncLoadPlist("a.png", Note());
  Engine::Instance->RunPosted();
  now += 10;
  EXPECT_EQ(Run(), "a.png no ");
  // Another file, but the same address: it fails without a request, so the count stays at 1. After
  // 40 more on the clock the address is tried again.
  resources.asyncLoadPlist("b.png", Note());
  EXPECT_EQ(Run(), "b.png no ");
  EXPECT_EQ(http.asked.size(), 1u);
  now += 40;
  resources.asyncLoadPlist("b.png", Note());
  EXPECT_EQ(Run(), "b.png no ");
  EXPECT_EQ(http.asked.size(), 2u);
}

TEST_F(ResourceMgrTest, APainterStandsInForMissingSheets) {
  EXPECT_FALSE(resources.loadPlist("none.png"));
  // The painted picture has a box and no pixels, which is enough to make a missing sheet count as
  // loaded.
  pictures.SetPainter([](const std::string&, Size wanted) { return Image{.box = {0, 0, 8, 8}}; });
  EXPECT_TRUE(resources.loadPlist("none.png"));
  resources.releasePlist("none.png");
  for (int i = 0; i < 2; ++i)
    resources.asyncLoadPlist("none.png", [&](const std::string& path, bool ok) {
      Note()(path, ok);
      resources.releasePlist(path);
    });
  EXPECT_EQ(Run(), "none.png yes none.png yes ");
  EXPECT_EQ(pictures.Get("none/a.png")->size, Size(8, 8));
}

TEST_F(ResourceMgrTest, AFailingPainterBlocksNothing) {
  std::string errors;
  ErrorHook old = SetErrorHook([&](const std::string& message) { errors += message; });
  // Throws on both ways to a picture: at once through the painter in Get, and later through
  // Prepare.
  auto fail = []() -> Image { throw std::runtime_error("no "); };
  pictures.SetPainter([&](const std::string&, Size) { return fail(); });
  EXPECT_EQ(pictures.Get("now", {8, 8})->size, Size(8, 8));
  // Prepare is repeated until it reports that it is done, with a limit so that a blocked job fails
  // the test instead of hanging it.
  for (int i = 0; i < 5000 && !pictures.Prepare("by a worker", fail); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    engine.RunPosted();
  }
  EXPECT_FALSE(pictures.IsPainting());
  // The hook refers to the local errors, so the old one is put back before that goes out of scope.
  SetErrorHook(old);
  EXPECT_EQ(errors, "no no ");
}

TEST_F(ResourceMgrTest, APictureThatChangesWhileItIsPaintedIsPaintedAnew) {
  auto paint = [](float side) { return [=] { return Image{.box = {0, 0, side, side}}; }; };
  // Starts a painting of side 8 that is still under way when Reload comes. Its result must be
  // dropped, or the last line would find 8 instead of 16.
  EXPECT_FALSE(pictures.Prepare("a.png 0x0", paint(8)));
  pictures.Reload("a.png");
  for (int i = 0; i < 5000 && !pictures.Prepare("a.png 0x0", paint(16)); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    engine.RunPosted();
  }
  EXPECT_EQ(pictures.Get("a.png")->size, Size(16, 16));
}

TEST_F(ResourceMgrTest, PaintedPicturesGiveWayToTheirFile) {
  pictures.SetPainter([](const std::string&, Size wanted) { return Image{.box = {0, 0, 8, 8}}; });
  EXPECT_EQ(pictures.Get("a.png")->size, Size(8, 8));
  // The same name with a wanted size is a separate request. Reload has to renew both, and the
  // file's own 32 by 32 then wins over the wanted 8 by 8.
  EXPECT_EQ(pictures.Get("a.png", {8, 8})->size, Size(8, 8));
  WritePng(folder + "a.png", {32, 32, std::vector<uint8_t>(32 * 32 * 4, 255)});
  pictures.Reload("a.png");
  EXPECT_EQ(pictures.Get("a.png")->size, Size(32, 32));
  EXPECT_EQ(pictures.Get("a.png", {8, 8})->size, Size(32, 32));
}

}  // namespace
