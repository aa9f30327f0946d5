#include "document/drawn/dtpEffectClasses.h"

#include "document/drawn/dtpEffect.h"

#include <algorithm>
#include <vector>

namespace {

struct TEffectClassHolder {
  QString ClassName;
  TdtpEffectFactory Create;
  bool IsPublished;
};

std::vector<TEffectClassHolder>& Classes() {
  static std::vector<TEffectClassHolder> classes{
      {"TdtpEffect", [] { return std::make_unique<TdtpEffect>(); }, false}};
  return classes;
}

class TUnknownEffect final : public TdtpEffect {
 public:
  explicit TUnknownEffect(const QString& name) : FName(name) {}
  QString ClassName() const override { return FName; }

  void LoadFromXml(TXmlNode node) override {
    TdtpEffect::LoadFromXml(node);
    FContent.SetRoot("Kept").AppendCopy(node);
  }
  void SaveToXml(TXmlNode node) override {
    for (const TXmlNode child : FContent.Root().FirstChild()) node.AppendCopy(child);
    TdtpEffect::SaveToXml(node);
  }

 private:
  QString FName;
  TXmlDocument FContent;
};

}  // namespace

void RegisterEffectClass(const QString& name, TdtpEffectFactory factory, bool isPublished) {
  if (std::ranges::find(Classes(), name, &TEffectClassHolder::ClassName) == Classes().end())
    Classes().push_back({name, factory, isPublished});
}

std::unique_ptr<TdtpEffect> CreateEffect(const QString& name) {
  const auto found = std::ranges::find(Classes(), name, &TEffectClassHolder::ClassName);
  if (found == Classes().end()) return std::make_unique<TUnknownEffect>(name);
  return found->Create();
}

QStringList PublishedEffectClasses() {
  QStringList names;
  for (const TEffectClassHolder& holder : Classes())
    if (holder.IsPublished) names += holder.ClassName;
  return names;
}
