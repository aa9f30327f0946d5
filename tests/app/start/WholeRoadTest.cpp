#include "WholeProgramFixture.h"
#include "app/start/Program.h"
#include "basket/model/Basket.h"
#include "basket/offers/frmCrossselling.h"
#include "basket/ui/frmShoppingBasket.h"
#include "document/model/dtpDocument.h"
#include "document/photos/dtpCropBitmap.h"
#include "document/shapes/ShapeTags.h"
#include "document/text/dtpTextBaseShape.h"
#include "editors/assistant/frmSelectAssistantType.h"
#include "editors/creative/calendar/fraCalendarSettings.h"
#include "editors/creative/calendar/frmCalendarSettings.h"
#include "editors/creative/content/Ornaments.h"
#include "editors/creative/content/PageBackgrounds.h"
#include "editors/creative/context/EditorContext.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/extras/OptionsFrames.h"
#include "editors/creative/extras/QrCodeShapes.h"
#include "editors/creative/extras/frmCreativeEditorOptions.h"
#include "editors/creative/frame/frmCreativeEditor.h"
#include "editors/creative/look/ShapeEffects.h"
#include "editors/creative/poolwindow/frmCreativeEditorPool.h"
#include "editors/creative/preview/PageStripList.h"
#include "editors/creative/preview/frmCreativeEditorPreviewAdv.h"
#include "editors/creative/questions/DescriptionDialog.h"
#include "editors/creative/questions/SaveDialog.h"
#include "foundation/imaging/PhotoFile.h"
#include "home/projectlist/frmProjects.h"
#include "home/startscreen/ArticleTile.h"
#include "home/window/frmMain.h"
#include "operations/photolist/PhotoList.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/controls/FolderTree.h"
#include "platform/controls/HtmlLabel.h"
#include "platform/files/SafeFile.h"
#include "platform/forms/MainWindow.h"
#include "platform/images/ImageFile.h"
#include "platform/thumbnails/ThumbnailLoader.h"
#include "platform/web/BrowserPane.h"
#include "platform/xml/Xml.h"
#include "projects/files/EditorParams.h"
#include "projects/files/ProjectPaths.h"
#include "sampleshop/CalendarDesignService.h"
#include "sampleshop/OrderService.h"
#include "shell/dialogs/MsgDlgHtm.h"
#include "shell/dialogs/ViewerHtmlMessage.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"
#include "support/OldProjects.h"
#include "support/Pictures.h"
#include "support/Shots.h"
#include "support/WaitUntil.h"
#include "support/WhenShown.h"

#include <QComboBox>
#include <QHeaderView>
#include <QImageReader>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPainter>
#include <QPushButton>
#include <QRegularExpression>
#include <QSignalSpy>
#include <QTableView>
#include <QTest>

namespace {

class WholeRoad : public TWholeProgramFixture {
 protected:
  /// Each photo gets squares of its own size and colour, so that a cut in another place shows, also in the
  /// sky.
  WholeRoad() {
    for (int index = 0; index < Photos.size(); ++index) {
      QImage photo(Photos[index]);
      const int side = photo.width() / (8 + index);
      QPainter painter(&photo);
      for (int y = 0; y < photo.height(); y += side)
        for (int x = y / side % 2 * side; x < photo.width(); x += 2 * side)
          painter.fillRect(x, y, side, side, QColor::fromHsv(80 * index, 255, 160, 110));
      painter.end();
      WriteFileSafely(Photos[index],
                      EncodeJpeg(TBitmap32::FromImage(photo), KeptFrom(ReadImageInfo(Photos[index]), 90)));
    }
  }

