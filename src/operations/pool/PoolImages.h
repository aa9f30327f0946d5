#pragma once

#include "foundation/core/LoggedObject.h"
#include "operations/pool/ChosenFiles.h"

#include <QString>

#include <memory>
#include <vector>

/// One photo of an editor's pool. Copy and thumbnail have no names until it has been imported.
class TPoolImage {
 public:
  const QString& GetOriginalFilename() const { return FOriginalFilename; }  ///< the customer's own file
  const QString& GetImagesFilename() const { return FImagesFilename; }      ///< the project's copy
  const QString& GetThumbnailsFilename() const { return FThumbnailsFilename; }
  int GetWidth() const { return FWidth; }  ///< of the copy, in pixels
  int GetHeight() const { return FHeight; }

  void SetOriginalFilename(const QString& value) { FOriginalFilename = value; }
  void SetImagesFilename(const QString& value) { FImagesFilename = value; }
  void SetThumbnailsFilename(const QString& value) { FThumbnailsFilename = value; }
  void SetWidth(int value) { FWidth = value; }
  void SetHeight(int value) { FHeight = value; }
  void Assign(const TPoolImage& poolImage) { *this = poolImage; }

 private:
  QString FOriginalFilename, FImagesFilename, FThumbnailsFilename;
  int FWidth = 0, FHeight = 0;
};

/// The photos that the customer has brought into a project, in their order. It changes no file. Names are
/// compared as they stand, but for the case of A to Z, and the first match counts.
class TPoolImages : public TLoggedInterfacedObject {
  LOGGED_CLASS(TPoolImages)
 public:
  using TItem = std::shared_ptr<TPoolImage>;

  TPoolImages() = default;
  TPoolImages(const TPoolImages&) = delete;
  TPoolImages& operator=(const TPoolImages&) = delete;

  int GetItemCount() const { return static_cast<int>(FItems.size()); }
  const std::vector<TItem>& GetItems() const { return FItems; }
  TChosenFiles GetChosenFiles() const;
  TItem GetItemByIndex(int index) const;  ///< raises ERangeCheckException
  /// Null when there is none. Of the customer's files, two that differ in their case alone are two, and one
  /// that was replaced is another: the disk is asked whether an entry's copy is that of the file. For any
  /// thread.
  TItem GetItemByOriginalFilename(const QString& filename) const;
  TItem GetItemByImagesFilename(const QString& filename) const;
  TItem GetItemByThumbnailsFilename(const QString& filename) const;

  /// Copies of the other's entries in place of its own.
  void Assign(const TPoolImages& poolImages);
  void Clear() { FItems.clear(); }
  void AddItem(TItem item);  ///< null raises EParamNotAssignedException

  void DeleteImageByIndex(int index);  ///< raises ERangeCheckException
  /// A name that no entry has is only logged.
  void DeleteImageByOriginalFilename(const QString& filename);
  void DeleteImageByImagesFilename(const QString& filename);
  void DeleteImageByThumbnailsFilename(const QString& filename);

 private:
  using TNameOf = const QString& (TPoolImage::*)() const;
  TItem Find(TNameOf nameOf, const QString& filename) const;
  void Delete(const TItem& item, const QString& method, const QString& kind, const QString& filename);
  void CheckIndex(int index, const QString& method) const;

  std::vector<TItem> FItems;
};
