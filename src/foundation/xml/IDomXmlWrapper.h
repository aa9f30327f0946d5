#pragma once

#include "foundation/core/Types.h"
#include "platform/text/DateTime.h"
#include "platform/xml/Xml.h"

/// How the whole program reads and writes values in its XML files.
///
/// Reads without a default are strict: they raise an EXmlException for a value that is missing, empty or of
/// the wrong kind. Reads with a default never raise. An empty TXmlNode is a missing node.
class IDomXmlWrapper : public IBaseInterface {
 public:
  using TDocument = std::shared_ptr<TXmlDocument>;

  virtual TDocument NewIXMLDocument() const = 0;
  /// Raises EFileNotExists or EXmlLoadError; then the document keeps its old content.
  virtual void LoadFromFile(const TDocument& document, const QString& fileName) const = 0;
  /// Raises EXmlSaveError; then the old file stays whole.
  virtual void SaveToFile(const TDocument& document, const QString& fileName,
                          TXmlLayout layout = TXmlLayout::Indented) const = 0;
  virtual void FreeXML(TDocument& document) const = 0;

  virtual QString ReadAttributeString(TXmlNode node, QAnyStringView name) const = 0;
  virtual int ReadAttributeInteger(TXmlNode node, QAnyStringView name) const = 0;
  virtual qint64 ReadAttributeInt64(TXmlNode node, QAnyStringView name) const = 0;
  virtual bool ReadAttributeBool(TXmlNode node, QAnyStringView name) const = 0;
  virtual QString ReadAttributeString(TXmlNode node, QAnyStringView name, const QString& missing) const = 0;
  virtual int ReadAttributeInteger(TXmlNode node, QAnyStringView name, int missing) const = 0;
  virtual qint64 ReadAttributeInt64(TXmlNode node, QAnyStringView name, qint64 missing) const = 0;
  virtual bool ReadAttributeBool(TXmlNode node, QAnyStringView name, bool missing) const = 0;

  virtual void WriteAttributeString(TXmlNode node, QAnyStringView name, const QString& value) const = 0;
  virtual void WriteAttributeInteger(TXmlNode node, QAnyStringView name, qint64 value) const = 0;
  virtual void WriteAttributeBool(TXmlNode node, QAnyStringView name, bool value) const = 0;

  virtual TXmlNode NodeFindOrCreate(TXmlNode node, const QString& childName) const = 0;
  /// The first child of that name whose attribute has that value, both ignoring the case of A to Z. Raises
  /// EXmlAttributeIsEmpty when it meets a child of that name whose attribute is empty.
  virtual TXmlNode NodeByAttributeValue(TXmlNode node, QAnyStringView childName, QAnyStringView attributeName,
                                        QAnyStringView value) const = 0;

  /// Turns an entry of a table into a pair: the value attribute, and all others in the order of the file,
  /// joined by ";". `<price article="A1" size="20x30" value="5"/>` gives "A1;20x30" and 5.
  virtual void KeyAndValueFromAttributes(TXmlNode node, QString& key, QString& value,
                                         QAnyStringView valueName = "value") const = 0;
  virtual void KeyAndValueFromAttributes(TXmlNode node, QString& key, int& value,
                                         QAnyStringView valueName = "value") const = 0;

  /// The text of the element itself.
  virtual QString ReadString(TXmlNode node) const = 0;
  virtual int ReadInteger(TXmlNode node) const = 0;
  virtual bool ReadBool(TXmlNode node) const = 0;
  virtual QString ReadString(TXmlNode node, const QString& missing) const = 0;
  virtual int ReadInteger(TXmlNode node, int missing) const = 0;
  virtual bool ReadBool(TXmlNode node, bool missing) const = 0;

  virtual void WriteString(TXmlNode node, const QString& value) const = 0;
  virtual void WriteInteger(TXmlNode node, qint64 value) const = 0;
  virtual void WriteBool(TXmlNode node, bool value) const = 0;

  /// The text of the first child with exactly that name; writing makes the child when there is none.
  virtual QString ReadChildString(TXmlNode node, QAnyStringView childName) const = 0;
  virtual int ReadChildInteger(TXmlNode node, QAnyStringView childName) const = 0;
  virtual bool ReadChildBool(TXmlNode node, QAnyStringView childName) const = 0;
  virtual QString ReadChildString(TXmlNode node, QAnyStringView childName, const QString& missing) const = 0;
  virtual int ReadChildInteger(TXmlNode node, QAnyStringView childName, int missing) const = 0;
  virtual bool ReadChildBool(TXmlNode node, QAnyStringView childName, bool missing) const = 0;

  virtual void WriteChildString(TXmlNode node, const QString& childName, const QString& value) const = 0;
  virtual void WriteChildInteger(TXmlNode node, const QString& childName, qint64 value) const = 0;
  virtual void WriteChildBool(TXmlNode node, const QString& childName, bool value) const = 0;

  /// "2024-03-05" or "2024-03-05T14:07:09.045Z". No conversion between local time and UTC takes place, in
  /// either direction: that is how the files have always been written.
  virtual TDateTime ReadAttributeDateTimeW3C(TXmlNode node, QAnyStringView name) const = 0;
  virtual TDateTime ReadAttributeDateTimeW3C(TXmlNode node, QAnyStringView name, TDateTime missing) const = 0;
  virtual void WriteAttributeDateTimeW3C(TXmlNode node, QAnyStringView name, TDateTime value) const = 0;
  /// "05.03.2024 14:07:09"
  virtual TDateTime ReadAttributeDateTime(TXmlNode node, QAnyStringView name) const = 0;
  virtual TDateTime ReadAttributeDateTime(TXmlNode node, QAnyStringView name, TDateTime missing) const = 0;
  virtual void WriteAttributeDateTime(TXmlNode node, QAnyStringView name, TDateTime value) const = 0;
};
