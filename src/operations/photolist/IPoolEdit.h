#pragma once

#include "foundation/core/Event.h"

#include <QStringList>

/// Changes a pool for the frames, which only look at it themselves.
class IPoolEdit {
 public:
  virtual ~IPoolEdit() = default;
  /// Gives how many entered.
  virtual int AddNewImages(const QStringList& files) = 0;
  virtual void RemoveImages(const QStringList& ids) = 0;
};

/// The customer asks the pool for photos.
class IProjectImagesAddEvent {
 public:
  virtual ~IProjectImagesAddEvent() = default;
  virtual TMulticastEvent<>& GetOnAddImages() = 0;
};

/// Photos have entered or left the pool.
class IPoolImagesChange {
 public:
  virtual ~IPoolImagesChange() = default;
  virtual TMulticastEvent<>& GetOnImageCountChange() = 0;
};
