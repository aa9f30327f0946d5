// The tiles of a category: 60 of them, with a choice each, over a catalogue of 2,000 articles with their
// pictures.
#include "Rounds.h"
#include "home/startscreen/ArticleArea.h"
#include "home/startscreen/ArticlePanel.h"
#include "home/startscreen/PortalLayout.h"
#include "operations/newproject/ProductStart.h"
#include "platform/application/Application.h"
#include "platform/application/Messages.h"
#include "platform/controls/Panel.h"
#include "platform/files/Paths.h"
#include "shell/skin/Skin.h"
#include "shell/state/AppDataContainer.h"
#include "shell/state/MainApp.h"
#include "shell/state/Variables.h"

#include <QDir>
#include <QTemporaryDir>

namespace {

// Builds a start screen over a generated shop and times how it fills a category and how it follows
// a change of width. The three documents are joined by ArticleId: the portal names the articles of
// the tiles, the master data their choice of wood, the specifications their title and price. One
// TShop serves all benchmarks; main() makes it after the application and destroys it before that
// goes.
constexpr int Articles = 2000, Cells = 60;

// Adding a million and cutting the first digit pads with zeros: 42 becomes 1000042, then
// LAS000042. Numbers up to 999,999 fit.
QByteArray ArticleId(int number) { return "LAS" + QByteArray::number(1000000 + number).mid(1); }

std::shared_ptr<TXmlDocument> Catalogue(const QByteArray& article) {
  QByteArray articles;
  // Works on a copy, as replace() changes the bytes in place. Every % in the template becomes the
  // id, so it can serve for nothing else there.
  for (int i = 0; i < Articles; ++i) articles += QByteArray(article).replace("%", ArticleId(i));
  return TXmlDocument::FromBytes("<c><products><product id='LAS' module='LASER'><articles>" + articles +
                                 "</articles></product></products></c>");
}

std::shared_ptr<TXmlDocument> Portal() {
  QByteArray cells;
  for (int i = 0; i < Cells; ++i)
    cells += "<cell id='C" + QByteArray::number(10000 + i) + "' type='LINK' product='LAS' article='" +
             ArticleId(i * Articles / Cells) + "' link='SELECTPRODUCT;X' group='G'/>";
  // Several names here must agree with others: frmMain with the window's object name,
  // ARTICLESSELECTOR with the search in Resize(), WOOD with the additive in the master data, and
  // HEADLI and CATEGO with the joined "HEADLICATEGO" of the calls.
  return TXmlDocument::FromBytes(
      "<portal><components><c type='ARTICLESSELECTOR' owner='frmMain' name='ARTICLESSELECTOR' width='1022' "
      "height='392' color='clWhite'/></components><design><tiles><items><item id='TITLE' size='11' "
      "color='#2c3335' bold='1'/></items></tiles></design><startscreen><headline id='HEADLI'><layout "
      "width='240' "
      "height='202' left='8' top='8' spacinghorizontal='8' spacingvertical='8' color='clWhite' "
      "tiletype='SMALL'>"
      "<title width='222' height='20'/><description left='8' width='222' height='20'/><preview width='224' "
      "height='88'/><price id='PRICE' top='140' width='120' height='20'><font size='10' color='clGreen' "
      "bold='1'/></price><button left='140' top='170' width='92' height='26'><font size='9' color='clWhite'/>"
      "<caption de='Gestalten'/></button><groups><group id='G'><components><component type='COMBOBOX' "
      "name='WOOD' "
      "top='140' width='90' height='24'/></components></group></groups></layout><categories><category "
      "id='CATEGO'>"
      "<cells>" +
      cells + "</cells></category></categories></headline></startscreen></portal>");
}

/// The start screen of a shop with that catalogue, whose pictures lie in a folder with all others.
class TShop {
 public:
  TShop() : FContainer(std::make_shared<TContainer>()) {
    FContainer->Settings.SetLanguageId("de");
    FContainer->Settings.SetCurrencyId("EUR");
    MainApp.SetContainer(FContainer);
    LoadSkin("portal/KeyAccount/Skin.qss");
    SetProgramFolder(FFolder.path());
    QDir(FFolder.path()).mkpath("Resources/Articles");
    QImage picture(224, 88, QImage::Format_RGB32);
    // Colours that change from pixel to pixel, within a byte each: at most 223, 174 and 63. The
    // size is that of the preview in the portal's layout.
    for (int y = 0; y < picture.height(); ++y)
      for (int x = 0; x < picture.width(); ++x) picture.setPixel(x, y, qRgb(x, 2 * y, x * y % 64));
    picture.save(FFolder.filePath("first.png"));
    // One picture is encoded and then copied to 4,000 names, two for each article.
    for (int i = 0; i < Articles; ++i)
      for (const char* kind : {".png", "_SMALL.png"})
        QFile::copy(FFolder.filePath("first.png"),
                    FFolder.path() + "/Resources/Articles/" + ArticleId(i) + kind);
    Variables::xmlPortal = Portal();
    Variables::xmlMasterdata = Catalogue(
        "<article id='%'><additives><additive id='WOOD' default='ASH'><item id='ASH'/><item "
        "id='OAK'/></additive>"
        "</additives></article>");
    Variables::xmlSpecifications = Catalogue(
        "<article id='%' de='Brett'><descriptions><description id='DE'><line type='TITLE' "
        "value='Frühstücksbrett'/>"
        "</description></descriptions><prices currency='EUR'><price type='BASE' "
        "value='1995'/></prices></article>");
    FWindow.setObjectName("frmMain");
    FWindow.resize(1022, 392);
    // Comes after the documents are in place and the window has the name that the portal gives as
    // owner.
    SetPortal(FScreen);
    FWindow.show();
  }
  ~TShop() {
    // These globals outlive the shop. They are cleared here, while the members still exist, so
    // that none is left pointing to the container or the temporary folder.
    MainApp.SetContainer(nullptr);
    Variables::FreeGlobalXmls();
    SetProgramFolder({});
  }

