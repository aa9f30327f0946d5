#pragma once

#include "projects/files/CrosssellingParam.h"

#include <QList>

struct TCrosssellingOffer {
  QString Product, Article;
  bool operator==(const TCrosssellingOffer&) const = default;
  /// 0 stands for no further article.
  int GetPrice() const;
};

/// The project that something is offered for, and the one entry of its file that the dialog is about.
class TCrosssellingProject {
 public:
  /// Raises when the parameter has no document and the file cannot be read.
  explicit TCrosssellingProject(const ICrosssellingParam& param);

  /// In the order of the catalogue.
  QList<TCrosssellingOffer> GetOffers() const;
  /// An empty one for a new entry.
  TCrosssellingOffer GetOfferOfEntry() const;
  QString GetDescription() const;
  int GetPrice() const;

  /// Adds or changes the entry, or removes it for an offer without a price. Raises when the file cannot be
  /// written; file and document are then as they were.
  void Save(const TCrosssellingOffer& offer, const QString& title);

 private:
  void WriteEntry(TXmlDocument& document, const TCrosssellingOffer& offer, const QString& title) const;

  const QString FFilename;
  const int FItemId;
  const std::shared_ptr<TXmlDocument> FDocument;
};
