/*
 * Checks the way of a basket into Basket.xml and back: the full round trip, defaults, damaged
 * entries, projects out of reach, and saving by the running program. The fixture binds one broker
 * to one file, and each Read builds a new basket from it, so a value seen after Write and Read has
 * really passed through the file. ProgramsBasket goes a step further and puts the same broker
 * behind the program's container, where changes are saved without a call to Write.
 */
#include "basket/model/BasketBroker.h"
#include "basket/model/BasketHolder.h"
#include "basket/model/ProjectRemover.h"
#include "foundation/config/CryptingTools.h"
#include "shell/state/MainApp.h"
#include "support/ProjectFixture.h"

namespace {

/// Settings of a portal with a loyalty programme.
struct TSettingsBroker : IBroker {
  std::unique_ptr<TEntity> GetObject(TEntityClass, const QString&) override {
    auto settings = std::make_unique<TSettings>();
    // The program's basket keeps a bonus card only if it fits this partner: a stored TM card
    // survives loading, a PB card does not.
    settings->SetBonusPartnerId("TM");
    return settings;
  }
  void SaveObject(TEntity&, const QString&) override {}
  void DeleteObject(TEntity&, const QString&) override {}
};

class BasketFile : public TProjectFixture {
 protected:
  BasketFile() {
    Settings.SetProjectsPath(ProjectsFolder);
    // A and B exist as project files, so a basket entry naming anything else, such as "gone",
    // refers to a missing project.
    for (const char* id : {"A", "B"}) AddSample("Photobook", id);
    WriteFileSafely(File, ReadFile("portal/Basket.xml"));
  }

  std::unique_ptr<TBasket> Read() {
    auto basket = Broker->GetObject(TEntityClass::Of<TBasket>(), {});
    // Ownership passes from the broker's pointer to the returned one. The cast to a reference
    // throws on an entity of another type, so no test goes on with a null basket.
    return std::unique_ptr<TBasket>(&dynamic_cast<TBasket&>(*basket.release()));
  }
  void Write(TBasket& basket) { Broker->SaveObject(basket, {}); }
  // The text replaces the file's content, so later calls of Read see it too; some tests use this
  // only to lay down the file.
  std::unique_ptr<TBasket> ReadText(const QByteArray& content) {
    WriteFileSafely(File, content);
    return Read();
  }

  /// As the running program has it; ends with MainApp.SetContainer(nullptr).
  TBasket& ProgramsBasket() {
    // Both brokers are registered before the holder is created, so that it finds them whenever it
    // asks for settings or basket.
    TBrokerContext::GetRegistry().RegisterBroker(TEntityClass::Of<TSettings>(),
                                                 std::make_shared<TSettingsBroker>());
    TBrokerContext::GetRegistry().RegisterBroker(TEntityClass::Of<TBasket>(), Broker);
    MainApp.SetContainer(std::make_shared<TAppDataContainer>(std::make_unique<TBasketHolder>()));
    return MainApp.GetContainer()->GetBasket();
  }

  const QString File = ResourcesFolder() + "Basket.xml";
  TSettings Settings;
  // Built from File and Settings, and therefore declared after them.
  const std::shared_ptr<TBasketBroker> Broker = std::make_shared<TBasketBroker>(File, Settings);
};

const QByteArray Voucher =
    "<voucher result=\"VALID\" active=\"1\" code=\"XY\" type=\"VAE\" value=\"500\" "
    "basketminvalue=\"0\" basketminpositions=\"0\" basketposition=\"0\" resellerid=\"R\" "
    "shippingcharges=\"0\" handlingcharges=\"0\" description=\"D\"/>";

}  // namespace

