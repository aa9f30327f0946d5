#include "foundation/xml/BaseNodeReader.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

QString TBaseNodeReader::GetXmlPath(TXmlNode node) {
  QString path = node.Name();
  for (TXmlNode parent = node.Parent(); parent; parent = parent.Parent()) path = parent.Name() + '\\' + path;
  TDefaultLogger::GetInstance()->Debug("TBaseNodeReader.GetXmlPath", "Returns " + path);
  return path;
}

QString TBaseNodeReader::GetNodeName(TXmlNode node) { return node ? node.Name() : "unassigned node"; }

void TBaseNodeReader::HandleException(const std::exception& error, TXmlNode node,
                                      const QString& method) const {
  if (dynamic_cast<const EReadException*>(&error)) {
    LogExceptAction(method, error, eaReRaised);
    throw;
  }
  LogExceptAction(method, error, eaWrapped);
  const QString name = GetNodeName(node);
  Raise(EReadException(Format("Error \"%s\" while reading Node \"%s\"", {ExceptionMessage(error), name}),
                       TSource(name)),
        TRaisedIn(QualifiedName(method, this)));
}
