#pragma once

#include "platform/controls/Panel.h"
#include "platform/xml/Xml.h"

#include <QImage>

class QToolButton;

/// "pnlPreview": the current page on the product itself, such as a cup, in one of the views that the
/// article's element "preview" describes.
class TProductPreviewPanel : public TPanel {
  Q_OBJECT
 public:
  explicit TProductPreviewPanel(QWidget* parent);

  /// Begins with a cup's right view, and with the middle one of anything else.
  void Describe(TXmlNode preview);
  void SetPagePicture(const QImage& picture);

  TPanel* pnlPreviewCup;
  QToolButton *btnPreviewLeft, *btnPreviewMiddle, *btnPreviewRight;

 private:
  class TProductPicture;
  QToolButton* NewViewButton(const QString& name, const QString& caption, const QString& view,
                             double scrolled);
  void SetPreview(const QString& view, double scrolled);

  /// A copy, for the catalogue may be read anew.
  const std::shared_ptr<TXmlDocument> FViews = TXmlDocument::Create("preview");
  TProductPicture* pnlPreviewThumbnail;
};