TEST_F(BasketFile, KeepsTheBasketBetweenTwoRuns) {
  TBasket basket;
  basket.GetCustomer().SetEmail("anna@example.com");
  basket.GetCustomer().GetBillingAddress().SetLastname("Müller & Söhne");
  basket.GetCustomer().GetBillingAddress().SetCountryID("XX");
  basket.GetCustomer().SetDeliveryAddressActive(true);
  basket.GetCustomer().GetDeliveryAddress().SetCity("Bozen");
  // B is added before A so that the check of the keys shows the order of adding, not a sorted one.
  basket.AddProjectFile("B.prj", 2);
  basket.AddProjectFile("A.prj", 1);
  // The parser takes the voucher in encrypted form, so the plain text is encrypted first.
  basket.SetVoucher(TVoucherParser().GetInfo(TCryptingTools().GetEncrypt(Voucher)));
  basket.SetBonusSystem({bsiPointBack, "0815"});
  basket.SetDelivery(doShop);
  basket.SetTransfer(toCD);
  basket.SetPayment(poNone);
  basket.SetPickpoint(42);
  basket.SetPaymentId("P1");
  const TOrderNotes notes{{poPayPal, "P2", true}, {{{"VELM1", "7"}, true}, {{"VELM2", "8"}}}, coPerhaps};
  basket.SetOrderNotes(notes);
  Write(basket);
  // Saving clears the changed flag.
  EXPECT_FALSE(basket.GetChanged());
  // Pins the exact text, including the order of the attributes and that empty fields are written
  // as empty elements.
  EXPECT_TRUE(
      ReadFile(File).contains("<basket delivery=\"SHOP\" transfer=\"CD\" pickpoint=\"42\" payment=\"NONE\" "
                              "paymentid=\"P1\"><customer><email>anna@example.com</email><title/><company/>"
                              "<phone/>"));

  const auto read = Read();
  const TCustomer& customer = read->GetCustomer();
  EXPECT_EQ(customer.GetEmail() + customer.GetBillingAddress().GetLastname() +
                customer.GetBillingAddress().GetCountryID() + customer.GetDeliveryAddress().GetCity(),
            "anna@example.comMüller & SöhneXXBozen");
  EXPECT_EQ(read->GetProjectReferenceKeys(), QList<QString>({"B", "A"}));
  EXPECT_EQ(read->GetProjectReference("B").GetQuantity(), 2);
  EXPECT_EQ(read->GetVoucher(), basket.GetVoucher());
  EXPECT_EQ(read->GetBonusSystem(), basket.GetBonusSystem());
  // Weights of 100, 10 and 1 put the three choices into one number for a single comparison.
  EXPECT_EQ(read->GetDelivery() * 100 + read->GetTransfer() * 10 + read->GetPayment(),
            doShop * 100 + toCD * 10 + poNone);
  EXPECT_EQ(read->GetPickpoint(), 42);
  // No transfer id was set, so the joined text must be the payment id alone.
  EXPECT_EQ(read->GetPaymentId() + read->GetTransferId(), "P1");
  EXPECT_EQ(read->GetOrderNotes(), notes);
  OrderNotes::Change(*read, [](TOrderNotes& changed) { changed.Complete = coYes; });
  Write(*read);
  EXPECT_EQ(Read()->GetOrderNotes().Complete, coYes);
}

TEST_F(BasketFile, GivesDefaultsForWhatIsNotChosen) {
  const auto fresh = Read();
  EXPECT_EQ(fresh->GetDelivery() * 100 + fresh->GetTransfer() * 10 + fresh->GetPayment(),
            doHome * 100 + toOnline * 10 + poInvoice);
  EXPECT_EQ(fresh->GetCustomer().GetBillingAddress().GetTitle() +
                fresh->GetCustomer().GetDeliveryAddress().GetTitle(),
            "HerrHerr");
  EXPECT_EQ(fresh->GetVoucher().Reply, "INVALID");
  // Loading sets many values, yet a basket just read must not count as changed.
  EXPECT_FALSE(fresh->GetChanged());

  // The codes differ in strictness: lower-case "paypal" is understood, lower-case "home" is not
  // and gives doUnknown instead of the default. A pickpoint that is no number becomes 0.
  const auto bare = ReadText("<basket payment=\"paypal\" delivery=\"home\" pickpoint=\"x\"/>");
  EXPECT_EQ(bare->GetPayment(), poPayPal);
  EXPECT_EQ(bare->GetDelivery(), doUnknown);
  EXPECT_EQ(bare->GetPickpoint(), 0);
  EXPECT_EQ(bare->GetCustomer().GetDeliveryAddress().GetTitle(), "");
}

