// A page of bosses: a menu of layers with their bosses, or a plain list of all bosses, and beside it the selected one with its model,
// level, drops, respawn time, and a button that leads there. Bosses of a BossField only need a BossFieldPage (boss_field_page.h). For
// others a feature lists them, and writes the conditions:
//
//   class FriendshipBossPage : public BossBasePage {
//     Value GetShowList() const override;               // {{name, trueIndex, showDrop, child = {{bossId, index}...}}...}
//     double GetBossTime(const Value& boss) const override { return cc->GetBossTime(boss["index"].Int()); }
//     void UpdateCondCost() override { N("richCond").ParseRichText(...); }
//     void OnEnter() override { cc->SendChallenge(select_data["index"].Int()); }
//   };
//
// Its layout has phMenu, or phList with phCell (labName); phModel, labName, labLevel, phDrop, labTime and btnEnter; optional are richWay,
// and grpRemind with checkRemind in it.
#pragma once
#include "ui/item/item_list_view.h"
#include "ui/list/accordion.h"
#include "ui/list/list_view.h"
#include "ui/sub_view.h"
#include "ui/widget/model_animate.h"

// A tab for a layer or a kind of bosses. Its data is {name, dot}, its cell has labName.
struct BossTab : BaseRender {
  void OnFlush() override;
};

class BossBasePage : public SubView {
 protected:
  virtual Value GetShowList() const = 0;
  // `boss` is a row of `child` with its layer's trueIndex.
  virtual double GetBossTime(const Value& boss) const { return 0; }  // seconds until the respawn; <= 0: alive
  virtual std::string GetAliveText() const { return ""; }            // in place of that time
  virtual std::string FormatLeft(double seconds) const;              // "1小时2分3秒"
  virtual bool GetRemind(const Value& boss) const { return false; }  // the player wants a notice
  virtual void SetRemind(const Value& boss, bool on) {}
  virtual bool CanRemind(const Value& boss) const { return true; }
  virtual bool HasDot(const Value& boss) const { return false; }
  virtual bool IsAvailable(const Value& boss) const { return GetBossTime(boss) <= 0; }  // green name
  virtual bool CanPress(const Value& boss) const { return IsAvailable(boss); }          // enables btnEnter
  virtual Value GetTreeChild() const { return {}; }  // {trueIndex, index} to select first; nil: the first
  // For links and notices, which send {select = {layer, boss}}. Boss 0: the link only names a layer.
  virtual void Select(int layer, int boss) { Choose(layer, boss); }
  virtual void UpdateCondCost() {}  // writes the conditions
  virtual void OnEnter() {}
  virtual void OnClickLink() {}

  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  void OnFlush(const Value& t, int index) override;
  void FlushPanel() override;

  void FlushMenu();  // updates the list of bosses, and keeps the selected one if it is still there
  void Choose(int64_t layer, int64_t boss);  // selects by trueIndex and index, or else the first boss
  Value select_data;                         // the selected boss
  Node GetRowOf(int64_t layer) const;        // of a plain list, for guides; none if it isn't visible

 private:
  struct Cell;
  struct Row;
  Value GetFullRows() const;
  void OnChoose(const Value& boss);
  void FlushTime();

  Own<Accordion> menu_;
  Own<ListView> list_;
  Own<ModelAnimate> model_;
  Own<ItemListView> drops_;
  std::string listed_;  // GetShowList when the list was last updated
};
