#pragma once

#include "catalogue/readers/ProductConfiguration.h"
#include "catalogue/readers/ProductReaderFactory.h"
#include "foundation/core/PlatformTools.h"
#include "foundation/net/PelkoManager.h"
#include "foundation/tools/OsTools.h"
#include "home/window/frmMain.h"
#include "platform/files/Folders.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/MainWindow.h"
#include "products/windows/CatalogueModules.h"
#include "shell/modules/MvpRegistry.h"
#include "shell/state/AppConfiguration.h"
#include "shell/state/NullUiServices.h"
#include "shell/state/Variables.h"
#include "support/DataWithBasket.h"
#include "support/ProgramFolderFixture.h"
#include "support/ProgramParts.h"
#include "support/Shots.h"

#include <deque>

/// The sample shop's whole main window. Questions get the answers that a test has laid ready; messages,
/// usage events and opened addresses are kept instead of shown, sent and opened.
class TMainWindowFixture : public TProgramFolderFixture {
 protected:
  TMainWindowFixture() {
    CopyFolder("portal", ResourcesFolder(), TExisting::Replace);
    Parts.Settings().SetCurrencyId("EUR");
    Parts.Settings().SetCurrencySymbol("€");
    Parts.Settings().SetProjectsPath(Folder.path() + '/');
    MainApp.SetContainer(std::make_shared<TDataWithBasket>(Parts.Settings()));
    MainApp.SetUIServices(User);
    TDefaultPelkoManager::SetInstance(Events);
    TContext<IXmlDelayedLoader>::SetInstance(Loader);
    TContext<IOsTools>::SetInstance(std::make_shared<TShell>(User->Opened));
    TContext<IProductsReaderRegistry>::SetInstance(std::make_shared<TBaseProductReaderFactory>("de", "EUR"));
    TProductConfiguration().Init();
    Variables::SetSettings();
    // The tests look at the smallest window.
    Variables::xmlPortal->Root().RemoveAttribute("window");
    TMvpRegistry registry;
    RegisterCatalogueModules(registry);
    Parts.Controller->AddModule(*registry.GetItems(0));
  }
  ~TMainWindowFixture() override {
    Parts.Controller = nullptr;
    MainApp.SetController(nullptr);
    ProcessMessages();
    DestroyReleased();
    TContext<IProductsReaderRegistry>::SetInstance(nullptr);
    TContext<IXmlDelayedLoader>::SetInstance(nullptr);
    TContext<IOsTools>::SetInstance(nullptr);
    TDefaultPelkoManager::SetInstance(nullptr);
    Variables::Select = {};
    Variables::FreeGlobalXmls();
  }

  void Add(IMvpBuilder&& builder) { Parts.Controller->AddModule(builder); }

  /// Modules that the window is to know are added before.
  TfrmMain& Open() {
    Add(TMainFormAdapterBuilder(FormClass<TfrmMain>()));
    Parts.Controller->GetMainModule()->Show(nullptr, {});
    // The first painting, and what follows it.
    ProcessMessages();
    ProcessMessages();
    return static_cast<TfrmMain&>(*MainWindow());
  }

  /// For a test that asks what is chosen, not where that leads.
  static void TakeActionsFromArticles() {
    const QString file = ResourcesFolder() + "Masterdata.xml";
    WriteFileSafely(file, ReadFile(file).replace(" action=\"", " action=\"NO"));
  }

  template <class T>
  T& Control(const char* name) {
    auto* control = dynamic_cast<T*>(static_cast<TfrmMain*>(MainWindow())->FindControl(name));
    if (!control) throw std::runtime_error(std::string("no control ") + name);
    return *control;
  }

  struct TUser : TNullUiServices {
    using TNullUiServices::ShowWarningMessage;
    void ShowWarningMessage(const QString& message) override { Told << message; }
    void ShowInfoMessage(const QString& message) override { Told << message; }
    TConfirmationType GetUserConfirmation(const QString& question) override {
      Asked << question;
      if (Answers.empty()) return ctAbort;
      const TConfirmationType answer = Answers.front();
      Answers.pop_front();
      return answer;
    }
    void ShellExecute(const QString& command, TShellVerb) override { Opened << command; }
    void ShowHtmlFile(const QString& caption, const QString& file, bool, int, int) override {
      Opened << caption + ' ' + FileNameOf(file);
      ReadFile(file);
    }
    QStringList Told, Asked, Opened;
    std::deque<TConfirmationType> Answers;
  };
  struct TShell : TOsTools {
    using TOsTools::ShellOpen;
    explicit TShell(QStringList& opened) : TOsTools(std::make_shared<TVclTools>()), Opened(opened) {}
    quint32 ShellOpen(const QString& name, const QStringList&) override {
      Opened << name;
      return name.contains("lieferzeiten") ? 2 : 42;
    }
    QStringList& Opened;
  };
  struct TEvents : IPelkoManager {
    void AddEvent(TPelkoEventCategory, const QString& id, std::shared_ptr<const TPelkoData> data) override {
      QString text = id;
      if (data)
        for (const QString& key : data->GetKeys())
          text += '|' + key + '=' + data->GetElements(key).toVariant().toString();
      Added << text;
    }
    void ProcessAllEvents() override {}
    void Cancel() override {}
    QStringList Added;
  };
  struct TLoader : IXmlDelayedLoader {
    void ReadUpdatableFiles() override {
      const TProductReaderFactory readers("de", "EUR");
      IAppDataContainer& data = *MainApp.GetContainer();
      data.SetMasterdata(readers.CreateMasterdataReader(ResourcesFolder() + "Masterdata.xml")->Read());
      data.SetSpecification(
          readers.CreateSpecificationReader(ResourcesFolder() + "Specifications.xml")->Read());
    }
  };

  TProgramParts Parts;
  const std::shared_ptr<TUser> User = std::make_shared<TUser>();
  const std::shared_ptr<TEvents> Events = std::make_shared<TEvents>();
  const std::shared_ptr<TLoader> Loader = std::make_shared<TLoader>();
};
