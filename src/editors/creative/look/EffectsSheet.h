#pragma once

#include "editors/creative/context/EditorController.h"

class QGridLayout;
class TMeasureField;
class TSliderRow;

/// The sheet "Bildkorrektur" of the right panel: the bars for opacity and colours, and the fields for size,
/// place and angle. It shows what the selection has, and hands changes to ShapeProperties.
class TEffectsSheet : public TEditorController {
 public:
  /// The enhancement's switch stands at its top.
  TEffectsSheet(TEditorContext& context, QWidget& enhancementPanel);

 private:
  TSliderRow* NewBar(const QString& name, const QString& caption, int minimum, int maximum, int start,
                     void (*set)(TEditorContext&, int));
  QWidget* NewDimensions();
  void AddMeasures(QGridLayout& grid, const QString& caption, const std::vector<TMeasureField*>& fields,
                   const QString& buttonName, const std::function<void()>& apply);
  void Run(const std::function<void()>& change);
  void ShowBars(const std::vector<TdtpShape*>& selected);
  void ShowMeasures(const std::vector<TdtpShape*>& selected);

  TSliderRow *FOpacity, *FBrightness, *FContrast, *FSaturation;
  TMeasureField *edtShapeHeight, *edtShapeWidth, *edtShapeLeft, *edtShapeTop, *edtShapeAngle;
  QWidget *pnlDimensions, *lblSelectHint;
};
