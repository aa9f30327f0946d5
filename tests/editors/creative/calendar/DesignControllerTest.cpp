#include "editors/creative/calendar/DesignController.h"
#include "editors/creative/calendar/StoredCalendar.h"
#include "editors/creative/calendar/fraCalendarSettings.h"
#include "editors/creative/calendar/fraDesign.h"
#include "editors/creative/calendar/frmCalendarSettings.h"
#include "editors/creative/context/EditorGuards.h"
#include "editors/creative/context/ShapeRoles.h"
#include "editors/creative/interaction/TextCommands.h"
#include "editors/creative/pages/PagesController.h"
#include "foundation/config/ConnectionsXmlHelper.h"
#include "foundation/core/Broker.h"
#include "operations/books/ProjectConvert.h"
#include "operations/shapes/ShapeQueries.h"
#include "platform/controls/ChoiceBox.h"
#include "platform/thumbnails/ThumbnailList.h"
#include "projects/files/EditorParams.h"
#include "projects/model/Project.h"
#include "sampleshop/SampleShop.h"
#include "shell/modules/ModuleExceptions.h"
#include "support/FullDisk.h"
#include "support/NewProjectFixture.h"
#include "support/Shots.h"
#include "support/SmallDesignService.h"

#include <QBoxLayout>
#include <QMimeData>
#include <QPushButton>

namespace {

/// An editor with the page, the strip and the two tabs, opened as its window opens it.
struct TCalendarEditor {
  TCalendarEditor(const TActionParam& param, const QString& file) {
    auto* row = new QHBoxLayout(&Window);
    row->addWidget(&Context.View, 1);
    row->addWidget(&Context.Sheets);
    Context.Sheets.setFixedWidth(250);
    Window.resize(1022, 580);
    Window.show();
    Designs.SetParams(param, file);
    Context.ProjectLoad(file);
    Context.Notices.Loaded.Call();
    for (const TEditorTab tab : {tabDesignService, tabCalendarSettings}) Context.Sheets.SetInUse(tab, true);
    Context.Sheets.SelectTab(tabCalendarSettings);
    Designs.FormShow();
    Context.Commands.acFileSave.Serve([] {});
    Context.UpdateMenu();
  }
  ~TCalendarEditor() { Context.Close(); }

  void Choose(int designId) const {
    Designs.fraDesign->SelectDesign(designId);
    emit Designs.fraDesign->List->ItemActivated(0);
  }
  void Confirm(const TCalendarSettings& settings) const {
    Designs.fraCalendarSettings->Select(settings);
    emit Designs.fraCalendarSettings->OnConfirmClick();
  }

  /// As the customer does in one of the boxes, without confirming it.
  static void Pick(TChoiceBox& box, const QString& id) {
    ASSERT_TRUE(box.Choose(id));
    emit box.activated(box.currentIndex());
  }

  TForm Window;
  TEditorContext Context{Window};
  TDesignController Designs{Context};
  TPagesController Pages{Context};
};

class CalendarEditor : public TNewProjectFixture {
 protected:
  struct TCustomer : TNullUiServices {
    using TNullUiServices::ShowWarningMessage;
    void ShowInfoMessage(const QString& message) override { Hear(message); }
    void ShowWarningMessage(const QString& message) override { Hear(message); }
    void ShowInfoMessageHtm(const QString& html) override { Hear(html); }
    TConfirmationType GetUserConfirmationHtm(const QString& html, const QStringList&) override {
      Hear(html);
      if (!Reconnect) return ctYes;
      std::exchange(Reconnect, nullptr)();
      return ctNo;
    }
    void Hear(const QString& message) {
      EXPECT_FALSE(frmPleaseWait);
      Heard << QString(message).remove("<b>").left(24);
    }
    QStringList Heard;
    std::function<void()> Reconnect;
  };

