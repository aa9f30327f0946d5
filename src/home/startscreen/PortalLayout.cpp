#include "home/startscreen/PortalLayout.h"

#include "foundation/core/ILogger.h"
#include "home/startscreen/ArticleArea.h"
#include "home/startscreen/Carousels.h"
#include "home/startscreen/PortalValues.h"
#include "home/startscreen/StartScreen.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/ControlClass.h"
#include "platform/controls/GraphicControl.h"
#include "platform/controls/ImageButton.h"
#include "platform/controls/Picture.h"
#include "platform/controls/PictureFile.h"
#include "platform/files/Paths.h"
#include "platform/forms/ActionLink.h"
#include "platform/forms/ControlLayout.h"
#include "platform/web/BrowserPane.h"
#include "products/lookups/CatalogueDocuments.h"
#include "products/windows/ProductSelector.h"
#include "shell/state/Variables.h"

#include <QEvent>
#include <QLabel>

using namespace CatalogueDocuments;
using namespace PortalValues;

namespace {
void Warn(const QString& message) { TDefaultLogger::GetInstance()->Warn("frmMain.SetPortal", message); }

/// Keeps a label as large as its caption.
class TAutoSize : public QObject {
 public:
  explicit TAutoSize(QLabel& label) : QObject(&label), FLabel(label) {
    label.installEventFilter(this);
    label.parent()->installEventFilter(this);
    label.adjustSize();
  }
  bool eventFilter(QObject* watched, QEvent* event) override {
    if (event->type() == (watched == &FLabel ? QEvent::Show : QEvent::LayoutRequest)) FLabel.adjustSize();
    return false;
  }

 private:
  QLabel& FLabel;
};

/// Builds one entry of the components after the other.
class TBuilder {
 public:
  explicit TBuilder(TStartScreen& screen) : FScreen(screen) {}

  void Build(TXmlNode entry) {
    static const struct {
      const char* Type;
      void (TBuilder::*Build)(TXmlNode, QWidget&);
    } Kinds[] = {
        {"PANEL", &TBuilder::Panel},
        {"COMBOBOX", &TBuilder::ComboBox},
        {"IMAGE", &TBuilder::Image},
        {"LABEL", &TBuilder::Label},
        {"ARTICLESSELECTOR", &TBuilder::ArticlesSelector},
        {"DEFAULTSITE", &TBuilder::DefaultSite},
        {"MENU", &TBuilder::Menu},
        {"IMAGEBUTTON", &TBuilder::ImageButton},
        {"PRODUCTSSELECTOR", &TBuilder::Carousel},
        {"CAUSESSELECTOR", &TBuilder::Carousel},
    };
    const QString type = entry.AttributeOr("type").toUpper();
    for (const auto& kind : Kinds) {
      if (type != kind.Type) continue;
      if (auto* owner = FScreen.ControlByName(entry.AttributeOr("owner"))) (this->*kind.Build)(entry, *owner);
      return;
    }
  }

 private:
  /// A control without a name gets one, and a warning that names the type of its entry.
  void SetName(QWidget& control, const QString& name, TXmlNode entry) {
    FScreen.Components.Add(control, name.isEmpty() ? FScreen.GetRandomComponentName() : name);
    if (name.isEmpty()) Warn("Name for " + entry.AttributeOr("type") + " is empty/missing in Portal.xml");
  }
  template <class T>
  T& Create(TXmlNode entry, QWidget& owner) {
    auto* control = new T(&owner);
    SetName(*control, entry.AttributeOr("name"), entry);
    return *control;
  }

  void BindAction(QWidget& control, TXmlNode entry) {
    auto* action = FScreen.ActionByName(entry.AttributeOr("action"));
    LinkAction(control, action);
    control.setCursor(action ? Qt::PointingHandCursor : Qt::ArrowCursor);
  }