TEST_F(BasketFile, LosesOnlyWhatIsBad) {
  // Bad entries are skipped one by one and the rest is kept. The first A has an unreadable
  // quantity and gets 1; the second A is a duplicate, so its 7 is ignored. B keeps its 0, unlike
  // in AddProjectFile, which turns 0 into 1.
  const auto basket = ReadText(
      "<basket><customer><email>a@b.de</email></customer><sections><sections file=\"A.prj\" quantity=\"x\"/>"
      "<sections file=\"A\" quantity=\"7\"/><sections quantity=\"1\"/><sections file=\"\"/><sections "
      "file=\".prj\"/>"
      "<sections file=\"..\\A\"/><sections file=\"gone\"/><sections file=\"B\" quantity=\"0\"/></sections>"
      "<voucher>rubbish</voucher><bonussystem partnerid=\"XY\" cardid=\"1\"/></basket>");
  EXPECT_EQ(basket->GetProjectReferenceKeys(), QList<QString>({"A", "B"}));
  EXPECT_EQ(basket->GetProjectReference("A").GetQuantity(), 1);
  EXPECT_EQ(basket->GetProjectReference("B").GetQuantity(), 0);
  EXPECT_EQ(basket->GetCustomer().GetEmail(), "a@b.de");
  EXPECT_EQ(basket->GetVoucher(), TVoucherInfo());
  EXPECT_EQ(basket->GetBonusSystem(), TBonusSystem());
  EXPECT_EQ(Log.Count("WARN TBasketReader.Load"), 7);

  // Text that is no complete XML throws instead of passing for an empty basket.
  EXPECT_THROW(ReadText("<basket"), EReadException);
}

TEST_F(BasketFile, KeepsProjectsWhoseFolderIsAway) {
  const QString away = Folder.path() + "/Away";
  // Plays one whole run of the program: read, both removals, write. What is removed is gone from
  // the file as well, so every call starts from the result of the one before and the order of the
  // steps below matters.
  const auto survivors = [this] {
    const auto basket = Read();
    TProjectRemover remover(Settings);
    remover.DeleteProjectsFromBasketWhereFileNotExists(*basket);
    remover.DeleteProjectsFromBasketWherePrjFileCannotBeLoaded(*basket, nullptr);
    Write(*basket);
    return QStringList(Read()->GetProjectReferenceKeys()).join(' ');
  };
  ReadText("<basket><sections><sections file=\"A\"/><sections file=\"gone\"/></sections></basket>");
  // With the whole folder missing, a missing file says nothing about the project, so even "gone"
  // is kept.
  MoveFolder(ProjectsFolder, away);
  EXPECT_EQ(survivors(), "A gone");

  // The settings now name an empty substitute folder and remember the original as away. Emptiness
  // is no proof either, so both entries stay.
  Settings.SetAwayProjectsPath(ProjectsFolder);
  Settings.SetProjectsPath(Folder.path() + "/Instead/");
  CreateFolder(Settings.GetProjectsPath());
  EXPECT_EQ(survivors(), "A gone") << "the program has taken another folder";

  MoveFolder(away, ProjectsFolder);
  EXPECT_EQ(survivors(), "A gone") << "a drive may have left the other folder empty";
  // The substitute folder now holds a project, and so does the original. "gone" is in neither and
  // is dropped; A has a file in the original folder, though an empty one, and stays.
  AddSample("Photobook", "../Instead/other");
  WriteFileSafely(ProjectsFolder + "A.prj", QByteArray());
  EXPECT_EQ(survivors(), "A") << "one is missing among others, one is still to come";
  for (const char* id : {"A", "B"}) RemoveFile(ProjectsFolder + id + ".prj");
  EXPECT_EQ(survivors(), "A") << "an empty folder";
  // With B there the original folder is no longer empty, so the absence of A counts and the last
  // entry goes.
  AddSample("Photobook", "B");
  EXPECT_EQ(survivors(), "");
}

