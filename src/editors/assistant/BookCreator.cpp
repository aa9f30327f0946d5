#include "editors/assistant/BookCreator.h"

#include "catalogue/types/LayoutExceptions.h"
#include "editors/assistant/ArticleSelectionParam.h"
#include "layout/auto/Layouter.h"
#include "layout/auto/PageLayouter.h"
#include "layout/auto/PhotoFit.h"
#include "layout/distribution/DBScanImageDistributor.h"
#include "operations/shapes/PictureStore.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/text/Format.h"
#include "projects/files/ProjectPaths.h"
#include "projects/files/ProjectRewrite.h"
#include "shell/state/Translation.h"

#include <QScopeGuard>

#include <algorithm>

namespace {

constexpr int MostDraws = 8;

/// For the photos of an inner page. Which type of layout suits them depends on their shapes, so the types
/// take turns until all photos show enough. The tilted ones are left to the customer's taste. Empty where
/// none suits.
QList<TLayoutBoxInfo> DrawGentleLayout(const TDefVeririZadudeConfig& config, const TPageInfo& page,
                                       const QList<TInputImage>& images, TOptions options, TChance& chance) {
  QList<TLayoutType> types = config.LayoutTypes;
  types.removeIf([](TLayoutType type) { return type == ltRotatedPage || type == ltRotatedImages; });
  TGentlestLayout gentlest(images, {0, 0, page.Width, page.Height});
  // A photo that is alone does not get smaller to show one per cent more of itself.
  const double littleMissing = images.size() == 1 ? 0.015 : 0;
  for (int draw = 0; draw < MostDraws && !types.isEmpty() && gentlest.Missing() > littleMissing; ++draw) {
    options.LayoutType = types[draw % types.size()];
    gentlest.Offer(TPageLayouter(config, chance.Split()).CreatePageLayout(page, images, options));
  }
  return gentlest.Boxes();
}

/// Tells of a box on which half of the double page its middle lies.
auto IsOnTheLeftOf(const TPageInfo& page) {
  return [&page](const TLayoutBoxInfo& box) { return box.Bounds.Left + box.Bounds.Right < page.Width; };
}

/// A photo that has a page to itself fills it, whatever its shape. Where it would lose its head, or half of
/// its width, its box takes nearly the photo's own shape.
void SlimLonePhotos(QList<TLayoutBoxInfo>& boxes, const TPageInfo& page, const QList<TInputImage>& images) {
  constexpr double wellShown = 0.8;
  const auto isOnTheLeft = IsOnTheLeftOf(page);
  for (TLayoutBoxInfo& box : boxes) {
    if (std::ranges::count(boxes, isOnTheLeft(box), isOnTheLeft) > 1) continue;
    const TInputImage& image = *std::ranges::find(images, box.InputImageId, &TInputImage::Id);
    auto& [left, top, right, bottom] = box.Bounds;
    const int width = right - left, height = bottom - top;
    const double shown = ShownShare(image, width, height);  // 0 where its size is unknown
    const bool isCutAbove = 1.0 * width * image.Height > 1.0 * height * image.Width;
    if (shown == 0 || shown >= (isCutAbove ? 0.65 : 0.5)) continue;
    int &first = isCutAbove ? left : top, &last = isCutAbove ? right : bottom;
    const int margin = static_cast<int>((last - first) * (1 - shown / wellShown) / 2);
    first += margin;
    last -= margin;
  }
}

}  // namespace