  CalendarEditor() {
    PointPortalAt(ResourcesFolder(), Service.Server.Port());
    MainApp.SetUIServices(Customer);
  }
  void TearDown() override {
    EXPECT_FALSE(frmPleaseWait);
    EXPECT_EQ(Heard(), "");
  }

  QString Heard() const { return std::exchange(Customer->Heard, {}).join('|'); }
  void BeOnline() {
    Service.Server.Serve(QUrl(TConnectionsXmlHelper().GetOnlineCheckUrl()).path().toLatin1(),
                         TServedAnswer{200, "ok"});
  }
  /// What the first step answers.
  bool Open(std::optional<int> designId = {}) {
    Editor.reset();
    Editor.emplace(
        designId ? TActionParam(CalendarDesignAndFilenameParam(File, *designId)) : FileNameParam(File), File);
    return Editor->Designs.FirstStep();
  }
  static void AnswerDialog() {
    WhenShown<TfrmCalendarSettings>([](TfrmCalendarSettings& dialog) {
      dialog.Frame->Select({2030, 11, "DE", "DE-BY"});
      dialog.Frame->btnConfirm->click();
    });
  }
  void OpenWithFirstDesign() {
    AnswerDialog();
    ASSERT_TRUE(Open(1));
  }

  /// What the files say: design and settings of the project, and the lowest picture of the third month.
  QString Stored() const {
    const auto project = TXmlDocument::FromFile(File);
    const TCalendarSettings settings = StoredCalendar::ReadSettings(project->Root());
    QString picture = "nothing";
    const auto document = OpenDocument(File);
    for (TdtpShape* shape : ShapesOf(*document->GetLoadedPages(3)))
      if (shape->GetName() == "DESIGNBACKGROUND")
        picture = TSmallDesignService::Meaning(*ShapeRoles::AsBitmap(shape)->Image().GetBitmap());
    return Format("%s %d-%d %s: %s", {StoredCalendar::ReadDesignName(project->Root()), settings.StartYear,
                                      settings.StartMonth, settings.RegionCode, picture});
  }
  static constexpr auto AtFirst = "Hell 2030-11 DE-BY: 11 2031-01";

