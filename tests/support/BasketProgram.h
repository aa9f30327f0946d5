/*
 * Starts the program's data on a temporary copy of the portal and fills its basket with projects
 * made from short XML texts. Restart builds the container and runs the start steps, the last of
 * which registers the services and brokers for projects and basket. The Add methods write a
 * project file and then put it into the basket; Price afterwards resolves and splits the basket.
 * Container, contexts and Variables are shared by the whole process, so only one such object can
 * be in use at a time.
 */
#pragma once

#include "basket/context/BasketProjects.h"
#include "basket/context/ShoppingBasketModel.h"
#include "basket/model/BasketBroker.h"
#include "basket/model/BasketHolder.h"
#include "basket/pricing/BasketPricing.h"
#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/tools/PageDocument.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "projects/files/DatFileReaderFactory.h"
#include "projects/readers/ProjectBroker.h"
#include "projects/readers/ProjectsConfiguration.h"
#include "shell/state/AppDataContainer.h"
#include "shell/state/FoundationSteps.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

#include <QTemporaryDir>

/// The program's data as its start leaves it, on a copy of the sample portal: settings, catalogue, services
/// and a basket that is saved at each change. The projects that it adds have prices, but no pages.
/// For tests and benchmarks of rooms that stand on basket/pricing.
class TBasketProgram {
 public:
  TBasketProgram() : FOldFolder(ProgramFolder()) {
    SetProgramFolder(FFolder.path());
    CreateFolder(ResourcesFolder());
    // Only files are ever changed, and the pictures are many.
    for (const QString& name : ListFiles("portal")) CopyFileTo("portal/" + name, ResourcesFolder() + name);
    // Subfolders are linked, so writing below one would change the portal itself; only the files
    // copied above may be altered. The target has to be absolute, because a relative one would be
    // resolved from the place of the link.
    for (const QString& name : ListFolders("portal"))
      QFile::link(QDir("portal").absoluteFilePath(name), ResourcesFolder() + name);
    Restart();
  }
  ~TBasketProgram() {
    // The body runs before the members are destroyed, so the temporary folder is still there while
    // everything is released.
    End();
    SetProgramFolder(FOldFolder);
  }

  /// Reads everything anew from the files. Windows must be gone.
  void Restart() {
    // Does nothing on the first call, from the constructor. Later it drops the old state before
    // the new container takes its place.
    End();
    // The holder is what provides a basket: a container made without one throws when it is asked
    // for it.
    MainApp.SetContainer(std::make_shared<TAppDataContainer>(std::make_unique<TBasketHolder>()));
    FConfiguration = std::make_shared<TAppConfiguration>(
        std::vector<TStartStep>{{"Settings broker", FoundationSteps::SettingsBroker},
                                {"Settings", FoundationSteps::Settings},
                                {"Reference data", FoundationSteps::ReferenceData},
                                {"Services", FoundationSteps::Services},
                                {"Catalogue", FoundationSteps::Catalogue},
                                {"Layers", FoundationSteps::PageTypeLayerPositions},
                                {"Projects", StoreProjectServices}});
    // The configuration also serves as the loader in this context. It is thus held in two places,
    // and End has to release both.
    TContext<IXmlDelayedLoader>::SetInstance(FConfiguration);
    FConfiguration->Init();
    FConfiguration->ReadUpdatableFiles();
    Variables::SetSettings();
  }
  /// Changes a file of the portal, which counts from the next Restart on.
  static void ReplaceInResource(const QString& name, const QByteArray& from, const QByteArray& to) {
    QByteArray content = ReadFile(ResourcesFolder() + name);
    // Without this check a text that is no longer in the portal would leave the file as it was,
    // and a test would run on unchanged data. All occurrences are replaced.
    if (!content.contains(from)) throw std::runtime_error("not in the file: " + from.toStdString());
    WriteFileSafely(ResourcesFolder() + name, content.replace(from, to));
  }

  static IAppDataContainer& Data() { return *MainApp.GetContainer(); }
  static TSettings& Settings() { return Data().GetSettings(); }
  static TBasket& Basket() { return Data().GetBasket(); }
  static std::shared_ptr<IShoppingBasketModel> NewModel() {
    // Each call gives a new model on the same container, so several models work on one basket.
    auto model = std::make_shared<TShoppingBasketModel>();
    model->Initialize(MainApp.GetContainer());
    return model;
  }
  static void Price() {
    // The projects are resolved first, so that the split finds them ready.
    BasketPricing::ResolveProjects(Basket(), Data());
    BasketPricing::Split(Basket(), Data());
  }

  /// One whose data are complete.
  static void SetCustomer() {
    TCustomer customer;
    TAddress& address = customer.GetBillingAddress();
    address.SetTitle("Frau");
    address.SetFirstname("Anna");
    address.SetLastname("Müller");
    address.SetStreet("Hauptstraße");
    address.SetStreetnumber("1");
    address.SetZip("80331");
    address.SetCity("München");
    address.SetCountryID("DE");
    customer.SetEmail("anna@example.org");
    // The customer is filled completely before it is set, so the basket changes once and not with
    // each field.
    Basket().SetCustomer(customer);
  }

  // The project file lies beside the folder of the same name: for W1 that is W1.prj, with the
  // pages in W1/W1.dat.
  static QString FileOf(const QString& id) { return Settings().GetProjectsPath() + id + ".prj"; }

  /// So many pieces of an article.
  using TPieces = QList<std::pair<QString, int>>;

