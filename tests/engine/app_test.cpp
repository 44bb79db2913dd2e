/*
 * Runs the app frame by frame, from SDL's events and posted work to handlers, nodes and the end of
 * the run. Most tests use WindowTest, whose hidden window of 400 by 200 pixels shows a design of
 * 200 by 100 points. Its layer writes what it hears into a string; Send clears that, pushes SDL
 * events, runs one frame and returns it. The others build their own engine, to check the order of
 * a frame, the fit of the design, and a window that is handed from one engine to the next.
 */
#include "engine/app/app.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <future>
#include <thread>

#include "engine/engine.h"
#include "engine/render/driver_memory.h"
#include "engine/scene/game_scene.h"
#include "engine/scene/input.h"
#include "engine/text/edit_box.h"
#include "engine/text/text.h"
#include "engine/text/text_input.h"
#include "engine/widgets/scroll_view.h"

namespace {

TEST(App, AFrameHasItsOrder) {
  Engine engine{{.gpu = false, .sound = false}};
  App& app = Engine::Get<App>();
  app.MakeWindow("", 800, 600);
  std::string order;
  auto node = Make<XNode>();
  Engine::Get<GameScene>().addChildToRenderGroup(node, GRQ_UI);
  node->scheduleUpdate([&](float) { order += "node "; });
  engine.Post([&] { order += "posted "; });
  int starts = 0;
  app.SetHandlers({.update =
                       [&](double) {
                         order += "update ";
                         // Asked for in the middle of the second frame: the node still gets its
                         // update, and only then does stop follow. The posted call ran in the
                         // first frame alone.
                         if (++starts == 2) app.Restart();
                       },
                   .stop = [&] { order += "stop "; }});
  EXPECT_EQ(app.Run(), App::Next::Restart);
  EXPECT_EQ(order, "posted update node update node stop ");
}

TEST(App, TheDesignFitsTheFrame) {
  Engine engine{{.gpu = false, .sound = false}};
  App& app = Engine::Get<App>();
  struct Case {
    Size frame;
    ResolutionPolicy policy;
    Size view;
  };
  // FixedHeight keeps 768 and lets the width follow the frame: 768 * 1920 / 1080 = 1365.333.
  // ShowAll keeps the whole design, even in an upright frame.
  for (const Case& c : {Case{{1920, 1080}, ResolutionPolicy::FixedHeight, {1365.333f, 768}},
                        {{2048, 1536}, ResolutionPolicy::FixedHeight, {1024, 768}},
                        {{1080, 1920}, ResolutionPolicy::ShowAll, {1382, 768}}}) {
    app.MakeWindow("", c.frame.width, c.frame.height);
    app.SetDesignSize(1382, 768, c.policy);
    EXPECT_NEAR(app.GetViewSize().width, c.view.width, 0.01);
    EXPECT_EQ(app.GetViewSize().height, c.view.height);
  }
}

struct WindowTest : testing::Test {
  WindowTest() {
    app.MakeWindow("", 400, 200);
    app.SetDesignSize(200, 100, ResolutionPolicy::ShowAll);
    Engine::Get<GameScene>().addChildToRenderGroup(layer, GRQ_UI);
    layer->addTouchListener(127, [this](const Touch& touch, XuiTouchEventType kind) {
      Note("touch", int(kind), touch.id, touch.location);
      return true;
    });
    layer->addKeyListener([this](int code, KeyEventType kind) { Note("key", int(kind), code, {}); });
    layer->addMouseListener([this](const MouseEvent& event, MouseEventType kind) {
      if (kind != MouseEventType::Moved) Note("mouse", int(kind), event.button, event.cursor);
    });
    app.RunFrame(0);
  }
  void Note(const char* what, int kind, int number, Point at) {
    char line[100];
    std::snprintf(line, sizeof line, "%s %d %d at %g,%g; ", what, kind, number, at.x, at.y);
    heard += line;
  }
  std::string Send(std::vector<SDL_Event> events) {
    heard = "";
    for (SDL_Event& event : events) SDL_PushEvent(&event);
    app.RunFrame(0);
    return heard;
  }
  static SDL_Event Button(uint32_t type, int button, int x, int y) {
    // The id of the window may differ from test to test, so it is searched for from 0 upwards. A
    // window has to exist, or the search doesn't end.
    SDL_Event event{.type = type};
    while (!SDL_GetWindowFromID(event.button.windowID)) ++event.button.windowID;
    event.button.button = uint8_t(button);
    event.button.x = x;
    event.button.y = y;
    return event;
  }
  // SDL gives fingers as fractions of the window, from 0 to 1, but the mouse in pixels.
  static SDL_Event Finger(uint32_t type, int64_t finger, float x, float y) {
    SDL_Event event{.type = type};
    event.tfinger.fingerId = finger;
    event.tfinger.x = x;
    event.tfinger.y = y;
    return event;
  }
  static SDL_Event Key(uint32_t type, SDL_Keycode key, int mod = 0) {
    SDL_Event event{.type = type};
    event.key.keysym.sym = key;
    event.key.keysym.mod = uint16_t(mod);
    return event;
  }

