#include "foundation/core/Context.h"
#include "projects/model/NonPrintProject.h"
#include "projects/readers/IDatFileReaderFactory.h"
#include "projects/readers/ProjectReference.h"
#include "support/ProjectFixture.h"

namespace {

class ProjectReference : public TProjectFixture {
 protected:
  ProjectReference() { Settings.SetProjectsPath(ProjectsFolder); }

  TSettings Settings;
  const std::shared_ptr<const TDefProductList> Catalogue = Masterdata();
};

struct TTwoElements : IDatFileReaderFactory {
  struct TReader : IReader<QStringList> {
    QStringList Read() override { return {"PWA000001", "PWA000002"}; }
  };
  std::shared_ptr<IReader<QStringList>> CreatePhotowallDatFileReader(const QString& filename) override {
    File = filename;
    return std::make_shared<TReader>();
  }
  QString File;
};

}  // namespace

TEST_F(ProjectReference, ReadsItsProjectOnceAndPassesItsChangesOn) {
  const QString file = AddSample("Photobook");
  TNonPrintProject parent;
  TProjectReference reference(&parent);
  reference.SetId("Photobook");
  EXPECT_EQ(reference.GetItem(), nullptr);
  reference.Load(Settings, Catalogue);
  TBaseProject* item = reference.GetItem();
  ASSERT_NE(item, nullptr);
  EXPECT_EQ(item->GetModule(), prmBook);
  EXPECT_EQ(reference.GetLastModified(), FileTime(file));
  reference.Load(Settings, Catalogue);
  EXPECT_EQ(reference.GetItem(), item);

  parent.ResetChange();
  item->GetArticle(0).SetId("ALB000002");
  EXPECT_TRUE(parent.GetChanged());

  TProjectReference copy;
  copy.Assign(reference);
  EXPECT_TRUE(copy.GetLoaded());
  EXPECT_NE(copy.GetItem(), item);
  EXPECT_EQ(copy.GetItem()->GetArticle(0).GetId(), "ALB000002");

  parent.ResetChange();
  reference.Reload(Settings, Catalogue);
  EXPECT_TRUE(parent.GetChanged());
  EXPECT_EQ(reference.GetItem()->GetArticle(0).GetId(), "ALB000001");

  WriteFileSafely(file, QByteArray("<project"));
  EXPECT_ANY_THROW(reference.Reload(Settings, Catalogue));
  EXPECT_EQ(reference.GetItem(), nullptr) << "nobody may order what the file no longer holds";
}

TEST_F(ProjectReference, AddsTheElementsOfAPhotoWall) {
  AddSample("Photowall");
  const auto factory = std::make_shared<TTwoElements>();
  Slots.Store<IDatFileReaderFactory>(factory);
  TProjectReference reference;
  reference.SetId("Photowall");
  reference.Load(Settings, nullptr);
  EXPECT_EQ(factory->File, ProjectsFolder + "Photowall/Photowall.dat");
  ASSERT_EQ(reference.GetItem()->GetArticleCount(), 2);
  EXPECT_EQ(reference.GetItem()->GetArticle(1).GetId(), "PWA000002");
  EXPECT_EQ(reference.GetItem()->GetArticle(1).GetGroup(), prgPhotoWall);
}

TEST_F(ProjectReference, RepairsWhatTheReaderRejects) {
  const QByteArray sample = ReadFile("tests/projects/samples/Photobook.prj");
  const struct {
    const char *Name, *Text, *Replacement;
    bool IsMended;
  } cases[] = {
      {"decimals", "width=\"4260\"", "width=\"4260.5\"", true},
      {"fixedsize", "fixedsize=\"0\" ", "", true},
      {"no catalogue article", "fixedsize=\"0\" ", "", false},
      {"beyond repair", "created=\"15.03.2024", "created=\"today", false},
  };
  for (const auto& [name, text, replacement, isMended] : cases) {
    QByteArray content = QByteArray(sample).replace(text, replacement);
    if (QByteArray(name) == "no catalogue article") content.replace("ALB000001", "ALB999999");
    const QString file = AddProject("Photobook", content);
    QFile stamped(file);
    ASSERT_TRUE(stamped.open(QIODevice::Append) &&
                stamped.setFileTime(QDate(2020, 1, 1).startOfDay(), QFileDevice::FileModificationTime));
    stamped.close();
    TProjectReference reference;
    reference.SetId("Photobook");
    if (isMended) {
      EXPECT_NO_THROW(reference.Load(Settings, Catalogue)) << name;
      EXPECT_EQ(reference.GetLastModified(), FileTime(file)) << "the repair is no change of the customer's";
      const QByteArray mended = ReadFile(file);
      EXPECT_TRUE(mended.contains("fixedsize=\"0\"") && !mended.contains("4260.5")) << name;
    } else {
      EXPECT_THROW(reference.Load(Settings, Catalogue), EReadException) << name;
      EXPECT_FALSE(reference.GetLoaded()) << name;
      EXPECT_EQ(ReadFile(file), content) << name;
    }
  }
}

TEST_F(ProjectReference, NeedsNoRepairOfOtherProducts) {
  EXPECT_TRUE(TProjectRepairer(Catalogue).Repair(AddSample("Calendar")));
  EXPECT_FALSE(TProjectRepairer(Catalogue).Repair(ProjectsFolder + "None.prj"));
  EXPECT_THROW(TProjectRepairer(nullptr), EParamNotAssignedException);
}
