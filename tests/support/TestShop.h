#pragma once

#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "sampleshop/SampleShop.h"

#include <QFileInfo>
#include <QTemporaryDir>

/// The sample shop in the test's own process, on a port that the system picks and with a folder that goes
/// with it. It points the portal of the program folder at itself, which must be a fresh copy: make it after
/// that, and before anything reads the settings. For rooms with `TESTS_USE sampleshop`.
class TTestShop {
 public:
  explicit TTestShop(const QString& resources = ResourcesFolder()) : FResources(resources) {
    if (QFileInfo(resources + "/Connections.xml") == QFileInfo("portal/Connections.xml"))
      throw std::logic_error("A test shop needs a copy of the portal");
    FShop = std::make_unique<TSampleShop>(FResources, FFolder.path());
    FPort = FShop->Port();
    PointPortalAt(FResources, FPort);
  }

  TSampleShop* operator->() const { return FShop.get(); }
  /// The program is offline from now on.
  void Stop() { FShop.reset(); }
  /// The shop forgets every order and every payment.
  void Clear() {
    for (const QString& name : ListFolders(FFolder.path())) RemoveFolder(FFolder.filePath(name));
    for (const QString& name : ListFiles(FFolder.path())) QFile::remove(FFolder.filePath(name));
  }
  /// With the same folder and port.
  void Restart() {
    Stop();
    FShop = std::make_unique<TSampleShop>(FResources, FFolder.path(), FPort);
  }

 private:
  const QString FResources;
  const QTemporaryDir FFolder;
  int FPort = 0;
  std::unique_ptr<TSampleShop> FShop;
};
