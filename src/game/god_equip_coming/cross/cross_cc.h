// Bosses of the god domain on the cross server. Until the third merge each has a scene of its own and requires worn pieces of the
// equipment of gods; afterwards layers require the total level of a line. Entering and killing take stamina.
#pragma once
#include "ui/boss/boss_field.h"

// The base of both.
class CrossDomainCC : public BaseProtocol {
 public:
  struct Cond {
    bool met = false;
    std::string text;
  };
  static CrossDomainCC* Get();  // the one for this server now
  void Init() override;

  virtual Value GetTrueCfg() const = 0;
  virtual Cond GetCondition(int layer, int boss) const = 0;  // without the stamina
  virtual int GetTopLayer() const = 0;                       // with which the page begins
  std::string GetCondStr(int layer, int boss) const;
  bool HasStamina() const;
  BossField* GetField() const { return field.get(); }

 protected:
  BossField::Config Describe();
  virtual std::string GetEnterTip(int layer) const = 0;
  Own<BossField> field;
};

class GodEquipDominionCrossCC : public CrossDomainCC {
  SINGLETON(GodEquipDominionCrossCC)
  void Init() override;
  Value GetTrueCfg() const override { return Cfg("CrossDomainBossCfg"); }
  Cond GetCondition(int layer, int boss) const override;
  int GetTopLayer() const override;

 protected:
  std::string GetEnterTip(int) const override { return GetTrueCfg()["enterTip"].Str(); }

 private:
  bool IsCalledFor(int layer, int boss) const;
};

class GodEquipDominionCross2CC : public CrossDomainCC {
  SINGLETON(GodEquipDominionCross2CC)
  void Init() override;
  Value GetTrueCfg() const override { return Cfg("ThirdCrossDomainCfg"); }
  Cond GetCondition(int layer, int boss) const override;
  int GetTopLayer() const override;
  int GetShowTopLayer() const;

 protected:
  void RegisterAllProtocols() override;
  std::string GetEnterTip(int layer) const override;

 private:
  void SendEnter(int layer, int boss);
};
