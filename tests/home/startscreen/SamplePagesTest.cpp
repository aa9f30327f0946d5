#include "StartScreenFixture.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/controls/HtmlView.h"
#include "platform/controls/Picture.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"
#include "platform/web/BrowserPane.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/dialogs/HtmlViewDialog.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/services/OsSupportHint.h"
#include "shell/skin/DesignTools.h"
#include "support/Shots.h"

#include <QCheckBox>
#include <QDirIterator>
#include <QRegularExpression>
#include <QSignalSpy>

using SamplePages = TStartScreenFixture;

namespace {
/// Whether the start screen has what a link like "SELECTPRODUCT;BUCHER" asks for.
bool LeadsSomewhere(const QStringList& link) {
  if (link[0] == "SELECTARTICLE")
    return !CatalogueDocuments::DefArticle(link.value(1), link.value(2)).AttributeOr("id").isEmpty();
  for (const TXmlNode headline : Variables::xmlPortal->Root().Child("startscreen"))
    if (headline.AttributeIs("id", link.value(1))) return link.size() == 2;
  return false;
}
}  // namespace

TEST_F(SamplePages, NameOnlyPicturesAndProductsThatExist) {
  // What stands in braces is filled in by the program.
  static const QRegularExpression Picture(R"((?:src="|url\()([^"){]+))"), Link(R"re(href="(SELECT[^"]+))re");
  int pages = 0;
  for (QDirIterator file("portal/Html", {"*.de"}, QDir::Files, QDirIterator::Subdirectories);
       file.hasNext();) {
    const QString name = file.next(), html = DecodeText(ReadFile(name));
    SCOPED_TRACE(name.toStdString());
    ++pages;
    EXPECT_FALSE(html.contains("http:") || html.contains("https:")) << "a page must do without the network";
    for (const auto& picture : Picture.globalMatch(html))
      EXPECT_TRUE(QFile::exists(FolderOf(name) + picture.captured(1))) << picture.captured(1).toStdString();
    for (const auto& link : Link.globalMatch(html))
      EXPECT_TRUE(LeadsSomewhere(link.captured(1).split(';'))) << link.captured(1).toStdString();
  }
  EXPECT_GT(pages, 10);
  for (const TXmlNode headline : Variables::xmlPortal->Root().Child("startscreen"))
    for (const TXmlNode cause : headline.Child("causes"))
      EXPECT_TRUE(
          LeadsSomewhere({"SELECTARTICLE", cause.AttributeOr("product"), cause.AttributeOr("article")}))
          << cause.AttributeOr("category").toStdString();
}

TEST_F(SamplePages, LookGoodInTheirWindows) {
  for (const QSize size : {QSize(1022, 428), QSize(1920, 888)}) {
    TBrowserPane pane;
    QSignalSpy finished(&pane, &TBrowserPane::NavigationFinished);
    pane.resize(size);
    pane.show();
    pane.Navigate(QDir::current().filePath("portal/Html/StartPage/STARTPAGE001.de"));
    ASSERT_TRUE(finished.wait(20000));
    EXPECT_TRUE(finished[0][1].toBool());
    QTest::qWait(300);
    SaveShot(pane, QString("page-start-%1").arg(size.width()));
  }
  for (const char* page : {"Contact", "CustomerService", "AspectRatio/AspectRatio"}) {
    TfrmViewerHtml viewer;
    viewer.resize(800, 630);
    viewer.HTMLViewer->LoadFile(QString("portal/Html/") + page + ".de");
    viewer.show();
    SaveShot(viewer, "page-" + QString(page).section('/', -1));
  }
  const struct {
    const char* File;
    QSize Size;
  } notes[] = {{"PROJECTSMOVECONFLICT/ProjectsMoveConflict", {499, 250}},
               {"PROJECTSMOVESUCCESS/PROJECTSMOVESUCCESS", {350, 190}},
               {"PROJECTSFREESPACE/ProjectsFreeSpace", {350, 190}},
               {"PROJECTSFOLDERNOTALLOWED/ProjectsFolderNotAllowed", {350, 190}}};
  for (const auto& note : notes) {
    TfrmViewerHtmlMessage message;
    message.resize(note.Size);
    message.chbDisable->hide();
    QString html = DecodeText(ReadFile(QString("portal/Html/") + note.File + ".de"));
    html.replace("{PROJECTNAME}", "Sommer an der See")
        .replace("{FOLDERNAME}", "Fotobücher")
        .replace("{DISK}", "D:\\");
    message.HTMLViewer->LoadText(html);
    message.show();
    SaveShot(message, "page-" + QString(note.File).section('/', -1));
  }
}

TEST_F(SamplePages, GiveWordsToWindowsThatHaveNone) {
  TfrmOsSupportHint hint;
  LoadDesign(hint, {}, {}, ProgramFolder());
  EXPECT_FALSE(hint.imgLogo->Image().isNull());
  EXPECT_FALSE(hint.lblHint->Html().isEmpty());
  hint.show();
  SaveShot(hint, "page-OsSupportHint");
}
