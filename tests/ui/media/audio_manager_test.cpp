/*
 * Drives an AudioManager against a fake audio device and reads from the device which sounds, music
 * and volumes it was given and whether it is paused. The fixture writes four tiny files into the
 * data folder, so that a, b, c and d count as present, while other names have to come from the
 * local web realm. Time moves through Advance and Until, which makes the gaps between sounds
 * exact. Most tests are one sequence, in which a step depends on the sounds and pauses before it.
 */
#include "ui/media/audio_manager.h"

#include "core/global_events.h"
#include "engine/io/files.h"
#include "engine/io/user_defaults.h"
#include "game/scene/api.h"
#include "game/setting/api.h"
#include "tests/ui/media/media_test.h"

namespace {

struct AudioManagerTest : MediaTest {
  AudioManagerTest() {
    for (const char* file : {"a", "b", "c", "d"})
      UtilEx::writeText(UtilEx::getDataPath() + "main/" + file, "x");
  }
  // Sounds that have started since the last call.
  std::string Started() {
    // The fake numbers its effects from 1, so with `told` of them reported the next has the key
    // told + 1. A second call without new sounds gives an empty string.
    std::string files;
    for (; told < audio.started; ++told) files += audio.effects[told + 1];
    return files;
  }
  Own<AudioManager> manager = New<AudioManager>();
  int told = 0;
};

TEST_F(AudioManagerTest, DropsSoundsThatComeTooDensely) {
  struct Case {
    double wait;
    const char *file, *started;
    double interval = AudioInterval::Common;
    bool force = false;
  };
  // The waits add up. The second "a" comes 0.3 seconds after the first and is dropped for its own
  // interval. With a at 0 and b and c at 0.3, d at 0.9 would be the fourth within a second; force
  // and an interval of 0 do not help it. At 1.1 the start of a is over a second old, and d plays.
  // An empty name starts nothing.
  const Case cases[] = {
      {0, "a", "a"},         {0.3, "a", ""},  {0, "b", "b"},    {0, "c", "c"},    {0.6, "d", ""},
      {0, "d", "", 0, true}, {0.2, "d", "d"}, {1, "a", "a", 0}, {0, "a", "a", 0}, {0, "", ""}};
  for (const Case& c : cases) {
    Advance(c.wait);
    manager->PlayEffect(c.file, c.interval, c.force);
    EXPECT_EQ(Started(), c.started) << &c - cases;
  }
}

TEST_F(AudioManagerTest, KeepsSilentWhenSoundsWouldDisturb) {
  // Pairs that begin and end a reason for silence. In the last one, forty frames in a second are
  // too few for unforced sounds, and a second at the default 60 ends that.
  const std::pair<std::function<void()>, std::function<void()>> reasons[] = {
      {[&] { manager->SetEffectOnOff(false); }, [&] { manager->SetEffectOnOff(true); }},
      {[] { Object::Fire(SceneEventType::SCENE_LOADING_STATE_ENTER, 1, SceneType{}, 0); },
       [] { Object::Fire(SceneEventType::SCENE_LOADING_STATE_QUIT); }},
      {[&] { manager->Pause(); }, [&] { manager->Resume(); }},
      {[&] { Advance(1, 40); }, [&] { Advance(1); }},
  };
  for (const auto& [begin, end] : reasons) {
    begin();
    manager->PlayEffect("a");
    EXPECT_EQ(Started(), "");
    // An interval of 0 together with force passes all four reasons.
    manager->PlayEffect("a", 0, true);
    EXPECT_EQ(Started(), "a");
    end();
    // The forced "a" has just played, so without this second the next one would be dropped for its
    // interval. The wait at the end of the round does the same for the next reason: its silence
    // must not come from the interval.
    Advance(1);
    manager->PlayEffect("a");
    EXPECT_EQ(Started(), "a");
    Advance(1);
  }
}

TEST_F(AudioManagerTest, KeepsThePlayersChoice) {
  manager->PlayMusic("a");
  EXPECT_DOUBLE_EQ(audio.music_volume, 0.3);
  EXPECT_DOUBLE_EQ(audio.effects_volume, 0.6);
  manager->SetMusicVolume(0);
  manager->SetEffectsVolume(0.29);
  Object::Fire(SettingEventType::SYSTEM_SETTING_CHANGE, SETTING_TYPE::CLOSE_SOUND_EFFECT, true);
  // The old manager goes before the new one is made, so the choices can reach the new one only
  // through what was stored outside both.
  manager = nullptr;
  manager = New<AudioManager>();
  EXPECT_TRUE(manager->GetBgMusicOnOff());
  EXPECT_FALSE(manager->GetEffectOnOff());
  EXPECT_DOUBLE_EQ(audio.effects_volume, 0.29);
  manager->PlayMusic("a");
  // A volume of 0 is kept as a volume: the music still counts as switched on above.
  EXPECT_DOUBLE_EQ(audio.music_volume, 0);
}

TEST_F(AudioManagerTest, MusicComesBackWithTheLastResume) {
  manager->SetBgMusicOnOff(false);
  manager->PlayMusic("a");
  // With music switched off the request is remembered but not started. Switching it on during a
  // pause then hands "a" to the device, which stays paused.
  EXPECT_EQ(audio.music, "");
  manager->Pause();
  manager->SetBgMusicOnOff(true);
  EXPECT_TRUE(audio.music == "a" && audio.paused);
  manager->Pause();
  // Pauses are counted: two are open here, so one Resume leaves the music paused.
  manager->Resume();
  EXPECT_TRUE(audio.paused);
  audio.ResumeMusic();  // as the client does when it returns to the foreground
  Object::Fire(AppEventType::ENTER_FOREGROUND);
  // One pause is still open, so the manager has to pause the device again after the client has
  // resumed it.
  EXPECT_TRUE(audio.paused);
  manager->Resume();
  EXPECT_FALSE(audio.paused);
  manager->Pause();
  manager->Pause();
  // With true, one call ends both pauses.
  manager->Resume(true);
  EXPECT_FALSE(audio.paused);
}

TEST_F(AudioManagerTest, FetchesMissingFiles) {
  manager->PlayEffect("res/none.wav");
  EXPECT_TRUE(Until([&] { return realm.web.CountRequests("update/data/res/none.wav") > 0; }));
  Put("res/late.mp3", "music");
  Put("res/1.wav", "sound");
  manager->PlayMusic("res/late.mp3");
  manager->PlayMusic("a");  // other music before the file arrives
  manager->PlayEffect("res/1.wav");
  // Started() reports a sound once, so the condition has to hold in the very call that first sees
  // it.
  EXPECT_TRUE(Until([&] { return Started() == "res/1.wav"; }));
  EXPECT_TRUE(Until([&] { return UtilEx::readText("res/late.mp3") == "music"; }));
  Advance(1);
  // The late file has arrived by now, but the music asked for last stays. Asked for again, it
  // plays at once from the disk.
  EXPECT_EQ(audio.music, "a");
  manager->PlayMusic("res/late.mp3");
  EXPECT_EQ(audio.music, "res/late.mp3");
}

TEST_F(AudioManagerTest, PlaysGeneratedSoundsUntilTheFileIsThere) {
  const std::string file = "res/audio/effect/3.wav";
  // The name starts in each round although the file is absent. The web has none either, and that
  // answer is remembered: three rounds make one request.
  for (int i = 0; i < 3; ++i) {
    manager->PlayEffect(file, 0);
    EXPECT_EQ(Started(), file);
    EXPECT_TRUE(Until([&] { return realm.web.CountRequests("update/data/" + file) > 0; }));
    Advance(4);
  }
  EXPECT_EQ(realm.web.CountRequests("update/data/" + file), 1) << "there is none";

  const std::string tune = "res/audio/background/1002.mp3";
  Put(tune, "music");
  manager->PlayMusic(tune);
  // The name is cleared while it is read, so its return below proves a second start, this time
  // from the downloaded file.
  EXPECT_EQ(std::exchange(audio.music, ""), tune);
  EXPECT_TRUE(Until([&] { return audio.music == tune; })) << "the real one takes its place";
}

TEST_F(AudioManagerTest, VoicesAreHeardAlone) {
  std::string done;
  manager->PlayMusic("a");
  manager->PlayChatRecord("b", 5, manager->Tie([&] { done += "b"; }));
  // A new record ends the one before it, whose callback runs at once: "b" is there although its
  // five seconds are not over. The music stays paused until the second record ends after two.
  manager->PlayChatRecord("c", 2, manager->Tie([&] { done += "c"; }));
  EXPECT_EQ(done, "b");
  EXPECT_TRUE(audio.paused);
  Advance(2.1);
  EXPECT_EQ(done, "bc");
  EXPECT_FALSE(audio.paused);

  // An answer of "false" refuses the recording and leaves the music playing; the empty answer
  // below lets it begin.
  binder.answers = {{"call_start_media_record", "false"}, {"call_stop_media_record", "/voice.amr"}};
  EXPECT_FALSE(manager->StartMediaRecord());
  EXPECT_FALSE(audio.paused);
  binder.answers["call_start_media_record"] = "";
  EXPECT_TRUE(manager->StartMediaRecord());
  EXPECT_FALSE(manager->StartMediaRecord());
  EXPECT_TRUE(audio.paused);
  // One of the two calls gives the path and the other an empty string, so the sum holds it once.
  EXPECT_EQ(manager->StopMediaRecord() + manager->StopMediaRecord(), "/voice.amr");
  EXPECT_FALSE(audio.paused);
}

}  // namespace
