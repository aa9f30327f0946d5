/*
 * Makes current projects with TSampleProgram and then ages them: attributes, elements and paths
 * are rewritten in the project file, and shapes or sizes in the page document beside it. Designed
 * is the base on which Book and Calendar build, while Prints and Wall write their project file by
 * hand. A TSampleProgram must be alive, since the makers work on its folders and on
 * Variables::Project. TKeptDisplay then records what an upgrade reports.
 */
#pragma once

#include "document/tools/DtpExtractor.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/PictureShapes.h"
#include "operations/upgrade/IUpgradeDisplay.h"
#include "support/NewProjectFixture.h"

/// Projects as earlier versions left them on another computer, in the projects folder of a TSampleProgram.
/// Each maker gives the project's file. For tests of rooms that stand on operations/upgrade.
namespace OldProjects {

// Loads the project file, lets the caller edit the tree, and writes it back to the same name.
// Nodes handed to the change belong to this tree, so they must not be kept beyond the call.
inline void ChangeFile(const QString& file, const std::function<void(TXmlNode root)>& change) {
  const auto project = TXmlDocument::FromFile(file);
  change(project->Root());
  project->SaveToFile(file);
}

// The counterpart of ChangeFile for the page document: a change to one is not carried over to the
// other, so a maker that alters a size has to call both.
inline void ChangePages(const QString& file, const std::function<void(TdtpDocument&)>& change) {
  const TdtpCreateTemplate withoutPhotos;
  const auto document = TSampleProgram::OpenDocument(file);
  change(*document);
  document->SaveToFile(ProjectPaths::DatFileOf(file));
}

/// Of version 1, with three photos. Page 7 shows the first in a box "PAGE7", and so on.
inline QString Designed(const QString& articleId, int pages = 0) {
  // Zero pages leaves the additives empty, so the article keeps its own page count; 24 gives
  // "PAGES;" with "24;".
  const QString file =
      TSampleProgram::NewProject(articleId, 3, pages ? "PAGES;" : "", pages ? QString("%1;").arg(pages) : "");
  const QString folder = ProjectPaths::ProjectFolderOf(file), photo = folder + "Thumbnails/IMG1.JPG";
  // A Windows path that does not exist here, without a separator at its end, unlike the folder
  // above.
  const QString formerFolder = "C:\\Fotos\\Projects\\" + ProjectPaths::IdOf(file);
  ChangePages(file, [&](TdtpDocument& document) {
    for (int index = 0; index < document.GetPageCount(); ++index) {
      TdtpPage& page = *document.GetLoadedPages(index);
      // On a page 300 wide the box starts at 150 and ends at 270, so 30 stay free at the right
      // edge.
      auto box = CreativeEditorTools::NewPhotoBox(150, {page.DocWidth() - 150, 40, 120, 80}, 0, photo);
      box->SetName(QString("PAGE%1").arg(index));
      box->SetTag(1);
      // The whole of IMG1.JPG, which NewPhotos makes 900 by 600.
      box->SetCropRect({0, 0, 900, 600});
      // Comes after the box was made from the real photo; from here on it names the file of the
      // other computer.
      box->Image().SetFileName(formerFolder + "\\Thumbnails\\IMG1.JPG");
      page.ShapeInsert(TDtpExtractor(page).GetFrontPosition(true), std::move(box));
      page.SetModified(true);
    }
  });
  ChangeFile(file, [&](TXmlNode root) {
    root.SetAttribute("version", "1");
    root.SetAttribute("saved", "1");
    root.SetAttribute("description", "Oma & Opa <3");
    for (const char* name : {"additives", "crosssellings", "design", "calendar"})
      root.Remove(root.Child(name));
    // The folder is exchanged first, while the slashes still match, and then they are turned:
    // "Images/IMG1.JPG" below the project's folder becomes "C:\Fotos\Projects\", the id and
    // "\Images\IMG1.JPG".
    for (TXmlNode image : root.Child("images"))
      for (const char* name : {"duplicate", "thumbnail"})
        image.SetAttribute(name,
                           image.AttributeOr(name).replace(folder, formerFolder + '/').replace('/', '\\'));
  });
  const QString datFile = ProjectPaths::DatFileOf(file);
  // Renamed last, after ChangePages has saved the document under its usual name.
  MoveFileTo(datFile, ChangeExtension(datFile, ".DAT"));
  return file;
}

/// A book with a spine that is 4 mm thinner than today's.
inline QString Book(const QString& articleId = "ALB000020", int pages = 24) {
  const QString file = Designed(articleId, pages);
  ChangeFile(file, [](TXmlNode root) {
    // The cover is taken to be the first section.
    TXmlNode cover = root.Child("sections").FirstChild();
    cover.SetAttribute("spine", QString::number(cover.AttributeOr("spine").toInt() - 40));
  });
  // The spine counts in tenths of a millimetre and the page width in whole ones, so 40 there and 4
  // here are the same step. Both must change together, or file and document would disagree.
  ChangePages(file, [](TdtpDocument& document) { document.SetPageWidth(document.PageWidth() - 4); });
  return file;
}

/// Version 1 or 2.
inline QString Calendar(int version) {
  const QString file = Designed("CAL000001");
  ChangeFile(file, [version](TXmlNode root) {
    // The path is relative, so the tests have to run from the folder that holds "tests".
    const auto sample = TXmlDocument::FromFile("tests/projects/samples/CalendarV2.prj");
    // Replaces the "1" that Designed has set.
    root.SetAttribute("version", QString::number(version));
    root.SetAttribute("startdate", "01.01.2015 00:00:00");
    const auto first = TXmlDocument::FromBytes(R"(<project>
        <holiday holidayActive="1" HolidayState="3" specialactive="0"/>
        <calender><month id="1" standard="101010" background="EEEEEE"/></calender></project>)");
    // These names are spelled "calender", while Designed removed an element "calendar". Version 1
    // gets the short elements above, version 2 those of the sample file.
    for (const char* name : {"holiday", "calender"})
      root.AppendCopy((version == 1 ? first : sample)->Root().Child(name));
  });
  return file;
}

/// A photo across, one upright and one that is printed whole.
inline QString Prints() {
  TSampleProgram::BeginProject("PHO000002");
  // The list is not needed, only the files: the sections below name them, and IMG3 is the upright
  // one because it is the third.
  TSampleProgram::NewPhotos(3);
  QByteArray text = R"(<project version="1" product="PHO" article="PHO000002" saved="1" enhance="0"
                        aspectratio="2TO3" surface="MAT"><sections>)";
  // The quantities differ on purpose of form: a zero, a blank and a real number.
  for (const char* own : {R"(file="IMG1" quantity="0" aspectratio="2TO3" width="900" height="600")",
                          R"(file="IMG3" quantity=" " aspectratio="2TO3" width="600" height="900")",
                          R"(file="IMG2" quantity="3" aspectratio="FULL" width="900" height="600")"})
    text += R"(<section article="PHO000002" original="C:\Berg.JPG" dpi="150" enhance="0" quality="1" )" +
            QByteArray(own) + "/>";
  WriteFileSafely(Variables::Project.FileName, text + "</sections></project>");
  return Variables::Project.FileName;
}

