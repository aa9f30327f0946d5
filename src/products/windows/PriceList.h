#pragma once

#include "platform/forms/Form.h"

class QLabel;
class QListWidget;
class QPushButton;
class QTreeWidget;
class TPanel;
class TPicture;

/// "Produkte & Preise": what everything costs that the start screen offers, to be read and printed.
class TfrmPriceList : public TForm {
  Q_OBJECT
 public:
  explicit TfrmPriceList(QWidget* owner = nullptr);

  QListWidget* lbxProductGroups;
  TPanel* pnlHeader;
  TPicture* imgLogo;  ///< for a picture of the portal's skin
  QTreeWidget* vstPrices;
  QLabel* lblFootnote;
  QPushButton *btnPrint, *btnClose;

 protected:
  void BeforeShow() override;
  bool PreviewKey(QKeyEvent& event) override;

 private:
  void GetPrices();
  void Print();

  int FShownProduct = -1;
};
