#pragma once

#include "platform/graphics/Color.h"
#include "platform/xml/Xml.h"

/// How page documents store values: each as the text of a child element, also where it holds its default.
/// Names are found without regard to case. A missing or unreadable element gives the value named by the
/// caller.

/// Every document of the engine: pages, copies, undo steps.
std::shared_ptr<TXmlDocument> CreateXmlForDtp(const QString& rootName);

void WriteText(TXmlNode node, const QString& name, const QString& value);
void WriteBool(TXmlNode node, const QString& name, bool value);
void WriteInteger(TXmlNode node, const QString& name, qint64 value);
void WriteFloat(TXmlNode node, const QString& name, double value);
void WriteColor(TXmlNode node, const QString& name, TColor value);  ///< system colours as they are shown
void WriteColor32(TXmlNode node, const QString& name, TColor32 value);

QString ReadText(TXmlNode node, QAnyStringView name, const QString& missing = {});
bool ReadBool(TXmlNode node, QAnyStringView name, bool missing = false);
int ReadInteger(TXmlNode node, QAnyStringView name, int missing = 0);
float ReadFloat(TXmlNode node, QAnyStringView name, float missing = 0);
/// Millimetres. A length far beyond any product is damage, and raises EStorageError.
float ReadLength(TXmlNode node, QAnyStringView name, float missing = 0);
TColor ReadColor(TXmlNode node, QAnyStringView name, TColor missing = {});
TColor32 ReadColor32(TXmlNode node, QAnyStringView name, TColor32 missing = {});
