#pragma once

#include "foundation/core/LoggedObject.h"
#include "platform/text/DateTime.h"
#include "platform/xml/Xml.h"

/// How the whole program reads and writes values in its XML files.
///
/// Reads without a default are strict: they raise an EXmlException for a value that is missing, empty or of
/// the wrong kind. Reads with a default never raise. An empty TXmlNode is a missing node.
///
/// Holds nothing: one may serve any number of documents, in any thread that owns them.
class TDomXmlWrapper : public TLoggedObject {
  LOGGED_CLASS(TDomXmlWrapper)

 public:
  using TDocument = std::shared_ptr<TXmlDocument>;

  TDocument NewIXMLDocument() const;
  /// Raises EFileNotExists or EXmlLoadError; then the document keeps its old content.
  void LoadFromFile(const TDocument& document, const QString& fileName) const;
  /// Raises EXmlSaveError; then the old file stays whole.
  void SaveToFile(const TDocument& document, const QString& fileName,
                  TXmlLayout layout = TXmlLayout::Indented) const;
  void FreeXML(TDocument& document) const;

  QString ReadAttributeString(TXmlNode node, QAnyStringView name) const;
  int ReadAttributeInteger(TXmlNode node, QAnyStringView name) const;
  qint64 ReadAttributeInt64(TXmlNode node, QAnyStringView name) const;
  bool ReadAttributeBool(TXmlNode node, QAnyStringView name) const;
  QString ReadAttributeString(TXmlNode node, QAnyStringView name, const QString& missing) const;
  int ReadAttributeInteger(TXmlNode node, QAnyStringView name, int missing) const;
  qint64 ReadAttributeInt64(TXmlNode node, QAnyStringView name, qint64 missing) const;
  bool ReadAttributeBool(TXmlNode node, QAnyStringView name, bool missing) const;

  void WriteAttributeString(TXmlNode node, QAnyStringView name, const QString& value) const;
  void WriteAttributeInteger(TXmlNode node, QAnyStringView name, qint64 value) const;
  void WriteAttributeBool(TXmlNode node, QAnyStringView name, bool value) const;

  TXmlNode NodeFindOrCreate(TXmlNode node, const QString& childName) const;
  /// The first child of that name whose attribute has that value, both ignoring the case of A to Z. Raises
  /// EXmlAttributeIsEmpty when it meets a child of that name whose attribute is empty.
  TXmlNode NodeByAttributeValue(TXmlNode node, QAnyStringView childName, QAnyStringView attributeName,
                                QAnyStringView value) const;

  /// Turns an entry of a table into a pair: the value attribute, and all others in the order of the file,
  /// joined by ";". `<price article="A1" size="20x30" value="5"/>` gives "A1;20x30" and 5.
  void KeyAndValueFromAttributes(TXmlNode node, QString& key, QString& value,
                                 QAnyStringView valueName = "value") const;
  void KeyAndValueFromAttributes(TXmlNode node, QString& key, int& value,
                                 QAnyStringView valueName = "value") const;

  /// The text of the element itself.
  QString ReadString(TXmlNode node) const;
  int ReadInteger(TXmlNode node) const;
  bool ReadBool(TXmlNode node) const;
  QString ReadString(TXmlNode node, const QString& missing) const;
  int ReadInteger(TXmlNode node, int missing) const;
  bool ReadBool(TXmlNode node, bool missing) const;

  void WriteString(TXmlNode node, const QString& value) const;
  void WriteInteger(TXmlNode node, qint64 value) const;
  void WriteBool(TXmlNode node, bool value) const;

  /// The text of the first child with exactly that name; writing makes the child when there is none.
  QString ReadChildString(TXmlNode node, QAnyStringView childName) const;
  int ReadChildInteger(TXmlNode node, QAnyStringView childName) const;
  bool ReadChildBool(TXmlNode node, QAnyStringView childName) const;
  QString ReadChildString(TXmlNode node, QAnyStringView childName, const QString& missing) const;
  int ReadChildInteger(TXmlNode node, QAnyStringView childName, int missing) const;
  bool ReadChildBool(TXmlNode node, QAnyStringView childName, bool missing) const;

  void WriteChildString(TXmlNode node, const QString& childName, const QString& value) const;
  void WriteChildInteger(TXmlNode node, const QString& childName, qint64 value) const;
  void WriteChildBool(TXmlNode node, const QString& childName, bool value) const;

  /// "2024-03-05" or "2024-03-05T14:07:09.045Z". No conversion between local time and UTC takes place, in
  /// either direction: that is how the files have always been written.
  TDateTime ReadAttributeDateTimeW3C(TXmlNode node, QAnyStringView name) const;
  TDateTime ReadAttributeDateTimeW3C(TXmlNode node, QAnyStringView name, TDateTime missing) const;
  void WriteAttributeDateTimeW3C(TXmlNode node, QAnyStringView name, TDateTime value) const;
  /// "05.03.2024 14:07:09"
  TDateTime ReadAttributeDateTime(TXmlNode node, QAnyStringView name) const;
  TDateTime ReadAttributeDateTime(TXmlNode node, QAnyStringView name, TDateTime missing) const;
  void WriteAttributeDateTime(TXmlNode node, QAnyStringView name, TDateTime value) const;
};
