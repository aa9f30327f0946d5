#pragma once

#include "platform/xml/Xml.h"

#include <QString>

#include <algorithm>
#include <memory>
#include <vector>

/// The classes of one kind that documents name. The first registration of a name stays.
template <class T>
class TdtpClassRegistry {
 public:
  using TFactory = std::unique_ptr<T> (*)();

  void Register(const QString& name, TFactory create) {
    if (std::ranges::find(FHolders, name, &THolder::ClassName) == FHolders.end())
      FHolders.push_back({name, create});
  }
  /// Null for an unknown name.
  std::unique_ptr<T> Create(const QString& name) const {
    const auto found = std::ranges::find(FHolders, name, &THolder::ClassName);
    return found == FHolders.end() ? nullptr : found->Create();
  }

 private:
  struct THolder {
    QString ClassName;
    TFactory Create;
  };
  std::vector<THolder> FHolders;
};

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
