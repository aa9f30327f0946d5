/*
 * Loads a saved project, replaces a paper surface of folding cards that is no longer offered,
 * saves the file and tells the customer. ReplaceCardSurface changes only the document in memory
 * and returns whether it did, and CheckAndHandleAvailability saves and speaks only after a change.
 * A file that cannot be read raises, while one that cannot be written is logged and lets the
 * project pass.
 */
#include "projects/files/ProjectAvailabilityChecker.h"

#include "foundation/core/Exceptions.h"
#include "foundation/xml/DomXmlWrapper.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"
#include "projects/files/ProjectPaths.h"
#include "shell/state/Translation.h"

#include <QSet>

TProjectAvailabilityChecker::TProjectAvailabilityChecker(std::shared_ptr<IUIServices> uiServices)
    : FUIServices(std::move(uiServices)) {
  if (!FUIServices) Raise(EParamNotAssignedException("UIServices"));
}

bool TProjectAvailabilityChecker::CheckAndHandleAvailability(const QString& projectFilename) {
  std::shared_ptr<TXmlDocument> document;
  try {
    document = TXmlDocument::FromFile(projectFilename);
  } catch (const std::exception& error) {
    LogExceptAction("CheckAndHandleAvailability", error, eaWrapped);
    Raise(EReadException(Format("Error on reading projectfile \"%s\"", {projectFilename}),
                         TSource(projectFilename)));
  }
  if (!ReplaceCardSurface(document->Root())) return true;
  try {
    document->SaveToFile(projectFilename);
  } catch (const std::exception& error) {
    // Without room on the disk the project is as usable as before. The next check tries again.
    LogExceptAction("CheckAndHandleAvailability", error, eaRemoved, projectFilename, llWarn);
    // The customer is told nothing here, since the file on the disk still has its old surface.
    return true;
  }

  const QString title = document->Root().AttributeOr("description");
  // Comes after saving, so that the message is true when it is read. A project without a
  // description is named by its id.
  FUIServices->ShowInfoMessage(Format(
      _("Sehr geehrter Kunde, \r\rleider ist die gewählte Papieroberfläche bei Klappkarten\rfür folgendes "
        "Projekt nicht mehr erhältlich:\r\"%s\"\r\rDie Papieroberfläche wurde auf Seidenmatt geändert."),
      {title.isEmpty() ? ProjectPaths::IdOf(projectFilename) : title}));
  return true;
}

bool TProjectAvailabilityChecker::ReplaceCardSurface(TXmlNode project) const {
  static const QSet<QString> cards{"CRD000004", "CRD000005", "CRD000006", "CRD000007", "CRD000008"};
  const TDomXmlWrapper wrapper;
  const QString product = wrapper.ReadAttributeString(project, "product");
  const QString article = wrapper.ReadAttributeString(project, "article");
  // Product and article must both fit: "CRD" with "CRD000005" goes on, "CRD" with "CRD000009" ends
  // here.
  if (product != "CRD" || !cards.contains(article)) return false;
  const TXmlNode additives = project.Child("additives");
  if (!additives) return false;
  const TXmlNode surface = wrapper.NodeByAttributeValue(additives, "additive", "id", "SURFACE");
  if (!surface || wrapper.ReadAttributeString(surface, "value") != "DIM") return false;
  // The node belongs to the caller's document, which is how the change gets into the saved file.
  // With "MAT" stored, the next check finds nothing to replace and the message does not come
  // again.
  wrapper.WriteAttributeString(surface, "value", "MAT");
  return true;
}
