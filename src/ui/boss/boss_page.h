// A page of bosses: a menu of layers with the bosses of each, or a plain list of them all, and beside it the chosen one: how it
// looks, its level, what it leaves, when it is back, and the way to it. Those of a BossField need nothing more than a
// BossFieldPage (boss_field_page.h). Of others a feature says which there are, and what it takes to fight them:
//
//   class FriendshipBossPage : public BossBasePage {
//     Value GetShowList() const override;               // {{name, trueIndex, showDrop, child = {{bossId, index}...}}...}
//     double GetBossTime(const Value& boss) const override { return cc->GetBossTime(boss["index"].Int()); }
//     void UpdateCondCost() override { N("richCond").ParseRichText(...); }
//     void OnEnter() override { cc->SendChallenge(select_data["index"].Int()); }
//   };
//
// Its layout has phMenu, or phList with phCell (labName); phModel, labName, labLevel, phDrop, labTime and btnEnter; richWay where
// there is one, and grpRemind with checkRemind in it.
#pragma once
#include "ui/item/item_list_view.h"
#include "ui/list/accordion.h"
#include "ui/list/list_view.h"
#include "ui/sub_view.h"
#include "ui/widget/model_animate.h"

// A layer, or a kind of bosses, that is chosen above or beside them: a row {name, dot}, a cell with labName.
struct BossTab : BaseRender {
  void OnFlush() override;
};

class BossBasePage : public SubView {
 protected:
  virtual Value GetShowList() const = 0;
  // Rows of `child`; whoever asks has added their layer's trueIndex.
  virtual double GetBossTime(const Value& boss) const {
    return 0;
  }  // seconds until it is back; 0 or less: it is there
  virtual bool GetRemind(const Value& boss) const {
    return false;
  }  // whether the player wants to hear of that
  virtual void SetRemind(const Value& boss, bool on) {}
  virtual bool CanRemind(const Value& boss) const { return true; }
  virtual bool HasDot(const Value& boss) const { return false; }  // something waits to be done there
  virtual bool IsOpenFor(const Value& boss) const { return GetBossTime(boss) <= 0; }  // its name is green
  virtual bool CanPress(const Value& boss) const { return IsOpenFor(boss); }          // its button
  virtual Value GetTreeChild() const { return {}; }  // the boss that the page begins with; nothing: the first
  virtual void UpdateCondCost() {}                   // writes what it takes
  virtual void OnEnter() {}
  virtual void OnClickLink() {}

  void LoadCallBack(int index, int loaded_times) override;
  void ShowIndexCallBack(int index) override;
  // A boss is chosen by {select = {trueIndex, index}}, by a list of both, or by a link in a text.
  void OnFlush(const Value& t, int index) override;
  void FlushPanel() override;

  void FlushMenu();                          // other bosses show; the chosen one stays, if it is among them
  void Choose(int64_t layer, int64_t boss);  // by their numbers; one that isn't there is the first
  Value select_data;                         // the chosen boss
  Node GetRowOf(int64_t layer) const;        // of a plain list, for guides; none: it isn't there

 private:
  struct Cell;
  struct Row;
  Value GetMarked() const;
  void OnChoose(const Value& boss);
  void FlushTime();

  Own<Accordion> menu_;
  Own<ListView> list_;
  Own<ModelAnimate> model_;
  Own<ItemListView> drops_;
};
