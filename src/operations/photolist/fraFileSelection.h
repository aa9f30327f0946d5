#pragma once

#include "foundation/config/SettingsReference.h"
#include "operations/photolist/IPoolEdit.h"
#include "operations/photolist/ListViewOptions.h"
#include "operations/pool/ProjectImagePool.h"
#include "platform/forms/Frame.h"

class QLabel;
class QPushButton;
class QSplitter;
class QToolButton;
class TFolderTree;
class TImageSorter;
class TPhotoList;
class TPicture;

/// "Bildquelle": the folders of the computer beside the photos of the chosen one, which are dragged or handed
/// to a pool and carry a check mark once they are in it. It opens on the folder that it showed last, unless
/// its host sends the tree elsewhere.
class TfraFileSelection : public TFrame {
  Q_OBJECT
 public:
  explicit TfraFileSelection(QWidget* owner = nullptr);
  /// Stores its folder in the settings, and its options.
  ~TfraFileSelection() override;

  /// The host sets the settings here.
  TSettingsReference& GetSettings() { return FSettings; }
  /// From now on the albums of thumbnails lie in the program's folder, not beside the customer's photos.
  void InitializeShellList();
  /// `poolEdit` is the pool frame, as a rule, whose events it then follows. It is not owned, and may be null.
  void SetPoolAccess(std::shared_ptr<const TProjectImagePool> imagePool, IPoolEdit* poolEdit);
  void ResetEventHandler();
  /// Hands over the selected photos, or all when none is selected.
  void btnAddImagesClick();

  TFolderTree* vrtShellTree;
  TPhotoList* vrtShellList;
  QSplitter* sptShellTree;
  TPicture* imgSelected;  ///< hidden: holds the check mark
  QPushButton* btnAddImages;
  QLabel* lblShellList;
  QToolButton *btnPlus, *btnMinus, *btnReport, *btnThumbnails, *btnSort;
  TImageSorter* pmnShellListSort;

 protected:
  bool eventFilter(QObject* watched, QEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;
  void showEvent(QShowEvent* event) override;

 private:
  void ArrangeControls();
  void ConnectControls();
  void DoOnSettingsChange();
  void OpenStartFolder();
  void vrtShellTreeChange(const QString& folder);
  void UpdateItemCountDisplay();
  void MarkPhotosOfPool();

  const TListViewOptionsBroker FListViewBroker{"imageselection"};
  TSettingsReference FSettings;
  TPoolSettings FPoolSettings;
  std::shared_ptr<const TProjectImagePool> FImagePool;
  IPoolEdit* FPoolEdit = nullptr;
  TSubscription FCountChanges, FAddRequests;
};
