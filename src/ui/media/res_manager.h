// Downloads resources that the package lacks, when they are needed. Paths are relative to the resource
// folder: "scene/12/small.jpg". The callback is called once per file, with size 1 when it has arrived, or 0
// or less if it failed.
#pragma once
#include <map>
#include <set>

#include "ui/feature.h"

class ResManager : public Feature {
  SINGLETON(ResManager)
  using Callback = Fn<void(const std::string& path, int64_t size)>;
  void Init() override;
  void Delete() override;
  void Update(double now, double elapsed);

  bool IsFileExist(const std::string& path);  // always true in a channel without downloads
  // Return how many files will call back.
  int AddDownload(const std::string& path, Callback callback);
  int AddNotExistRes(const std::string& path, Callback callback);
  int AddSceneRes(int scene_id, Callback callback);  // the files of the scene's map; only once per scene
  int ChangeScene(int, Callback, int) { return 0; }  // the scene doesn't wait for its pictures
  void CancelAll();

 private:
  struct Download {
    int id = 0;  // 0: waiting
    int load_times = 0;
    std::string url;
    std::vector<Callback> callback_list;
  };
  void Start(const std::string& path, Download& download);
  void DownloadCallback(const std::string& path, int64_t size);
  std::string HostPath(const std::string& path, int load_times) const;

  bool can_dynamic_download_ = false;
  std::string temp_path_root_, res_path_root_, update_url_, update_url2_;
  std::set<std::string> exist_file_list_;
  std::map<std::string, Download> download_list_;
  int loading_count_ = 0;
  double next_try_ = 0;
  std::set<int> load_scene_id_list_, load_scene_res_id_list_;
};
