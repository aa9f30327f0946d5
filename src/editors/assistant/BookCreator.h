#pragma once

#include "editors/assistant/AssistantModel.h"
#include "layout/auto/Chance.h"
#include "layout/distribution/ImageDistributor.h"

/// Makes the book that the model describes: shares out the photos, lays out every page and writes the files.
/// It needs no window.
class TBookCreator : public TLoggedObject {
  LOGGED_CLASS(TBookCreator)
 public:
  /// Model and parameter must outlive the creator.
  TBookCreator(TAssistantModel& model, TArticleSelectionParam& param) : FModel(model), FParam(param) {}

  /// A new project is stored whole; the document of an old one goes into the parameter. After an abort, or a
  /// failure, which is raised, the project's files are as they were and the pool has all its photos.
  void DoCreateBook(IUIDetailedProgress& progress);

 private:
  TDistribution CreateImageClusters(const std::vector<int>& emptyPages);
  QStringList PickCoverPhoto(const TImageDataList& images);
  QList<TLayoutBoxInfo> CreatePageLayout(int pageIndex, const QStringList& cluster);
  void PutInOrder(QList<TLayoutBoxInfo>& boxes, const TPageInfo& page,
                  const QList<TInputImage>& images) const;
  QList<TInputImage> InputImageArrayFromImageCluster(const QStringList& cluster) const;
  void SettlePoolFiles();

  TAssistantModel& FModel;
  TArticleSelectionParam& FParam;
  const QHash<QString, int> FPlacesInPool = FModel.GetImagePool()->GetJpgImagesDictionary();
  QHash<int, int> FPlacesInTime;  ///< the earliest photo is 0; by the photos' places in the pool
  TChance FChance;
};
