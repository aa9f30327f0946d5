/*
 * Provides what masks have in common: combining two opacity maps byte by byte, creating masks by
 * class name, and the settings that documents store. A mask paints its own map in PaintMask, and
 * MaskCombine then joins it to the present opacity by the mask's operation. Changed settings are
 * passed on to the effect that holds the mask.
 */
#include "document/effects/dtpMask.h"

#include "document/drawn/dtpUnknown.h"
#include "document/effects/dtpMaskEffects.h"
#include "document/storage/dtpDefaults.h"

#include <algorithm>
#include <stdexcept>

using enum TdtpMaskOperation;

namespace {

// `a` is the present opacity and `b` the mask. Two values of 128 multiply to 64, and exclusion
// gives 255 - 127 * 127 / 255 = 192. An operation number that is not listed leaves `a` as it is.
uchar Combined(int a, int b, TdtpMaskOperation operation) {
  const auto value = [&] {
    switch (operation) {
      case moMultiply:
        return a * b / 255;
      case moAdd:
        return std::min(a + b, 255);
      case moSubstract:
        return std::max(a - b, 0);
      case moReplace:
        return b;
      case moMax:
        return std::max(a, b);
      case moMin:
        return std::min(a, b);
      case moDifference:
        return std::abs(a - b);
      case moExclusion:
        return 255 - (255 - b) * (255 - a) / 255;
    }
    return a;
  };
  return static_cast<uchar>(value());
}

}  // namespace

void MaskCombine(const TByteMap& a, const TByteMap& b, TByteMap& result, TdtpMaskOperation operation) {
  if (a.Width != b.Width || a.Height != b.Height) throw std::runtime_error("Maps must be equal size");
  // Gives a separate result its size. When the result is one of the inputs no copy is needed,
  // since each byte depends only on the two at the same index.
  if (&result != &a && &result != &b) result = a;
  for (size_t i = 0; i < a.Bytes.size(); ++i) result.Bytes[i] = Combined(a.Bytes[i], b.Bytes[i], operation);
}

TdtpClassRegistry<TdtpMask>& MaskClasses() {
  // Built at the first call, so classes can register during static initialisation in whatever
  // order that runs.
  static TdtpClassRegistry<TdtpMask> classes;
  return classes;
}

std::unique_ptr<TdtpMask> CreateMask(const QString& name) {
  const auto create = MaskClasses().Retrieve(name);
  return create ? create() : std::make_unique<TdtpUnknown<TdtpMask>>(name);
}

void TdtpMask::SetEnabled(bool value) { Change(FEnabled, value); }
void TdtpMask::SetFlipAlphaChannel(bool value) { Change(FFlipAlphaChannel, value); }
void TdtpMask::SetOperation(TdtpMaskOperation value) { Change(FOperation, value); }

// A mask has no parent until MaskAdd sets it; before that, changes notify nobody.
void TdtpMask::MaskChanged() {
  if (FParent) FParent->Changed();
}

bool TdtpMask::PaintMask(TByteMap& map, const TByteMap& alpha, const QRect& view) {
  if (!DoPaintMask(map, alpha, view)) return false;
  // Flips the whole map, also outside `view`. The empty map of the base class would clear the
  // opacity when multiplied; flipped to 255 it leaves it unchanged.
  if (FFlipAlphaChannel)
    for (uchar& value : map.Bytes) value = static_cast<uchar>(255 - value);
  return true;
}

void TdtpMask::LoadFromXml(TXmlNode node) {
  FEnabled = ReadBool(node, "Enabled");
  FFlipAlphaChannel = ReadBool(node, "FlipAlphaChannel");
  FOperation = static_cast<TdtpMaskOperation>(ReadInteger(node, "Operation"));
}

void TdtpMask::SaveToXml(TXmlNode node) {
  WriteText(node, "ClassName", ClassName());
  WriteBool(node, "Enabled", FEnabled);
  WriteBool(node, "FlipAlphaChannel", FFlipAlphaChannel);
  WriteInteger(node, "Operation", static_cast<int>(FOperation));
}
