#pragma once

#include "document/drawn/RegisterDrawnShapes.h"
#include "document/drawn/dtpOutlinedShapes.h"
#include "document/effects/RegisterEffects.h"
#include "document/model/dtpDocument.h"
#include "document/photos/RegisterPhotoShapes.h"
#include "document/shapes/dtpShapeClasses.h"
#include "document/text/dtpMemoShapes.h"

#include <gtest/gtest.h>

#include <QTemporaryDir>

/// A view that only remembers what it was told.
class TTestView : public IDocumentView {
 public:
  void Repaint(TLayer layer) override { Repaints += layer == TLayer::Page ? "page " : "overlay "; }
  void Repaint(TLayer, const QRect& part) override { Part |= part; }
  void AdjustSizeToPage() override { ++Adjustments; }
  void ZoomWidth() override {}
  void UpdateRulers() override {}
  void CancelInteraction() override {}
  void TakeFocus() override {}
  void EditingChanged() override {}
  void ShowCursor(std::optional<Qt::CursorShape>) override {}
  void ShowMessage(const QString& text) override { Messages += text; }

  QString Repaints;
  QRect Part;
  int Adjustments = 0;
  QStringList Messages;
};

class DocumentTest : public testing::Test {
 protected:
  DocumentTest() {
    RegisterBaseShapes();
    RegisterDrawnShapes();
    RegisterTextShapes();
    RegisterEffects();
    RegisterPhotoShapes();
    RegisterPageClass();
  }

  QString File(const QString& name = "book.dat") const { return FFolder.filePath(name); }

  /// Pages named A, B, C ...
  static void FillWithPages(TdtpDocument& document, int count) {
    document.ClearDoc();
    for (int i = 0; i < count; ++i) document.GetPages(document.PageAdd())->SetName(QString(QChar('A' + i)));
  }
  static QString Names(const TdtpDocument& document) {
    QString names;
    for (int i = 0; i < document.GetPageCount(); ++i) names += document.GetLoadedPages(i)->GetName();
    return names;
  }

  template <class T = TdtpRectangleShape>
  static T& Add(TdtpDocument& document, const TFloatRect& place, const QString& name = {}) {
    auto shape = std::make_unique<T>();
    T& added = *shape;
    document.ShapeAdd(std::move(shape));
    added.SetDocRect(place);
    added.SetName(name);
    return added;
  }
  static QString ShapeNames(const TdtpDocument& document) {
    QString names;
    for (int i = 0; i < document.GetShapeCount(); ++i) names += document.GetShapes(i)->GetName();
    return names;
  }

 private:
  QTemporaryDir FFolder;
};