  /// Starts the program, lets the customer act once its window is there, and ends it.
  static void RunProgram(const std::function<void()>& customer) {
    QTimer start;
    QObject::connect(&start, &QTimer::timeout, [&] {
      if (!MainWindow() || !MainWindow()->isVisible()) return;
      start.stop();
      try {
        customer();
      } catch (const std::exception& error) {
        ADD_FAILURE() << error.what();
      }
      QCoreApplication::exit();
    });
    start.start(5);
    // A window that the customer does not expect would keep the test waiting for ever.
    QTimer patience;
    QObject::connect(&patience, &QTimer::timeout, [&] {
      QWidget* unexpected = QApplication::activeModalWidget();
      if (!unexpected) return;
      ADD_FAILURE() << "left open: " << unexpected->metaObject()->className();
      SaveShot(*unexpected, "road-unexpected");
      unexpected->close();
      patience.start(1000);
    });
    patience.start(std::chrono::minutes(2));
    EXPECT_EQ(TProgram({"/anywhere/VelmoraApp", "start"}).Run(), 0);
  }

  template <class T = QWidget>
  static T& Shown(const QString& name = {}, const std::function<bool(T&)>& isMeant = {}) {
    T* found = nullptr;
    const auto look = [&] {
      for (T* control : MainWindow()->findChildren<T*>(name))
        if (control->isVisible() && (!isMeant || isMeant(*control))) found = control;
      return found != nullptr;
    };
    if (!WaitUntil(look))
      throw std::runtime_error("not shown: " + name.toStdString() + ' ' + T::staticMetaObject.className());
    return *found;
  }
  static void Click(QWidget& control) {
    QTest::mouseClick(&control, Qt::LeftButton, {}, {std::min(8, control.width() / 2), control.height() / 2});
  }
  static void Shot(const QString& name, QWidget& window = *MainWindow()) {
    ProcessMessages();
    SaveShot(window, "road-" + name);
  }

  void StartABook() {
    auto& tile = Shown<TArticleTile>({}, [](TArticleTile& each) { return each.CellId == "ALB021"; });
    Shot("1-start");
    WhenShown<TfrmSelectAssistantType>([](auto& choice) { Click(*choice.btnNoAssistant); });
    Click(*tile.findChildren<QAbstractButton*>().last());
    Shown("btImagePoolAppend");
    ProjectFile = Variables::Project.FileName;
    WhenShown<TfrmCreativeEditorPool>([](TfrmCreativeEditorPool& window) {
      EXPECT_TRUE(WaitUntil([&] { return window.btnShellList->isEnabled(); }));
      Click(*window.btnShellList);
      Shot("2-photos", window);
      Click(*window.btnForward);
    });
    Click(Shown("btImagePoolAppend"));
  }

  /// The wheel zooms the photo, and the handle in the middle of its box moves it.
  static void CropByHand(QWidget& view, TdtpCropBitmap& box) {
    const QPoint middle = box.ShapeToScreen({box.DocWidth() / 2, box.DocHeight() / 2}).toPoint();
    const auto moveTo = [&](QPoint place, Qt::MouseButtons held) {
      QMouseEvent move(QEvent::MouseMove, place, view.mapToGlobal(place), Qt::NoButton, held, {});
      QCoreApplication::sendEvent(&view, &move);
    };
    const QRect whole = box.CropRect().ToRect();
    QTest::mouseClick(&view, Qt::LeftButton, {}, box.ShapeToScreen({15, 15}).toPoint());
    moveTo(middle, {});
    for (int notch = 0; notch < 4; ++notch) {
      QWheelEvent wheel(middle, view.mapToGlobal(middle), {}, {0, -120}, {}, {}, Qt::NoScrollPhase, false);
      QCoreApplication::sendEvent(&view, &wheel);
    }
    const QRect zoomed = box.CropRect().ToRect();
    EXPECT_LT(zoomed.width(), whole.width());
    QTest::mousePress(&view, Qt::LeftButton, {}, middle);
    for (const int way : {6, 12}) moveTo(middle + QPoint(way, 0), Qt::LeftButton);
    QTest::mouseRelease(&view, Qt::LeftButton, {}, middle + QPoint(12, 0));
    EXPECT_LT(box.CropRect().Left, zoomed.left());
  }

