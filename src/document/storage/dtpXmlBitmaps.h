#pragma once

#include "platform/graphics/Bitmap32.h"
#include "platform/xml/Xml.h"

#include <QByteArray>

#include <optional>

/// Pictures and bytes as compressed text inside a document's XML, the form in which old documents keep their
/// backgrounds. Empty content writes nothing; a missing element reads as nothing; damaged data raise.

void XmlWriteZQMStream(TXmlNode node, const QString& name, const QByteArray& content);
std::optional<QByteArray> XmlReadZQMStream(TXmlNode node, const QString& name);

void XmlWriteBitmap(TXmlNode node, const QString& name, const TBitmap32& bitmap);
std::optional<TBitmap32> XmlReadBitmap(TXmlNode node, const QString& name);
/// For elements that hold 32-bit pictures ("BackgroundImage", "DefaultBgrImage").
std::optional<TBitmap32> XmlReadBitmap32(TXmlNode node, const QString& name);
