/*
 * Names XML elements for logs and errors, and brings the exceptions raised while reading them into
 * one kind.
 */
#include "foundation/xml/BaseNodeReader.h"

#include "foundation/core/Exceptions.h"
#include "platform/text/Format.h"

#include <QVarLengthArray>

QString TBaseNodeReader::GetXmlPath(TXmlNode node) {
  QVarLengthArray<const char*, 16> names;
  for (TXmlNode at = node; at; at = at.Parent()) names.append(at.Raw().name());
  std::string path;
  path.reserve(128);
  // The names were gathered from the node upwards, so they are joined backwards to put the root
  // first. Each gets a separator behind it; the last one is cut off below, and the check for an
  // empty path covers a missing node.
  for (auto name = names.rbegin(); name != names.rend(); ++name) (path += *name) += '\\';
  const QString result = QString::fromUtf8(path.data(), std::ssize(path) - (path.empty() ? 0 : 1));
  // The catalogue asks for thousands of paths at every start.
  if (const auto logger = TDefaultLogger::GetInstance(); logger->GetLogLevel() <= llDebug)
    logger->Debug("TBaseNodeReader.GetXmlPath", "Returns " + result);
  return result;
}

QString TBaseNodeReader::GetNodeName(TXmlNode node) { return node ? node.Name() : "unassigned node"; }

void TBaseNodeReader::HandleException(const std::exception& error, TXmlNode node,
                                      const QString& method) const {
  // When readers nest, this keeps the innermost node as the one named: an outer reader does not
  // wrap the error again.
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