  /// The second photo stands twice, the second time with a smaller part of it.
  static void FillThePages() {
    auto& pool = Shown<TPhotoList>("vrtPool");
    auto& strip = Shown<TPageStripList>("vrtPages");
    TEditorContext& editor = frmCreativeEditor->Context();
    const auto place = [&](int photo) {
      pool.SelectOnly(photo);
      QTest::keyClick(&pool, Qt::Key_Return);
    };
    for (const int photo : {0, 1, 2}) {
      place(photo);
      QTest::keyClick(&strip, Qt::Key_Right);
    }
    place(1);
    CropByHand(*editor.View.viewport(), *PhotoBoxes(editor.Page()).at(0));
    EXPECT_TRUE(WaitUntil([&] { return pool.Loader().Files().size() >= 4; }));
    Shot("3-editor");
    QTest::keyClick(&strip, Qt::Key_Right);
    Click(Shown("btnCliparts"));
    auto& cliparts = Shown<TThumbnailList>("vrtCliparts");
    cliparts.SelectOnly(cliparts.ItemAt({50, 50}));
    QTest::keyClick(&cliparts, Qt::Key_Return);
    Click(Shown("btnTextBox"));
    QTest::keyClicks(&editor.View, Caption);
    WhenShown<TfrmCreativeEditorDescription>([](TfrmCreativeEditorDescription& dialog) {
      dialog.edDescription->selectAll();
      QTest::keyClicks(dialog.edDescription, "Sommer");
      Shot("4-title", dialog);
      Click(*dialog.btnNextTwo);
    });
    Click(Shown("btnSave"));
  }