/// Of version 2: three square elements side by side, each with a photo of its own.
inline QString Wall() {
  TSampleProgram::BeginProject("PWA000001");
  const QString file = Variables::Project.FileName;
  TdtpDocument document;
  document.New();
  document.GetCurrentPage()->SetIsDefaultPage(false);
  // Room for three squares of 200 with 20 around and between them: 20 + 3 * 220 = 680 wide, 20 +
  // 200 + 20 = 240 high.
  document.GetCurrentPage()->DocResize(680, 240);
  // The left edges are 20, 240 and 460; the exchange hands out the old value and moves on by 220.
  for (float left = 20; const TNewProjectImage& photo : TSampleProgram::NewPhotos(3)) {
    auto& element = document.GetCurrentPage()->ShapeAddNew(CreativeEditorTools::NewPhotoBox(
        150, {std::exchange(left, left + 220), 20, 200, 200}, 0, photo.Thumbnail));
    element.SetName("PWA000001");
    element.SetTag(1);
  }
  document.SaveToFile(ProjectPaths::DatFileOf(file));
  // The wall itself has no outer margin: three elements of 20 cm and two gaps of 2 cm make the 64
  // cm.
  WriteFileSafely(file,
                  R"(<project version="2" product="PWA" article="PWA000001" created="15.03.2014 14:30:05"
      saved="1" description="Flur" heightcm="20" widthcm="64" cols="3" rows="1" elementalignment="quadro"
      elementsize="mini"/>)");
  return file;
}

/// Adds an article that only old projects know to the catalogue, as a copy of one of the sample shop.
inline TXmlNode AddArticle(const QString& id, const QString& modelId) {
  // The copy gets its own id before the catalogue is taken over, so the typed catalogue does not
  // meet the model's id twice. Later changes to the returned node need another TakeOverCatalogue.
  const TXmlNode model = CreativeEditorTools::RequiredArticle(modelId.left(3), modelId);
  TXmlNode article = model.Parent().AppendCopy(model);
  article.SetAttribute("id", id);
  TSampleProgram::TakeOverCatalogue();
  return article;
}

/// Keeps what would be shown.
struct TKeptDisplay : IUpgradeDisplay {
  void KeepAlive() override {}
  void ShowWarning(const QString& message) override { Notes << message; }
  void ShowSpineAdjustment() override { Notes << "spine"; }
  void ShowPageCorrection(const QString&, const QStringList& pages) override { Notes << pages.join(", "); }
  // The progress takes a copy of OnPart, so a test must set it before the split begins.
  std::unique_ptr<ISplitProgress> BeginSplit(int) override { return std::make_unique<TProgress>(OnPart); }

  QStringList Notes;
  // Does nothing by default, which lets ShowPart call it without a check.
  std::function<void(int number)> OnPart = [](int) {};

 private:
  struct TProgress : ISplitProgress {
    explicit TProgress(std::function<void(int)> onPart) : OnPart(std::move(onPart)) {}
    void ShowPart(int number) override { OnPart(number); }
    void ShowFile(int, int) override {}
    const std::function<void(int)> OnPart;
  };
};

}  // namespace OldProjects
