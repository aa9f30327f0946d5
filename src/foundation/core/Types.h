#pragma once

/// Small types that every room shares.

/// Root of all interfaces: abstract classes held by a std::shared_ptr.
class IBaseInterface {
 public:
  virtual ~IBaseInterface() = default;
};

/// Marks value objects.
class IValue : public IBaseInterface {};

class IVersionable : public IBaseInterface {
 public:
  virtual int GetVersion() const = 0;
};

/// A flag that long operations look at between two steps.
class IAbortable : public IBaseInterface {
 public:
  virtual bool GetAborted() const = 0;
  virtual void SetAborted(bool value) = 0;
};

enum TOptionStatus { osOff, osOn, osAsk };

struct TMargins {
  int Left = 0, Top = 0, Right = 0, Bottom = 0;
  bool operator==(const TMargins&) const = default;
};

struct TIntSize {
  int Width = 0, Height = 0;
  void Clear() { *this = {}; }
  bool operator==(const TIntSize&) const = default;
};
