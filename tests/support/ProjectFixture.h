#pragma once

#include "catalogue/readers/ProductConfiguration.h"
#include "catalogue/readers/ProductReaderFactory.h"
#include "platform/files/Folders.h"
#include "projects/readers/ProjectBroker.h"
#include "projects/readers/ProjectsConfiguration.h"
#include "shell/state/AppConfiguration.h"
#include "support/ProgramFolderFixture.h"

/// Projects can be read as in the running program. Each test has a projects folder of its own; the samples
/// lie in tests/projects/samples.
class TProjectFixture : public TProgramFolderFixture {
 protected:
  TProjectFixture() {
    Slots.Store<IProductsReaderRegistry>(std::make_shared<TBaseProductReaderFactory>("DE", "EUR"));
    TProductConfiguration().Init();
    Slots.Store<IProjectsReaderRegistry>(Registry);
    TProjectsConfiguration().Init();
    TBrokerContext::GetRegistry().RegisterBroker(TEntityClass::Of<TBaseProject>(),
                                                 std::make_shared<TProjectBroker>());
    CreateFolder(ProjectsFolder);
  }

  /// Puts a sample into the projects folder, under its own name or another, and gives its path.
  QString AddSample(const QString& sample, const QString& id = {}) const {
    return AddProject(id.isEmpty() ? sample : id, ReadFile("tests/projects/samples/" + sample + ".prj"));
  }
  QString AddProject(const QString& id, const QByteArray& content) const {
    const QString file = ProjectsFolder + id + ".prj";
    WriteFileSafely(file, content);
    return file;
  }

  template <class T = TBaseProject>
  static std::unique_ptr<T> Load(const QString& file) {
    auto project = TDefaultBroker().Load<TBaseProject>(file);
    return std::unique_ptr<T>(&dynamic_cast<T&>(*project.release()));
  }

  /// The sample catalogue, whose articles most samples name.
  static std::shared_ptr<const TDefProductList> Masterdata() {
    return TProductReaderFactory("DE", "EUR")
        .CreateMasterdataReader("tests/catalogue/readers/Masterdata.xml")
        ->Read();
  }
  static std::shared_ptr<const TSpecProductList> Specifications() {
    return TProductReaderFactory("DE", "EUR")
        .CreateSpecificationReader("tests/catalogue/readers/Specifications.xml")
        ->Read();
  }

  const QString ProjectsFolder = Folder.path() + "/Projects/";
  const std::shared_ptr<TBaseProjectReaderFactory> Registry = std::make_shared<TBaseProjectReaderFactory>();
  TServiceSlots Slots;
};
