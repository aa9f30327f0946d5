#pragma once

#include "operations/photolist/IPoolEdit.h"
#include "operations/photolist/ListViewOptions.h"
#include "operations/pool/ProjectImagePool.h"
#include "platform/forms/DropTarget.h"
#include "platform/forms/Frame.h"

class QLabel;
class QToolButton;
class TImageSorter;
class TPhotoList;
class TPoolHint;
struct TThumbnailItem;

/// "Bildauswahl": shows the photos of a pool, takes those that are dropped on it and lets them be deleted. It
/// changes the pool only through the editor that it is given; whoever changes it through the frame has it
/// shown anew. Its stored width is its size hint.
class TfraProjectImages : public TFrame,
                          public IPoolEdit,
                          public IProjectImagesAddEvent,
                          public IPoolImagesChange,
                          private IDragDrop {
  Q_OBJECT
 public:
  explicit TfraProjectImages(QWidget* owner = nullptr);
  ~TfraProjectImages() override;

  void SetPoolAccess(std::shared_ptr<const TProjectImagePool> assistantPool,
                     std::shared_ptr<IPoolEdit> poolEdit);

  int AddNewImages(const QStringList& files) override;
  void RemoveImages(const QStringList& ids) override;
  /// A click on the picture of the empty pool.
  TMulticastEvent<>& GetOnAddImages() override { return FOnAddImages; }
  TMulticastEvent<>& GetOnImageCountChange() override { return FOnImageCountChange; }

  QSize sizeHint() const override;

  TPhotoList* vrtPool;
  TPoolHint* pnlPoolHint;
  QLabel *lblPoolSelect, *lblPoolTotal;
  QToolButton *btnPlus, *btnMinus, *btnSort, *btnDelete;
  TImageSorter* pmnPoolListSort;

 protected:
  void resizeEvent(QResizeEvent* event) override;

 private:
  void ArrangeControls();
  void AcceptDrops();
  bool DropAllowed(const QStringList& fileNames, const QPoint& point) override;
  void Drop(const QStringList& fileNames, const QPoint& point) override;
  void AddAfterDrop(const QStringList& files, int userError);
  bool HasPoolEditor(const QString& method) const;
  void DisplayPoolImages();
  void UpdateItemCountDisplay();
  void btnDeleteClick();
  QStringList SelectedIds() const;
  QString HintOf(const TThumbnailItem& item) const;

  const TListViewOptionsBroker FListViewBroker{"projectimages"};
  int FStoredWidth;
  std::shared_ptr<const TProjectImagePool> FAssistantPool;
  std::shared_ptr<IPoolEdit> FPoolEditor;
  TMulticastEvent<> FOnAddImages, FOnImageCountChange;
  std::unique_ptr<TDropTarget> FFrameDrops, FListDrops;
};
