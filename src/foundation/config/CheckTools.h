#pragma once

#include "platform/xml/Xml.h"

#include <QSet>
#include <QString>

#include <memory>

/// The program lives on twenty XML files in "Resources", which the updater replaces and a computer can
/// damage. Their last good copies lie in "Resources\Backup".

/// Right after the start, before anything reads them: brings back each file that is missing or is no XML any
/// more, and the user's settings like them. What a copy replaces may hold a day's work with one typing error,
/// so it stays beside the file, as "Portal.xml.damaged". Damaged settings without a copy are set aside, too.
void RestoreDamagedXmlFiles();

/// Checks the files in depth once the program's documents are loaded, and renews the copies of those that
/// passed.
class TCheckTools {
 public:
  /// The program's own documents of these files. What is restored is loaded into them again.
  struct TDocuments {
    std::shared_ptr<TXmlDocument> Portal, Specifications, Masterdata;
  };
  explicit TCheckTools(TDocuments documents) : FDocuments(std::move(documents)) {}

  /// False when the program cannot run: a file that it needs is unusable, and its copy did not help.
  bool CheckXmlFiles();
  /// Whether orders can be collected at a shop; known after the check.
  bool CanShopMode() const { return FCanShopMode; }
  /// Copies each file that passed and is newer than its copy.
  void BackupXmlFiles() const;

 private:
  void UpdateXmlFile(const QString& name) const;
  std::shared_ptr<TXmlDocument> DocumentOf(const QString& name) const;

  const TDocuments FDocuments;
  QSet<QString> FPassed;
  bool FCanShopMode = false;
};
