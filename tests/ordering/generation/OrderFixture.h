#pragma once

#include "platform/images/ImageFile.h"
#include "support/OrderProgram.h"
#include "support/PrintTexts.h"

#include <gtest/gtest.h>

class TOrderFixture : public testing::Test, public TOrderProgram {
 protected:
  static constexpr char Book[] = "ALB_1";

  static void AddBook(const TPieces& extras = {}) { AddDesigned(Book, "ALB000020", 1, extras); }

  static void ReplaceInProject(const QString& id, const QByteArray& from, const QByteArray& to) {
    QByteArray content = ReadFile(FileOf(id));
    ASSERT_TRUE(content.contains(from));
    WriteFileSafely(FileOf(id), content.replace(from, to));
  }

  static std::unique_ptr<TdtpDocument> Open(const QString& file) {
    auto document = std::make_unique<TdtpDocument>();
    document->LoadFromFile(file);
    return document;
  }

  template <class T = TdtpCropBitmap>
  static T& Named(TdtpDocument& document, const QString& name, int page = 0) {
    for (int i = 0; i < document.GetLoadedPages(page)->GetShapeCount(); ++i)
      if (TdtpShape* shape = document.GetPages(page)->GetShapes(i); shape->GetName() == name)
        return dynamic_cast<T&>(*shape);
    throw std::runtime_error("no shape " + name.toStdString());
  }

  /// The name of the file that a box of the production copy is printed from.
  QString FileOfBox(const QString& name, int page = 0, const QString& id = Book) const {
    const TdtpCreateTemplate asStored;
    return Named(*Open(FolderInOrder(id) + id + ".dat"), name, page).Image().GetFileName();
  }

  /// That a picture shows this part of the ramps, whose sides count from 0 to 1.
  static void ExpectPart(const TBitmap32& picture, const QRectF& part) {
    for (const QPoint at : {QPoint(0, 0), picture.Bounds().bottomRight()}) {
      const TColor32 color = picture.Pixel(at.x(), at.y());
      EXPECT_NEAR(color.Red(), 256 * (part.x() + part.width() * (at.x() + 0.5) / picture.Width()), 7);
      EXPECT_NEAR(color.Green(), 256 * (part.y() + part.height() * (at.y() + 0.5) / picture.Height()), 7);
    }
  }

  /// The messages of what the work raises, from the outermost to its cause.
  static QStringList Failure(const std::function<void()>& work) {
    QStringList messages;
    try {
      work();
    } catch (const std::exception& error) {
      messages << ExceptionMessage(error);
      if (const std::exception_ptr inner = InnerExceptionOf(error))
        messages << Failure([&] { std::rethrow_exception(inner); });
    }
    return messages;
  }
};