  TSmallDesignService Service;
  const std::shared_ptr<TCustomer> Customer = std::make_shared<TCustomer>();
  const QString File = NewProject("CAL000001");
  std::optional<TCalendarEditor> Editor;
};

TEST_F(CalendarEditor, MakesACalendarAndChangesDesignAndStart) {
  OpenWithFirstDesign();
  EXPECT_EQ(Stored(), AtFirst);
  EXPECT_EQ(Editor->Context.Offers.PageCaptions().mid(0, 4).join(' '), "Deckblatt 11.2030 12.2030 01.2031");
  SaveShot(Editor->Window, "calendar-tab");

  Editor->Confirm({2031, 2, "AT", "AT-ALL"});
  EXPECT_EQ(Stored(), "Hell 2031-2 AT-ALL: 11 2031-04");
  EXPECT_EQ(Editor->Context.Offers.PageCaptions()[1], "02.2031");

  Editor->Designs.fraDesign->SelectDesign(2);
  const TDropSources& drops = Editor->Context.Drops;
  TPageDrop drop;
  drops.HandlerOf (*drops.MimeDataOf(*Editor->Designs.fraDesign->List))(drop);
  EXPECT_EQ(Stored(), "Dunkel 2031-2 AT-ALL: 21 2031-04");
  EXPECT_FALSE(drop.MarksModified || Editor->Context.Document.Modified());

  Service.Server.ForgetCalls();
  Editor->Choose(2);
  Editor->Confirm({2031, 2, "AT", "AT-ALL"});
  EXPECT_TRUE(Service.Server.Calls().empty());

  ASSERT_TRUE(Open());
  EXPECT_EQ(Service.Server.Calls().size(), 4u) << "designs, two teasers and the countries; no layer";
  EXPECT_EQ(Editor->Designs.fraDesign->GetSelectedDesignId(), 2);
  EXPECT_EQ(Editor->Designs.fraCalendarSettings->GetSelection(),
            (TCalendarSettings{2031, 2, "AT", "AT-ALL"}));

  ASSERT_TRUE(Open(1)) << "a passed design is applied without a question";
  EXPECT_EQ(Stored(), "Hell 2031-2 AT-ALL: 11 2031-04");
}

TEST_F(CalendarEditor, TextsInTheDesignsColourTakeThatOfTheNextOne) {
  const auto design = [this](int id, const QString& name, const QString& color) {
    QJsonObject made = Service.Design(id, name, {Service.Layer(10 * id, "BACKGROUND")});
    made["textSettings"] = QJsonObject{{"size", 18}, {"hexColor", color}};
    return made;
  };
  Service.Offer({design(1, "Hell", "#333333"), design(2, "Marine", "#ffffff")});
  OpenWithFirstDesign();
  TdtpDocument& document = Editor->Context.Document;
  const auto addText = [&document](TColor color) {
    auto text = std::make_unique<TdtpPolygonMemo>();
    text->SetText("Oma wird 80");
    text->SetFontColor(color);
    text->SetName("MEMO");
    document.GetLoadedPages(5)->ShapeAdd(std::move(text));
  };
  for (const quint32 color : {0x333333U, 0x0000FFU}) addText({color});
  Editor->Choose(2);
  QList<quint32> colors;
  for (TdtpShape* shape : ShapesOf(*document.GetLoadedPages(5)))
    if (shape->GetName() == "MEMO") colors << ShapeRoles::AsText(shape)->FontColor().Value;
  EXPECT_EQ(colors, QList<quint32>({0xFFFFFF, 0x0000FF})) << "the customer's own red stays";
}

TEST_F(CalendarEditor, EachSheetHasAPlaceForItsFirstTextWhichFollowsTheDesign) {
  const auto design = [this](int id, const QString& name, double monthTop, double coverTop) {
    return Service.Design(id, name,
                          {Service.Layer(10 * id, "BACKGROUND"),
                           Service.Layer(10 * id + 1, "CUSTOMER_TEXT", {300, monthTop, 1200, 300}),
                           Service.Layer(10 * id + 2, "CUSTOMER_TEXT_COVER", {600, coverTop, 900, 300})});
  };
  Service.Offer({design(1, "Hell", 1500, 3000), design(2, "Dunkel", 600, 900)});
  OpenWithFirstDesign();
  TEditorContext& context = Editor->Context;
  const TTextCommands commands(context);
  const auto addText = [&](int sheet) {
    context.Document.SetCurrentPageIndex(sheet);
    context.Commands.acShapeAddText.trigger();
    CreativeEditorTools::EditClose(context.Document);
    return ShapeRoles::AsTextBox(ShapesOf(context.Page())[context.GetImageShapeInsertIndex() - 1]);
  };
  /// In pixels of the layers.
  const auto corner = [](const TdtpShape* text) {
    return QPoint(qRound(text->DocLeft() * 300 / 25.4), qRound(text->DocTop() * 300 / 25.4));
  };
  std::vector<TdtpPolygonMemo*> texts;
  for (const int sheet : {0, 1, 2, 3, 1, 1}) texts.push_back(addText(sheet));
  EXPECT_EQ(texts[0]->FontName(), "Arial") << "the design names none";
  texts[1]->SetText("Ein Sommer an der See, mit Oma, Opa und allen Enkeln");
  texts[3]->DocMove(50, 50);
  const QPoint step = corner(texts[4]) - corner(texts[1]);
  EXPECT_EQ(corner(texts[5]), corner(texts[4]) + step) << "they follow each other";
  const auto corners = [&] {
    return QList<QPoint>{corner(texts[0]), corner(texts[1]), corner(texts[2]), corner(texts[3])};
  };
  const QList<QPoint> atFirst = {{600, 3000}, {300, 1500}, {300, 1500}, {591, 591}};
  EXPECT_EQ(corners(), atFirst);
  Editor->Choose(2);
  EXPECT_EQ(corners(), QList<QPoint>({{600, 900}, {300, 600}, {300, 600}, {591, 591}}));
  Editor->Choose(1);
  EXPECT_EQ(corners(), atFirst);

  context.Document.SetCurrentPageIndex(2);
  CreativeEditorTools::SelectAll(context.Document);
  context.Document.Group();
  EXPECT_EQ(corner(addText(2)), atFirst[2] + step) << "that in the group is the first";
}

TEST_F(CalendarEditor, TellsOfAFailedChangeAndKeepsTheCalendar) {
  OpenWithFirstDesign();
  const TServedAnswer noLine{.Fault = TServerFault::HangUp};
  const struct {
    TServedAnswer Answer;
    bool IsOnline;
    const char* Heard;
  } cases[] = {{noLine, false, "Sie sind nicht mit dem I"},
               {noLine, true, "Das Design für Ihren Kal"},
               {{503}, true, "Das Design für Ihren Kal"},
               {{429}, true, "76"}};
  for (const auto& [answer, isOnline, heard] : cases) {
    if (isOnline) BeOnline();
    for (const char* days : {"/layers/13/render", "/layers/23/render"}) Service.Serve(days, answer);
    for (const bool isDesign : {true, false}) {
      SCOPED_TRACE(heard + std::string(isDesign ? ", design" : ", settings"));
      try {
        isDesign ? Editor->Choose(2) : Editor->Confirm({2031, 2, "AT", "AT-ALL"});
      } catch (const EUserException& error) {
        Customer->Hear(QString::number(error.Usercode()));
      }
      EXPECT_EQ(Heard(), heard);
      EXPECT_EQ(Stored(), AtFirst);
      EXPECT_EQ(Editor->Designs.fraDesign->GetSelectedDesignId(), 1);
      EXPECT_EQ(Editor->Designs.fraCalendarSettings->GetSelection().RegionCode, "DE-BY");
      EXPECT_FALSE(Editor->Context.Busy || Editor->Context.Updating);
    }
  }
}

TEST_F(CalendarEditor, WhoSavesNeedNotConfirmWhatHeHasChosen) {
  OpenWithFirstDesign();
  const auto isLit = [this] {
    EXPECT_EQ(Editor->Context.IsModified(), Editor->Context.Commands.acFileSave.isEnabled());
    return Editor->Context.IsModified();
  };
  const auto region = [this] { return Editor->Designs.fraCalendarSettings->cbRegions; };
  EXPECT_FALSE(isLit());
  TCalendarEditor::Pick(*region(), "DE-ALL");
  EXPECT_TRUE(isLit());
  TCalendarEditor::Pick(*region(), "DE-BY");
  EXPECT_FALSE(isLit());

  TCalendarEditor::Pick(*region(), "DE-ALL");
  BeOnline();
  Service.Serve("/layers/13/render", {503});
  for (const char* again : {"once", "twice"}) {
    SCOPED_TRACE(again);
    EXPECT_FALSE(Editor->Context.SaveAsShown());
    EXPECT_EQ(Heard(), "Das Design für Ihren Kal");
    EXPECT_EQ(Stored(), AtFirst);
    EXPECT_EQ(region()->ChosenId(), "DE-ALL");
    EXPECT_TRUE(isLit());
  }
  EXPECT_FALSE(Editor->Context.SaveToLeave());
  EXPECT_EQ(Heard(), "Das Design für Ihren Kal");
  EXPECT_EQ(region()->ChosenId(), "DE-BY");
  EXPECT_FALSE(isLit()) << "he could never leave with his work saved";

  TCalendarEditor::Pick(*region(), "DE-ALL");
  Service.ServeLayer(13);
  EXPECT_TRUE(Editor->Context.SaveAsShown());
  EXPECT_EQ(Stored(), "Hell 2030-11 DE-ALL: 11 2031-01");
  EXPECT_FALSE(isLit());

  Service.Serve("/holidays/countries", {200, R"([{"name":"Deutschland","code":"DE","years":[2031],
    "regions":[{"name":"Bayern","code":"DE-BY"},{"name":"Keine","code":"NONE"}]}])"});
  ASSERT_TRUE(Open());
  Service.Server.ForgetCalls();
  EXPECT_NE(region()->ChosenId(), "DE-ALL");
  EXPECT_FALSE(isLit()) << "the customer has not chosen that";
  EXPECT_TRUE(Editor->Context.SaveAsShown());
  EXPECT_TRUE(Service.Server.Calls().empty());
  EXPECT_EQ(Stored(), "Hell 2030-11 DE-ALL: 11 2031-01");
}

