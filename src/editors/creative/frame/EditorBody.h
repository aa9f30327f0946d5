#pragma once

#include "editors/creative/context/EditorController.h"

class QBoxLayout;
class TEditorSplitter;

/// Shares the room between tool bar and footer: the photos on the left, the sheets on the right, and between
/// them the page with what lies below it. The side panels keep the widths that the customer gave them as far
/// as the page can spare them.
class TEditorBody : public TEditorController {
 public:
  TEditorBody(TEditorContext& context, QWidget& documentArea);

  QWidget* const pnlBody;

  void AddPool(QWidget& pool);
  /// The strip or the product's preview, which show and hide themselves. One does not fold while a
  /// later one is shown below it.
  void AddBelowPage(QWidget& panel, const QString& splitterName);

 protected:
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  struct TFoldedPanel {
    QWidget *Panel, *Holder;
    TEditorSplitter* Splitter;
  };
  void Drag(int& wanted, int width, int least, const QWidget& other);
  void Fold(QWidget& holder);
  void Arrange();

  QWidget *pnlLeft, *FRightHolder, *pnlAssistant;
  TEditorSplitter *splLeft, *splRight;
  QBoxLayout* FMiddle;
  std::vector<TFoldedPanel> FBelowPage;
};
