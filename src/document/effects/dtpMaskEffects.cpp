/*
 * Holds an ordered list of masks and applies them to the opacity of a picture. PaintEffect takes
 * the alpha channel out, lets PaintMasks run the enabled masks over it in turn, and writes it
 * back, leaving the colours alone. The effect owns its masks, and each mask points back to it to
 * report changes. Editing the list calls Invalidate() before and Changed() after, since the
 * margins that the masks ask for may differ between the two.
 */
#include "document/effects/dtpMaskEffects.h"

#include "document/drawn/dtpEffectShape.h"
#include "document/shapes/ShapeHost.h"
#include "document/storage/dtpDefaults.h"

#include <algorithm>
#include <utility>

TdtpMask* TdtpMaskEffect::GetMasks(int index) const {
  return index >= 0 && index < GetMaskCount() ? FMasks[static_cast<size_t>(index)].get() : nullptr;
}

int TdtpMaskEffect::MaskAdd(std::unique_ptr<TdtpMask> mask) {
  if (!mask) return -1;
  Invalidate();
  // Set before PlacesChanged(), so that the mask can already reach its effect there.
  mask->FParent = this;
  FMasks.push_back(std::move(mask));
  FMasks.back()->PlacesChanged();
  Changed();
  return GetMaskCount() - 1;
}

void TdtpMaskEffect::MaskDelete(int index) {
  if (!GetMasks(index)) return;
  Invalidate();
  // Destroys the mask, so pointers from GetMasks to it end here.
  FMasks.erase(FMasks.begin() + index);
  Changed();
}

void TdtpMaskEffect::MaskExchange(int i, int j) {
  if (i == j || !GetMasks(i) || !GetMasks(j)) return;
  Invalidate();
  // Swaps only the owners; the masks stay where they are in memory, and pointers to them remain
  // valid.
  std::iter_swap(FMasks.begin() + i, FMasks.begin() + j);
  Changed();
}

void TdtpMaskEffect::PlacesChanged() {
  for (const auto& mask : FMasks) mask->PlacesChanged();
}

void TdtpMaskEffect::AddArchiveResourceNames(QStringList& names) const {
  for (const auto& mask : FMasks) mask->AddArchiveResourceNames(names);
}

void TdtpMaskEffect::ValidateCurbSizes(TFloatRect& curbs) const {
  for (const auto& mask : FMasks) mask->ValidateCurbSizes(curbs);
}

void TdtpMaskEffect::PaintEffect(TBitmap32& image, const TDeviceContext& context) {
  if (!Parent() || FMasks.empty()) return;
  TByteMap alpha = ReadChannel(image, TChannel::Alpha);
  PaintMasks(alpha, Parent()->CanvasRect());
  WriteChannel(image, TChannel::Alpha, alpha);
  // Missing pictures are reported only when printing, and only for enabled masks.
  if (context.DeviceType != TDeviceType::dtPrinter || !Parent()->Document()) return;
  for (const auto& mask : FMasks)
    if (const QString file = mask->Enabled() ? mask->MissingPicture() : QString(); !file.isEmpty())
      Parent()->Document()->DoPictureMissing(*Parent(), file);
}

// Each mask sees the opacity that earlier ones left, so order matters: 200 multiplied by 128 is
// 100, and adding 50 gives 150; adding first gives 250, then 125.
void TdtpMaskEffect::PaintMasks(TByteMap& alpha, const QRect& view) {
  for (const auto& mask : FMasks) {
    if (!mask->Enabled()) continue;
    // A fresh map for each mask, as DoPaintMask expects an empty one.
    TByteMap map(alpha.Width, alpha.Height);
    if (mask->PaintMask(map, alpha, view)) MaskCombine(alpha, map, alpha, mask->Operation());
  }
}

void TdtpMaskEffect::LoadFromXml(TXmlNode node) {
  TdtpEffect::LoadFromXml(node);
  FMasks.clear();
  for (const TXmlNode child : node) {
    if (!child.HasName("Mask")) continue;
    auto mask = CreateMask(ReadText(child, "ClassName"));
    // Loaded before MaskAdd, so PlacesChanged() meets a mask that already has its settings.
    mask->LoadFromXml(child);
    MaskAdd(std::move(mask));
  }
}

void TdtpMaskEffect::SaveToXml(TXmlNode node) {
  TdtpEffect::SaveToXml(node);
  int position = 0;
  for (const auto& mask : FMasks) {
    TXmlNode child = node.Append("Mask");
    // Counts from 1. Loading doesn't read it and goes by the order of the elements.
    child.SetAttribute("Index", QString::number(++position));
    mask->SaveToXml(child);
  }
}
