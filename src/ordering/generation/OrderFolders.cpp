#include "ordering/generation/OrderFolders.h"

#include "basket/model/CustomerStamp.h"
#include "foundation/core/Exceptions.h"
#include "platform/files/Folders.h"
#include "platform/text/Format.h"

QString BuildOrderId(const TCustomer& customer, TDateTime time) {
  const TAddress& address = customer.GetBillingAddress();
  return CustomerStamp(address.GetZip(), address.GetLastname(), address.GetFirstname(), address.GetStreet()) +
         '_' + FormatDateTime("YYMMDD_HHNNSS", time);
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
