#include "foundation/core/Context.h"
#include "shell/state/DocumentTools.h"
#include "support/ProgramFolderFixture.h"

namespace {

/// Pages are the lines of the file, the first one names a shape and its text.
struct TLines : IPageDocument {
  void LoadFromFile(const QString& filename) override {
    // Splitting gives at least one line even for an empty file, so Lines[0] exists. For such a
    // file it is empty, which counts as a failed load.
    Lines = QString(ReadFile(filename)).split('\n');
    if (Lines[0].isEmpty()) throw std::runtime_error("no pages");
  }
  int GetPageCount() const override { return static_cast<int>(Lines.size()); }
  int GetCurrentPageIndex() const override { return Current; }
  void SetCurrentPageIndex(int value) override { Current = value; }
  QString GetPolygonText(const QString& shapeName) const override {
    // What follows the name is returned with its blanks. For COVERTITLESLAVE the good file gives "
    // Unser Sommer ", so the trimming seen in the spine title is left to the caller.
    return Lines[0].startsWith(shapeName) ? Lines[0].mid(shapeName.size()) : QString();
  }
  QStringList Lines;
  int Current = 0;
};

struct TFactory : IPageDocumentFactory {
  std::unique_ptr<IPageDocument> CreateDocument() override { return std::make_unique<TLines>(); }
  std::unique_ptr<IPageDocument> CreateTemplate() override { return std::make_unique<TLines>(); }
};

class DocumentTools : public TProgramFolderFixture {
 protected:
  DocumentTools() {
    TContext<IPageDocumentFactory>::SetInstance(std::make_shared<TFactory>());
    WriteFileSafely(Book, QByteArray("COVERTITLESLAVE Unser Sommer \nb\nc"));
    WriteFileSafely(Torn, QByteArray());
  }
  ~DocumentTools() override { TContext<IPageDocumentFactory>::SetInstance(nullptr); }

  const QString Book = ProgramFolder() + "book.dat", Torn = ProgramFolder() + "torn.dat";
};

TEST_F(DocumentTools, TellWhetherADocumentLoads) {
  TDtpDocumentAdapter adapter;
  EXPECT_THROW(adapter.GetPageCount(), EDtpException);
  EXPECT_THROW(adapter.LoadFromFile(Book), EDtpException);
  adapter.CreateDocument();
  EXPECT_TRUE(adapter.DocumentAssigned());
  EXPECT_THROW(adapter.LoadFromFile(ProgramFolder() + "gone.dat"), EFileNotExists);
  adapter.LoadFromFile(Book);
  adapter.SetCurrentPageIndex(2);
  // One number checks both values: 3 pages * 10 + index 2 = 32. The index starts at 0, so 2 is the
  // last page.
  EXPECT_EQ(adapter.GetPageCount() * 10 + adapter.GetCurrentPageIndex(), 32);
  try {
    adapter.LoadFromFile(Torn);
    ADD_FAILURE() << "a torn document has loaded";
  } catch (const EDtpException& error) {
    // The adapter wraps the document's own exception: its text is part of the message and the
    // original stays as the inner one.
    EXPECT_TRUE(error.Message().contains("no pages") && error.InnerException()) << error.what();
  }
  adapter.FreeDocument();
  EXPECT_THROW(adapter.SetCurrentPageIndex(0), EDtpException);
}

TEST_F(DocumentTools, ReadTheSpineTitle) {
  TDocumentTools tools;
  EXPECT_EQ(tools.GetSpineTitle(Book), "Unser Sommer");
  EXPECT_THROW(tools.GetSpineTitle(ProgramFolder() + "gone.dat"), EFileNotExists);
  // Here the document's exception comes through unwrapped, unlike in the adapter.
  EXPECT_THROW(tools.GetSpineTitle(Torn), std::runtime_error);
}

}  // namespace