void TBookCreator::DoCreateBook(IUIDetailedProgress& progress) {
  LogCall("DoCreateBook", {}, llDebug);
  progress.SetMax(FModel.GetBookAssistantProject().GetPageCount());
  progress.SetHint(_("Projekt erstellen ..."));
  const QString projectFile = FModel.GetPrjFilename(), datFile = ProjectPaths::DatFileOf(projectFile);
  // It would be made anew, for a book without its photos.
  if (const QString folder = FolderOf(datFile); !FolderExists(folder))
    Raise(EDirectoryNotExists(Format("Directory \"%s\" does not exist", {folder}), TSource(folder)));

  const std::vector<int> emptyPages = FModel.GetEmptyPages();
  const TDistribution clusters = CreateImageClusters(emptyPages);
  std::vector<QList<TLayoutBoxInfo>> boxInfos;
  for (size_t i = 0; i < emptyPages.size() && !progress.GetAborted(); ++i) {
    boxInfos.push_back(CreatePageLayout(emptyPages[i], clusters.at(i)));
    progress.SetPosition(0);  // lets the windows breathe
  }

  auto takeBackCreation = qScopeGuard([&, isMadeHere = FModel.GetIsProjectNew() && !FileExists(projectFile)] {
    if (isMadeHere && RemoveFile(projectFile)) RemoveFile(datFile);
  });
  FModel.CreateProject();
  TProjectRewrite rewrite(projectFile);
  const TPictureStore store(FolderOf(datFile));
  const QStringList oldPictures = ListFiles(store.ImageFile({}));
  FModel.ApplyPageLayouts(FParam.DocumentStream ? &*FParam.DocumentStream : nullptr, boxInfos, progress);
  if (progress.GetAborted()) return;
  QStringList backgrounds = ListFiles(store.ImageFile({}));
  backgrounds.removeIf([&](const QString& name) { return oldPictures.contains(name); });
  for (const QString& name : backgrounds)
    for (const QString& file : {store.ImageFile(name), store.ThumbnailFile(name)}) rewrite.AddNewFile(file);
  // Last, so that a kill never leaves a page count in the file that its other counts do not have.
  FModel.UpdateProjectFile();
  rewrite.Commit();
  takeBackCreation.dismiss();
  FParam.AddedImages = backgrounds;
  SettlePoolFiles();
}

TDistribution TBookCreator::CreateImageClusters(const std::vector<int>& emptyPages) {
  const TImageDataList images = FModel.GetDistributableImageDataList();
  TImageDataList sorted = images;
  for (int place = 0; TImageData & image : sorted) image.Place = place++;
  std::ranges::sort(sorted, &TImageData::IsBefore);
  for (int place = 0; const TImageData& image : sorted) FPlacesInTime[image.Place] = place++;
  const bool hasCover = !emptyPages.empty() && emptyPages.front() == 0;
  TDistribution clusters = TDBScanImageDistributor(static_cast<quint32>(FChance.Below(1 << 30)))
                               .Distribute(static_cast<int>(emptyPages.size()) - hasCover, images);
  if (hasCover) clusters.insert(clusters.begin(), PickCoverPhoto(images));
  return clusters;
}

/// One that lies like the front, for a photo across on an upright front loses its subject.
QStringList TBookCreator::PickCoverPhoto(const TImageDataList& images) {
  const TPageInfo cover = FModel.GetPageInfo(0);
  const int width = (cover.Width - cover.SpineWidth) / 2 - cover.Margins.Right;
  const int height = cover.Height - cover.Margins.Top - cover.Margins.Bottom;
  QStringList all, alike;
  for (const TImageData& image : images) {
    all << image.Filename;
    const auto photo = InputImageArrayFromImageCluster({image.Filename}).first();
    const bool isUpright = photo.Width < photo.Height;
    const bool isAcross = photo.Width > photo.Height;
    if (width < height ? isUpright : width > height ? isAcross : !isUpright) alike << image.Filename;
  }
  const QStringList& candidates = alike.isEmpty() ? all : alike;
  return candidates.isEmpty() ? QStringList() : QStringList{FChance.Pick(candidates)};
}

