// Base of classes with a list of all their objects, which each joins in Init and leaves in Delete:
//
//   class Offer : public Listed<Offer, Feature> {
//     void Init() override { Listed::Init(); ... }
//     bool IsIn(const std::string& view) const;  // whether that window or page shows it, for Find and OfView
//   };
//   Offer::OfView("Packs")->Press(1);
#pragma once
#include <algorithm>
#include <string>
#include <vector>

#include "core/error.h"

template <class T, class Base>
class Listed : public Base {
 public:
  using Base::Base;
  void Init() override {
    Base::Init();
    all_.push_back(static_cast<T*>(this));
  }
  void Delete() override {
    std::erase(all_, static_cast<T*>(this));
    Base::Delete();
  }
  static const std::vector<T*>& All() { return all_; }

  template <class F>
  static T* FindIf(F is_it) {  // the first one; nullptr: there is none
    const auto found = std::ranges::find_if(all_, is_it);
    return found == all_.end() ? nullptr : *found;
  }
  // By the keys of a window or page. `number`: which of several there, from 1.
  static T* Find(const std::string& view, int number = 1) {
    if (view.empty()) return nullptr;
    return FindIf([&](const T* one) { return one->IsIn(view) && --number == 0; });
  }
  // The same, but throws if there is none.
  static T* OfView(const std::string& view, int number = 1) {
    if (T* one = Find(view, number)) return one;
    throw ScriptError("nothing of the kind that it shows is in " + view);
  }

 private:
  static inline std::vector<T*> all_;
};