  void ShowCategory() {
    // Without this the tiles of the previous call would still be there when the new ones are asked
    // for.
    FPanel.ClearArticles();
    FPanel.GetArticles("HEADLICATEGO");
    ProcessMessages();
    // The old tiles go with the next turn of the program's message loop, which does not run here.
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  }
  void Resize(int width) {
    FWindow.resize(width, 700);
    // The area is given its new size by hand, and SetArticlePosition then places the tiles in it.
    // Messages are handled last, so that the repainting is counted.
    FScreen.Find<TArticleArea>("ARTICLESSELECTOR")->resize(width, 700);
    FPanel.SetArticlePosition("HEADLICATEGO");
    ProcessMessages();
  }

 private:
  struct TContainer : TAppDataContainer {
    TSettings& GetSettings() override { return Settings; }
    TSettings Settings;
  };
  const std::shared_ptr<TContainer> FContainer;
  const QTemporaryDir FFolder;
  // The order of these members counts: the screen is built on the window, and the panel on the
  // screen and the product start. They are destroyed the other way round.
  TPanel FWindow;
  TStartScreen FScreen{FWindow};
  TProductStart FProductStart;
  TArticlePanel FPanel{FScreen, FProductStart};
};

std::unique_ptr<TShop> Shop;

/// Only the first one of a run finds no fonts and styles in memory.
void FirstCategory(benchmark::State& state) {
  for (auto _ : state) Shop->ShowCategory();
}
// A single iteration, as a second one in the same run would already find everything loaded and
// lower the average.
BENCHMARK(FirstCategory)->Unit(benchmark::kMillisecond)->Iterations(1);

void RepeatedCategory(benchmark::State& state) {
  for (auto _ : state) Shop->ShowCategory();
}
BENCHMARK(RepeatedCategory)->Unit(benchmark::kMillisecond);

void OneStepOfResizing(benchmark::State& state) {
  int width = 1022;
  // Each call brings another width, so there is always something to lay out: 1022, 1031 and so on
  // up to 1904, then back to 1022.
  for (auto _ : state) Shop->Resize(width = width < 1900 ? width + 9 : 1022);
}
BENCHMARK(OneStepOfResizing)->Unit(benchmark::kMillisecond);

}  // namespace

int main(int argc, char** argv) {
  const std::vector<TFigure> figures = {
      Below("Category of 60 tiles, first", "FirstCategory", 200),
      Below("Category of 60 tiles, repeated", "RepeatedCategory", 100),
      Below("Start screen: resize step", "OneStepOfResizing", 8),
  };
  TApplication application(argc, argv);
  // Widgets need the application, so the shop can't be made as a global object before main().
  Shop = std::make_unique<TShop>();
  const int result = RunRounds(argc, argv, figures);
  // Destroyed by hand, because a global pointer would otherwise keep the widgets until after the
  // application is gone.
  Shop.reset();
  return result;
}
