/*
 * Gives each test a project on disk and a running test server, and registers settings with the
 * application that send requests for resources to that server. Pictures are real JPEG files,
 * written into folders made on demand.
 */
#pragma once

#include "document/model/dtpDocument.h"
#include "document/tools/PageDocument.h"
#include "document/tools/ProjectPictures.h"
#include "platform/files/Folders.h"
#include "platform/images/Jpeg.h"
#include "shell/state/AppDataContainer.h"
#include "shell/state/MainApp.h"
#include "support/HttpServer.h"
#include "support/Pictures.h"
#include "support/ProgramFolderFixture.h"

/// The project 4711 with its folders, the program's "Resources", and a server for lost design images.
class ProjectFolder : public TProgramFolderFixture {
 protected:
  ProjectFolder() {
    RegisterDocumentClasses();
    FContainer->Settings.SetResourcesUrl(Server.Address("/"));
    MainApp.SetContainer(FContainer);
    AddPicture(Default, {400, 300});
  }
  // The application outlives the test and must not keep this container.
  ~ProjectFolder() override { MainApp.SetContainer(nullptr); }

  static void AddPicture(const QString& file, QSize size) {
    ASSERT_TRUE(CreateFolder(FolderOf(file)));
    WriteFileSafely(file, EncodeJpeg(PhotoLike(size.width(), size.height())));
  }

  // Each path is built from those above it, and members are initialised in the order of their
  // declaration, so this order has to stay.
  const QString Projects = ProgramFolder() + "Projects/", Project = Projects + "4711/";
  const QString Thumbnails = Project + "Thumbnails/", Images = Project + "Images/";
  const QString Dat = Project + "4711.dat";
  const QString Default = ResourcesFolder() + "KeyAccount/Default.jpg";
  THttpServer Server;

 private:
  struct TContainer : TAppDataContainer {
    TSettings& GetSettings() override { return Settings; }
    TSettings Settings;
  };
  const std::shared_ptr<TContainer> FContainer = std::make_shared<TContainer>();
};
