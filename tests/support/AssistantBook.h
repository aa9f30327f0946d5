/*
 * Runs the book assistant's model from the choice of an article to the finished book without
 * opening its windows. Begin creates the parameters and hands them to the model, Import fills its
 * image pool, Choose settles the number of pages and MakeBook creates the book from model and
 * parameters. The calls build on each other in this order. PhotosOnPages then reads a stored
 * project back to show which photos ended up where.
 */
#pragma once

#include "document/photos/dtpCropBitmap.h"
#include "editors/assistant/ArticleSelectionParam.h"
#include "editors/assistant/BookCreator.h"
#include "operations/shapes/ShapeQueries.h"
#include "projects/model/DefaultProjectCreator.h"
#include "support/Journey.h"
#include "support/NewProjectFixture.h"
#include "support/SilentProgress.h"

/// The book assistant without its windows, in the sample shop:
///   Begin(*DefaultProject("ALB000020")); Import(WriteJourney(PhotoFolder, 60)); Choose(4); MakeBook();
class TAssistantBook : public TSampleProgram {
 public:
  TAssistantBook() {
    Parts.Settings().SetPrgDirectory(ProgramFolder());
    Parts.Settings().SetPoolImageAutoRotate(true);
    Model.Initialize(MainApp.GetContainer());
  }

  /// Chooses the article as its tile does.
  static std::unique_ptr<TNonPrintProject> DefaultProject(const QString& articleId) {
    // The selection is shared by the whole program, so it is emptied first; a template or additive
    // left from an earlier choice could otherwise slip in. The first three letters are the
    // product: ALB000020 belongs to ALB.
    Variables::Select = {};
    Variables::Select.Product = articleId.left(3);
    Variables::Select.Article = articleId;
    return TDefaultProjectCreator(MainApp.GetContainer()->GetMasterdata())
        .CreateDefaultNonPrintProject(TProductGroupHelper::Parse(articleId.left(3)), articleId);
  }

  void Begin(const TNonPrintProject& project) {
    Param = ArticleSelectionParam(project, {}, {}, std::nullopt, batAutomatedAssistant);
    // The number rises with each Begin, giving BOOK_1, BOOK_2 and so on, so that several books of
    // one object do not share an id. It is set before the model receives the parameters.
    Param->Project.SetProjectId("BOOK_" + QString::number(++FBookCount));
    Model.InitializeParams(*Param);
  }
  void Import(const QStringList& files) const {
    TUIServices windows;
    TFileErrors errors;
    Model.GetImagePool()->AddNewImages(files, windows, errors);
  }
  void Choose(int average) {
    Model.SetAverageImageCount(average);
    // The page count is asked for after the average has been set, and the photos should be in the
    // pool by then.
    Model.GetBookAssistantProject().SetPageCount(Model.GetValidTotalPageCount());
  }
  void MakeBook() {
    TSilentProgress progress;
    // Param is null until Begin has been called.
    TBookCreator(Model, *Param).DoCreateBook(progress);
  }

  /// For each page of the stored project the customer's own files that it shows, by name.
  static std::vector<QStringList> PhotosOnPages(const QString& projectFile) {
    QHash<QString, QString> originals;
    const auto project = TXmlDocument::FromFile(projectFile);
    // The pages show working copies, so this table leads from the name of a copy back to the
    // customer's file. Folders are left out of the key.
    for (const TXmlNode image : project->Root().Child("images"))
      originals[FileNameOf(image.AttributeOr("thumbnail"))] = image.AttributeOr("file");
    const auto document = OpenDocument(projectFile);
    std::vector<QStringList> pages;
    for (int index = 0; index < document->GetPageCount(); ++index) {
      QStringList& page = pages.emplace_back();
      CreativeEditorTools::ForEachPhotoBox(*document->GetLoadedPages(index), [&](TdtpCropBitmap& box) {
        // Only boxes named IMAGE count. One whose file is not in the table adds an empty string,
        // so it still shows up in the result.
        if (box.GetName() == "IMAGE") page << originals.value(FileNameOf(box.Image().GetFileName()));
      });
      // Sorting makes the result independent of the order of the boxes; a photo used twice stays
      // in the list twice.
      page.sort();
    }
    return pages;
  }

  const QString PhotoFolder = Folder.path() + "/Fotos/";
  std::shared_ptr<TArticleSelectionParam> Param;
  TAssistantModel Model;

 private:
  int FBookCount = 0;
};
