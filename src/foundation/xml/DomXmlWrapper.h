#pragma once

#include "foundation/core/LoggedObject.h"
#include "foundation/xml/IDomXmlWrapper.h"

/// Holds nothing: one may serve any number of documents, in any thread that owns them.
class TDomXmlWrapper : public TLoggedObject, public IDomXmlWrapper {
  LOGGED_CLASS(TDomXmlWrapper)

 public:
  TDocument NewIXMLDocument() const override;
  void LoadFromFile(const TDocument& document, const QString& fileName) const override;
  void SaveToFile(const TDocument& document, const QString& fileName,
                  TXmlLayout layout = TXmlLayout::Indented) const override;
  void FreeXML(TDocument& document) const override;
  QString ReadAttributeString(TXmlNode node, QAnyStringView name) const override;
  int ReadAttributeInteger(TXmlNode node, QAnyStringView name) const override;
  qint64 ReadAttributeInt64(TXmlNode node, QAnyStringView name) const override;
  bool ReadAttributeBool(TXmlNode node, QAnyStringView name) const override;
  QString ReadAttributeString(TXmlNode node, QAnyStringView name, const QString& missing) const override;
  int ReadAttributeInteger(TXmlNode node, QAnyStringView name, int missing) const override;
  qint64 ReadAttributeInt64(TXmlNode node, QAnyStringView name, qint64 missing) const override;
  bool ReadAttributeBool(TXmlNode node, QAnyStringView name, bool missing) const override;
  void WriteAttributeString(TXmlNode node, QAnyStringView name, const QString& value) const override;
  void WriteAttributeInteger(TXmlNode node, QAnyStringView name, qint64 value) const override;
  void WriteAttributeBool(TXmlNode node, QAnyStringView name, bool value) const override;
  TXmlNode NodeFindOrCreate(TXmlNode node, const QString& childName) const override;
  TXmlNode NodeByAttributeValue(TXmlNode node, QAnyStringView childName, QAnyStringView attributeName,
                                QAnyStringView value) const override;
  void KeyAndValueFromAttributes(TXmlNode node, QString& key, QString& value,
                                 QAnyStringView valueName = "value") const override;
  void KeyAndValueFromAttributes(TXmlNode node, QString& key, int& value,
                                 QAnyStringView valueName = "value") const override;
  QString ReadString(TXmlNode node) const override;
  int ReadInteger(TXmlNode node) const override;
  bool ReadBool(TXmlNode node) const override;
  QString ReadString(TXmlNode node, const QString& missing) const override;
  int ReadInteger(TXmlNode node, int missing) const override;
  bool ReadBool(TXmlNode node, bool missing) const override;
  void WriteString(TXmlNode node, const QString& value) const override;
  void WriteInteger(TXmlNode node, qint64 value) const override;
  void WriteBool(TXmlNode node, bool value) const override;
  QString ReadChildString(TXmlNode node, QAnyStringView childName) const override;
  int ReadChildInteger(TXmlNode node, QAnyStringView childName) const override;
  bool ReadChildBool(TXmlNode node, QAnyStringView childName) const override;
  QString ReadChildString(TXmlNode node, QAnyStringView childName, const QString& missing) const override;
  int ReadChildInteger(TXmlNode node, QAnyStringView childName, int missing) const override;
  bool ReadChildBool(TXmlNode node, QAnyStringView childName, bool missing) const override;
  void WriteChildString(TXmlNode node, const QString& childName, const QString& value) const override;
  void WriteChildInteger(TXmlNode node, const QString& childName, qint64 value) const override;
  void WriteChildBool(TXmlNode node, const QString& childName, bool value) const override;
  TDateTime ReadAttributeDateTimeW3C(TXmlNode node, QAnyStringView name) const override;
  TDateTime ReadAttributeDateTimeW3C(TXmlNode node, QAnyStringView name, TDateTime missing) const override;
  void WriteAttributeDateTimeW3C(TXmlNode node, QAnyStringView name, TDateTime value) const override;
  TDateTime ReadAttributeDateTime(TXmlNode node, QAnyStringView name) const override;
  TDateTime ReadAttributeDateTime(TXmlNode node, QAnyStringView name, TDateTime missing) const override;
  void WriteAttributeDateTime(TXmlNode node, QAnyStringView name, TDateTime value) const override;
};