  void Panel(TXmlNode entry, QWidget& owner) {
    auto& panel = Create<TPanel>(entry, owner);
    SetBounds(panel, entry);
    SetSkinSection(panel, entry.AttributeOr("skin"));
    panel.SetColor(ReadColor(entry));
    panel.setVisible(IsOn(entry, "visible"));
    static const QHash<QString, TAlign> Alignments = {{"TOP", TAlign::Top},
                                                      {"BOTTOM", TAlign::Bottom},
                                                      {"LEFT", TAlign::Left},
                                                      {"RIGHT", TAlign::Right},
                                                      {"CLIENT", TAlign::Client}};
    ControlLayout::SetAlignment(panel, Alignments.value(entry.AttributeOr("align").toUpper()));
    SetAnchors(panel, entry);
    if (const TXmlNode padding = entry.Child("padding"))
      ControlLayout::SetPadding(panel, {Integer(padding, "left"), Integer(padding, "top"),
                                        Integer(padding, "right"), Integer(padding, "bottom")});
  }

  void ComboBox(TXmlNode entry, QWidget& owner) {
    auto& box = Create<TChoiceBox>(entry, owner);
    SetBounds(box, entry);
    box.setFixedHeight(Integer(entry, "height"));
    SetSkinSection(box, "COMBOBOX");
    box.setVisible(IsOn(entry, "visible"));
    SetFont(box, entry);
    SetAnchors(box, entry);
  }

  void Image(TXmlNode entry, QWidget& owner) {
    auto& picture = Create<TPicture>(entry, owner);
    SetBounds(picture, entry);
    picture.SetStretch(IsOn(entry, "stretch"));
    picture.setVisible(IsOn(entry, "visible"));
    if (!picture.LoadFile(FileOf(entry))) Warn("file not exists:" + FileOf(entry));
    BindAction(picture, entry);
    SetAnchors(picture, entry);
    PlaceAsGraphic(picture);
  }

  void Label(TXmlNode entry, QWidget& owner) {
    auto& label = Create<QLabel>(entry, owner);
    BindAction(label, entry);
    label.setEnabled(true);
    SetBounds(label, entry);
    label.setTextFormat(Qt::PlainText);
    label.setVisible(IsOn(entry, "visible", true));
    label.setAlignment(ReadAlignment(entry) | Qt::AlignVCenter);
    SetFont(label, entry);
    label.setText(NameOf(entry));
    if (entry.AttributeOr("width") == "autosize") new TAutoSize(label);
    SetAnchors(label, entry);
    PlaceAsGraphic(label);
  }

  void ArticlesSelector(TXmlNode entry, QWidget& owner) {
    auto& area = Create<TArticleArea>(entry, owner);
    SetBounds(area, entry);
    area.SetColor(ReadColor(entry));
    if (IsOn(entry, "border")) area.setFrameShape(QFrame::Box);
    SetSkinSection(area, "BARPANEL");
    SetAnchors(area, entry);
    area.show();
  }

  void DefaultSite(TXmlNode entry, QWidget& owner) {
    auto& pane = Create<TBrowserPane>(entry, owner);
    pane.SetSilent(true);
    SetBounds(pane, entry);
    SetAnchors(pane, entry);
    pane.show();
  }

  void Menu(TXmlNode entry, QWidget& owner) {
    if (entry.AttributeOr("alignment") != "right") return;
    const int top = Integer(entry, "top"), height = Integer(entry, "height");
    const int spacing = Integer(entry, "spacing");
    const TXmlNode items = entry.Child("items");
    int right = owner.width() - Integer(entry, "margin");
    for (int i = items.ChildCount() - 1; i >= 0; --i) {
      const TXmlNode item = items.ChildAt(i);
      auto* label = new QLabel(&owner);
      SetName(*label, item.AttributeOr("name"), entry);
      BindAction(*label, item);
      label->setTextFormat(Qt::PlainText);
      SetFont(*label, item.Child("font") ? item : entry);
      label->setText(NameOf(item));
      label->adjustSize();
      label->move(right - label->width(), top);
      SetAnchors(*label, entry);
      PlaceAsGraphic(*label);
      label->show();
      right -= label->width() + spacing;
      if (i == 0 || !IsOn(entry, "separation")) continue;

      auto* line = new TPanel(&owner);
      FScreen.Components.Add(*line, item.AttributeOr("name") + "SEPARATOR");
      line->SetColor(ReadColor(entry, "separationcolor"));
      line->setGeometry(right, top, 1, height);
      SetAnchors(*line, entry);
      line->show();
      right -= spacing - 1;
    }
  }