TEST_F(CalendarEditor, WhoHasSetBirthdaysOnDaysIsToldThatTheseHaveMoved) {
  OpenWithFirstDesign();
  TEditorContext& context = Editor->Context;
  // As wide as new texts are: the middle of the box is not where the name stands.
  const auto text = [&](float x, float y, int tag) {
    auto made = std::make_unique<TdtpPolygonMemo>();
    made->SetName("MEMO");
    made->SetWordWrap(true);
    made->SetText("Oma");
    made->SetTag(tag);
    made->SetDocBounds(x, y, 188, 10);
    return context.Document.GetLoadedPages(4)->ShapeAdd(std::move(made));
  };
  const TChoiceBox& months = *Editor->Designs.fraCalendarSettings->cbStartMonths;
  int month = 0;
  const auto startsInAnotherMonth = [&] {
    TCalendarEditor::Pick(*Editor->Designs.fraCalendarSettings->cbStartMonths,
                          months.itemData(month++).toString());
    return context.SaveAsShown();
  };
  text(170, 130, ContentTag);
  text(170, 240, PlaceholderTag);
  EXPECT_TRUE(startsInAnotherMonth());
  text(170, 240, ContentTag);
  EXPECT_FALSE(startsInAnotherMonth()) << "he looks at his pages first";
  EXPECT_EQ(Heard(), "Die Tage stehen jetzt an");
  EXPECT_EQ(Stored(), "Hell 2030-2 DE-BY: 11 2030-04");
  EXPECT_TRUE(context.SaveAsShown());

  Editor->Confirm({2030, 2, "DE", "DE-ALL"});
  EXPECT_EQ(Heard(), "") << "other holidays leave the days where they are";
  TCalendarEditor::Pick(*Editor->Designs.fraCalendarSettings->cbStartYears, "2031");
  Editor->Designs.fraCalendarSettings->btnConfirm->click();
  EXPECT_EQ(Heard(), "Die Tage stehen jetzt an");

  Editor->Choose(2);
  EXPECT_EQ(Heard(), "Die Tage stehen jetzt an") << "this design has its days at the top";
  Editor->Choose(1);
  EXPECT_EQ(Heard(), "") << "all is on its day again";
}

