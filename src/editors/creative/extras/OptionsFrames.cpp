#include "editors/creative/extras/OptionsFrames.h"

#include "editors/creative/dialogs/EditorDialog.h"
#include "editors/creative/lookdialogs/frmColors.h"
#include "foundation/core/ILogger.h"
#include "platform/controls/Picture.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "products/lookups/ArticleLookups.h"
#include "products/lookups/CatalogueDocuments.h"
#include "shell/skin/DesignTools.h"

#include <QBoxLayout>
#include <QLabel>

namespace {

constexpr QSize SmallestOptionItem(50, 50);

QString PictureFileOf(TXmlNode item) { return PathInside(ResourcesFolder(), item.AttributeOr("image")); }

QSize GetMaxImageSizes(const TOptionsGroup& group) {
  QSize size = SmallestOptionItem;
  for (const TXmlNode item : group.Items)
    size = size.expandedTo(LoadPicture(PictureFileOf(item)).deviceIndependentSize().toSize());
  return size;
}

QLabel* NewOptionCaption(const QString& name, const QString& text) {
  QLabel* label = NewLabel(name, text, "DIALOGSTRONG");
  label->setAlignment(Qt::AlignCenter);
  return label;
}

}  // namespace

QImage LoadOptionPicture(const QString& file) {
  const QImage picture = LoadPicture(file);
  if (picture.isNull() && !FileNameOf(file).isEmpty())
    TDefaultLogger::GetInstance()->Warn("frmCreativeEditorOptions",
                                        "The picture \"" + file + "\" does not exist");
  return picture;
}

TfrmCreativeEditorOptionsItem::TfrmCreativeEditorOptionsItem(TXmlNode item, const QString& name,
                                                             QWidget* content, int margin,
                                                             const QString& design)
    : Id(item.AttributeOr("id")), imgSelected(NewControl<TPicture>("imgSelected", this)) {
  SetSkinSection(*this, "OPTIONITEM");
  setCheckable(true);
  setAutoExclusive(true);
  setFocusPolicy(Qt::StrongFocus);
  setCursor(Qt::PointingHandCursor);
  setAccessibleName(name);
  setSizePolicy(QSizePolicy::Fixed, QSizePolicy::Preferred);
  auto* inside = new QVBoxLayout(this);
  inside->setContentsMargins(margin, margin, margin, margin);
  inside->addWidget(content);
  GetFrameDesign(*this, design);
  content->setAttribute(Qt::WA_TransparentForMouseEvents);
  imgSelected->setAttribute(Qt::WA_TransparentForMouseEvents);
  imgSelected->resize(imgSelected->sizeHint());
  imgSelected->raise();
  imgSelected->hide();
  connect(this, &QAbstractButton::toggled, imgSelected, &QWidget::setVisible);
}

TfrmCreativeEditorOptionsItem* TfrmCreativeEditorOptionsItem::NewTile(TXmlNode item, QSize previewSize) {
  const QString name = CatalogueDocuments::NameOf(item);
  auto* content = new QWidget;
  auto* place = new QWidget;
  place->setFixedSize(previewSize);
  auto* imgPreview = NewControl<TPicture>("imgPreview", place);
  imgPreview->SetImage(LoadOptionPicture(PictureFileOf(item)));
  imgPreview->resize(imgPreview->sizeHint());
  imgPreview->move(place->rect().center() - imgPreview->rect().center());
  QLabel* lblDescription = NewOptionCaption("lblDescription", name);
  lblDescription->setFixedWidth(previewSize.width());
  lblDescription->setMinimumHeight(24);
  auto* rows = new QVBoxLayout(content);
  rows->setContentsMargins({});
  rows->setSpacing(4);
  rows->addWidget(place);
  rows->addWidget(lblDescription, 1);
  return new TfrmCreativeEditorOptionsItem(item, name, content, 8, "frmCreativeEditorOptionsTile");
}

TfrmCreativeEditorOptionsItem* TfrmCreativeEditorOptionsItem::NewColor(TXmlNode item) {
  constexpr int margin = 6;
  auto* shpColor = NewControl<TColorField>("shpColor");
  shpColor->SetColor(TextToColor(item.AttributeOr("color")).value_or(TColor()));
  shpColor->setFocusPolicy(Qt::NoFocus);
  shpColor->setFixedSize(SmallestOptionItem);
  auto* field = new TfrmCreativeEditorOptionsItem(item, CatalogueDocuments::NameOf(item), shpColor, margin,
                                                  "frmCreativeEditorOptionsColor");
  field->setToolTip(field->accessibleName());
  return field;
}

TfrmCreativeEditorOptionsItem* TfrmCreativeEditorOptionsItem::NewText(TXmlNode item, const QString& text) {
  QLabel* lblText = NewOptionCaption("lblText", text);
  lblText->setWordWrap(false);
  lblText->setContentsMargins(16, 12, 16, 12);
  return new TfrmCreativeEditorOptionsItem(item, text, lblText, 8, "frmCreativeEditorOptionsColor");
}

QSize TfrmCreativeEditorOptionsItem::sizeHint() const { return layout()->sizeHint(); }

void TfrmCreativeEditorOptionsItem::resizeEvent(QResizeEvent*) {
  constexpr int inset = 3;
  imgSelected->move(width() - imgSelected->width() - inset, height() - imgSelected->height() - inset);
}

TfrmCreativeEditorOptionsGroup::TfrmCreativeEditorOptionsGroup(const TOptionsGroup& group,
                                                               const QString& productId) {
  using TItem = TfrmCreativeEditorOptionsItem;
  auto* rows = new QVBoxLayout(this);
  rows->setContentsMargins({});
  rows->setSpacing(8);
  QLabel* lblTitle = NewLabel("lblTitle", group.Title, "DIALOGHEADLINE");
  lblTitle->setWordWrap(false);
  rows->addWidget(lblTitle);
  auto* row = new QHBoxLayout;
  row->setSpacing(10);
  rows->addLayout(row);

  const QSize previewSize = GetMaxImageSizes(group);
  for (const TXmlNode node : group.Items) {
    TItem* item =
        group.Kind == TOptionsGroup::okImage ? TItem::NewTile(node, previewSize)
        : group.Kind == TOptionsGroup::okColor
            ? TItem::NewColor(node)
            : TItem::NewText(node, PortalTools::GetAdditiveText(productId, group.Id, node.AttributeOr("id")));
    row->addWidget(item);
    item->setChecked(item->Id == group.SelectedTileId);
    connect(item, &QAbstractButton::clicked, this, [this, item] { emit ChangeSettings(item->Id); });
  }
  row->addStretch();
}

TfrmCreativeEditorOptionsItem* TfrmCreativeEditorOptionsGroup::Item(const QString& id) const {
  for (auto* item : findChildren<TfrmCreativeEditorOptionsItem*>())
    if (item->Id == id) return item;
  return nullptr;
}
