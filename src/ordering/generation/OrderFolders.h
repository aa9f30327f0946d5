#pragma once

#include "basket/model/Customer.h"
#include "foundation/config/Settings.h"
#include "platform/text/DateTime.h"

/// What orders are called, and where they are put together. Folders end with a slash.

/// "12345MLLEANNAHAU_261221_130509": postcode, last name, first name and street of the billing address.
QString BuildOrderId(const TCustomer& customer, TDateTime time);
QString SubOrderId(const QString& orderId, int splitGroupIndex);

/// "Temp/Order/" of the program. Whoever runs the generation clears it, before and after.
QString OrderWorkspace(const TSettings& settings);
QString SubOrderFolder(const TSettings& settings, const QString& subOrderId);
/// With its parents. Raises EDirectoryException.
void CreateOrderFolder(const QString& folder);

/// The customer's own files of a project.
QString ProjectFileOf(const TSettings& settings, const QString& projectId);
QString ProjectFolderOf(const TSettings& settings, const QString& projectId);
QString PageDocumentOf(const TSettings& settings, const QString& projectId);
