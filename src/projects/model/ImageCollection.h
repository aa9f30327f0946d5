#pragma once

#include "projects/model/NonPrintProject.h"

/// What happens to an incoming image whose id is taken: the old one stays, takes the new data, or the call
/// fails.
enum TDuplicates { dupIgnore, dupAccept, dupError };

/// Images of a project by their ids, in the order in which they were added, and by the names that the
/// customer's files have. Images are shared: whoever adds one may keep it.
class TImageCollection : public TLoggedInterfacedObject {
  LOGGED_CLASS(TImageCollection)
 public:
  using TImage = std::shared_ptr<TProjectImage>;

  QList<TImage> GetAll() const;
  /// Raise EKeyDuplicatedException for an id that is taken.
  void Add(const TImage& image);  ///< null raises EParamNotAssignedException
  void AddCopy(const TProjectImage& image);
  /// Null adds nothing. With dupError nothing is added when any id is taken.
  void AddCopiesFrom(const std::shared_ptr<TImageCollection>& collection, TDuplicates duplicates);
  void AddCopiesFrom(const QList<TImage>& images, TDuplicates duplicates);

  /// False when there is no such image.
  bool Delete(const QString& id) { return FImages.Remove(id); }
  bool DeleteByOriginalName(const QString& name);
  void Remove(const TImage& image);  ///< null raises EParamNotAssignedException
  void Clear() { FImages.Clear(); }

  /// Null when there is none. File names ignore case.
  TImage GetById(const QString& id) const;
  TImage GetByDuplicate(const QString& fileName) const;
  TImage GetByThumbnail(const QString& fileName) const;
  TImage GetByOriginalName(const QString& name) const;  ///< but two files that exist are two

 private:
  template <class F>
  TImage FindFile(const QString& fileName, F nameOf) const;

  TDictionary<QString, TImage> FImages;
};
