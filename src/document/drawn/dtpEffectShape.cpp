/*
 * Owns a shape's effects and runs them over its finished picture. A place in the list is what
 * sources and undo steps refer to, so the list keeps its order and painting sorts a separate row
 * of pointers. Insertion and deletion share one pattern: invalidate, record the opposite command,
 * change the list, then refresh and report the change. PerformCommand replays recorded commands
 * through these same methods, so the index and text formats written in one place must match what
 * is read in the other.
 */
#include "document/drawn/dtpEffectShape.h"

#include "document/drawn/dtpEffectClasses.h"
#include "document/shapes/ShapeHost.h"
#include "document/storage/dtpDefaults.h"

#include <algorithm>

using enum TdtpCommandType;

namespace {

/// Colours first, then the cut-out, then what stands around it.
int PaintingRank(const TdtpEffect* effect) {
  // The names must equal ClassName() exactly. A class that is not listed gets rank 6, the size of
  // the list, and so is painted after the shadow.
  static const QStringList order{"TdtpSepiaEffect", "TdtpBrightContrEffect", "TdtpHSLAdjustEffect",
                                 "TdtpMaskEffect",  "TdtpFrameEffect",       "TdtpShadowEffect"};
  const qsizetype rank = order.indexOf(effect->ClassName());
  return static_cast<int>(rank < 0 ? order.size() : rank);
}

}  // namespace

TdtpEffectShape::TdtpEffectShape() = default;
TdtpEffectShape::~TdtpEffectShape() = default;

TdtpEffect* TdtpEffectShape::GetEffects(int index) const {
  return index >= 0 && index < GetEffectCount() ? FEffects[static_cast<size_t>(index)].get() : nullptr;
}

int TdtpEffectShape::EffectIndexOf(const TdtpEffect* effect) const {
  const auto found = std::ranges::find(FEffects, effect, &std::unique_ptr<TdtpEffect>::get);
  return found == FEffects.end() ? -1 : static_cast<int>(found - FEffects.begin());
}

int TdtpEffectShape::EffectAdd(std::unique_ptr<TdtpEffect> effect) {
  if (!effect) return -1;
  const int index = GetEffectCount();
  EffectInsert(index, std::move(effect));
  return index;
}

void TdtpEffectShape::EffectInsert(int index, std::unique_ptr<TdtpEffect> effect) {
  if (!effect || index < 0 || index > GetEffectCount()) return;
  Invalidate();
  // For a deletion the index travels in Value, while an insertion keeps it in Prop because its
  // Value holds the class name. PerformCommand reads them accordingly.
  AddCmdToUndo(cmdEffectDelete, "", index);
  // Only ownership moves into the list, not the object, so this reference stays valid after the
  // move.
  TdtpEffect& added = *effect;
  FEffects.insert(FEffects.begin() + index, std::move(effect));
  added.SetParent(this);
  Refresh();
  Changed();
}

void TdtpEffectShape::EffectDelete(int index) {
  TdtpEffect* effect = GetEffects(index);
  if (!effect) return;
  Invalidate();
  // The effect is written out while it still has its parent, since Places() is null without a
  // document. Afterwards the erase destroys it, and this stream is what brings its settings back.
  if (IsRecording())
    AddCommand({.Command = cmdEffectInsert,
                .Prop = QString::number(index),
                .Value = effect->ClassName(),
                .Stream = effect->GetAsBinaryString()});
  effect->SetParent(nullptr);
  FEffects.erase(FEffects.begin() + index);
  Refresh();
  Changed();
}

int TdtpEffectShape::EffectRemove(const TdtpEffect* effect) {
  // An effect that is not in the list gives -1, which EffectDelete ignores and the caller
  // receives.
  const int index = EffectIndexOf(effect);
  EffectDelete(index);
  return index;
}

// Sources count places, so an effect that reads place i or j reads the other effect after the
// exchange.
void TdtpEffectShape::EffectExchange(int i, int j) {
  if (i == j || !GetEffects(i) || !GetEffects(j)) return;
  Invalidate();
  std::iter_swap(FEffects.begin() + i, FEffects.begin() + j);
  Refresh();
  Changed();
}

void TdtpEffectShape::AddEffectChange(const TdtpEffect& effect, const QString& property,
                                      const QString& oldValue) {
  // A change of Tag in the effect at place 2 is recorded as "2.Tag" with the old value.
  // PerformCommand splits at the first dot.
  AddCmdToUndo(cmdEffectSetProp, QString("%1.%2").arg(EffectIndexOf(&effect)).arg(property), oldValue);
}

void TdtpEffectShape::SetDocument(ShapeHost* value) {
  if (value == FDocument) return;
  TdtpShape::SetDocument(value);
  // Comes after the base call, so that Places() answers for the new document.
  for (const auto& effect : FEffects) effect->PlacesChanged();
}

