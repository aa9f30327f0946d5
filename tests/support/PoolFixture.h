#pragma once

#include "operations/pool/ProjectImagePool.h"
#include "platform/files/Folders.h"
#include "platform/images/Jpeg.h"
#include "shell/state/Variables.h"
#include "support/Pictures.h"
#include "support/ProgramFolderFixture.h"
#include "support/ProgramParts.h"

#include <QFile>

/// An open project without photos, its pool, and a folder for the customer's own. The portal's pictures and
/// design are there, for the windows.
class TPoolFixture : public TProgramFolderFixture {
 protected:
  TPoolFixture() {
    Parts.Settings().SetPrgDirectory(ProgramFolder());
    Parts.Settings().SetProjectsPath(ProgramFolder() + "Projects/");
    Parts.Settings().SetPoolImageAutoRotate(true);
    for (const QString folder : {"KeyAccount", "Icons"})
      QFile::link(QDir("portal/" + folder).absolutePath(), ResourcesFolder() + folder);
    Variables::xmlPortal = TXmlDocument::FromFile("portal/Portal.xml");
    Variables::xmlDefaults = TXmlDocument::Create("defaults");
    Variables::Project.SetPatch(ProgramFolder() + "Projects/");
    Variables::Project.SetName("ALB_1");
    Source.SetProjectId("ALB_1");
    CreateFolder(PhotoFolder);
    OpenPool();
  }
  ~TPoolFixture() override {
    Variables::FreeGlobalXmls();
    Variables::ClearProject();
    Variables::DefaultSelect();
  }

  /// Anew, on the source project and the settings as they are now.
  void OpenPool() {
    Pool = std::make_shared<TProjectImagePool>(Parts.Settings());
    Pool->SetSourceProject(&Source);
    Pool->SetDesignProject(&Design);
  }

  QString WritePhoto(const QString& name, const QByteArray& content = EncodeJpeg(PhotoLike(60, 40))) const {
    QFile file(PhotoFolder + name);
    EXPECT_TRUE(file.open(QIODevice::WriteOnly) && file.write(content) == content.size());
    return file.fileName();
  }
  /// A photo with a whole head, so only decoding finds the fault.
  QString WriteCutOffPhoto(const QString& name) const {
    const QByteArray whole = EncodeJpeg(PhotoLike(300, 200));
    return WritePhoto(name, whole.left(whole.size() / 2));
  }
  QStringList FilesOf(const QString& folder) const { return ListFiles(ProjectFolder + folder); }

  TProgramParts Parts;
  const QString PhotoFolder = Folder.path() + "/Fotos/", ProjectFolder = Folder.path() + "/Projects/ALB_1/";
  TNonPrintProject Source, Design;
  std::shared_ptr<TProjectImagePool> Pool;
};