TEST_F(CalendarEditor, AnotherFormatGetsItsOwnLayersOrIsRefused) {
  OpenWithFirstDesign();
  BeOnline();
  TEditorContext& context = Editor->Context;
  const TFloatRect place = Editor->Designs.GetTextBoxPosition(*context.Document.GetLoadedPages(1)).value();
  auto caption = std::make_unique<TdtpPolygonMemo>();
  caption->SetName("MEMO");
  caption->SetWordWrap(true);
  caption->SetFontName("Arial");
  caption->SetText("Ein Sommer an der See, mit Oma, Opa, allen Enkeln und dem Hund, der immer im Weg lag");
  caption->SetDocBounds(place.Left, place.Top, place.Width(), 20);
  caption->AdjustBounds();
  context.Document.GetLoadedPages(1)->ShapeAdd(std::move(caption));
  context.SaveDocument();
  const auto changeToA3 = [&](const std::function<void()>& save) {
    const TProjectTransaction transaction(context);
    context.xmlProject->Root().SetAttribute("article", "CAL000002");
    PortalTools::ProjectConvert(*context.xmlProject, context.Document, "CAL000001");
    Editor->Designs.FollowArticle(save);
  };
  const auto save = [&] { context.SaveDocument(); };
  const auto expectAsAtFirst = [&](const char* heard) {
    EXPECT_EQ(Heard(), heard);
    EXPECT_EQ(context.Article(), "CAL000001");
    EXPECT_EQ(Editor->Designs.fraDesign->GetSelectedDesignId(), 1);
    save();
    EXPECT_EQ(Stored(), AtFirst);
  };

  Service.Serve("/products/KA-A3-GLO/designs", {503});
  EXPECT_THROW(changeToA3(save), EArticleRefused);
  expectAsAtFirst("Die Designs für Ihren Ka");

  Service.Offer({Service.Design(3, "Neu", {Service.Layer(31, "BACKGROUND")})}, "KA-A3-GLO");
  EXPECT_THROW(changeToA3(save), EArticleRefused);
  expectAsAtFirst("Das Design Ihres Kalende");

  Service.Offer({Service.Design(4, "Hell",
                                {Service.Layer(41, "BACKGROUND"),
                                 Service.Layer(42, "CUSTOMER_TEXT", {3000, 600, 1200, 300})})},
                "KA-A3-GLO");
  Service.Serve("/layers/41/render", {503});
  EXPECT_THROW(changeToA3(save), EArticleRefused);
  expectAsAtFirst("Das Design für Ihren Kal");

  Service.ServeLayer(41);
  EXPECT_THROW(changeToA3([] { throw std::runtime_error("no room"); }), std::runtime_error);
  expectAsAtFirst("");

  changeToA3(save);
  EXPECT_EQ(Stored(), "Hell 2030-11 DE-BY: 41 2031-01");
  EXPECT_EQ(Editor->Designs.fraDesign->GetSelectedDesignId(), 4);
  const TdtpShape* text = CreativeEditorTools::FindShapeByName("MEMO", *context.Document.GetLoadedPages(1));
  EXPECT_NEAR(text->DocLeft(), 254, 0.01);
  EXPECT_NEAR(text->DocTop(), 50.8, 0.01);

  context.xmlProject->Root().SetAttribute("article", "CAL000001");
  PortalTools::ProjectConvert(*context.xmlProject, context.Document, "CAL000002");
  Editor->Designs.FollowArticle(save);
  EXPECT_NEAR(text->DocLeft(), place.Left, 0.01);
  EXPECT_NEAR(text->DocTop(), place.Top, 0.01);
  EXPECT_EQ(ListFolders(ChangeExtension(File, "")).filter("Aside"), QStringList());
}