  // Declared before the layer, so that it is made first and destroyed after it.
  Engine engine{{.sound = false, .visible = false}};
  App& app = Engine::Get<App>();
  Ref<XLayer> layer = XLayer::create();
  std::string heard;
};

TEST_F(WindowTest, EventsArriveInScreenPoints) {
  // Two pixels make a point, and y is turned round, as SDL counts from the top: 100,40 becomes 50
  // and 100 - 40 / 2 = 80.
  EXPECT_EQ(Send({Button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 100, 40),
                  Button(SDL_MOUSEBUTTONUP, SDL_BUTTON_LEFT, 0, 200)}),
            "touch 0 0 at 50,80; touch 2 0 at 0,0; ");
  EXPECT_EQ(Send({Button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT, 100, 40)}), "mouse 1 1 at 50,80; ");
  // The mouse is touch 0, and fingers get the lowest free number from 1. The long id becomes 1 and
  // finger 5 becomes 2; once the first has lifted, finger 6 is 1 again. Finger 99 never came down,
  // so its lift is not passed on.
  EXPECT_EQ(Send({Finger(SDL_FINGERDOWN, 7777777777, 0, 0), Finger(SDL_FINGERDOWN, 5, 0.5f, 0.5f),
                  Finger(SDL_FINGERUP, 7777777777, 0, 0), Finger(SDL_FINGERDOWN, 6, 1, 1),
                  Finger(SDL_FINGERMOTION, 5, 1, 1), Finger(SDL_FINGERUP, 99, 1, 1)}),
            "touch 0 1 at 0,100; touch 0 2 at 100,50; touch 2 1 at 0,100; touch 0 1 at 200,0; touch 1 2 at "
            "200,0; ");
  // Key codes are translated: SDL's 27 for Escape arrives as 6, and its 97 for the letter as 65.
  EXPECT_EQ(Send({Key(SDL_KEYDOWN, SDLK_ESCAPE), Key(SDL_KEYUP, SDLK_ESCAPE), Key(SDL_KEYDOWN, SDLK_a)}),
            "key 0 6 at 0,0; key 1 6 at 0,0; key 0 65 at 0,0; ");

  app.SetFrameSize(400, 400);  // black above and below
  // The picture now begins 100 pixels further down, so 140 is the same point as 40 was before.
  EXPECT_EQ(Send({Button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 100, 140)}), "touch 0 0 at 50,80; ");
  // All of these begin in the black parts, at 40 or at 0.9 * 400 = 360 pixels. The finger lifts
  // inside the picture, but its touch never began, so that isn't heard either.
  EXPECT_EQ(Send({Button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_LEFT, 100, 40),
                  Button(SDL_MOUSEBUTTONDOWN, SDL_BUTTON_RIGHT, 100, 40),
                  Finger(SDL_FINGERDOWN, 8, 0.5f, 0.9f), Finger(SDL_FINGERUP, 8, 0.5f, 0.5f)}),
            "");
}

