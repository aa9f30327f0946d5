#pragma once

#include "catalogue/types/LayerType.h"

#include <QStringList>

/// The pictures of a design's layers in the folder of a project, while they are exchanged for others. New
/// ones have the names of the old ones, so until the project is saved the files show something else than its
/// stored pages mean. For that long the old ones lie aside, which tells a later opening that it is so.
///
/// What cannot be written raises EFileError.
class TLayerPictures {
 public:
  explicit TLayerPictures(const QString& projectFolder);

  /// The copy that the page shows.
  QString ShownFile(int pageIndex, TLayerType type) const;

  /// Keeps a downloaded picture beside the old one. Raises EImageError for bytes that are no PNG.
  void Receive(int pageIndex, TLayerType type, const QByteArray& png);
  /// The received ones take the places of the old ones. No name is without a file at any moment.
  void Exchange();
  /// Takes back as much of the exchange as has happened. False when an old picture could not be put back.
  bool PutBack();

  bool AreSetAside() const;
  /// For a project that has been saved: what lies aside goes, and so do downloads that were never used.
  void ClearAway() const;

 private:
  QString AsideFolder() const;

  struct TExchanged {
    QString File;  ///< counted from the project's folder
    bool HadOldPicture;
  };
  QString FProjectFolder;
  QStringList FReceived;
  QList<TExchanged> FExchanged;
};
