// A secret place of the carnival: a dungeon with a boss in each layer, open to the role a few times a day. All places share one page;
// subclasses define their bosses and conditions.
#pragma once
#include "core/listed.h"
#include "feature.h"

class SecretPlace : public Listed<SecretPlace, BaseProtocol> {
 public:
  struct Config {
    const char *view, *panel;  // its page; the panel in its dungeon
    Name remind;
    std::string faces;  // prefix of the boss pictures, followed by the layer
  };
  explicit SecretPlace(Config place) : place(std::move(place)) {}
  void Init() override;
  bool IsIn(const std::string& view) const { return view == place.view || view == place.panel; }
  const std::string& GetFaces() const { return place.faces; }
  int GetBossId() const { return bossId_; }  // the boss last visited; 0: none
  std::string GetBossName() const;

  virtual Value GetLayers() const = 0;        // {bossId, drops} by layer
  virtual int GetCount(int layer) const = 0;  // challenges left
  virtual bool CanEnter(int layer) const { return GetCount(layer) > 0; }
  virtual void Enter(int layer) = 0;  // or shows why not
  virtual std::string GetDesc() const = 0;
  virtual std::string GetCountText(int layer) const = 0;
  virtual std::string GetButton(int layer) const;
  virtual double GetLastTime() const = 0;

 protected:
  void OnChange();
  void SetBoss(int layer);
  const Config place;

 private:
  int bossId_ = 0;  // also in the cache, for a restart during the fight
};
