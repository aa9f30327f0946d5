/*
 * Gives a test one project in two forms, the XML of its file and its page document, with short
 * ways to find, add and describe shapes. Open makes the project and passes it to Reopen, which
 * loads both forms afresh; the helpers for shapes work on that loaded document. The static writers
 * put pictures and templates into the resources of the sample program.
 */
#pragma once

#include "document/photos/dtpCropBitmap.h"
#include "document/text/dtpMemoShapes.h"
#include "operations/shapes/EditorHelpers.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/images/ImageFile.h"
#include "support/NewProjectFixture.h"

/// A new project of a sample article, open.
class TOperationsFixture : public TNewProjectFixture {
 protected:
  void Open(const QString& article, int pages = 0) {
    Reopen(pages ? NewProject(article, 0, "pages;", QString::number(pages)) : NewProject(article));
  }
  void Reopen(const QString& file) {
    // Reads from disk again, so unsaved changes are dropped and references from Page or Shape
    // become invalid.
    File = file;
    Project = TXmlDocument::FromFile(file);
    Document = OpenDocument(file);
  }

  TdtpPage& Page(int index) const { return *Document->GetLoadedPages(index); }
  QString InProject(const QString& name) const { return ChangeExtension(File, "") + '/' + name; }

  template <class T = TdtpShape>
  T& Shape(int page, const QString& name) const {
    // The cast of a null pointer is null too, so a missing name and a shape of another type both
    // end in the exception.
    auto* shape = dynamic_cast<T*>(CreativeEditorTools::FindShapeByName(name, Page(page)));
    if (!shape) throw std::runtime_error("no such shape: " + name.toStdString());
    return *shape;
  }

  template <class T>
  T& AddShape(int page, const QString& name, int tag = 1) const {
    T& shape = Page(page).ShapeAddNew(std::make_unique<T>());
    shape.SetName(name);
    shape.SetTag(tag);
    return shape;
  }

  /// From the bottom up; without `withFurniture` only the customer's.
  QString Names(int page, bool withFurniture = false) const {
    QStringList names;
    for (int i = 0; i < Page(page).GetShapeCount(); ++i)
      if (const TdtpShape& shape = *Page(page).GetShapes(i); withFurniture || shape.Tag() < 10000)
        names << shape.GetName();
    return names.join(' ');
  }

  /// "left top width height", to a tenth of a millimetre.
  static QString PlaceOf(const TdtpShape& shape) {
    QStringList lengths;
    // Adding 0.0 turns a negative zero into a plain one: -0.04 rounds to -0, which would otherwise
    // be printed as "-0".
    for (const float length : {shape.DocLeft(), shape.DocTop(), shape.DocWidth(), shape.DocHeight()})
      lengths << QString::number(std::round(length * 10) / 10 + 0.0);
    return lengths.join(' ');
  }

  static QString WriteResource(const QString& name, const QByteArray& content) {
    CreateFolder(FolderOf(ResourcesFolder() + name));
    WriteFileSafely(ResourcesFolder() + name, content);
    return ResourcesFolder() + name;
  }
  static QString WritePicture(const QString& name, QSize size, quint32 color) {
    // The empty file comes first: it creates the folder and replaces a second name of a file in
    // portal/, so that saving the picture does not write into the original.
    const QString file = WriteResource(name, {});
    SaveImageFile(TBitmap32(size.width(), size.height(), {color}), file, {.Quality = 100});
    return file;
  }
  static QString WriteTemplate(const QByteArray& components, const QByteArray& attributes = {}) {
    return WriteResource("Test/template.xml", "<template path='Resources\\Test\\' " + attributes +
                                                  "><components>" + components + "</components></template>");
  }
  /// Puts the element in the place of the one with its name.
  static void Replace(TXmlNode parent, const QByteArray& element) {
    const auto own = TXmlDocument::FromBytes(element);
    // The name to look for is taken from the new element itself.
    parent.Remove(parent.Child(own->Root().Name()));
    parent.AppendCopy(own->Root());
  }

  // Empty, like the two pointers below, until a test calls Open or Reopen.
  QString File;
  std::shared_ptr<TXmlDocument> Project;
  std::unique_ptr<TdtpDocument> Document;
};