  /// By the editor's button or the list's: both ask the same.
  static void PutItIntoTheBasket(QWidget& button) {
    WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& emptyPages) { Click(*emptyPages.Buttons.btnNo); });
    WhenShown<TfrmCrossselling>([](TfrmCrossselling& boxes) {
      Shot("5-box", boxes);
      Click(*boxes.btnForward);
    });
    WhenShown<TfrmCreativeEditorPreviewAdv>([](TfrmCreativeEditorPreviewAdv& preview) {
      Shot("6-preview", preview);
      preview.btnForward->click();
    });
    Click(button);
  }

  void Buy() {
    auto& basket = Shown<TfrmShoppingBasket>();
    for (const char* choice : {"rbtOnline", "rbtHome", "rbtInvoice", "chbTerms"}) Click(Shown(choice));
    QTest::keyClicks(&Shown<QComboBox>("cbbTitle"), "Frau");
    for (const auto& [edit, text] : {std::pair{"edtFirstname", "Anna"},
                                     {"edtLastname", "Berger"},
                                     {"edtStreet", "Lindenweg"},
                                     {"edtStreetnumber", "4"},
                                     {"edtZip", "10117"},
                                     {"edtCity", "Berlin"},
                                     {"edtEmail", "anna@example.org"}})
      QTest::keyClicks(&Shown<QLineEdit>(edit), text);
    Shot("7-basket");
    ShownTotal = basket.lblTotal->text().remove(QRegularExpression("\\D"));
    WhenShown([this](TForm& message) {
      Shot("8-order-number", message);
      if (auto* html = dynamic_cast<TfrmMsgDlgHtm*>(&message)) Confirmation = html->lblMessage->Html();
      message.close();
    });
    Click(Shown("btnForward"));
  }

  static void InTheList(const std::function<void(TfrmProjects&)>& act) {
    WhenShown<TfrmProjects>(act);
    Click(Shown("MENUMYPROJECTS"));
  }
  static QStringList Titles(const TfrmProjects& list) {
    QStringList titles;
    const QAbstractItemModel& rows = *list.sgProjects->model();
    for (int row = 0; row < rows.rowCount(); ++row) titles << rows.index(row, 0).data().toString();
    return titles;
  }
  static void Mark(TfrmProjects& list, int row, Qt::KeyboardModifiers keys = {}) {
    QTableView& grid = *list.sgProjects;
    QTest::mouseClick(grid.viewport(), Qt::LeftButton, keys,
                      grid.visualRect(grid.model()->index(row, 0)).center());
  }
  static void GiveTitle(QPushButton& button, const QString& title) {
    WhenShown<TfrmCreativeEditorDescription>([=](TfrmCreativeEditorDescription& dialog) {
      dialog.edDescription->setText(title);
      Click(*dialog.btnNextOne);
    });
    Click(button);
  }
  void ChooseArchive(QPushButton& button) const {
    WhenShown<TfrmCreativeEditorSaveDialog>([this](TfrmCreativeEditorSaveDialog& dialog) {
      dialog.ftShellTree->BrowseTo(Folder.path());
      if (FileExists(Folder.filePath("Buch.EXP"))) {
        EXPECT_TRUE(WaitUntil([&] { return dialog.flShellList->count() == 1; }));
        dialog.flShellList->setCurrentRow(0);
      } else {
        dialog.edtFilename->setText("Buch");
      }
      Shot("list-archive", dialog);
      Click(*dialog.btnSave);
    });
    Click(button);
  }

  static std::vector<TdtpCropBitmap*> PhotoBoxes(TdtpPage& page) {
    std::vector<TdtpCropBitmap*> boxes;
    CreativeEditorTools::ForEachPhotoBox(page, [&](TdtpCropBitmap& box) {
      if (TDtpShapeHelper::IsShapePrintable(box.Tag(), box.GetName())) boxes.push_back(&box);
    });
    return boxes;
  }

  /// What the page engine prints where the box stands, with nothing over it.
  static QImage Printed(TdtpPage& page, TdtpCropBitmap& box) {
    constexpr float dpm = 4;
    for (TdtpShape* shape : ShapesOf(page)) shape->SetVisible(shape == &box);
    QImage sheet(qRound(page.DocWidth() * dpm), qRound(page.DocHeight() * dpm), QImage::Format_RGB32);
    QPainter painter(&sheet);
    page.Print(painter, sheet.rect(), {});
    painter.end();
    return sheet.copy(
        QRectF(box.DocLeft() * dpm, box.DocTop() * dpm, box.DocWidth() * dpm, box.DocHeight() * dpm)
            .toRect());
  }

  static void ExpectPrintOf(TdtpPage& page, TdtpCropBitmap& box, const QImage& received) {
    constexpr double pixelsPerMillimetre = 300 / 25.4;
    EXPECT_NEAR(double(received.width()) / received.height(), box.DocWidth() / box.DocHeight(), 0.01);
    // A photo is never enlarged.
    const QString workingCopy = box.Image().GetFileName();
    const QString photo = QString(workingCopy).replace("/Thumbnails/", "/Images/");
    const double available = double(box.CropRect().ToRect().width()) * QImageReader(photo).size().width() /
                             QImageReader(workingCopy).size().width();
    EXPECT_NEAR(received.width(), std::min(box.DocWidth() * pixelsPerMillimetre, available), 2);
    const auto small = [](const QImage& image) {
      return TBitmap32::FromImage(image.scaled(96, 96, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    };
    EXPECT_LT(MeanDifference(small(received), small(Printed(page, box))), 2);
  }

  void CompareWithThePages(const TOrderService::TOrder& order) const {
    const QString id = ChangeExtension(FileNameOf(ProjectFile), {}), folder = order.File(id + '/');
    TdtpDocument own, received;
    own.LoadFromFile(ProjectPaths::DatFileOf(ProjectFile));
    received.LoadFromFile(folder + id + ".dat");
    ASSERT_EQ(received.GetPageCount(), own.GetPageCount());
    QStringList unused = ListFiles(folder, "*.jpg;*.png"), texts;
    EXPECT_EQ(unused.size(), 6) << "four photo boxes, the background of the cover and a clipart";
    const QStringList cliparts = ListFiles(folder, "*.png");
    ASSERT_EQ(cliparts.size(), 1);
    EXPECT_EQ(ReadFile(folder + cliparts[0]),
              ReadFile(FolderOf(ProjectFile) + id + "/Thumbnails/" + cliparts[0]));
    for (int index = 0; index < own.GetPageCount(); ++index) {
      SCOPED_TRACE(index);
      TdtpPage &page = *own.GetLoadedPages(index), &sentPage = *received.GetLoadedPages(index);
      for (TdtpShape* shape : ShapesOf(sentPage)) {
        EXPECT_TRUE(TDtpShapeHelper::IsShapePrintable(shape->Tag(), shape->GetName()))
            << qPrintable(shape->GetName());
        if (const auto* text = dynamic_cast<TdtpTextBaseShape*>(shape)) texts << text->Text();
        if (shape->ClassName() == "TdtpBitmapShape") {
          EXPECT_TRUE(
              unused.removeOne(FileNameOf(static_cast<TdtpBitmapShape*>(shape)->Image().GetFileName())));
        }
      }
      const auto boxes = PhotoBoxes(page), sentBoxes = PhotoBoxes(sentPage);
      ASSERT_EQ(sentBoxes.size(), boxes.size());
      for (size_t each = 0; each < boxes.size(); ++each) {
        const QString name = FileNameOf(sentBoxes[each]->Image().GetFileName());
        ASSERT_TRUE(unused.removeOne(name.toUpper())) << qPrintable(name);
        ExpectPrintOf(page, *boxes[each], QImage(folder + name.toUpper()));
      }
    }
    EXPECT_EQ(unused, QStringList());
    EXPECT_TRUE(texts.contains(Caption)) << qPrintable(texts.join('|'));
  }

  static constexpr char Caption[] = "Ein Tag am Meer";
  QString ProjectFile, ShownTotal, Confirmation;
};

TEST_F(WholeRoad, ANewBookArrivesAtTheShopAsItsPagesShowIt) {
  RunProgram([this] {
    StartABook();
    FillThePages();
    PutItIntoTheBasket(Shown("btnForward"));
    Buy();
    Shot("9-start-again");
    for (const QWidget* control : MainWindow()->findChildren<QWidget*>())
      EXPECT_TRUE(control->isWindow() || !control->internalWinId())
          << qPrintable(control->objectName()) << " would stay unpainted on a real screen";
    IApplicationController& controller = *MainApp.GetController();
    EXPECT_EQ(controller.GetActiveModule(), controller.GetMainModule());
    EXPECT_EQ(MainApp.GetContainer()->GetBasket().GetProjectReferencesCount(), 0);

    const auto orders = (*Shop)->Service<TOrderService>().Orders();
    ASSERT_EQ(orders.size(), 1U);
    EXPECT_EQ(orders[0].State, "accepted");
    EXPECT_TRUE(Confirmation.contains("Ihre Auftragsnummer: " + orders[0].Id.mid(4)))
        << qPrintable(Confirmation);
    EXPECT_EQ(orders[0].Document()->Root().Child("items").AttributeOr("total"), ShownTotal);
    CompareWithThePages(orders[0]);

    EXPECT_NE(TXmlDocument::FromFile(ProjectFile)->Root().AttributeOr("transmitted"), "");
    controller.ExecuteOnTop("CREATIVEEDITOR", FileNameParam(ProjectFile));
    Shown("btImagePoolAppend");
    EXPECT_EQ(frmCreativeEditor->Context().Offers.GetDistributedImages().size(), 3);
    controller.Back();
  });
}

TEST_F(WholeRoad, ADecoratedPageInAnotherFormatArrivesWithAllItsPictures) {
  RunProgram([this] {
    StartABook();
    FillThePages();
    TEditorContext& editor = frmCreativeEditor->Context();
    editor.Document.SetCurrentPageIndex(1);
    SetBackground(editor, {ResourcesFolder() + "Backgrounds/zitronen.jpg", "TILE"}, {"BACKGROUND", 1, 1});
    editor.Document.AddToSelection(CreativeEditorTools::FindShapeByName("IMAGE", editor.Page()));
    editor.Commands.acShapeRotateLeft.trigger();
    SetMask(editor, scopePage, true, ResourcesFolder() + "Masks/maske-herz.png");
    SetFrame(editor, scopePage, {}, 4);
    SetShadow(editor, scopePage, true, {});
    AddClipart(editor, ResourcesFolder() + "Cliparts/lichtschein.png", QPointF(20, 20), 2);
    AddQrCode(editor, {qrText, 8, {}, "Hallo"});
    ChangeQrCode(editor, *ShapeRoles::AsQrCode(CreativeEditorTools::FindShapeByName("QRCODE", editor.Page())),
                 {qrText, 8, {}, "Grüße"});
    WhenShown<TfrmCreativeEditorOptions>([](TfrmCreativeEditorOptions& dialog) {
      Click(*dialog.Groups[1]->Item("GLO"));
      Click(*dialog.Groups[0]->Item("A5"));
      Click(*dialog.btnForward);
    });
    WhenShown<TfrmViewerHtmlMessage>([](TForm& note) { note.close(); });
    editor.Commands.acProductChange.trigger();
    PutItIntoTheBasket(Shown("btnForward"));
    Buy();

    const auto orders = (*Shop)->Service<TOrderService>().Orders();
    ASSERT_EQ(orders.size(), 1U);
    const QString orderFile = orders[0].File(ListFiles(orders[0].File({}), "*.inf").value(0));
    EXPECT_TRUE(ReadFile(orderFile).contains("FB-A5-24-GLO"));
    const QString id = ChangeExtension(FileNameOf(ProjectFile), {}), folder = orders[0].File(id + '/');
    TdtpDocument received;
    received.LoadFromFile(folder + id + ".dat");
    const auto page = TXmlDocument::Create("Page");
    received.GetLoadedPages(1)->SaveToXml(page->Root());
    const QString xml = page->ToBytes();
    int named = 0;
    for (const auto& file : QRegularExpression("<FileName>(.+\\.(?i:jpg|png))</FileName>").globalMatch(xml)) {
      EXPECT_TRUE(FileExists(folder + FileNameOf(file.captured(1)))) << qPrintable(file.captured(1));
      ++named;
    }
    EXPECT_EQ(named, 6) << "the background, a photo and a clipart with their masks, and the code";
  });
}

TEST_F(WholeRoad, ACalendarArrivesWithTheDesignAndTheMonthsThatTheEditorShowedLast) {
  auto& service = (*Shop)->Service<TCalendarDesignService>();
  service.SetToday({2030, 6, 1});
  RunProgram([&] {
    static_cast<TfrmMain*>(MainWindow())->ExecuteActionLink("SELECTPRODUCT;KALEND");
    auto& tile = Shown<TArticleTile>({}, [](TArticleTile& each) { return each.CellId == "CAL003"; });
    Click(*tile.findChildren<QAbstractButton*>().last());
    auto& designs = Shown<TBrowserPane>("wbDesignSelection");
    ASSERT_TRUE(QSignalSpy(&designs, &TBrowserPane::NavigationFinished).wait(30000));
    WhenShown<TfrmCalendarSettings>([](TfrmCalendarSettings& dialog) {
      dialog.Frame->Select({2030, 11, "DE", "DE-BY"});
      Click(*dialog.Frame->btnConfirm);
    });
    designs.Navigate((*Shop)->Address("/design/design-chosen?designId=304"));
    auto& tab = Shown<QWidget>("btnCalendarSettings", [](QWidget&) {
      const TEditorContext& editor = frmCreativeEditor->Context();
      return !editor.Busy && editor.xmlProject->Root().Child("design").AttributeIs("name", "Jahreszeiten");
    });
    ProjectFile = Variables::Project.FileName;

    Click(tab);
    auto& settings = Shown<TfraCalendarSettings>();
    settings.cbStartMonths->setCurrentIndex(11);
    settings.cbRegions->Choose("DE-SN");
    Click(*settings.btnConfirm);
    service.TakeRenderedLayers();
    Click(Shown("btnDesignService"));
    auto& list = Shown<TThumbnailList>("lvDesigns");
    list.SelectOnly(1);
    QTest::keyClick(&list, Qt::Key_Return);
    Shot("calendar");
    QStringList shown = service.TakeRenderedLayers();
    ASSERT_EQ(shown.size(), 2 + 12 * 3);
    EXPECT_TRUE(
        shown.last().endsWith("/3024/render?Year=2031&Month=11&Region=DE-SN&Country=DE&Resolution=Low"));
    MainApp.GetController()->Back();

    MainApp.GetContainer()->GetBasket().AddProjectFile(ProjectFile, 1);
    MainApp.GetController()->ExecuteOnTop("SHOPPINGBASKET");
    Buy();
    EXPECT_EQ(service.TakeRenderedLayers(), shown.replaceInStrings("&Resolution=Low", ""));
    const auto orders = (*Shop)->Service<TOrderService>().Orders();
    ASSERT_EQ(orders.size(), 1U);
    const QString id = ChangeExtension(FileNameOf(ProjectFile), {}), folder = orders[0].File(id + '/');
    const QStringList layers = ListFiles(folder, "0*.png");
    EXPECT_EQ(layers.size(), shown.size());
    for (const QString& name : layers)
      EXPECT_EQ(QImageReader(folder + name).size(),
                QImageReader(ResolvePath(FolderOf(ProjectFile) + id + "/Thumbnails/" + name)).size() * 2)
          << qPrintable(name);
    // The pages that arrive show those layers where the customer's own show theirs.
    TdtpDocument own, received;
    own.LoadFromFile(ProjectPaths::DatFileOf(ProjectFile));
    received.LoadFromFile(folder + id + ".dat");
    const auto pictures = [](TdtpDocument& document) {
      QStringList all;
      for (int index = 0; index < document.GetPageCount(); ++index)
        for (TdtpShape* shape : ShapesOf(*document.GetLoadedPages(index)))
          if (auto* layer = dynamic_cast<TdtpBitmapShape*>(shape);
              layer && layer->GetName().startsWith("DESIGN"))
            all << QString::asprintf(
                "%s %.2f %.2f %.2f %.2f %.1f", qPrintable(FileNameOf(layer->Image().GetFileName()).toUpper()),
                layer->DocLeft(), layer->DocTop(), layer->DocWidth(), layer->DocHeight(), layer->DocAngle());
      return all;
    };
    EXPECT_EQ(pictures(received).size(), layers.size());
    EXPECT_EQ(pictures(received), pictures(own));
  });
}

TEST_F(WholeRoad, ACopyThatHasTravelledIsOpenedAndOrderedFromTheList) {
  RunProgram([this] {
    InTheList([](TfrmProjects& list) {
      Shot("list-empty", list);
      EXPECT_TRUE(list.btnImport->isEnabled() && !list.btnDelete->isEnabled() &&
                  !list.btnForward->isEnabled());
      QTest::keyClick(&list, Qt::Key_Escape);
    });
    StartABook();
    FillThePages();
    MainApp.GetController()->Back();

    InTheList([this](TfrmProjects& list) {
      const QString title = "Zwei Wochen an der Ostsee mit Oma, Opa, allen Kindern und dem Hund";
      GiveTitle(*list.btnDuplicate, "Kopie");
      EXPECT_EQ(Titles(list), (QStringList{"Sommer", "Kopie"}));
      Mark(list, 1);
      GiveTitle(*list.btnRename, title);
      Shot("list-full", list);
      ChooseArchive(*list.btnExport);
      QTest::mouseClick(list.sgProjects->horizontalHeader()->viewport(), Qt::LeftButton, {}, {20, 10});
      EXPECT_EQ(Titles(list), (QStringList{"Sommer", title}));

      Mark(list, 0, Qt::ControlModifier);
      EXPECT_FALSE(list.btnForward->isEnabled());
      WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& question) { Click(*question.Buttons.btnYes); });
      Click(*list.btnDelete);
      EXPECT_EQ(Titles(list), QStringList());
      ChooseArchive(*list.btnImport);
      EXPECT_EQ(Titles(list), QStringList{title});
      Click(*list.btnForward);
    });
    Shown("btImagePoolAppend");
    EXPECT_NE(std::exchange(ProjectFile, Variables::Project.FileName), Variables::Project.FileName);
    EXPECT_EQ(frmCreativeEditor->Context().Offers.GetDistributedImages().size(), 3);
    MainApp.GetController()->Back();

    InTheList([](TfrmProjects& list) { PutItIntoTheBasket(*list.btnBasket); });
    InTheList([](TfrmProjects& list) {
      EXPECT_FALSE(list.btnBasket->isEnabled());
      WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& question) { Click(*question.Buttons.btnYes); });
      WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& refusal) { refusal.close(); });
      Click(*list.btnDelete);
      Shot("list-in-basket", list);
      Click(*list.btnBackward);
    });
    Buy();
    const auto orders = (*Shop)->Service<TOrderService>().Orders();
    ASSERT_EQ(orders.size(), 1U);
    CompareWithThePages(orders[0]);
  });
}

