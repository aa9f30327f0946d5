#pragma once

#include "platform/xml/Xml.h"

#include <QStringList>

/// What is wrong with a data file, in sentences for the log; nothing when it can be used.
namespace XmlFileChecks {

/// Whether a web page stands in the place of data, as the log-in page of a hotel's network does, or the
/// notice of a shop at rest. Few are sound XML, but some are.
bool IsWebPage(const QByteArray& content);
/// Reads a data file that has to be XML with a root element. Raises for one that is not, and for a web page.
std::shared_ptr<TXmlDocument> ReadDataFile(const QString& file);

QStringList CheckXmlPortal(const TXmlDocument& portal);
QStringList CheckXmlSpecifications(const TXmlDocument& specifications);
QStringList CheckXmlMasterdata(const TXmlDocument& masterdata);
QStringList CheckXmlBasket();
/// Only a portal that delivers to shops needs the file.
QStringList CheckXmlPickpoints(const TXmlDocument& portal);
/// Any file of "Resources": it exists and is XML with a root element.
QStringList CheckXmlFile(const QString& name);

}  // namespace XmlFileChecks
