#pragma once

#include "document/drawn/dtpEffect.h"
#include "document/shapes/dtpShape.h"

/// The base of everything that is drawn: a shape with a list of effects, which work on its finished picture
/// one after the other.
class TdtpEffectShape : public TdtpShape {
 public:
  TdtpEffectShape();
  ~TdtpEffectShape() override;
  QString ClassName() const override { return "TdtpEffectShape"; }

  int GetEffectCount() const { return static_cast<int>(FEffects.size()); }
  TdtpEffect* GetEffects(int index) const;  ///< null outside the range
  int EffectIndexOf(const TdtpEffect* effect) const;
  /// The first effect of that class or one derived from it; null without one.
  template <class T>
  T* EffectByClass() const {
    for (const auto& effect : FEffects)
      if (T* found = dynamic_cast<T*>(effect.get())) return found;
    return nullptr;
  }
  template <class T>
  bool HasEffect() const {
    return EffectByClass<T>() != nullptr;
  }

  int EffectAdd(std::unique_ptr<TdtpEffect> effect);
  /// Adds a new effect and hands it back, for further settings.
  template <class T>
  T& EffectAddClass(bool enabled = true) {
    return *EffectInsertClass<T>(GetEffectCount(), enabled);
  }
  /// The effect at a place in the list; null for a place that it does not have.
  template <class T>
  T* EffectInsertClass(int index, bool enabled = true) {
    if (index < 0 || index > GetEffectCount()) return nullptr;
    auto effect = std::make_unique<T>();
    T* added = effect.get();
    added->SetEnabled(enabled);
    EffectInsert(index, std::move(effect));
    return added;
  }
  void EffectInsert(int index, std::unique_ptr<TdtpEffect> effect);
  void EffectDelete(int index);
  int EffectRemove(const TdtpEffect* effect);  ///< the index that it had
  void EffectExchange(int i, int j);           ///< leaves no undo step

  void SetDocument(ShapeHost* value) override;
  void SetDocSize(float width, float height) override;
  bool GetHasEffects() const override;
  void AddArchiveResourceNames(QStringList& names) const override;
  void ValidateCurbSizes(TFloatRect& curbs) const override;
  void Clear() override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;
  bool PerformCommand(const TdtpCommand& command) override;

 protected:
  void PaintEffects(TBitmap32& image, const TDeviceContext& context) override;

 private:
  friend class TdtpEffect;
  std::vector<TdtpEffect*> PaintingOrder() const;
  void AddEffectChange(const TdtpEffect& effect, const QString& property, const QString& oldValue);

  std::vector<std::unique_ptr<TdtpEffect>> FEffects;
  std::unique_ptr<TBitmap32> FOriginalDIB;  ///< while painting, where an effect reads it
};
