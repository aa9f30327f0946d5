#pragma once

#include "editors/creative/dialogs/CoveringWindow.h"
#include "operations/newproject/ProductRoutes.h"
#include "operations/pool/PoolImages.h"

class QSplitter;
class QToolButton;
class TFolderTree;
class TPhotoList;
class TUseCounts;

/// "Bildauswahl": the folders of the computer, the photos of one of them, and the pool of the open project,
/// which they enter and leave. It works on a pool of its own, which the caller takes over whatever the result
/// is, for files have been copied and deleted by then. "Weiter" gives mrOk.
class TfrmCreativeEditorPool : public TCoveringWindow {
  Q_OBJECT
 public:
  /// The files of photos that pages show stay when these leave the pool; without counts none does.
  TfrmCreativeEditorPool(QWidget* owner, const TPoolImages& poolImages, const TUseCounts* useCounts);
  ~TfrmCreativeEditorPool() override;

  const TPoolImages& PoolImages() const { return FPoolImages; }

  TFolderTree* ftShellTree;
  TPhotoList *vrtShellList, *vrtPool;
  QLabel *lblShellList, *lblPoolSelect, *lblPoolTotal;
  QPushButton *btnShellList, *btnBackward, *btnForward;
  QToolButton* btnImagePoolDelete;

 protected:
  void BeforeShow() override;
  bool CanClose() override;

 private:
  // frmCreativeEditorPoolLayout.cpp
  QWidget* CreateDevicesPanel();
  QWidget* CreateShellPanel();
  QWidget* CreatePoolPanel();
  void LoadDefaultSettings();
  void SaveDefaultSettings();

  void ConnectLists();
  void ShowFolder(const QString& folder);
  void AddPhotos();
  void DeletePhotos();
  void PoolChanged();
  void UpdatePoolInfo();
  void UpdateShellListInfo();

  TPoolImages FPoolImages;
  const TUseCounts* const FImagesUsedCount;
  QSplitter* FPanels;
  QLabel* lblFolder;
  bool FBusy = false;
};

/// The window as the start screen opens it, before a project is made.
class TPoolWindow : public IPoolWindow {
 public:
  bool ChoosePhotos(TPoolImages& images) override;
};
