// The windows of refining, the same for both lines: one page raises the level of a slot, the other remakes its rows.
#include "game/ancient_advance/refine_cc.h"
#include "ui/api.h"
#include "ui/equip/tip_section.h"
#include "ui/equip/upgrade_panel.h"
#include "ui/widget/cell_group.h"
#include "ui/widget/stage_place.h"
#include "ui/widget/star_view.h"

class AncientAdvanceCtrl : public BaseController {
  SINGLETON(AncientAdvanceCtrl)
  void Init() override {
    BaseController::Init();
    // RefineCC keeps a reference to its line, which is valid because GetAll returns a static list.
    cc = New<RefineCC>(RefineLine::GetAll()[0]);
  }
  Own<RefineCC> cc;
};
MODULE(AncientAdvanceCtrl);

class SupremeAdvanceCtrl : public BaseController {
  SINGLETON(SupremeAdvanceCtrl)
  void Init() override {
    BaseController::Init();
    cc = New<RefineCC>(RefineLine::GetAll()[1]);
  }
  Own<RefineCC> cc;
};
MODULE(SupremeAdvanceCtrl);

VIEW("AncientAdvance", BigWindow);
VIEW("SupremeAdvance", BigWindow);

// Controls for rows on each page. Both pages fill all five, whatever the piece has.
static constexpr int kRows = 5;

class RefinePage : public CompoundSubPage {
 protected:
  virtual Value GetRules() const = 0;
  void LoadCallBack(int index, int loaded_times) override {
    // Must come before the rest, since the code below and OnChoose use cc without a check.
    cc = RefineCC::OfView(view_def->GetKeys());
    CompoundSubPage::LoadCallBack(index, loaded_times);
    if (cc->cfg.is_supreme)
      model_ = CreateModel("phModel", [](int item_id) {
        return TipLook::Get(TipItem(ItemData::ToItem(item_id), EquipTip::FROM_NORMAL));
      });
    else
      StagePlace(N("imgSlot").As()).Light({-75, -75, 150, 150});
    Click("btnHelp", [this] {
      std::string text;
      // The rules are asked for at each click, so they can depend on the piece chosen at that
      // moment. A blank line parts them.
      for (const Value& line : GetRules()) text += (text.empty() ? "" : "\n\n") + line.Str();
      RuleDescTipApi::Show(text);
    });
  }
  void OnChoose(const Upgrade& up) override {
    const int item_id = int(up.from->item_id);
    // up.row is the slot and up.from the piece worn there. The picture gives way as soon as there
    // is a model.
    N("imgSlot").SetVisible(!model_).SetImage(cc->GetBigImage(up.row));
    if (model_) model_->Show(item_id);
    N("labPiece").SetText(ItemData::GetItemName(item_id));
  }

  // Not owned; the controllers above hold the handlers.
  RefineCC* cc = nullptr;

 private:
  Own<ModelAnimate> model_;  // only for supreme equipment; else a picture shows the slot
};

// Shows the level as stars and each row as text. Rows that the piece lacks are marked as either
// coming with the next level or still out of reach.
class PsychicPage : public RefinePage {
  Value GetRules() const override {
    // With nothing chosen, the rules for ordinary slots are shown.
    const Upgrade* up = ups->GetChosen();
    return cc->cfg.GetCfg()[up && cc->cfg.IsDragon(up->row) ? "psychicDesc2" : "psychicDesc1"];
  }
  void InitSkin() override { config_tab = {{"refine_skin", 1}}; }
  void LoadCallBack(int index, int loaded_times) override {
    // Created before the base loads, since OnChoose uses it without a check.
    stars_ = New<StarView2>(Ph("phStars"), kRows, 2.f, 28.f);
    RefinePage::LoadCallBack(index, loaded_times);
  }
  void OnChoose(const Upgrade& up) override {
    RefinePage::OnChoose(up);
    // `comes` is the number of rows after one more level. If level 3 brings the third row, a piece
    // of level 2 shows two rows, then Refine.Next in row 3 and Refine.None in rows 4 and 5.
    const int level = int(up.from->fuseLv), comes = cc->cfg.CountRows(level + 1);
    stars_->SetStarCount(level);
    for (int row = 1; row <= kRows; ++row) {
      const bool has = row <= int(up.from->attr.size());
      // Rows count from 1, attr from 0. A row that the tables lack has no text and ends as
      // Refine.None, not as Refine.Next.
      const auto text =
          has ? RefineCC::GetJPInfo(cc->cfg, up.from->attr[size_t(row) - 1], level) : std::nullopt;
      N({"richRow", row})
          .ParseRichText(text ? L("Refine.Row",
                                  {text->name, text->color, text->value + L("Refine.Stars", {text->rating})})
                              : L(!has && row <= comes ? "Refine.Next" : "Refine.None"),
                         20, text ? COLOR3B::TU1 : COLOR3B::GRAY);
    }
  }

