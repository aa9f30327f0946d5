#pragma once

#include "foundation/config/Settings.h"
#include "platform/files/Folders.h"
#include "support/ProgramFolderFixture.h"
#include "support/TestShop.h"

/// The portal's data files; a test points them at the sample shop or at a server that fails.
class TAccountFixture : public TProgramFolderFixture {
 protected:
  TAccountFixture() {
    for (const QString& name : ListFiles("portal", "*.xml"))
      CopyFileTo("portal/" + name, ResourcesFolder() + name);
  }

  void ExpectNotLogged(const QStringList& secrets) const {
    for (const QString& secret : secrets) EXPECT_EQ(Log.Lines().filter(secret), QStringList());
  }

  TSettings Settings;
};
