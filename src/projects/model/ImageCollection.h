#pragma once

#include "projects/model/NonPrintProject.h"

/// What happens to an incoming image whose id is taken: the old one stays, takes the new data, or the call
/// fails.
enum TDuplicates { dupIgnore, dupAccept, dupError };

/// Images of a project by their ids, in the order in which they were added, and by the names that the
/// customer's files have. Images are shared: whoever adds one may keep it.
class IImageCollection : public IBaseInterface {
 public:
  using TImage = std::shared_ptr<TProjectImage>;

  virtual QList<TImage> GetAll() const = 0;
  /// Raise EKeyDuplicatedException for an id that is taken.
  virtual void Add(const TImage& image) = 0;  ///< null raises EParamNotAssignedException
  virtual void AddCopy(const TProjectImage& image) = 0;
  /// Null adds nothing. With dupError nothing is added when any id is taken.
  virtual void AddCopiesFrom(const std::shared_ptr<IImageCollection>& collection, TDuplicates duplicates) = 0;
  virtual void AddCopiesFrom(const QList<TImage>& images, TDuplicates duplicates) = 0;

  /// False when there is no such image.
  virtual bool Delete(const QString& id) = 0;
  virtual bool DeleteByOriginalName(const QString& name) = 0;
  virtual void Remove(const TImage& image) = 0;  ///< null raises EParamNotAssignedException
  virtual void Clear() = 0;

  /// Null when there is none. File names ignore case.
  virtual TImage GetById(const QString& id) const = 0;
  virtual TImage GetByDuplicate(const QString& fileName) const = 0;
  virtual TImage GetByThumbnail(const QString& fileName) const = 0;
  virtual TImage GetByOriginalName(const QString& name) const = 0;
};

class TImageCollection : public TLoggedInterfacedObject, public IImageCollection {
  LOGGED_CLASS(TImageCollection)
 public:
  QList<TImage> GetAll() const override;
  void Add(const TImage& image) override;
  void AddCopy(const TProjectImage& image) override;
  void AddCopiesFrom(const std::shared_ptr<IImageCollection>& collection, TDuplicates duplicates) override;
  void AddCopiesFrom(const QList<TImage>& images, TDuplicates duplicates) override;

  bool Delete(const QString& id) override { return FImages.Remove(id); }
  bool DeleteByOriginalName(const QString& name) override;
  void Remove(const TImage& image) override;
  void Clear() override { FImages.Clear(); }

  TImage GetById(const QString& id) const override;
  TImage GetByDuplicate(const QString& fileName) const override;
  TImage GetByThumbnail(const QString& fileName) const override;
  TImage GetByOriginalName(const QString& name) const override;

 private:
  template <class F>
  TImage FindFile(const QString& fileName, F nameOf) const;

  TDictionary<QString, TImage> FImages;
};