// Else a slow frame would lose presses of buttons that wait for an answer.
TEST_F(WindowTest, AnswersAreHandledBeforePresses) {
  engine.Post([this] { heard += "answer; "; });
  EXPECT_EQ(Send({Finger(SDL_FINGERDOWN, 1, 0.5f, 0.5f)}), "answer; touch 0 1 at 100,50; ");
}

TEST_F(WindowTest, TheWheelScrollsTheViewUnderTheCursor) {
  auto view = XScrollView::create();
  layer->addChild(view);
  view->setPosition(50, 80);
  view->setContentWH(20, 20);
  view->setInnerSize(20, 300);
  // SDL_Event is a union, and both kinds keep the window's id in the same place, so Button can
  // fill it in for the wheel. The cursor is left in the corner, away from the view.
  SDL_Event wheel = Button(SDL_MOUSEWHEEL, 0, 0, 0);
  wheel.wheel.preciseY = -1;
  Send({wheel});
  app.RunFrame(1);
  // 20 - 300: the view still shows the top of its content.
  EXPECT_EQ(view->getInnerPosition().y, -280);
  wheel.wheel.mouseX = 100;
  wheel.wheel.mouseY = 40;
  Send({wheel});
  app.RunFrame(1);
  EXPECT_EQ(view->getInnerPosition().y, -180);
}

TEST_F(WindowTest, TypedTextGoesToTheEditBox) {
  auto box = XEditBox::create({100, 30}, "");
  layer->addChild(box);
  Engine::Get<TextInput>().Open(box);
  SDL_Event text{.type = SDL_TEXTINPUT};
  std::strcpy(text.text.text, "剑客");
  Send({text, Key(SDL_KEYDOWN, SDLK_BACKSPACE)});
  // Backspace removes a whole character, which is three bytes here.
  EXPECT_EQ(box->getText(), "剑");
  EXPECT_TRUE(SDL_IsTextInputActive());
  // Selects all, cuts it and pastes it twice, which doubles the text.
  Send({Key(SDL_KEYDOWN, SDLK_a, KMOD_CTRL), Key(SDL_KEYDOWN, SDLK_x, KMOD_CTRL),
        Key(SDL_KEYDOWN, SDLK_v, KMOD_CTRL), Key(SDL_KEYDOWN, SDLK_v, KMOD_CTRL)});
  EXPECT_EQ(box->getText(), "剑剑");
  // While the box takes the typing, these keys don't reach the layer's listener.
  EXPECT_EQ(heard, "");
  Send({Key(SDL_KEYDOWN, SDLK_RETURN)});
  Send({});
  EXPECT_FALSE(SDL_IsTextInputActive());

  Engine::Get<TextInput>().Open(box);
  Send({});
  SDL_StopTextInput();  // as the back key of phones does
  Send({});
  // The frame has noticed that SDL's input is off and has ended the typing in the engine too.
  EXPECT_FALSE(Engine::Get<TextInput>().IsActive());
}

// A phone moves the picture when its keyboard closes.
TEST_F(WindowTest, AFingerThatEndsTheTypingClosesTheKeyboardAsItLifts) {
  auto box = XEditBox::create({100, 30}, "");
  layer->addChild(box);
  Engine::Get<TextInput>().Open(box);
  Send({});
  Send({Finger(SDL_FINGERDOWN, 1, 0.9f, 0.1f)});
  Send({});
  EXPECT_FALSE(Engine::Get<TextInput>().IsActive());
  // The typing is over with the press, but the keyboard stays until the lift. Otherwise the
  // picture would move under the finger, and the lift would hit another place.
  EXPECT_TRUE(SDL_IsTextInputActive());
  Send({Finger(SDL_FINGERUP, 1, 0.9f, 0.1f)});
  Send({});
  EXPECT_FALSE(SDL_IsTextInputActive());
}

