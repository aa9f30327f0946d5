#pragma once

/// Implemented by a module whose work must not be cut off, such as an order on its way. Whoever wants to
/// close it asks first.
class IStopRequest {
 public:
  virtual ~IStopRequest() = default;
  /// True while it is at work: it ends as soon as it safely can, and goes back by itself.
  virtual bool RequestStop() = 0;
};