TEST_F(CalendarEditor, TriesAgainWhenTheConnectionIsBack) {
  Service.Serve("/layers/13/render", {.Fault = TServerFault::HangUp});
  Customer->Reconnect = [this] { Service.ServeLayer(13); };
  OpenWithFirstDesign();
  EXPECT_EQ(Heard(), "Sie sind nicht mit dem I");
  EXPECT_EQ(Stored(), AtFirst);
}

TEST_F(CalendarEditor, StaysClosedWithoutItsDesigns) {
  EXPECT_THROW(Open(9), EAbortShow);
  EXPECT_EQ(Heard(), "Das Design für Ihren Kal");

  Service.Serve("/layers/13/render", {500});
  AnswerDialog();
  EXPECT_FALSE(Open(1));
  EXPECT_EQ(Heard(), "Das Design für Ihren Kal");
  EXPECT_EQ(Stored(), " -1--1 : nothing");

  Service.Serve("/holidays/countries", {503});
  EXPECT_THROW(Open(1), EAbortShow);
  EXPECT_EQ(Heard(), "Die Designs für Ihren Ka");
  Service.Serve("/holidays/countries", {200, "[{"});
  EXPECT_THROW(Open(1), EUserException);
}

TEST_F(CalendarEditor, OpensACalendarThatHasNoDesignOrHasLostIt) {
  AnswerDialog();
  ASSERT_TRUE(Open());
  EXPECT_EQ(Stored(), " 2030-11 DE-BY: nothing");
  const auto waitsForDesign = [this] {
    const TSheetPanel& sheets = Editor->Context.Sheets;
    return sheets.IsInFront(tabDesignService) && !sheets.IsTabEnabled(tabCalendarSettings) &&
           !Editor->Designs.GetCurrentDesign() && !Editor->Designs.GetTextBoxPosition(Editor->Context.Page());
  };
  EXPECT_TRUE(waitsForDesign());
  Editor->Choose(1);
  EXPECT_EQ(Stored(), AtFirst);
  EXPECT_TRUE(Editor->Context.Sheets.IsTabEnabled(tabCalendarSettings));
  SaveShot(Editor->Window, "design-tab");

  Service.Offer({Service.Design(3, "Neu", {Service.Layer(31, "BACKGROUND")})});
  ASSERT_TRUE(Open());
  EXPECT_EQ(Heard(), "Das Design dieses Kalend");
  EXPECT_TRUE(waitsForDesign());
  Editor->Context.SaveDocument();
  EXPECT_EQ(Stored(), AtFirst);
  Editor->Choose(3);
  EXPECT_EQ(Stored(), "Neu 2030-11 DE-BY: 31 2031-01");
}

