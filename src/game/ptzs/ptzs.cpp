// The service window: gift codes, suggestions to the operator, and a notice for new or merged servers.
#include "core/http_client.h"
#include "engine/io/codec.h"
#include "engine/text/utf8.h"
#include "feature.h"
#include "game/login/api.h"
#include "game/ptzs/commands.h"
#include "ui/api.h"
#include "ui/input/code_box.h"

namespace {

// Removes blanks, and cuts the text after `most` characters with a notice.
std::string Clean(const std::string& text, int most) {
  // Blanks go before the count, so they use up none of the limit: "KEFU 2026 " becomes the eight
  // characters "KEFU2026". Both the ASCII and the full-width blank are removed.
  const std::string clean = ReplaceAll(ReplaceAll(text, " ", ""), "　", "");
  if (utf8FontCount(clean) <= most) return clean;
  SysMsgApi::ErrorRemind("内容不能超过" + std::to_string(most) + "字");
  return utf8CutByFontCount(clean, most);
}

}  // namespace

// A suggestion travels over HTTP, its award over the game connection: SendSuggest requests a URL
// that carries the text, a non-empty reply triggers SendGet, and the server answers with
// kSuggested, which sets isGetAward and updates the page and its reminder.
class PTZSCC : public BaseProtocol {
  SINGLETON(PTZSCC)
  bool isGetAward = false;  // for a suggestion

  void SendGet() { SendProto(PTZSCmd::kClaim); }
  void SendCode(const std::string& code) { SendProto(PTZSCmd::kCode, code); }

  static std::string GetSuggestUrl() {
    // The global configuration wins and SETTINGS fills in; the result is empty if neither has an
    // address, which CanSuggest tests.
    const std::string url = GLOBAL_CONFIG["param_list"]["suggest_base_url"].Str();
    return url.empty() ? SETTINGS["suggest_base_url"].Str() : url;
  }
  // False without an address for suggestions, with a notice.
  static bool CanSuggest() {
    if (!GetSuggestUrl().empty()) return true;
    ErrorRemind("暂时无法提交建议，请稍后再试");
    return false;
  }
  void SendSuggest(const std::string& text) {
    const LoginApi::State login = LoginApi::GetState();
    // Base64 output can hold "+", "/" and "=", which have a meaning of their own in a query, so it
    // is URL-encoded as well.
    const std::string url =
        GetSuggestUrl() + Format("/game/msg?actorid=%d&num=%d&server_real=%d&spid=%s&content=%s",
                                 {login.now_role_id, login.now_serverID, login.now_real_serverID,
                                  UrlEncode(SPID), UrlEncode(Base64Encode(text))});
    Log(url);
    HttpClient::Request(url, "", Tie([this](const std::string& reply, int64_t size) {
                          Log("PTZSCC:SendSuggest Back :    -------   ", size);
                          // A failed request or an empty reply claims nothing, so the player can
                          // submit the text again.
                          if (size > 0 && !reply.empty()) SendGet();
                        }));
  }

 protected:
  void RegisterAllProtocols() override {
    // The flag follows the server's word rather than the sent claim, so the button stays until the
    // award is confirmed.
    RegisterProtocol(PTZSCmd::kSuggested, [this](bool is_claimed) {
      isGetAward = is_claimed;
      FlushOpenByDef("PTZS#Suggest");
      DoRemindDelayTime("PTZSSuggestRemind");
    });
  }
};

class PTZSCtrl : public BaseController {
  SINGLETON(PTZSCtrl)
  void Init() override {
    BaseController::Init();
    cc_ = New<PTZSCC>();
    RegistRemind(
        "PTZSSuggestRemind", "PTZS#Suggest", [this] { return !cc_->isGetAward; }, "CondId417");
  }

 private:
  Own<PTZSCC> cc_;
};
MODULE(PTZSCtrl);

VIEW("PTZS", ActWindow);

class PTZSTitlePage : public SubActView {
  static constexpr int kMost = 15;  // characters

