#pragma once

#include "document/storage/nqStorage.h"
#include "platform/xml/Xml.h"

#include <QStringList>

/// A shape or an effect by itself, for copies, the clipboard and undo steps: its XML, and the streams of the
/// container that it names.
QByteArray PackSnapshot(const TXmlDocument& content, const QStringList& streams, const TnqStorage* archive);

/// Puts the streams into the container, where there is one, and gives the XML. Such bytes may come from
/// anywhere: lengths are checked (EDamagedBytes), the document's own streams cannot be named, and a stream
/// whose name is taken gets another, in the XML too.
std::shared_ptr<TXmlDocument> UnpackSnapshot(const QByteArray& bytes, TnqStorage* archive);
