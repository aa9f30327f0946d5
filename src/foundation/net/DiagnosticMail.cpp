#include "foundation/net/DiagnosticMail.h"

#include "foundation/config/CryptingTools.h"
#include "platform/text/Numbers.h"
#include "platform/xml/Xml.h"

#include <QRegularExpression>

std::optional<TDiagnosticMail> TDiagnosticMail::Read(const QString& connectionsFile) {
  const auto document = TXmlDocument::FromFile(connectionsFile);
  const TXmlNode node = document->Root().Child("diagnosticdata");
  if (!node) return {};
  const auto read = [&](const char* name) { return TCryptingTools().GetDecrypt(node.AttributeOr(name)); };
  const std::optional<qint32> port = TextToInt32(read("port"));
  if (!port) Raise(EConversionError::CreateTypeConversion(read("port"), TTypeText("Integer")));
  TDiagnosticMail mail{{read("host"), *port, read("username"), read("password")}, {}};
  // Names may stand beside them.
  static const QRegularExpression addresses("[^\\s,;<>\"]+@[^\\s,;<>\"]+");
  for (const auto& address : addresses.globalMatch(read("recipients"))) mail.Recipients << address.captured();
  return mail;
}

void TDiagnosticMail::Send(const QString& subject, const QString& text, const QStringList& files,
                           const TNetProgressHandler& onProgress) const {
  SendMail(Host, {Host.User, Recipients, subject, text, files}, {}, onProgress);
}
