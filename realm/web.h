// Texts over HTTP on a loopback port, with the troubles that networks have.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <vector>

class Web {
 public:
  explicit Web(int port = 0);  // 0: a free one
  ~Web();
  void Start();  // on the same port as before
  void Stop();   // connects are refused
  std::string Url(const std::string& path = "") const;

  void Put(const std::string& path, std::string body);
  std::map<std::string, std::string> Pages() const;  // by their addresses

  // What the next answers to a path suffer, and how many of them.
  struct Trouble {
    int times = 1;
    double wait = 0;  // seconds
    bool missing = false, cut = false, garbled = false;
  };
  void Give(const std::string& path, Trouble trouble);

  int Asked(const std::string& path) const;                        // how often
  std::string Query(const std::string& path) const;                // what the last address had behind its "?"
  std::vector<std::string> Posted(const std::string& path) const;  // the bodies that clients sent there

 private:
  struct Inside;
  std::unique_ptr<Inside> in_;
};