TEST_F(CalendarEditor, WithoutACoverTheFirstSheetIsTheFirstMonth) {
  const auto document = OpenDocument(File);
  document->PageDelete(0);
  document->SaveToFile(ProjectPaths::DatFileOf(File));
  const auto file = TXmlDocument::FromFile(File);
  TXmlNode sections = file->Root().Child("sections");
  sections.Remove(sections.FirstChild());
  file->SaveToFile(File);
  OpenWithFirstDesign();
  EXPECT_EQ(Editor->Context.Offers.PageCaptions().mid(0, 3).join(' '), "11.2030 12.2030 01.2031");
  const auto ordered = TDefaultBroker().Load<TBaseProject>(File);
  EXPECT_EQ(TDescriptiveNamesFactory().CreateInstance(prgCalendar)->GetName(*ordered, 1, 12), "12.2030")
      << "an order must speak of the same sheet";
}

TEST_F(CalendarEditor, ADesignWithoutItsPreviewKeepsNobodyFromHisCalendar) {
  OpenWithFirstDesign();
  for (const TServedAnswer& answer :
       {TServedAnswer{404}, TServedAnswer{500}, Service.WithChecksum("no picture")}) {
    Service.Serve("/designs/2/teaser", answer);
    ASSERT_TRUE(Open());
    Editor->Choose(2);
    EXPECT_EQ(Stored(), "Dunkel 2030-11 DE-BY: 21 2031-01");
    Editor->Choose(1);
  }
  Editor->Context.Sheets.SelectTab(tabDesignService);
  SaveShot(Editor->Window, "design-without-teaser");
}

TEST_F(CalendarEditor, AChangeThatWasNeverSavedIsTakenBackAtTheNextOpening) {
  OpenWithFirstDesign();
  {
    const TFullDisk roomForPicturesAlone(1000);
    Editor->Choose(2);
  }
  EXPECT_EQ(Heard(), "Ihr Projekt konnte nicht");
  ASSERT_EQ(Stored(), "Hell 2030-11 DE-BY: 21 2031-01");

  Service.Serve("/layers/13/render", {503});
  EXPECT_FALSE(Open());
  EXPECT_EQ(Heard(), "Das Design für Ihren Kal");
  Service.ServeLayer(13);
  ASSERT_TRUE(Open());
  EXPECT_EQ(Stored(), AtFirst);
  EXPECT_EQ(ListFolders(ChangeExtension(File, "")).filter("Aside"), QStringList());
}

}  // namespace