  /// A book of 24 matt pages, or a canvas or an engraving. `extras` become its cross-sellings 1, 2 and so on.
  static void AddDesigned(const QString& id, const QString& article, int quantity = 1,
                          const TPieces& extras = {}) {
    // Only articles that begin with ALB get pages and a surface; a canvas or an engraving has
    // neither.
    QString content;
    if (article.startsWith("ALB"))
      content =
          R"(<additives><additive id="PAGES" value="24"/><additive id="SURFACE" value="MAT"/></additives>)";
    content +=
        R"(<sections><section type="COLLAGE" dpi="300" width="2100" height="2970" quantity="1" margin_type="CUT"/></sections>)";
    content += "<crosssellings>";
    // Ids start at 1, and the product is the start of the article: a first extra {"PHO000001", 3}
    // becomes id 1, product PHO, quantity 3.
    for (int i = 0; i < extras.size(); ++i)
      content += QString(R"(<crossselling id="%1" product="%2" article="%3" quantity="%4" title="Sommer"/>)")
                     .arg(QString::number(i + 1), extras[i].first.left(3), extras[i].first,
                          QString::number(extras[i].second));
    Add(id, article, quantity, DesignedAttributes, content + "</crosssellings>");
  }

  /// A photo for each pair.
  static void AddPrints(const QString& id, const TPieces& photos, int quantity = 1) {
    QString sections;
    // Files are numbered from 0, so two pairs give IMG0 and IMG1. The number in a pair is the
    // quantity of that one photo, while the parameter quantity belongs to the whole project.
    for (int i = 0; i < photos.size(); ++i)
      sections +=
          QString(
              R"(<section article="%1" file="IMG%2" original="IMG%2.JPG" width="3000" height="2000" dpi="300" )"
              R"(quantity="%3" enhance="1" quality="1" aspectratio="2TO3"><crop left="0" top="0" right="3000" )"
              R"(bottom="2000"/><effects><brightness value="0"/><contrast value="0"/><saturation value="0"/>)"
              R"(</effects></section>)")
              .arg(photos[i].first, QString::number(i), QString::number(photos[i].second));
    // The project takes the article of its first photo. Without photos it falls back to PHO000001
    // and has no sections.
    Add(id, photos.value(0, {"PHO000001", 0}).first, quantity,
        R"(enhance="1" aspectratio="2TO3" surface="MAT")", "<sections>" + sections + "</sections>");
  }

  static void AddWall(const QString& id, const QStringList& elements, int quantity = 1) {
    // The list must not be empty, as its first element is the article of the project.
    Add(id, elements.first(), quantity,
        DesignedAttributes +
            QString(
                R"( heightcm="90" widthcm="120" cols="3" rows="1" elementalignment="quadro" elementsize="mini")"),
        {});
    TdtpDocument document;
    document.New();
    for (const QString& article : elements) {
      auto box = std::make_unique<TdtpCropBitmap>();
      // The box carries the article number as its name, which is how the document tells the wall's
      // elements apart.
      box->SetName(article);
      document.ShapeAdd(std::move(box));
    }
    // Add has created this folder, so the document can be saved only after it. The basket already
    // knows the project by then, so prices are to be worked out after AddWall has returned.
    document.SaveToFile(Settings().GetProjectsPath() + id + '/' + id + ".dat");
  }

 private:
  // The description is escaped for XML and reads as Sommer & <Meer>, so these characters travel
  // through whatever shows or writes it.
  static constexpr char DesignedAttributes[] =
      R"(created="15.03.2024 14:30:05" description="Sommer &amp; &lt;Meer&gt;")";

  static void Add(const QString& id, const QString& article, int quantity, const QString& attributes,
                  const QString& content) {
    CreateFolder(Settings().GetProjectsPath() + id);
    // All four values are filled in by one call of arg, so a percent sign with a digit inside
    // attributes or content is not taken for a place to fill.
    WriteFileSafely(FileOf(id),
                    QString(R"(<project version="3" product="%1" article="%2" saved="1" %3>%4</project>)")
                        .arg(article.left(3), article, attributes, content)
                        .toUtf8());
    // The basket receives only the path, so the file has to be complete before this call.
    Basket().AddProjectFile(FileOf(id), quantity);
  }

  // Stands last in the list of steps, because the basket broker takes the settings that the
  // earlier steps have prepared.
  static void StoreProjectServices(TServiceSlots& services) {
    RegisterDocumentClasses();
    services.Store<IPageDocumentFactory>(std::make_shared<TPageDocumentFactory>());
    services.Store<IProjectsReaderRegistry>(std::make_shared<TBaseProjectReaderFactory>());
    services.Store<IDatFileReaderFactory>(std::make_shared<TDatFileReaderFactory>());
    services.Store<IBasketProjects>(std::make_shared<TBasketProjects>());
    TProjectsConfiguration().Init();
    IBrokerRegistry& brokers = TBrokerContext::GetRegistry();
    brokers.RegisterBroker(TEntityClass::Of<TBaseProject>(), std::make_shared<TProjectBroker>());
    // The basket is stored in the temporary folder, which lasts as long as this object, so a saved
    // basket is still there after Restart.
    brokers.RegisterBroker(TEntityClass::Of<TBasket>(),
                           std::make_shared<TBasketBroker>(ResourcesFolder() + "Basket.xml", Settings()));
  }

  void End() {
    if (!FConfiguration) return;
    // The container with its basket goes first, while the services are still registered. The
    // context and the member then give up the configuration.
    MainApp.SetContainer(nullptr);
    TContext<IXmlDelayedLoader>::SetInstance(nullptr);
    FConfiguration.reset();
    // Selection and documents do not belong to the configuration and would otherwise reach the
    // next test.
    Variables::Select = {};
    Variables::FreeGlobalXmls();
  }

  // Declared first, so it holds the former folder before the constructor's body sets the new one.
  const QString FOldFolder;
  const QTemporaryDir FFolder;
  std::shared_ptr<TAppConfiguration> FConfiguration;
};
