#pragma once

#include "catalogue/readers/ProductConfiguration.h"
#include "catalogue/readers/ProductReaderFactory.h"
#include "catalogue/readers/ReferenceDataReaders.h"
#include "foundation/core/Context.h"
#include "foundation/net/PelkoManager.h"
#include "home/startscreen/ArticlePanel.h"
#include "home/startscreen/PortalLayout.h"
#include "operations/newproject/ProductStart.h"
#include "operations/newproject/Upselling.h"
#include "platform/controls/Panel.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "shell/state/AppConfiguration.h"
#include "shell/state/NullUiServices.h"
#include "shell/state/Variables.h"
#include "support/ProgramParts.h"
#include "support/RecordingLogger.h"

#include <QTemporaryDir>

/// The sample shop's start screen in a window of its own. Messages and usage events are kept instead of shown
/// and sent, and a chosen article leads nowhere.
class TStartScreenFixture : public testing::Test {
 protected:
  TStartScreenFixture() : OldFolder(ProgramFolder()) {
    QFile::link(QDir::current().filePath("portal"), Folder.path() + "/Resources");
    SetProgramFolder(Folder.path());
    Parts.Settings().SetCurrencyId("EUR");
    Parts.Settings().SetCurrencySymbol("€");
    MainApp.SetUIServices(Messages);
    TDefaultPelkoManager::SetInstance(Events);
    Slots.Store<IUpselling>(Offer);
    Variables::SetSettings();
    TContext<IProductsReaderRegistry>::SetInstance(std::make_shared<TBaseProductReaderFactory>("de", "EUR"));
    TProductConfiguration().Init();
    const TProductReaderFactory readers("de", "EUR");
    const QString withoutActions = Folder.filePath("Masterdata.xml");
    WriteFileSafely(withoutActions, ReadFile("portal/Masterdata.xml").replace(" action=\"", " action=\"NO"));
    MainApp.GetContainer()->SetMasterdata(readers.CreateMasterdataReader(withoutActions)->Read());
    MainApp.GetContainer()->SetSpecification(
        readers.CreateSpecificationReader("portal/Specifications.xml")->Read());

    Window.setObjectName("frmMain");
    Window.resize(1022, 580);
    for (const char* row : {"actGetProductsSelector", "actGetCausesSelector"})
      for (const char* side : {"Left", "Right"}) Screen.AddAction(QString(row) + side, [] {});
    SetPortal(Screen);
    Screen.Find<QWidget>("DEFAULTSITE")->hide();
  }
  ~TStartScreenFixture() override {
    TDefaultPelkoManager::SetInstance(nullptr);
    TContext<IProductsReaderRegistry>::SetInstance(nullptr);
    Variables::Select = {};
    Variables::FreeGlobalXmls();
    SetProgramFolder(OldFolder);
  }

  /// Shows a category of these cells in place of the sample's.
  void ShowCells(const QByteArray& cells, const QByteArray& layout) {
    Variables::xmlPortal->Root().Child("startscreen").Clear();
    const auto own = TXmlDocument::FromBytes("<headline id='HEADLI' de='Produkte'>" + layout +
                                             "<categories><category id='CATEGO' de='Alle'><cells>" + cells +
                                             "</cells></category></categories></headline>");
    Variables::xmlPortal->Root().Child("startscreen").AppendCopy(own->Root());
    Articles.ClearArticles();
    Articles.GetArticles("HEADLICATEGO");
    Window.show();
  }

  /// Takes the article that the test says, or the chosen one.
  struct TOffer : IUpselling {
    std::optional<QString> Open(const QString&, const QString& articleId) override {
      return Answer ? Answer() : articleId;
    }
    std::function<std::optional<QString>()> Answer;
  };
  struct TMessages : TNullUiServices {
    void ShowInfoMessage(const QString& message) override { Shown << message; }
    QStringList Shown;
  };
  struct TEvents : IPelkoManager {
    void AddEvent(TPelkoEventCategory, const QString& id, std::shared_ptr<const TPelkoData> data) override {
      QString text = id;
      for (const QString& key : data->GetKeys()) text += '|' + key + '=' + data->GetElements(key).toString();
      Added << text;
    }
    void ProcessAllEvents() override {}
    void Cancel() override {}
    QStringList Added;
  };

  const QString OldFolder;
  const QTemporaryDir Folder;
  TProgramParts Parts;
  const std::shared_ptr<TMessages> Messages = std::make_shared<TMessages>();
  const std::shared_ptr<TEvents> Events = std::make_shared<TEvents>();
  const std::shared_ptr<TOffer> Offer = std::make_shared<TOffer>();
  TServiceSlots Slots;
  TRecordingLog Log;
  TPanel Window;
  TStartScreen Screen{Window};
  TProductStart ProductStart;
  TArticlePanel Articles{Screen, ProductStart};
};
