#pragma once

#include "platform/xml/Xml.h"

#include <QString>

/// Stands for an object of an unknown class: does what its base does, and keeps what it reads, so that saving
/// a document loses no setting.
template <class TBase>
class TdtpUnknown final : public TBase {
 public:
  explicit TdtpUnknown(const QString& name) : FName(name) {}
  QString ClassName() const override { return FName; }

  void LoadFromXml(TXmlNode node) override {
    TBase::LoadFromXml(node);
    FContent.SetRoot("Kept").AppendCopy(node);
  }
  void SaveToXml(TXmlNode node) override {
    for (const TXmlNode child : FContent.Root().FirstChild()) node.AppendCopy(child);
    TBase::SaveToXml(node);
  }

 private:
  QString FName;
  TXmlDocument FContent;
};