TEST_F(WholeRoad, OldProductsAreOrderedThoughNoEditorOpensThem) {
  QStringList files;
  RunProgram([&] {
    files = {OldProjects::Wall(), OldProjects::Designed("LAS000001"), OldProjects::Prints()};
    MainApp.GetContainer()->GetBasket().AddProjectFile(files.last(), 1);
  });
  RunProgram([&] {
    TBasket& basket = MainApp.GetContainer()->GetBasket();
    const auto expectTheSentence = [&](QWidget& control) {
      const auto state = [&] {
        QByteArrayList contents = {basket.GetProjectReferenceKeys().join(' ').toUtf8()};
        for (const QString& file : files) contents << ReadFile(file);
        return contents;
      };
      const QByteArrayList before = state();
      WhenShown<TfrmMsgDlg>([](TfrmMsgDlg& message) {
        EXPECT_TRUE(message.lblMessage->text().endsWith("Sie können es weiterhin bestellen."));
        message.close();
      });
      Click(control);
      ProcessMessages();
      EXPECT_EQ(state(), before);
    };
    for (const int row : {0, 1})
      InTheList([&](TfrmProjects& list) {
        EXPECT_EQ(Titles(list), (QStringList{"Oma & Opa <3", "Flur"}));
        Mark(list, row);
        expectTheSentence(*list.btnForward);
        WhenShown<TfrmCreativeEditorPreviewAdv>([&](TfrmCreativeEditorPreviewAdv& preview) {
          Shot(row == 0 ? "old-engraving" : "old-wall", preview);
          preview.btnForward->click();
        });
        Click(*list.btnBasket);
      });
    ASSERT_EQ(basket.GetProjectReferencesCount(), 3);
    expectTheSentence(Shown("lblEdit"));
    Buy();

    // Each workshop gets an order of its own.
    int total = 0;
    QMap<QString, qsizetype> pictures;
    for (const TOrderService::TOrder& order : (*Shop)->Service<TOrderService>().Orders()) {
      EXPECT_EQ(order.State, "accepted");
      total += order.Document()->Root().Child("items").AttributeOr("total").toInt();
      for (const QString& file : files)
        pictures[FileNameOf(file).left(3)] +=
            ListFiles(order.File(ProjectPaths::IdOf(file)), "*.jpg;*.png;*.off").size();
    }
    EXPECT_EQ(total, ShownTotal.toInt());
    EXPECT_EQ(pictures, (QMap<QString, qsizetype>{{"LAS", 1}, {"PHO", 3}, {"PWA", 3}}));
    EXPECT_EQ(basket.GetProjectReferencesCount(), 0);
  });
}

}  // namespace