TEST_F(BasketFile, TakesAnyNameOfAProject) {
  AddSample("Photobook", "Urlaub 12.3");
  TBasket basket;
  // Only the folder and the ending are cut off. Cutting at the first dot would turn the key into
  // "Urlaub 12".
  basket.AddProjectFile(ProjectsFolder + "Urlaub 12.3.prj", 2);
  Write(basket);
  EXPECT_EQ(Read()->GetProjectReferenceKeys(), QList<QString>({"Urlaub 12.3"}));
}

TEST_F(BasketFile, ReadsProjectsAsFarAsTheyCanBeReached) {
  TBasket basket;
  for (const char* id : {"A", "B"}) basket.AddProjectFile(id, 1);
  TSettings away;
  away.SetProjectsPath(Folder.path() + "/Unplugged/");
  // An unreachable folder is no error: the call returns and the items stay null.
  basket.LoadProjects(away, nullptr);
  EXPECT_EQ(basket.GetProjectReference("B").GetItem(), nullptr);

  const QByteArray sound = ReadFile(ProjectsFolder + "A.prj");
  WriteFileSafely(ProjectsFolder + "A.prj", QByteArray("<project"));
  // A is damaged and comes first, yet B is loaded all the same, so the exception must not stop the
  // loop early. The basket stays usable with one item null, and a later call fills the gap once
  // the file is sound.
  EXPECT_ANY_THROW(basket.LoadProjects(Settings, nullptr));
  EXPECT_EQ(basket.GetProjectReference("A").GetItem(), nullptr);
  EXPECT_NE(basket.GetProjectReference("B").GetItem(), nullptr);
  EXPECT_FALSE(basket.GetBulky());
  WriteFileSafely(ProjectsFolder + "A.prj", sound);
  basket.LoadProjects(Settings, nullptr);
  EXPECT_NE(basket.GetProjectReference("A").GetItem(), nullptr);
}

TEST_F(BasketFile, IsSavedAtEveryChangeOfTheProgramsBasket) {
  for (const auto& [partner, isKept] : {std::pair("TM", true), {"PB", false}}) {
    TBasket stored;
    stored.SetBonusSystem({TBonusSystemIdHelper::Parse(partner), "1"});
    // Stored before ProgramsBasket is called, because the new container's basket is loaded from
    // this file.
    Write(stored);
    TBasket& basket = ProgramsBasket();
    EXPECT_EQ(basket.GetBonusSystem().Id != bsiNone, isKept) << partner;
    basket.AddProjectFile("A.prj", 3);
    // Nothing was written explicitly here; adding the project alone has brought the file up to
    // date.
    EXPECT_EQ(Read()->GetProjectReference("A").GetQuantity(), 3);
  }
  MainApp.SetContainer(nullptr);
}

TEST_F(BasketFile, IsSavedAtTheEndWhenTheDiskWasFullBefore) {
  TBasket& basket = ProgramsBasket();
  const QString resources = ResourcesFolder(), away = Folder.path() + "/Away";
  // Moving the folder away makes the save fail. The exception reaches the caller, but the project
  // stays in the basket in memory.
  MoveFolder(resources, away);
  EXPECT_THROW(basket.AddProjectFile("A.prj", 3), EWriteException);
  MoveFolder(away, resources);
  // Dropping the container saves what is still unsaved. The folder has to be back by then, or this
  // attempt would fail as well.
  MainApp.SetContainer(nullptr);
  EXPECT_EQ(Read()->GetProjectReference("A").GetQuantity(), 3);
}
