#pragma once

#include "operations/photolist/IPoolEdit.h"
#include "operations/pool/ProjectImagePool.h"
#include "platform/forms/Frame.h"

class QSplitter;
class TfraFileSelection;
class TfraProjectImages;

/// Changes the assistant's pool for the frames. Removed photos keep their files until the book is made.
class TPoolEditAdapter : public IPoolEdit {
 public:
  TPoolEditAdapter(std::shared_ptr<TProjectImagePool> pool, std::shared_ptr<IUIServices> uiServices)
      : FPool(std::move(pool)), FUIServices(std::move(uiServices)) {}

  /// Names those that were refused in a window.
  int AddNewImages(const QStringList& files) override;
  void RemoveImages(const QStringList& ids) override { FPool->MarkImagesToBeDeleted(ids); }

 private:
  const std::shared_ptr<TProjectImagePool> FPool;
  const std::shared_ptr<IUIServices> FUIServices;
};

/// The assistant's page on which the customer picks the photos: the computer's folders beside the pool.
class TfraSelectProjectImages : public TFrame {
  Q_OBJECT
 public:
  /// The settings must outlive it.
  explicit TfraSelectProjectImages(TSettings& settings, QWidget* owner = nullptr);
  ~TfraSelectProjectImages() override;

  void SetPool(const std::shared_ptr<IPoolEdit>& poolEdit,
               const std::shared_ptr<const TProjectImagePool>& pool);

  TfraFileSelection* fraFileSelection;
  TfraProjectImages* fraProjectImages;
  QSplitter* sptPool;

 signals:
  void ImageCountChange(int imageCount);

 private:
  TSubscription FCountChanges;
};
