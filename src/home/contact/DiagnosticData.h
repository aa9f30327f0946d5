#pragma once

#include <QString>

/// What the customer service needs in order to help: the latest projects, the logs, the data files that
/// "Predefined.xml" names, and a list of the program's folder.
namespace DiagnosticData {

/// Gathers it into an archive in "Temp" and gives that archive's name; the caller deletes it.
QString GetDataArchive();

/// Mails the archive, and leaves nothing of it behind. Windows go on painting meanwhile. Raises when it has
/// not arrived: EInvalidConfiguration where the shop names no address for it.
void Send();

}  // namespace DiagnosticData