  /// Only panels carry image buttons; elsewhere they stay unseen.
  void ImageButton(TXmlNode entry, QWidget& owner) {
    const bool isSeen = FScreen.Components.Find(entry.AttributeOr("owner"));
    auto& button = Create<TImageButton>(entry, owner);
    if (isSeen)
      BindAction(button, entry);
    else
      Warn("Parent for " + entry.AttributeOr("type") + " is nil");
    SetBounds(button, entry);
    button.setCursor(Qt::PointingHandCursor);
    SetFont(button, entry);
    button.SetImages(ButtonImage(entry.Child("imagenormal")), ButtonImage(entry.Child("imagehover")));
    if (const TXmlNode caption = entry.Child("caption")) {
      button.SetCaptionOffsets(Integer(caption, "suffixhorz"), Integer(caption, "suffixvert"));
      button.setText(NameOf(caption));
    }
    SetAnchors(button, entry);
    PlaceAsGraphic(button);
    if (!isSeen) button.hide();
  }

  static QImage ButtonImage(TXmlNode node) {
    if (!node) return {};
    QImage image = LoadPicture(FileOf(node));
    if (image.isNull()) Warn("file not exists:" + FileOf(node));
    return image;
  }

  void Carousel(TXmlNode entry, QWidget& owner) {
    auto& selector = Create<TProductSelector>(entry, owner);
    selector.SetBackground(entry.AttributeOr("file"));
    // The products are shown once they are there.
    selector.setVisible(entry.AttributeOr("type").toUpper() == "CAUSESSELECTOR");
    selector.move(0, Integer(entry, "top"));
    selector.SetClientLeft(Integer(entry, "left"));
    selector.SetClientHeight(Integer(entry, "height"));
    selector.SetClientWidth(entry.AttributeOr("width") == "AUTOMATIC" ? owner.width()
                                                                      : Integer(entry, "width"));
    if (const TXmlNode mark = entry.Child("selector")) {
      selector.SetBorderType(mark.AttributeOr("type"));
      selector.SetBorderColor(ReadColor(mark));
      selector.SetBorderFocusWidth(Integer(mark, "width") & 0xFF);
      selector.SetBorderLeftTop({Integer(mark, "left"), Integer(mark, "top")});
    }
    if (const TXmlNode appearance = entry.Child("appearance")) {
      selector.SetImageHeight(Integer(appearance, "imageheight"));
      selector.SetImageWidth(Integer(appearance, "imagewidth"));
      selector.SetImageOffset(Integer(appearance, "imageoffset"));
    }
    SetAnchors(selector, entry);
  }

  TStartScreen& FScreen;
};

/// The window's extra buttons are there for portals that bring a picture for them.
void SetTitleBar(TStartScreen& screen) {
  for (const auto& [file, name] :
       {std::pair("MAGNIFIER.BMP", "acTitleBarMagnifier"), std::pair("FEEDBACK.BMP", "acTitleBarFeedback"),
        std::pair("SCREENSHOT.BMP", "acTitleBarScreenshot")}) {
    const QString path = ResourcesFolder() + "KeyAccount/" + file;
    auto* button = screen.Find<QWidget>(name);
    const QImage image = LoadPicture(path);
    if (image.isNull()) {
      Warn("file not exists:" + path);
      if (button) button->hide();
    } else if (button) {
      button->setFixedSize(image.deviceIndependentSize().toSize());
    }
  }
}
}  // namespace

void SetPortal(TStartScreen& screen) {
  TBuilder builder(screen);
  for (const TXmlNode entry : Variables::xmlPortal->Root().Child("components")) builder.Build(entry);
  Carousels::ConnectArrows(screen);
  SetTitleBar(screen);
}
