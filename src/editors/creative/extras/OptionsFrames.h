#pragma once

#include "editors/creative/extras/ProductOptions.h"
#include "platform/forms/Frame.h"

#include <QToolButton>

class TPicture;

/// The picture of an article or of a choice; the log names one that is missing.
QImage LoadOptionPicture(const QString& file);

/// An item that can be chosen: a picture with its name, a colour or a word. The chosen one carries a tick.
class TfrmCreativeEditorOptionsItem : public QToolButton {
  Q_OBJECT
 public:
  static TfrmCreativeEditorOptionsItem* NewTile(TXmlNode item, QSize previewSize);
  static TfrmCreativeEditorOptionsItem* NewColor(TXmlNode item);
  static TfrmCreativeEditorOptionsItem* NewText(TXmlNode item, const QString& text);

  const QString Id;

 protected:
  void resizeEvent(QResizeEvent*) override;

 private:
  /// `content` fills the item but for the margin; `design` names its entry in the portal's file.
  TfrmCreativeEditorOptionsItem(TXmlNode item, const QString& name, QWidget* content, int margin,
                                const QString& design);
  QSize sizeHint() const override;

  TPicture* imgSelected;
};

/// A question with its row of items.
class TfrmCreativeEditorOptionsGroup : public TFrame {
  Q_OBJECT
 public:
  TfrmCreativeEditorOptionsGroup(const TOptionsGroup& group, const QString& productId);

  /// Null when there is no such item.
  TfrmCreativeEditorOptionsItem* Item(const QString& id) const;

 signals:
  void ChangeSettings(const QString& selectedTileId);
};
