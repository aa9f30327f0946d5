#pragma once

#include "basket/offers/CrosssellingProject.h"
#include "platform/forms/Form.h"

#include <optional>

class QLabel;
class QLineEdit;
class QPushButton;
class TFittedPicture;
class TfrmCrosssellingTile;

/// The module "CROSSSELLING": offers what is sold with a project, such as a box with a label. It takes an
/// ICrosssellingParam. The basket learns of the choice through the project file alone.
class TfrmCrossselling : public TForm, public IAcceptParams {
  Q_OBJECT
 public:
  explicit TfrmCrossselling(QWidget* owner);
  void SetParams(const TActionParam& param) override;

  TFittedPicture* const imgTeaser;
  QWidget *const scbTiles, *const pnlDescription;
  QList<TfrmCrosssellingTile*> Tiles;
  QLabel *const lblCrosssellingTitle, *const lblArticleDescription, *const lblArticlePrice,
                                                                        *const lblCrosssellingDescription,
                                                                            *const lblCrosssellingPrice,
                                                                                *const lblTotalPrice;
  QLineEdit* const edtCrosssellingTitle;
  QPushButton *const btnBackward, *const btnForward;

 protected:
  void BeforeShow() override;

 private:
  QWidget* LayOutDetails();
  void LoadTiles(const QList<TCrosssellingOffer>& offers);
  void TileClick(const TfrmCrosssellingTile& clicked);
  void RefreshCrosssellingDetails();
  void SaveAndClose();
  void CloseWith(TModalResult result);

  std::shared_ptr<ICrosssellingParam> FParam;
  std::optional<TCrosssellingProject> FProject;
  TCrosssellingOffer FSelected;
};
