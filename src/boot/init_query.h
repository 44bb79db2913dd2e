// The first start-up task: asks the init endpoint for the configuration of this start, until it gets a good
// reply.
#pragma once
#include "boot/loader_task.h"
#include "engine/io/http.h"

class InitQuery : public LoaderTask {
 public:
  static constexpr int MAX_RETRY = 8;  // the attempts of a series stay below this
  static constexpr double RETRY_INTERVAL = 2;

  const char* Name() const override { return "init_query"; }
  void Start() override;
  TaskStatus Update(double elapsed) override;
  void Stop() override;
  void NetStateChanged(int state) override;  // allows a new series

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
