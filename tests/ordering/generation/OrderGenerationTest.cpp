#include "OrderFixture.h"
#include "ordering/generation/OrderErrors.h"
#include "support/FullDisk.h"

#include <QMap>

namespace {

class OrderSteps : public TOrderFixture {
 protected:
  /// A book with a box, and two projects of prints: two sub-orders.
  OrderSteps() {
    AddBook({{"BOX000001", 1}});
    const auto document = NewDocument(2);
    AddBox(*document->GetPages(1), "box", PutPhoto(Book, "IMG1.JPG"));
    Save(*document, Book);
    for (const char* id : {"PHO_1", "PHO_2"}) {
      AddPrints(id, {{"PHO000001", 2}, {"PHO000002", 1}});
      for (const char* name : {"IMG0.JPG", "IMG1.JPG"}) PutPhoto(id, name);
    }
    Price();
  }

  static QMap<QString, QByteArray> CustomersFiles() {
    QMap<QString, QByteArray> files;
    for (const QString& file : ListFilesDeep(Settings().GetProjectsPath())) files[file] = ReadFile(file);
    return files;
  }
};

struct TLayerImagesStandIn : IDesignServiceImageGetter {
  void LoadHighResLayerImages(const QString& projectFile, const QString& foreign, IAbortable&,
                              IUIProgress&) override {
    if (IsOffline) Raise(EDesignServiceImageGetterNetworkConnectionFailed("offline"));
    Calls << FileNameOf(projectFile) + ' ' + foreign;
  }
  QStringList Calls;
  bool IsOffline = false;
};

}  // namespace

TEST_F(OrderSteps, EachSubOrderGetsAFolderAndTheProjectsStayAsTheyAre) {
  const auto before = CustomersFiles();
  Progress.OnPosition = [] { EXPECT_FALSE(TdtpCreateTemplate::IsActive()) << "windows want their photos"; };
  RunSteps();

  ASSERT_EQ(Orders.size(), 2U);
  const QString first = Orders[0].Identifier, second = Orders[1].Identifier,
                workspace = OrderWorkspace(Settings());
  EXPECT_TRUE(first.startsWith("80331MLLEANNAHAU_") && first.endsWith("000"));
  EXPECT_EQ(second, first.chopped(3) + "001");
  EXPECT_EQ(Orders[1].SplitGroupIndex, 1);
  QStringList files = ListFilesDeep(workspace), wanted;
  for (const QString& name : {first + ".INF", QString("ALB_1/ALB_1.dat"), QString("ALB_1/ALB_1.prj"),
                              "ALB_1/" + FileOfBox("box", 1).toUpper()})
    wanted << workspace + first + '/' + name;
  for (const char* name : {"PHO_1/IMG0.JPG", "PHO_1/IMG1.JPG", "PHO_1/PHO_1.prj", "PHO_2/IMG0.JPG",
                           "PHO_2/IMG1.JPG", "PHO_2/PHO_2.prj"})
    wanted << workspace + second + '/' + name;
  wanted << workspace + second + '/' + second + ".INF" << workspace + first + ".INF"
         << workspace + second + ".INF";
  files.sort();
  wanted.sort();
  EXPECT_EQ(files, wanted);
  EXPECT_EQ(ReadFile(workspace + second + ".INF"), ReadFile(workspace + second + '/' + second + ".INF"));
  EXPECT_EQ(ReadFile(FolderInOrder(Book) + "ALB_1.prj"), ReadFile(FileOf(Book)));
  EXPECT_EQ(Progress.Max, 5) << "each print is made once, however many lines its project has";
  EXPECT_EQ(Progress.Position, 5);
  EXPECT_TRUE(CustomersFiles() == before);
}

TEST_F(OrderSteps, ACancelEndsAnyStep) {
  const auto before = CustomersFiles();
  for (int step = 1; step <= 7; ++step) {
    Progress.OnPosition = [&] { Progress.IsAborted = Step == step; };
    EXPECT_THROW(RunSteps(), EAbort) << step;
    EXPECT_EQ(Step, step);
  }
  EXPECT_TRUE(CustomersFiles() == before);
}

TEST_F(OrderSteps, AFullDiskIsToldWithTheStepAndLeavesNoPartOfAFile) {
  const std::pair<int, const char*> cases[] = {{2, "while iterating shoppingbasket"},
                                               {4, "Error while checking order-images"},
                                               {5, "Error while creating order-xml-files"},
                                               {6, "Error while copying project-files"},
                                               {7, "Error while creating order-images"}};
  for (const auto& test : cases) {
    std::optional<TFullDisk> disk;
    Progress.OnPosition = [&] {
      if (Step == test.first && !disk) disk.emplace(100);
    };
    const QString failure = Failure([&] { RunSteps(); }).value(0);
    disk.reset();
    EXPECT_TRUE(failure.endsWith(test.second)) << failure.toStdString();
    for (const QString& file : ListFilesDeep(OrderWorkspace(Settings())))
      EXPECT_GT(FileSize(file), 100) << file.toStdString();
  }
}

TEST_F(OrderSteps, EveryLineNeedsItsProject) {
  Basket().GetProjectReference("PHO_2").Unload();
  EXPECT_EQ(Failure([&] { RunSteps(); }), QStringList{"Item for Project PHO_2 not loaded or assigned"});
  Basket().DeleteProjectReference("PHO_2");
  EXPECT_EQ(Failure([&] { RunSteps(); }), QStringList{"No Project with Id PHO_2 found"});
}

TEST_F(OrderSteps, LayersAreAskedForOnceForEachProjectAndNeverForAnAccessory) {
  const auto layers = std::make_shared<TLayerImagesStandIn>();
  RunSteps(layers);
  EXPECT_EQ(layers->Calls.size(), 3);
  EXPECT_EQ(layers->Calls.value(0),
            "ALB_1.prj " + Basket().GetProjectReference(Book).GetItem()->GetArticle(0).GetForeign());
  layers->IsOffline = true;
  EXPECT_THROW(RunSteps(layers), EDesignServiceImageGetterNetworkConnectionFailed);
}

TEST(OrderId, IsMadeOfAddressAndTime) {
  const TDateTime time = ToDateTime(QDateTime({2026, 12, 21}, {13, 5, 9}));
  TCustomer customer;
  TAddress& address = customer.GetBillingAddress();
  address.SetLastname("Ωμέγα");
  EXPECT_EQ(BuildOrderId(customer, time), "0000000000000000_261221_130509");
  address.SetZip("12345");
  address.SetLastname("Müller");
  address.SetFirstname("../Jo");
  address.SetStreet("Hauptstr.");
  EXPECT_EQ(SubOrderId(BuildOrderId(customer, time), 1), "12345MLLEJO00HAU_261221_130509001");
}
