#pragma once

#include "editors/creative/context/EditorContext.h"
#include "editors/creative/context/ShapeRoles.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/application/Messages.h"
#include "platform/forms/Form.h"
#include "platform/forms/Guards.h"
#include "support/NewProjectFixture.h"

#include <QBoxLayout>
#include <QImage>

/// An editor's context over a real project of the sample shop, in a bare window that shows only the page. A
/// test makes its controllers as members, puts their widgets into `Row`, and calls Open.
class TEditorFixture : public TNewProjectFixture {
 protected:
  TEditorFixture() {
    Row->addWidget(&Context.View, 1);
    Row->addWidget(&Context.Sheets);
    Window.resize(1022, 580);
    Context.Offers.IsImageEnhancementActivated = [](const QString&) { return ContentTag; };
  }
  void TearDown() override { Context.Close(); }

  /// A new project of the article, such as "ALB000020", opened as the editor's window opens it.
  void Open(const QString& article) { OpenFile(NewProject(article)); }
  void OpenFile(const QString& projectFile) {
    Window.show();
    ProcessMessages();
    {
      const TBusyFlag busy(Context.Busy);
      Context.ProjectLoad(projectFile);
      Context.Notices.Loaded.Call();
    }
    Context.Notices.Opened.Call();
    Context.UpdateMenu();
  }

  /// Shows an inner page that holds nothing but its furniture.
  void ShowEmptyPage(int index = 2) {
    Document.SetCurrentPageIndex(index);
    const TBusyFlag updating(Context.Updating);
    for (TdtpShape* shape : ShapesOf(Context.Page()))
      if (shape->Tag() < FurnitureTag) Context.Page().ShapeRemove(shape);
    Context.UndoObj.UndoClear();
  }

  /// A photo of one colour in both folders of the project. Gives the copy that pages show.
  QString NewPhoto(const QString& name, QSize size = {1600, 1200}, QColor color = Qt::darkCyan) const {
    QImage photo(size, QImage::Format_RGB32);
    photo.fill(color);
    photo.save(Context.ProjectFolder() + "Images/" + name);
    const QString thumbnail = Context.ProjectFolder() + "Thumbnails/" + name;
    photo.scaled(size.boundedTo({400, 400}), Qt::KeepAspectRatio).save(thumbnail);
    return thumbnail;
  }

  /// These put a shape on the current page, as a step of the undo log.
  TdtpCropBitmap& AddPhotoBox(const QString& thumbnail, const TFloatRect& place) {
    auto box = std::make_unique<TdtpCropBitmap>(CreativeEditorTools::GetLowResDpi(*Context.xmlProject));
    box->SetDocRect(place);
    box->SetFullImageStorage(rsExternal);
    box->SetStorage(rsExternal);
    box->Image().LoadFromFile(thumbnail);
    return AddShape(std::move(box), "IMAGE");
  }
  TdtpPolygonMemo& AddTextBox(const QString& text, const TFloatRect& place) {
    auto box = std::make_unique<TdtpPolygonMemo>();
    box->SetWordWrap(true);
    box->SetFontHeightPts(14);
    box->SetText(text);
    box->SetDocRect(place);
    return AddShape(std::move(box), "MEMO");
  }
  template <class T>
  T& AddShape(std::unique_ptr<T> shape, const QString& name) {
    const TUndoBracket step(Context.UndoObj);
    T& added = *shape;
    added.SetName(name);
    added.SetTag(ContentTag);
    Document.ShapeInsert(Context.GetImageShapeInsertIndex(), std::move(shape));
    return added;
  }

  void Select(std::initializer_list<TdtpShape*> shapes) {
    Document.ClearSelection();
    for (TdtpShape* shape : shapes) Document.AddToSelection(shape);
  }
  /// Millimetres of the current page to pixels of the view.
  QPoint PixelOf(float x, float y) const { return Context.Page().ShapeToScreen({x, y}).toPoint(); }

  TForm Window;
  QHBoxLayout* Row = new QHBoxLayout(&Window);
  TEditorContext Context{Window};
  TdtpDocument& Document = Context.Document;
};