  Own<StarView2> stars_;
};
VIEW("AncientAdvance#Psychic", PsychicPage);
VIEW("SupremeAdvance#Psychic", PsychicPage);

// Both lines share the rules and the rating of perfect rows.
class QuenchPage : public RefinePage {
  static Value GetShared() { return RefineLine::GetAll()[0].GetCfg(); }
  Value GetRules() const override { return GetShared()["quenchDesc"]; }
  // Draws one row from {text, locked}. Without text the cell is grey and has no lock.
  struct RowCell : BaseRender {
    void OnFlush() override {
      const auto text = data["text"].As<RefineCC::RowText>();
      const bool locked = bool(data["locked"]);
      N("imgLock").SetVisible(bool(text)).SetGrey(!locked);
      SetSelect(locked);
      N("labName").SetText(text ? text->name : "");
      N("labValue").SetText(text ? text->value : L("Refine.None"));
      N("labStar").SetText(text ? L("Refine.Stars", {text->rating}) : "");
      for (const char* label : {"labValue", "labStar"})
        N(label).SetColor(text ? Str2C3b(text->color) : COLOR3B::GRAY);
    }
    // The selection mark stands for the lock, so only a locked row can carry it.
    bool CanSelect() const override { return bool(data["locked"]); }
  };

  void InitSkin() override { config_tab = {{"refine_skin", 2}}; }
  void LoadCallBack(int index, int loaded_times) override {
    rows_ = CreateCellGroup<RowCell>(kRows, "phCell", [this](int row, const Value&) { Toggle(row); });
    RefinePage::LoadCallBack(index, loaded_times);
    Click("btnDo", ON(OnDo));  // asks before it replaces perfect rows
  }
  void OnChoose(const Upgrade& up) override {
    RefinePage::OnChoose(up);
    for (auto& cell : rows_) {
      // Cells count from 1, attr from 0.
      const size_t at = size_t(cell->GetIndex()) - 1;
      const bool has = at < up.from->attr.size();
      const auto text = has ? RefineCC::GetJPInfo(cc->cfg, up.from->attr[at], up.level) : std::nullopt;
      Value shown = Value::NewTable();
      // An absent "text" becomes a null pointer in OnFlush, which chooses the empty look there.
      if (text) shown = {{"text", std::make_shared<RefineCC::RowText>(*text)}};
      if (has && RefinedPiece::IsLocked(up.from->attr[at])) shown.Set("locked", true);
      cell->SetData(shown);
    }
  }

  // At least one row must stay unlocked.
  void Toggle(int row) {
    const Upgrade* up = ups->GetChosen();
    // Taps on cells beyond the rows of the piece do nothing.
    if (!up || row > int(up->from->attr.size())) return;
    const bool lock = !RefinedPiece::IsLocked(up->from->attr[size_t(row) - 1]);
    // With five rows the fourth lock passes (3 + 1 < 5) and the fifth is refused (4 + 1 >= 5). A
    // single row can't be locked at all. Unlocking skips this check.
    if (lock && RefineCC::CountLocks(up->from) + 1 >= int(up->from->attr.size()))
      return ErrorRemind(L("Refine.KeepOne"));
    cc->SendLockAttr(up->row, row, lock);
    FlushPanel();
  }

  // Asks first only if an unlocked row has reached perfectStar; otherwise the remake starts at
  // once.
  void OnDo() {
    const Upgrade* up = ups->GetChosen();
    if (!up) return;
    const int64_t perfect = GetShared()["perfectStar"].Int();
    const bool loses = std::ranges::any_of(up->from->attr, [&](const RefineLine::Row& row) {
      // Locked rows don't count, as a remake keeps them. The rating is compared, not row.star,
      // because it also depends on the level.
      return !RefinedPiece::IsLocked(row) && cc->cfg.GetRating(row, up->level) >= perfect;
    });
    // A remake that can't be done goes straight to Do, so the player isn't asked about a loss that
    // won't happen.
    if (!loses || !up->CanDo()) return line->Do(*up, false);
    // The upgrade is copied into the callback, because the chosen one may have changed or gone by
    // the time the player answers.
    ShowCommon(
        alert_, L("Refine.Perfect"), [this, up = *up] { line->Do(up, false); },
        cc->cfg.is_supreme ? Alert::SupremeQuench : Alert::AncientQuench);
  }

  std::vector<Own<RowCell>> rows_;
  Own<Alert> alert_;
};
VIEW("AncientAdvance#Quench", QuenchPage);
VIEW("SupremeAdvance#Quench", QuenchPage);
