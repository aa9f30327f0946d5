#pragma once

#include "support/ExamplePhotos.h"
#include "support/TestShop.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>

/// A program folder with a fresh copy of the sample portal and some photos, and the sample shop behind it.
class TWholeProgramFixture : public testing::Test {
 protected:
  TWholeProgramFixture() {
    // The lock of a program that runs beside the tests lies elsewhere.
    qputenv("XDG_RUNTIME_DIR", QFile::encodeName(Folder.path()));
    SetProgramFolder(Folder.path());
    CopyFolder("portal", ResourcesFolder());
    Photos = LayOutExamplePhotos(4);
    Shop.emplace();
  }
  ~TWholeProgramFixture() override { SetProgramFolder({}); }

  const QTemporaryDir Folder;
  QStringList Photos;
  std::optional<TTestShop> Shop;
};
