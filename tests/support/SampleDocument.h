#pragma once

#include "document/model/dtpDocument.h"
#include "document/storage/dtpDefaults.h"
#include "platform/files/SafeFile.h"
#include "platform/images/Jpeg.h"

#include <QDir>

#include <functional>

/// A photo book like those of customers, for tests and benchmarks: double pages, each with six photos, of
/// which two are turned and one has a shadow, and a text.
struct TSampleDocument {
  QString Folder;  ///< gets "book.dat" and the folders "Thumbnails" and "Images"
  /// Makes a photo; the number tells it from others.
  std::function<TBitmap32(int width, int height, unsigned number)> Photo;
  int Pages = 60;
  int Photos = 12;                ///< files; the boxes share them
  QSize WorkingCopy{1500, 1000};  ///< what the pages show
  QSize Original{};               ///< what is printed; the same when empty
  bool StoreThumbnails = false;

  /// The name of the document's file.
  QString Make() const {
    for (int i = 0; i < Photos; ++i) {
      WritePhoto("Thumbnails", i, WorkingCopy);
      WritePhoto("Images", i, Original.isEmpty() ? WorkingCopy : Original);
    }
    TdtpDocument document;
    document.ClearDoc();
    document.SetUndoEnabled(false);
    document.SetStoreThumbnails(StoreThumbnails);
    document.SetDefaultPageWidth(420);
    document.SetDefaultPageHeight(297);
    for (int i = 0; i < Pages; ++i) {
      const auto xml = CreateXmlForDtp("Page");
      WritePage(xml->Root(), i);
      document.GetPages(document.PageAdd())->LoadFromXml(xml->Root());
    }
    const QString file = QDir(Folder).filePath("book.dat");
    document.SaveToFile(file);
    return file;
  }

 private:
  QString PhotoFile(const char* folder, int number) const {
    return QDir(Folder).filePath(QString("%1/photo%2.jpg").arg(folder).arg(number % Photos));
  }

  void WritePhoto(const char* folder, int number, QSize size) const {
    QDir(Folder).mkpath(folder);
    const TBitmap32 photo = Photo(size.width(), size.height(), static_cast<unsigned>(number));
    WriteFileSafely(PhotoFile(folder, number), EncodeJpeg(photo));
  }

  void WritePage(TXmlNode page, int index) const {
    WriteText(page, "Name", QString("Sheet %1").arg(index + 1));
    WriteFloat(page, "DocWidth", 420);
    WriteFloat(page, "DocHeight", 297);
    for (int i = 0; i < 6; ++i) WritePhotoBox(page.Append("Shape"), 6 * index + i, i);
    TXmlNode text = WritePlace(page.Append("Shape"), "TdtpPolygonMemo", {20, 262, 400, 290}, 0);
    WriteText(text, "Text", "Ein Sommer am Meer: Sonne, Wind und abends Fisch vom Grill.");
    WriteFloat(text, "FontHeight", 8);
    WriteBool(text, "WordWrap", true);
    WriteText(text.Append("Font"), "Name", "Arial");
  }

  void WritePhotoBox(TXmlNode node, int number, int place) const {
    const float left = 15 + 135 * static_cast<float>(place % 3),
                top = 15 + 122 * static_cast<float>(place / 3);
    WritePlace(node, "TdtpCropBitmap", {left, top, left + 120, top + 80},
               place == 1   ? 5
               : place == 4 ? 352
                            : 0);
    TXmlNode image = node.Append("Image");
    WriteText(image, "ClassName", "TdtpBitmapResource");
    WriteText(image, "FileName", PhotoFile("Thumbnails", number));
    WriteText(image, "Storage", "External");
    WriteInteger(node, "CropRectRight", WorkingCopy.width());
    WriteInteger(node, "CropRectBottom", WorkingCopy.height());
    WriteFloat(node, "LowresDPM", 4.7244096);
    if (place != 2) return;
    TXmlNode shadow = node.Append("Effect");
    shadow.SetAttribute("Index", "1");
    WriteText(shadow, "ClassName", "TdtpShadowEffect");
    WriteBool(shadow, "Enabled", true);
    WriteFloat(shadow, "DeltaX", 2);
    WriteFloat(shadow, "DeltaY", 2);
    WriteFloat(shadow, "Intensity", 1);
    WriteFloat(shadow, "Blur", 2);
  }

  static TXmlNode WritePlace(TXmlNode node, const QString& className, const TFloatRect& place, float angle) {
    WriteText(node, "ClassName", className);
    WriteFloat(node, "DocLeft", place.Left);
    WriteFloat(node, "DocTop", place.Top);
    WriteFloat(node, "DocWidth", place.Width());
    WriteFloat(node, "DocHeight", place.Height());
    WriteFloat(node, "DocAngle", angle);
    return node;
  }
};
