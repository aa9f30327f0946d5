#pragma once

#include "foundation/config/PortalXmlHelper.h"
#include "ordering/generation/DesignServiceImageGetter.h"
#include "ordering/generation/OrderFolders.h"
#include "ordering/generation/OrderGeneration.h"
#include "platform/images/Jpeg.h"
#include "support/BasketProgram.h"

/// Stands for the window of a transfer: its bar, and its cancel label.
struct TTestProgress : IUIProgress, IAbortable {
  int GetMax() const override { return Max; }
  int GetPosition() const override { return Position; }
  void SetMax(int value) override { Max = value; }
  void SetPosition(int value) override {
    Position = value;
    if (OnPosition) OnPosition();
  }
  bool GetAborted() const override { return IsAborted; }
  void SetAborted(bool value) override { IsAborted = value; }

  int Max = 0, Position = 0;
  bool IsAborted = false;
  std::function<void()> OnPosition;
};

/// A basket whose projects get pages and photos, and the generation of its order. For tests and benchmarks of
/// rooms that stand on ordering/generation.
class TOrderProgram : public TBasketProgram {
 public:
  TOrderProgram() {
    SetCustomer();
    Basket().SetDelivery(doHome);
  }

  /// Red grows from left to right and green from top to bottom, so every pixel tells where it came from.
  static TBitmap32 Ramps(QSize size) {
    TBitmap32 picture(size.width(), size.height());
    for (int y = 0; y < size.height(); ++y)
      for (int x = 0; x < size.width(); ++x)
        picture.SetPixel(x, y, TColor32::FromArgb(255, x * 256 / size.width(), y * 256 / size.height(), 60));
    return picture;
  }

  /// Writes a file below a project's folder, and gives its full name.
  static QString Put(const QString& id, const QString& name, const QByteArray& content) {
    const QString file = ProjectFolderOf(Settings(), id) + name;
    CreateFolder(FolderOf(file));
    WriteFileSafely(file, content);
    return file;
  }
  /// Puts both copies of a photo there; gives the working one.
  static QString PutPhoto(const QString& id, const QString& name, QSize full = {800, 600},
                          QSize working = {200, 150}) {
    Put(id, "Images/" + name, EncodeJpeg(Ramps(full), {.Quality = 95}));
    return Put(id, "Thumbnails/" + name, EncodeJpeg(Ramps(working)));
  }

  static std::unique_ptr<TdtpDocument> NewDocument(int pageCount = 1) {
    auto document = std::make_unique<TdtpDocument>();
    document->New();
    while (document->GetPageCount() < pageCount) document->PageAdd();
    return document;
  }
  static TdtpCropBitmap& AddBox(TdtpShape& parent, const QString& name, const QString& workingCopy,
                                QSizeF size = {40, 30}) {
    auto& box = parent.ShapeAddNew(std::make_unique<TdtpCropBitmap>());
    box.SetName(name);
    box.SetTag(1);
    box.SetDocBounds(10, 10, static_cast<float>(size.width()), static_cast<float>(size.height()));
    box.Image().LoadFromFile(workingCopy);
    return box;
  }
  static void Save(TdtpDocument& document, const QString& id) {
    document.SaveToFile(PageDocumentOf(Settings(), id));
  }

  static TDispatchInfo Dispatch() {
    return TPortalXmlHelper(Settings(), TXmlDocument::FromFile(ResourcesFolder() + "Portal.xml"))
        .GetDispatch(TDeliveryOptionHelper::ToString(Basket().GetDelivery()));
  }

  /// The seven steps of a priced basket in an empty workspace, as far as no issue stops them.
  void RunSteps(std::shared_ptr<IDesignServiceImageGetter> layerImages =
                    std::make_shared<TDesignServiceImageGetter>(Settings().GetProxySettings())) {
    RemoveFolder(OrderWorkspace(Settings()));
    Issues.Clear();
    Orders.clear();
    TOrderGeneration generation(Basket(), Dispatch(), Progress, Settings(), std::move(layerImages));
    Step = 1, generation.RepairInvalidDtpDocuments(Issues, Progress);
    if (Issues.GetMaxType() != itNoError) return;
    Step = 2, generation.PrepareDtpDocumentsForProduction(Progress);
    Step = 3, generation.LoadHighResolutionLayerImages(Progress);
    Step = 4, generation.CheckOrderImages(Issues, Progress);
    if (Issues.GetMaxType() != itNoError) return;
    Step = 5, Orders = generation.CreateOrders(Progress);
    Step = 6, generation.CopyProjectFiles(Progress);
    Step = 7, generation.CreateOrderImages(Progress);
  }
  void Generate() {
    Price();
    RunSteps();
  }

  QString FolderInOrder(const QString& id, size_t subOrder = 0) const {
    return SubOrderFolder(Settings(), Orders.at(subOrder).Identifier) + id + '/';
  }

  TTestProgress Progress;
  TOrderIssues Issues;
  std::vector<TOrderSplitGroupInfo> Orders;
  int Step = 0;  ///< the last one that began
};
