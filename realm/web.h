// An HTTP server on a loopback port, which can simulate network errors.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

class Web {
 public:
  explicit Web(int port = 0);  // 0: any free port
  ~Web();
  void Start();  // on the same port again
  void Stop();   // refuses connections
  std::string Url(const std::string& path = "") const;

  void Put(const std::string& path, std::string body);
  std::map<std::string, std::string> Pages() const;  // by URL

  // A fault for the next `times` requests of a path.
  struct Fault {
    int times = 1;
    double wait = 0;  // seconds
    bool missing = false, cut = false, garbled = false;
    std::string date;  // of the answer, such as "Fri, 01 Jan 2100 00:00:00 GMT"; empty: now
  };
  void SetFault(const std::string& path, Fault fault);

  int CountRequests(const std::string& path) const;
  std::string Query(const std::string& path) const;                // query string of the last request
  std::vector<std::string> Posted(const std::string& path) const;  // bodies of POST requests

 private:
  struct Inside;
  std::unique_ptr<Inside> in_;
};
