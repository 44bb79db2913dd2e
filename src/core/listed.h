// The base of what is found in the list of all its kind, from its Init on until it ends:
//
//   class Offer : public Listed<Offer, Feature> {
//     void Init() override { Listed::Init(); ... }
//     static Offer* OfView(...);  // looks for it in All()
//   };
#pragma once
#include <vector>

template <class T, class Base>
class Listed : public Base {
 public:
  void Init() override {
    Base::Init();
    all_.push_back(static_cast<T*>(this));
  }
  void Delete() override {
    std::erase(all_, static_cast<T*>(this));
    Base::Delete();
  }
  static const std::vector<T*>& All() { return all_; }

 private:
  static inline std::vector<T*> all_;
};
