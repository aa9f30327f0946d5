#include "platform/controls/FolderTree.h"
#include "support/Environment.h"
#include "support/WaitUntil.h"

#include <gtest/gtest.h>

#include <QDir>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

namespace {
class FolderTree : public testing::Test {
 protected:
  FolderTree() {
    for (const char* folder :
         {"Pictures/Urlaub 10/Tag 1", "Pictures/Urlaub 2", "Pictures/.cache/alt", "Desktop"})
      QDir(Home.path()).mkpath(folder);
  }
  static QStringList Children(const QTreeWidgetItem& item) {
    QStringList names;
    for (int index = 0; index < item.childCount(); ++index) names << item.child(index)->text(0);
    return names;
  }
  static bool Shows(const QTreeWidgetItem& item, const QStringList& names) {
    return WaitUntil([&] { return Children(item) == names; });
  }

  QTemporaryDir Home;
  const TEnvironment HomeVariable{"HOME", Home.path()}, Configuration{"XDG_CONFIG_HOME", Home.path()};
};

TEST_F(FolderTree, ReadsAPlaceWhenItIsOpenedAndHidesHiddenFolders) {
  TFolderTree tree;
  const QStringList places = Children(*tree.invisibleRootItem());
  EXPECT_EQ(places.mid(0, 3), QStringList({"Bilder", "Schreibtisch", "Persönlicher Ordner"}));
  EXPECT_EQ(places.back(), "Computer");
  QTreeWidgetItem& pictures = *tree.topLevelItem(0);
  EXPECT_EQ(pictures.childCount(), 0);
  pictures.setExpanded(true);
  EXPECT_TRUE(Shows(pictures, {"Urlaub 2", "Urlaub 10"}));
  EXPECT_EQ(pictures.child(1)->childCount(), 0);

  QDir(Home.path()).rename("Pictures/Urlaub 2", "Pictures/Zoo");
  tree.Rebuild();
  EXPECT_TRUE(Shows(pictures, {"Urlaub 10", "Zoo"}));
}

TEST_F(FolderTree, NamesAFolderAgainOnlyWhenItWasGoneInBetween) {
  TFolderTree tree;
  QSignalSpy changes(&tree, &TFolderTree::FolderChanged);
  const QString folder = Home.filePath("Pictures/.cache/alt");
  ASSERT_TRUE(tree.BrowseTo(folder));
  tree.clearSelection();
  ASSERT_TRUE(tree.BrowseTo(folder));
  EXPECT_EQ(changes.size(), 1);

  tree.clearSelection();
  QTreeWidgetItem* card = tree.currentItem()->parent();
  tree.setCurrentItem(nullptr);
  delete card;
  ASSERT_TRUE(tree.BrowseTo(folder));
  EXPECT_EQ(changes.size(), 2);
}

TEST_F(FolderTree, IsSentToAFolderBelowTheNearestPlace) {
  TFolderTree tree;
  QSignalSpy changes(&tree, &TFolderTree::FolderChanged);
  EXPECT_FALSE(tree.BrowseTo(Home.filePath("missing")));
  EXPECT_EQ(tree.SelectedPath(), "");
  ASSERT_TRUE(tree.BrowseTo(Home.path() + "\\pictures\\.cache\\alt"));
  EXPECT_TRUE(Shows(*tree.topLevelItem(0), {".cache", "Urlaub 2", "Urlaub 10"}));
  EXPECT_EQ(tree.SelectedPath(), Home.filePath("Pictures/.cache/alt/"));
  ASSERT_EQ(changes.size(), 1);
  EXPECT_EQ(changes[0][0].toString(), tree.SelectedPath());
  ASSERT_TRUE(tree.BrowseTo("/"));
  EXPECT_EQ(tree.currentItem()->text(0), "Computer");
}
}  // namespace