void TdtpEffectShape::SetDocSize(float width, float height) {
  if (width == FDocWidth && height == FDocHeight) return;
  TdtpShape::SetDocSize(width, height);
  CheckCurbs();  // some effects reach further out of a larger shape
}

bool TdtpEffectShape::GetHasEffects() const {
  return TdtpShape::GetHasEffects() ||
         std::ranges::any_of(FEffects, [](const auto& effect) { return effect->Enabled(); });
}

void TdtpEffectShape::AddArchiveResourceNames(QStringList& names) const {
  TdtpShape::AddArchiveResourceNames(names);
  for (const auto& effect : FEffects) effect->AddArchiveResourceNames(names);
}

void TdtpEffectShape::ValidateCurbSizes(TFloatRect& curbs) const {
  // In the order of painting: the shadow of a frame needs room outside the frame.
  for (const TdtpEffect* effect : PaintingOrder()) effect->ValidateCurbSizes(curbs);
  TdtpShape::ValidateCurbSizes(curbs);
}

void TdtpEffectShape::Clear() {
  FEffects.clear();
  TdtpShape::Clear();
}

/// Sources and undo steps count places in the list, so the order of painting is one of its own.
std::vector<TdtpEffect*> TdtpEffectShape::PaintingOrder() const {
  std::vector<TdtpEffect*> order;
  for (const auto& effect : FEffects) order.push_back(effect.get());
  // The sort is stable, so effects of equal rank keep their order in the list. A list of shadow
  // and sepia is painted sepia first, yet the shadow stays at index 0. Without a document the
  // effects are sorted too.
  if (!FDocument || FDocument->EffectSort()) std::ranges::stable_sort(order, {}, PaintingRank);
  return order;
}

void TdtpEffectShape::PaintEffects(TBitmap32& image, const TDeviceContext& context) {
  TdtpShape::PaintEffects(image, context);
  const std::vector<TdtpEffect*> order = PaintingOrder();
  // Each kept picture is a full copy of the image, so one is made only where some effect names it
  // as its source.
  const auto isRead = [&](int source) {
    return std::ranges::any_of(order, [&](const TdtpEffect* effect) { return effect->Source() == source; });
  };
  if (isRead(TdtpEffect::SourceOriginal)) FOriginalDIB = std::make_unique<TBitmap32>(image);
  for (TdtpEffect* effect : order) {
    if (effect->Enabled()) effect->PaintEffect(image, context);
    // A disabled effect leaves a result as well: the picture just as it reached that effect. The
    // index is the place in the list, not the turn in painting.
    if (isRead(EffectIndexOf(effect))) effect->FResultDIB = std::make_unique<TBitmap32>(image);
  }
  FOriginalDIB.reset();
  for (TdtpEffect* effect : order) effect->FResultDIB.reset();
}

void TdtpEffectShape::LoadFromXml(TXmlNode node) {
  TdtpShape::LoadFromXml(node);
  // EffectAdd records a deletion for what it inserts; loading must not fill the undo list with
  // such steps.
  const TdtpNoRecording quiet(FDocument);
  for (const TXmlNode child : node) {
    if (!child.HasName("Effect")) continue;
    auto effect = CreateEffect(ReadText(child, "ClassName"));
    effect->LoadFromXml(child);
    effect->Update();
    EffectAdd(std::move(effect));  // last, so that the margins heed its settings
  }
}

void TdtpEffectShape::SaveToXml(TXmlNode node) {
  TdtpShape::SaveToXml(node);
  int position = 0;
  for (const auto& effect : FEffects) {
    TXmlNode child = node.Append("Effect");
    // Counts from 1, unlike the list. LoadFromXml of the shape goes by the order of the nodes.
    child.SetAttribute("Index", QString::number(++position));
    effect->SaveToXml(child);
  }
}

bool TdtpEffectShape::PerformCommand(const TdtpCommand& command) {
  if (command.Ref != FSessionRef) return TdtpShape::PerformCommand(command);
  switch (command.Command) {
    case cmdEffectDelete:
      EffectDelete(command.Value.toInt());
      return true;
    case cmdEffectInsert: {
      const int index = command.Prop.toInt();
      // The effect goes into the list before it gets its settings, so that it already has a parent
      // when its resources are read. An index out of range inserts nothing, and the lookup then
      // gives null.
      EffectInsert(index, CreateEffect(command.Value));
      if (TdtpEffect* effect = GetEffects(index)) {
        effect->SetAsBinaryString(command.Stream);
        effect->Changed();
      }
      return true;
    }
    case cmdEffectSetProp: {
      const qsizetype dot = command.Prop.indexOf('.');
      if (TdtpEffect* effect = GetEffects(command.Prop.left(dot).toInt()))
        effect->SetPropertyByName(command.Prop.mid(dot + 1), command.Value);
      return true;
    }
    default:
      return TdtpShape::PerformCommand(command);
  }
}