QList<TLayoutBoxInfo> TBookCreator::CreatePageLayout(int pageIndex, const QStringList& cluster) {
  const QList<TInputImage> images = InputImageArrayFromImageCluster(cluster);
  if (images.isEmpty()) return {};
  TPageInfo page = FModel.GetPageInfo(pageIndex);
  if (images.size() == 1) page.PageKind = PageKindForLonePhoto(page, images[0]);
  TDefVeririZadudeConfig config =
      FModel.GetVeririZadude().GetConfig(FModel.GetVeririZadudeConfigKey(pageIndex));
  // Some of the others would lay the cover's photo over its title.
  if (pageIndex == 0) config.LayoutTypes = config.LayoutTypes.mid(0, 1);
  const TOptions options{.BoxCount = static_cast<int>(images.size()), .OnlyValidResult = true};
  QList<TLayoutBoxInfo> boxes;
  if (pageIndex > 0) boxes = DrawGentleLayout(config, page, images, options, FChance);
  if (boxes.isEmpty()) {
    TBookAssistantLayouter layouter(FChance.Split());
    layouter.CreatePageLayouts(config, page, images, options);
    if (layouter.GetBoxInfoCount() == 0) Raise(ELayoutCreationError("No layout has been created"));
    boxes = layouter.GetBoxInfos(0);
  }
  SlimLonePhotos(boxes, page, images);
  PutInOrder(boxes, page, images);
  return boxes;
}

/// A book is read from the left to the right. The layout stays as good as it was: it is mirrored as a whole,
/// and only photos of one size change their places.
void TBookCreator::PutInOrder(QList<TLayoutBoxInfo>& boxes, const TPageInfo& page,
                              const QList<TInputImage>& images) const {
  const auto isOnTheLeft = IsOnTheLeftOf(page);
  const auto placeInTime = [this](const TLayoutBoxInfo& box) {
    return FPlacesInTime.value(box.InputImageId);
  };
  double sums[2] = {}, counts[2] = {};
  for (const TLayoutBoxInfo& box : boxes) {
    sums[isOnTheLeft(box)] += placeInTime(box);
    ++counts[isOnTheLeft(box)];
  }
  const auto [right, left] = sums;
  if (left * counts[0] > right * counts[1])
    for (TLayoutBoxInfo& box : boxes) {
      box.Angle = -box.Angle;
      box.Bounds.Left = page.Width - std::exchange(box.Bounds.Right, page.Width - box.Bounds.Left);
    }

  const auto sizeOf = [&images](const TLayoutBoxInfo& box) {
    const TInputImage& image = *std::ranges::find(images, box.InputImageId, &TInputImage::Id);
    return std::pair(image.Width, image.Height);
  };
  // A box beside another may begin a little higher without coming first.
  const auto placeInReading = [&](const TLayoutBoxInfo& box) {
    return std::pair(!isOnTheLeft(box), box.Bounds.Left + 2 * box.Bounds.Top);
  };
  std::vector<TLayoutBoxInfo*> asRead;
  for (TLayoutBoxInfo& box : boxes) asRead.push_back(&box);
  std::ranges::sort(asRead, {}, [&](const TLayoutBoxInfo* box) { return placeInReading(*box); });
  for (auto box = asRead.begin(); box != asRead.end(); ++box)
    for (auto later = box + 1; later != asRead.end(); ++later)
      if (sizeOf(**box) == sizeOf(**later) && placeInTime(**later) < placeInTime(**box))
        std::swap((*box)->InputImageId, (*later)->InputImageId);
}

QList<TInputImage> TBookCreator::InputImageArrayFromImageCluster(const QStringList& cluster) const {
  QList<TInputImage> images;
  for (const QString& file : cluster) {
    const QString id = ChangeExtension(FileNameOf(file), "");
    const auto image = FModel.GetImagePool()->ImageById(id);
    if (!image)
      Raise(EInvalidParamException(
          Format("Image-cluster contains image-id \"%s\" that does not exist in image-pool", {id}),
          TParamName("ImageCluster")));
    images << TInputImage{image->GetWidth(), image->GetHeight(), FPlacesInPool.value(id)};
  }
  return images;
}

void TBookCreator::SettlePoolFiles() {
  TProjectImagePool& pool = *FModel.GetImagePool();
  if (TFileErrors errors; FModel.GetIsProjectNew()) return pool.RemoveMarkedImages(errors);
  for (const auto& image : pool.GetAddedImages().GetAll())
    FParam.AddedImages << FileNameOf(image->GetDuplicateFilename());
  for (const auto& image : pool.GetImagesToBeDeleted())
    FParam.RemovedImages << FileNameOf(image->GetDuplicateFilename());
}
