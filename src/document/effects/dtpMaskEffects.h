#pragma once

#include "document/drawn/dtpEffect.h"
#include "document/effects/dtpMask.h"

#include <vector>

/// Changes the opacity of a shape by its masks, one after the other.
class TdtpMaskEffect : public TdtpEffect {
 public:
  QString ClassName() const override { return "TdtpMaskEffect"; }

  int GetMaskCount() const { return static_cast<int>(FMasks.size()); }
  TdtpMask* GetMasks(int index) const;  ///< null outside the range
  int MaskAdd(std::unique_ptr<TdtpMask> mask);
  /// Adds a new mask and hands it back, for further settings.
  template <class T>
  T& MaskAddClass(bool enabled = true) {
    auto mask = std::make_unique<T>();
    T& added = *mask;
    added.SetEnabled(enabled);
    MaskAdd(std::move(mask));
    return added;
  }
  void MaskDelete(int index);
  void MaskExchange(int i, int j);

  void PaintEffect(TBitmap32& image, const TDeviceContext& context) override;
  /// Changes the opacity of a picture in which the shape lies at `view`.
  void PaintMasks(TByteMap& alpha, const QRect& view);
  void ValidateCurbSizes(TFloatRect& curbs) const override;
  void AddArchiveResourceNames(QStringList& names) const override;
  void LoadFromXml(TXmlNode node) override;
  void SaveToXml(TXmlNode node) override;

  using TdtpEffect::Changed;
  using TdtpEffect::Places;

 protected:
  void PlacesChanged() override;

 private:
  std::vector<std::unique_ptr<TdtpMask>> FMasks;
};
