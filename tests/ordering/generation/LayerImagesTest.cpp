#include "layout/designservice/LayerPictures.h"
#include "ordering/generation/OrderErrors.h"
#include "ordering/generation/OrderIssueTexts.h"
#include "platform/images/Png.h"
#include "support/CalendarOrder.h"
#include "support/FullDisk.h"

#include <QUrlQuery>

namespace {

class LayerImages : public testing::Test, public TCalendarOrder {
 protected:
  LayerImages() {
    PointDesignServiceAt(Server.Address(""));
    QByteArrayList layers;
    int id = 0;
    for (const char* kind : {"BACKGROUND_COVER", "LAYOUT_AUTO", "CALENDAR", "CUSTOMER_TEXT", "SOMETHING"}) {
      layers << QString(R"({"id":%1,"zOrder":"%2","centerX":5,"centerY":5,"width":8,"height":6,"angle":0})")
                    .arg(++id)
                    .arg(kind)
                    .toUtf8();
      Server.Serve("/layers/" + QByteArray::number(id) + "/render", WithChecksum(Picture));
    }
    Server.Serve("/products/KA-A4-GLO/designs",
                 {200, R"([{"id":1,"name":"Winter","textSettings":{"size":9},"layers":[]},)"
                       R"({"id":2,"name":"Sommer","textSettings":{"size":9},"layers":[)" +
                           layers.join(',') + "]}]"});
  }

  /// "3:12.2030" for each layer that was asked for.
  QString Requests() {
    QStringList requests;
    for (const TServedCall& call : Server.Calls()) {
      if (!call.Path().endsWith("/render")) continue;
      const QUrlQuery query(QUrl(QString(call.Target)));
      EXPECT_TRUE(call.Target.endsWith("&Region=DE-NW&Country=DE")) << call.Target.toStdString();
      requests << QString(call.Path()).section('/', 2, 2) + ':' + query.queryItemValue("Month") + '.' +
                      query.queryItemValue("Year");
    }
    Server.ForgetCalls();
    return requests.join(' ');
  }

  THttpServer Server;
  const QByteArray Picture = EncodePng(Ramps({8, 6}));
};

TEST_F(LayerImages, ReplaceThoseToBePrintedAndCountTheMonthSheets) {
  AddCalendar("sOMMER", FromDecember, {{"COVER", 1}, {"MONTH", 2}});
  Put("CAL_1", "Images/001_CALENDAR.png", "small");
  const QString shown = Put("CAL_1", "Thumbnails/001_CALENDAR.png", "small");
  LoadLayers();
  EXPECT_EQ(Requests(), "1:12.2030 3:12.2030 3:1.2031");
  EXPECT_EQ(ListFiles(ImagesFolder()).join(' '),
            "000_BACKGROUND_COVER.png 001_CALENDAR.png 002_CALENDAR.png");
  EXPECT_EQ(ReadFile(ImagesFolder() + "001_CALENDAR.png"), Picture);
  EXPECT_EQ(ReadFile(shown), "small");
  EXPECT_EQ(Progress.Max, 3);

  AddCalendar("Sommer", FromDecember, {{"MONTH", 2}, {"COVER", 1}, {"MONTH", 1}});
  LoadLayers();
  EXPECT_EQ(Requests(), "3:12.2030 3:1.2031 1:2.2031 3:2.2031");
}

TEST_F(LayerImages, AreTriedFiveTimesAndNeverReplacedByWhatIsNoWholePng) {
  AddCalendar("Sommer", FromDecember, {{"MONTH", 2}});
  const QString second = Put("CAL_1", "Images/001_CALENDAR.png", "small");
  const TServedAnswer failures[] = {{503},
                                    WithChecksum("<html>"),
                                    WithChecksum(EncodeJpeg(Ramps({8, 6}))),
                                    WithChecksum(Picture.left(Picture.size() / 2))};
  int calls = 0;
  Server.Serve("/layers/3/render", [&](const TServedCall&) {
    return ++calls == 5 ? WithChecksum(Picture) : failures[calls % 4];
  });
  EXPECT_THROW(LoadLayers(), EDesignServiceImageGetterError);
  EXPECT_EQ(Server.Calls().size(), 1 + 10);
  EXPECT_EQ(ReadFile(ImagesFolder() + "000_CALENDAR.png"), Picture);
  EXPECT_EQ(ReadFile(second), "small");
}

TEST_F(LayerImages, AreNotAskedForWithoutDesignOrSettings) {
  const std::pair<const char*, const char*> cases[] = {
      {"Herbst", FromDecember},
      {"", FromDecember},
      {"Sommer", R"(startyear="-1" startmonth="-1" holidaycountry="DE" holidayregion="DE-NW")"},
      {"Sommer", R"(startyear="2030" startmonth="12" holidaycountry="DE" holidayregion="")"},
  };
  for (const auto& [design, settings] : cases) {
    AddCalendar(design, settings);
    EXPECT_THROW(LoadLayers(), EDesignServiceImageGetterError) << design << settings;
    EXPECT_EQ(Requests(), "");
  }
  AddCalendar("Herbst", FromDecember);
  try {
    LoadLayers();
    ADD_FAILURE();
  } catch (const EDesignNotOffered& error) {
    EXPECT_EQ(error.ProjectTitle, "Oma");
  }
  WriteFileSafely(FileOf("CAL_1"), "<project");
  EXPECT_THROW(LoadLayers(), EProjectLoadError);
}

TEST_F(LayerImages, ACalendarWhoseChangeWasCutShortMustBeOpenedBeforeItIsOrdered) {
  AddCalendar("Sommer", FromDecember);
  Basket().AddProjectFile(FileOf("CAL_1"), 1);
  CreateFolder(ImagesFolder());
  Save(*NewDocument(), "CAL_1");
  TLayerPictures pictures(ProjectFolderOf(Settings(), "CAL_1"));
  pictures.Exchange();
  Generate();
  EXPECT_EQ(Step, 1);
  EXPECT_EQ(GetIssuesAsStrings(Issues, itFailed), QStringList(R"(Projekt: "Oma" | Deckblatt |)"));
  pictures.ClearAway();
  Generate();
  EXPECT_EQ(Step, 7);
}

TEST_F(LayerImages, TellAMissingConnectionAFullDiskAndACancelApart) {
  AddCalendar("Sommer", FromDecember);
  const QString cover = Put("CAL_1", "Images/000_BACKGROUND_COVER.png", "small");
  {
    const TFullDisk full(10);
    EXPECT_THROW(LoadLayers(), EDesignServiceImageGetterError);
  }
  EXPECT_EQ(ReadFile(cover), "small");

  Server.Serve("/layers/3/render", {.Fault = TServerFault::Silent});
  Server.ForgetCalls();
  QTimer customer;
  QObject::connect(&customer, &QTimer::timeout, [this] { Progress.IsAborted = Server.Calls().size() >= 3; });
  customer.start(5);
  EXPECT_THROW(LoadLayers(), EAbort);
  EXPECT_EQ(Requests(), "1:12.2030 3:12.2030");

  PointDesignServiceAt("http://127.0.0.1:1");
  Progress.IsAborted = false;
  EXPECT_THROW(LoadLayers(), EDesignServiceImageGetterNetworkConnectionFailed);
}

}  // namespace
