// The first start-up task: asks the init endpoint for the configuration of this start, until it gets a good
// reply. After a series of quick attempts it takes longer pauses.
#pragma once
#include "boot/loader_task.h"
#include "engine/io/http.h"

class InitQuery : public LoaderTask {
 public:
  static constexpr int MAX_RETRY = 8;                        // attempts of a series
  static constexpr double RETRY_INTERVAL = 2, LEISURE = 10;  // seconds between attempts; after a series

  const char* Name() const override { return "init_query"; }
  void Start() override;
  TaskStatus Update(double elapsed) override;
  void Stop() override;
  void NetStateChanged(int state) override;  // begins a new series
  void Retry();                              // the same at once
  bool IsAtLeisure() const { return retry_count >= MAX_RETRY; }

  int retry_count = 0;
  int net_state = -1;  // unknown

 private:
  void Attempt();
  void RetryLater();
  void OnFetched(const std::string& body);
  bool Apply(const Value& reply);
  void UpdateConfig(Value params);
  void SetDownloadUrl(const Value& params);

  Ref<HttpRequester> requester_;
  double start_time_ = 0, retry_time_ = 0;  // 0: not started, none due
  TaskStatus task_status_ = TASK_STATUS_NONE;
  bool query_flag_ = false;  // a request is under way
};
