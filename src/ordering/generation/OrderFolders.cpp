#include "ordering/generation/OrderFolders.h"

#include "foundation/core/Exceptions.h"
#include "platform/files/Folders.h"
#include "platform/text/Format.h"

namespace {

QString IdPart(QString text, int length) {
  text.removeIf([](QChar c) { return c.unicode() > 127 || !c.isLetterOrNumber(); });
  return text.leftJustified(length, '0', true).toUpper();
}

}  // namespace

QString BuildOrderId(const TCustomer& customer, TDateTime time) {
  const TAddress& address = customer.GetBillingAddress();
  return IdPart(address.GetZip(), 5) + IdPart(address.GetLastname(), 4) + IdPart(address.GetFirstname(), 4) +
         IdPart(address.GetStreet(), 3) + '_' + FormatDateTime("YYMMDD_HHNNSS", time);
}

QString SubOrderId(const QString& orderId, int splitGroupIndex) {
  return orderId + Format("%.3d", {qint64{splitGroupIndex}});
}

QString OrderWorkspace(const TSettings& settings) { return settings.GetPrgDirectory() + "Temp/Order/"; }

QString SubOrderFolder(const TSettings& settings, const QString& subOrderId) {
  return OrderWorkspace(settings) + subOrderId + '/';
}

void CreateOrderFolder(const QString& folder) {
  if (!CreateFolder(folder))
    Raise(EDirectoryException(Format("Directory %s could not be created", {folder}), TSource(folder)));
}

QString ProjectFileOf(const TSettings& settings, const QString& projectId) {
  return settings.GetProjectsPath() + projectId + ".prj";
}

QString ProjectFolderOf(const TSettings& settings, const QString& projectId) {
  return settings.GetProjectsPath() + projectId + '/';
}

QString PageDocumentOf(const TSettings& settings, const QString& projectId) {
  return ProjectFolderOf(settings, projectId) + projectId + ".dat";
}
