#pragma once

#include "document/graphics/DeviceContext.h"
#include "document/graphics/dtpGraphics.h"
#include "platform/xml/Xml.h"

#include <QStringList>

#include <memory>

class TdtpEffectShape;
struct TdtpResourcePlaces;

/// Works on the finished picture of a shape: turns it brown, casts a shadow, cuts it out. The base paints
/// nothing.
class TdtpEffect {
 public:
  /// What an effect reads: the picture as it stands, or as it was before all effects. From 0 on it is the
  /// result of the effect at that place in the list.
  static constexpr int SourceCurrent = -2, SourceOriginal = -1;

  TdtpEffect() = default;
  virtual ~TdtpEffect() = default;
  TdtpEffect(const TdtpEffect&) = delete;
  TdtpEffect& operator=(const TdtpEffect&) = delete;

  /// The name under which documents store it.
  virtual QString ClassName() const { return "TdtpEffect"; }
  virtual QString EffectName() const;  ///< "Sepia" for TdtpSepiaEffect

  bool Enabled() const { return FEnabled; }
  void SetEnabled(bool value);
  int Source() const { return FSource; }
  void SetSource(int value);
  int Tag() const { return FTag; }
  void SetTag(int value) { FTag = value; }
  TdtpEffectShape* Parent() const { return FParent; }
  int GetIndex() const;  ///< in the parent's list; -1 without one

  virtual void PaintEffect(TBitmap32& /*image*/, const TDeviceContext& /*context*/) {}
  /// Prepares tables and the like after a change.
  virtual void Update() {}
  /// Widens the margins around the shape by what the effect draws there.
  virtual void ValidateCurbSizes(TFloatRect& /*curbs*/) const {}
  virtual void AddArchiveResourceNames(QStringList& /*names*/) const {}

  virtual void LoadFromXml(TXmlNode node);
  virtual void SaveToXml(TXmlNode node);
  /// With the streams of its resources.
  QByteArray GetAsBinaryString();
  void SetAsBinaryString(const QByteArray& bytes);
  void Assign(TdtpEffect& source);  ///< takes its settings and pictures; leaves no undo step

  /// Undo steps set what they recorded by its name.
  virtual void SetPropertyByName(const QString& name, const QString& value);

 protected:
  /// The shape came into another document, or left it: resources must be told where their bytes are now.
  virtual void PlacesChanged() {}
  std::shared_ptr<TdtpResourcePlaces> Places() const;  ///< null without a document
  /// Records the old value first, then change, then call Changed.
  void AddCmdToUndo(const QString& property, const QString& oldValue);
  void NextUndoNoRepeatedPropertyChange();
  void Changed();
  void Refresh();
  void Invalidate();
  /// The picture that Source names; null when that effect does not exist.
  const TBitmap32* GetSourceDIB(const TBitmap32& current) const;

 private:
  friend class TdtpEffectShape;
  void SetParent(TdtpEffectShape* value);

  bool FEnabled = true;
  int FSource = SourceCurrent, FTag = 0;
  TdtpEffectShape* FParent = nullptr;
  /// While painting, where another effect reads it: the picture right after this effect.
  std::unique_ptr<TBitmap32> FResultDIB;
};
