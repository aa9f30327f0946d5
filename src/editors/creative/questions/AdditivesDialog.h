#pragma once

#include "editors/creative/dialogs/EditorDialog.h"
#include "editors/creative/dialogs/Stepper.h"
#include "editors/creative/questions/AdditivesChoice.h"

class QLineEdit;
class QRadioButton;

/// Before cards and their like go into the basket: the size of the pack, the paper, the number of packs, and
/// what all that costs. The article is that of Variables::Select.
class TfrmCreativeEditorAdditives : public TEditorDialog {
  Q_OBJECT
 public:
  /// True when the customer has confirmed; only then the choice is written into the project and its file.
  /// A file that cannot be written is told and gives false. `quantity` is the number of packs that the basket
  /// holds, 0 for none; it gets the chosen one either way.
  static bool ChangeAdditives(TXmlDocument& project, const QString& projectFile, int& quantity,
                              QWidget* owner = nullptr);

  QLineEdit* edtQuantity;
  TStepper Stepper;
  QLabel* lblTotal;
  QPushButton *btnBackward, *btnForward;

 protected:
  /// A click on a picture or a panel is one on its radio button.
  bool eventFilter(QObject* watched, QEvent* event) override;

 private:
  struct TSurfacePanel {
    TAdditivesChoice::TOffer Offer;
    TPanel* Panel;
    QLabel* Price;
  };

  TfrmCreativeEditorAdditives(QWidget* owner, const TXmlDocument& project, int quantity);
  void SetUpCopiesField();
  QWidget* GetQuantities();
  QWidget* GetSurfaces();
  TSurfacePanel NewSurfacePanel(const TAdditivesChoice::TOffer& offer);
  void ChooseByClickOn(QWidget& control, QRadioButton& choice);
  int Copies() const;
  void UpdateTotalPrice();

  TAdditivesChoice FChoice;
  std::vector<TSurfacePanel> FSurfaces;
  QHash<QObject*, QRadioButton*> FChoiceOf;
};
