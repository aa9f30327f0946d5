#pragma once

#include "projects/model/ImageCollection.h"

#include <QHash>

/// The photos of a project, for those who only look at them.
class IImagePool : public IBaseInterface {
 public:
  using TImage = TImageCollection::TImage;

  /// The added ones first, then the project's.
  virtual QList<TImage> GetAllImages() const = 0;
  virtual const TImageCollection& GetAddedImages() const = 0;
  virtual const TImageCollection& GetProjectImages() const = 0;
  /// By the extension of the project's copy.
  virtual QList<TImage> GetPngImages() const = 0;
  virtual QList<TImage> GetJpgImages() const = 0;
  /// The places in GetJpgImages, by the images' ids.
  virtual QHash<QString, int> GetJpgImagesDictionary() const = 0;
  virtual TImage ImageById(const QString& id) const = 0;  ///< null when there is none
};
