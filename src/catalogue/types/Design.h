#pragma once

#include "catalogue/types/DesignKinds.h"
#include "catalogue/types/LayerType.h"
#include "foundation/core/Dictionary.h"
#include "foundation/core/ValueObject.h"
#include "platform/graphics/Color.h"

/// A layer of a design: a picture or an area on the page. Position and size are pixels at the page's
/// resolution.
class TDesignLayer : public TValueObject {
  VALUE(int, Id)
  VALUE(TLayerType, LayerType)
  VALUE(float, CenterX)
  VALUE(float, CenterY)
  VALUE(float, Width)
  VALUE(float, Height)
  VALUE(float, Angle)  ///< degrees

 public:
  QString GetParameter(const QString& name) const;  ///< raises EKeyNotFoundException
  const QList<QString>& GetParameterNames() const { return FParameters.Keys(); }
  void AddParameter(const QString& name, const QString& value);  ///< raises EKeyDuplicatedException
  void ClearParameters() { FParameters.Clear(); }

 private:
  TDictionary<QString, QString> FParameters;
};

/// How the customer's text looks in a design.
struct TDesignTextSettings {
  TDesignTextAlignment Alignment = dtaUnknown;
  QString Font;
  float Size = 0;
  TColor Color;
};

/// A design of the design service, with its layers from the bottom up.
class TDesign : public TValueObject {
  VALUE(int, Id)
  VALUE(QString, Name)  ///< by which projects remember it
  VALUE(QString, DisplayName)
  VALUE(TDesignTextSettings, TextSettings)

 public:
  TDesignTextAlignment GetDesignTextAlignment() const { return FTextSettings.Alignment; }
  float GetFontSize() const { return FTextSettings.Size; }
  QString GetFontName() const { return FTextSettings.Font; }
  TColor GetFontColor() const { return FTextSettings.Color; }

  std::shared_ptr<const TDesignLayer> GetLayer(int index) const;  ///< raises ERangeCheckException
  int GetLayerCount() const { return static_cast<int>(FLayers.size()); }
  void AddLayer(std::shared_ptr<const TDesignLayer> layer);
  void ClearLayers() { FLayers.clear(); }

 private:
  QList<std::shared_ptr<const TDesignLayer>> FLayers;
};

class TDesigns : public TValueObject {
 public:
  std::shared_ptr<const TDesign> GetItem(int index) const;  ///< raises ERangeCheckException
  int GetCount() const { return static_cast<int>(FItems.size()); }
  void AddItem(std::shared_ptr<const TDesign> design);
  void Clear() { FItems.clear(); }

 private:
  QList<std::shared_ptr<const TDesign>> FItems;
};
