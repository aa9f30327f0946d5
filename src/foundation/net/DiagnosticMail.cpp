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
  static const QRegularExpression separators("[,;\\s]+");
  return TDiagnosticMail{{read("host"), *port, read("username"), read("password")},
                         read("recipients").split(separators, Qt::SkipEmptyParts)};
}

void TDiagnosticMail::Send(const QString& subject, const QString& text, const QStringList& files,
                           const TNetProgressHandler& onProgress) const {
  SendMail(Host, {Host.User, Recipients, subject, text, files}, {}, onProgress);
}