TEST(App, TheWindowOutlivesARestart) {
  // Lives outside the loop and so keeps the window while the first engine is destroyed and the
  // second one is made.
  std::shared_ptr<Window> window;
  for (int run = 0; run < 2; ++run) {
    Engine engine{{.sound = false, .visible = false}};
    App& app = Engine::Get<App>();
    app.UseWindow(window);
    EXPECT_EQ(app.HasWindow(), run == 1);
    if (run == 0) app.MakeWindow("", 300, 200);
    window = app.GetWindow();
    // In the second run, this shows that a new engine can draw into the window it took over.
    auto text = XText::create("一", "", 100);
    text->setPosition(150, 100);
    Engine::Get<GameScene>().addChildToRenderGroup(text, GRQ_UI);
    app.RunFrame(0);
    Image frame = app.ReadFrame();
    EXPECT_EQ(frame.width, 300);
    auto& pixels = frame.pixels;
    // More than the alpha of the background.
    EXPECT_GT(std::count(pixels.begin(), pixels.end(), 255), 300 * 200 + 100);
  }
}

// Timers also count the time in the background.
TEST_F(WindowTest, TheClockGoesOnInTheBackground) {
  constexpr double kAway = 0.1;
  double clock = 0;
  int returns = 0;
  std::future<void> back;
  auto push = [](SDL_EventType type) {
    SDL_Event event{.type = type};
    SDL_PushEvent(&event);
  };
  app.SetHandlers({.update =
                       [&](double elapsed) {
                         EXPECT_EQ(returns, 2);  // else GameNet takes the time for silence of the server
                         // End is called in the first update, so this single frame has to bring
                         // the time of both absences, 0.2 s.
                         clock += elapsed;
                         app.End();
                       },
                   .enter_background =
                       [&] {
                         app.StopAnimation();
                         auto wait = [&] {
                           std::this_thread::sleep_for(std::chrono::duration<double>(kAway));
                         };
                         // The first return is already in the queue, so the handler itself waits.
                         // The second has to be pushed by another thread while the app is in the
                         // background.
                         if (returns == 0) return wait();  // a phone may tell of both only afterwards
                         // The future is kept outside, because one from std::async waits in its
                         // destructor: dropped here, it would hold up the handler.
                         back = std::async(std::launch::async, [=] {
                           wait();
                           push(SDL_APP_WILLENTERFOREGROUND);
                         });
                       },
                   .enter_foreground =
                       [&] {
                         app.StartAnimation();
                         if (++returns == 1)  // leaves again before the next frame
                           Engine::Instance->Post([&] { push(SDL_APP_DIDENTERBACKGROUND); });
                       }});
  push(SDL_APP_DIDENTERBACKGROUND);
  push(SDL_APP_WILLENTERFOREGROUND);
  app.Run();
  EXPECT_GE(clock, 2 * kAway);
}

TEST_F(WindowTest, SurvivesALostGraphicsContext) {
  DriverMemory unchecked;
  SDL_Window* window = SDL_GL_GetCurrentWindow();
  // Replaces the context without telling the engine, whose textures and buffers belong to the old
  // one. The event below is the first it hears of that.
  SDL_GL_DeleteContext(SDL_GL_GetCurrentContext());
  SDL_GL_MakeCurrent(window, SDL_GL_CreateContext(window));
  app.SetHandlers({.graphics_lost = [&] { app.Restart(); }});
  Send({SDL_Event{.type = SDL_RENDER_DEVICE_RESET}});
  // Send has already run the frame that handled the event and dropped its result. The wish to
  // restart has to last until the next frame returns it.
  EXPECT_EQ(app.RunFrame(0), App::Next::Restart);
}

TEST_F(WindowTest, ClosingItEndsTheGame) {
  SDL_Event quit{.type = SDL_QUIT};
  Send({quit});
  // The event was handled in the frame of Send, so Run has to respect an end that was asked for
  // before it started.
  EXPECT_EQ(app.Run(), App::Next::End);
}

}  // namespace
