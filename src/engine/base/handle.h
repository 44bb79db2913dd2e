// Counted objects, and weak handles. Only the script thread uses them, so counts aren't atomic.
#pragma once
#include <cstddef>
#include <type_traits>
#include <utility>

// Base of everything that a Weak handle may watch.
class Tracked {
 public:
  Tracked() = default;
  Tracked(const Tracked&) = delete;
  Tracked& operator=(const Tracked&) = delete;

 protected:
  ~Tracked() { Forget(); }
  // From here on every Weak handle reads as empty.
  void Forget() {
    if (!link_) return;
    link_->object = nullptr;
    Drop(link_);
    link_ = nullptr;
  }

 private:
  template <class T>
  friend class Weak;
  [[noreturn]] static void ThrowEnded();
  struct Link {
    const Tracked* object;
    int holders;
  };
  Link* Hold() const {
    if (!link_) link_ = new Link{this, 1};
    ++link_->holders;
    return link_;
  }
  static void Drop(Link* link) {
    if (link && --link->holders == 0) delete link;
  }
  mutable Link* link_ = nullptr;
};

// Doesn't keep its object alive, and is empty once that has ended. Using it then throws, which ends the
// current callback.
template <class T>
class Weak {
 public:
  Weak() = default;
  Weak(std::nullptr_t) {}
  Weak(const T* object) : link_(object ? static_cast<const Tracked*>(object)->Hold() : nullptr) {}
  Weak(const Weak& other) : Weak(other.get()) {}
  Weak(Weak&& other) noexcept : link_(std::exchange(other.link_, nullptr)) {}
  Weak& operator=(Weak other) noexcept {
    std::swap(link_, other.link_);
    return *this;
  }
  ~Weak() { Tracked::Drop(link_); }

  T* get() const {
    return link_ && link_->object ? static_cast<T*>(const_cast<Tracked*>(link_->object)) : nullptr;
  }
  T* operator->() const {
    T* object = get();
    if (!object) Tracked::ThrowEnded();
    return object;
  }
  T& operator*() const { return *operator->(); }
  explicit operator bool() const { return get() != nullptr; }
  bool operator==(const T* other) const { return get() == other; }

 private:
  Tracked::Link* link_ = nullptr;
};

// A pointer to a U is one to a T too.
template <class U, class T>
concept IsA = std::is_convertible_v<U*, T*>;

// Base of objects that live as long as a Ref to them.
class Counted : public Tracked {
 public:
  void retain() const { ++count_; }
  void release() const {
    if (--count_ > 0) return;
    count_ = 1 << 30;  // Refs that its destructor makes don't delete it again
    delete this;
  }
  int getReferenceCount() const { return count_; }

 protected:
  virtual ~Counted() = default;

 private:
  mutable int count_ = 1;  // the creator's reference, which Make releases
};

template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : object_(object) {
    if (object_) object_->retain();
  }
  Ref(const Ref& other) : Ref(other.object_) {}
  Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
  template <IsA<T> U>
  Ref(const Ref<U>& other) : Ref(other.get()) {}
  Ref& operator=(Ref other) noexcept {
    std::swap(object_, other.object_);
    return *this;
  }
  ~Ref() {
    if (object_) object_->release();
  }

  T* get() const { return object_; }
  T* operator->() const { return object_; }
  T& operator*() const { return *object_; }
  operator T*() const { return object_; }

 private:
  T* object_ = nullptr;
};

// Makes a counted object: Make<XImage>(arguments of its constructor).
template <class T, class... A>
Ref<T> Make(A&&... arguments) {
  Ref<T> made(new T(std::forward<A>(arguments)...));
  made->release();
  return made;
}