  void InitSkin() override { config_tab = {{"ptzs_skin", 3}}; }
  void LoadCallBack(int, int) override {
    const bool is_other = Cfg("CLIENT_GAME_GLOBAL_CFG")["ID_TO_SPID"][33] == Value(SPID);
    N("imgBg").SetImage(ResPath::GetOtherJpg2(is_other ? "ptzs_title_bg_2" : "ptzs_title_bg"));
    title_ = New<Title>();
    title_->SetTitleId(84);
    title_->SetScale(1.5f);
    PutAt("ph_title", title_->GetView());
    SetUpCodeBox(N("editCode"), "请输入礼包兑换码",
                 [](const std::string& typed) { return Clean(typed, kMost); });
    Click("btnDo", ON(OnClick));
  }
  void ShowIndexCallBack(int) override { N("editCode").SetText(""); }
  void OnClick() {
    // Cleaned again here, so that a code of nothing but blanks is empty and gets refused below
    // instead of being sent.
    const std::string code = Clean(N("editCode").GetText(), kMost);
    if (code.empty()) return ErrorRemind("输入有效的兑换码才能兑换");
    PTZSCC::Instance->SendCode(code);
  }

  Own<Title> title_;
};
VIEW("PTZS#Title", PTZSTitlePage);

class PTZSSuggestPage : public SubActView {
  void InitSkin() override { config_tab = {{"ptzs_skin", 1}}; }
  void LoadCallBack(int, int) override {
    Click("btnDo", [] {
      if (PTZSCC::CanSuggest()) OpenViewByDef("PTZSInput");
    });
  }
  void FlushPanel() override {
    N("btnDo").SetVisible(!PTZSCC::Instance->isGetAward);
    N("imgFinish").SetVisible(PTZSCC::Instance->isGetAward);
  }
};
VIEW("PTZS#Suggest", PTZSSuggestPage);

class PTZSNoticePage : public SubActView {
  void InitSkin() override { config_tab = {{"ptzs_skin", 2}}; }
  void LoadCallBack(int, int) override {
    const int merges = GetCombindCount();
    // The number is part of the picture's name: an unmerged server shows ptzs_n_0 and one merged
    // twice ptzs_n_2.
    N("imgNotice").SetImage(ResPath::GetOtherJpg2("ptzs_n_" + std::to_string(merges)));
    N("labTitle").SetText(merges ? "合服同庆，群雄再聚" : "新服开启，共赴江湖");
  }
};
VIEW("PTZS#Notice", PTZSNoticePage);

// The edit box has a single line. While it isn't edited, a label over it shows the text in as many lines as
// it needs.
class PTZSInputView : public PopupView {
  void InitSkin() override { config_tab = {{"ptzs_skin", 4}}; }
  void LoadCallBack(int, int) override {
    auto* edit = N("editText").As<XEditBox>();
    edit->addEventListener([this](const std::string& event, XEditBox* box) {
      if (event == "began") {
        // ShowText has emptied the box, so editing starts from the stored text, and the label is
        // cleared so as not to cover it.
        box->setText(inputStr_);
        N("labText").SetText("");
      } else if (event == "return") {
        // OnClick sends this stored text, not the box's, so an edit counts only from "return" on.
        inputStr_ = Clean(box->getText(), 200);
        ShowText();
      }
    });
    Click("btnDo", ON(OnClick));
  }
  void ShowIndexCallBack(int) override { ShowText(); }
  void ShowText() {
    auto* edit = N("editText").As<XEditBox>();
    // The box is blank so that its line doesn't show beneath the label; the placeholder too
    // appears only when there is no text.
    edit->setText("");
    edit->setPlaceHolder(inputStr_.empty() ? "点击输入您的建议" : "");
    N("labText").SetText(inputStr_);
  }
  void OnClick() {
    if (utf8FontCount(inputStr_) < 5) return ErrorRemind("字符数不能少于5个");
    // A missing address leaves the window open with its text; otherwise it closes without waiting
    // for the reply.
    if (!PTZSCC::CanSuggest()) return;
    PTZSCC::Instance->SendSuggest(inputStr_);
    CloseHelper();
  }

  std::string inputStr_;  // kept after sending
};
VIEW("PTZSInput", PTZSInputView);
