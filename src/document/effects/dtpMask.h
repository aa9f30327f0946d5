#pragma once

#include "document/graphics/dtpGraphics.h"
#include "document/storage/dtpClassRegistry.h"
#include "platform/graphics/ByteMap.h"
#include "platform/xml/Xml.h"

#include <QStringList>

#include <memory>

class TdtpMaskEffect;

/// How a mask joins the opacity that is there already. The numbers are stored in documents.
enum class TdtpMaskOperation {
  moMultiply,
  moAdd,
  moSubstract,
  moReplace,
  moMax,
  moMin,
  moDifference,
  moExclusion
};

/// Raises an exception for maps of different sizes. The result may be one of the two.
void MaskCombine(const TByteMap& a, const TByteMap& b, TByteMap& result, TdtpMaskOperation operation);

/// Paints a map of opacities, 0 to 255. The base paints an empty one.
class TdtpMask {
 public:
  TdtpMask() = default;
  virtual ~TdtpMask() = default;
  TdtpMask(const TdtpMask&) = delete;
  TdtpMask& operator=(const TdtpMask&) = delete;

  /// The name under which documents store it.
  virtual QString ClassName() const { return "TdtpMask"; }
  QString MaskName() const { return ClassName().mid(4); }  ///< "FeatherMask" for TdtpFeatherMask

  bool Enabled() const { return FEnabled; }
  void SetEnabled(bool value);
  bool FlipAlphaChannel() const { return FFlipAlphaChannel; }  ///< what is opaque becomes transparent
  void SetFlipAlphaChannel(bool value);
  TdtpMaskOperation Operation() const { return FOperation; }
  void SetOperation(TdtpMaskOperation value);
  TdtpMaskEffect* Parent() const { return FParent; }

  /// Paints onto the empty map, which has the size of the picture; `view` is where the shape lies in it,
  /// `alpha` its present opacity. False when the mask has nothing to say.
  bool PaintMask(TByteMap& map, const TByteMap& alpha, const QRect& view);

  /// Widens the margins around the shape by what the mask needs.
  virtual void ValidateCurbSizes(TFloatRect& /*curbs*/) const {}
  virtual void AddArchiveResourceNames(QStringList& /*names*/) const {}
  /// The name of the picture that it should paint and cannot; "" when all is well.
  virtual QString MissingPicture() { return {}; }
  /// The shape came into another document, or left it.
  virtual void PlacesChanged() {}
  virtual void LoadFromXml(TXmlNode node);
  virtual void SaveToXml(TXmlNode node);

 protected:
  virtual bool DoPaintMask(TByteMap& /*map*/, const TByteMap& /*alpha*/, const QRect& /*view*/) {
    return true;
  }
  void MaskChanged();
  template <class T>
  void Change(T& field, const T& value) {
    if (field == value) return;
    field = value;
    MaskChanged();
  }

 private:
  friend class TdtpMaskEffect;

  bool FEnabled = true, FFlipAlphaChannel = false;
  TdtpMaskOperation FOperation = TdtpMaskOperation::moMultiply;
  TdtpMaskEffect* FParent = nullptr;
};

/// A mask of that class; for an unknown name one that keeps what it reads.
std::unique_ptr<TdtpMask> CreateMask(const QString& name);
/// The classes of masks that documents name.
TdtpClassRegistry<TdtpMask>& MaskClasses();
template <class T>
void RegisterMaskClass(const QString& name, bool isPublished = true) {
  MaskClasses().Register(name, TdtpClassRegistry<TdtpMask>::Make<T>, isPublished);
}
