#pragma once

/// Implemented by a module in which photos are chosen for a book that is still to be made. Whoever ends the
/// program asks first.
class IPhotoChoice {
 public:
  virtual ~IPhotoChoice() = default;
  /// Whether there are any that would be lost.
  virtual bool HasChosenPhotos() const = 0;
};
