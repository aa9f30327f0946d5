#include "platform/files/Folders.h"
#include "platform/images/Png.h"
#include "platform/net/Http.h"
#include "sampleshop/CalendarDesignService.h"
#include "support/ProgramFolderFixture.h"
#include "support/TestShop.h"

#include <QCryptographicHash>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>

namespace {

class ShopDesigns : public TProgramFolderFixture {
 protected:
  ShopDesigns() {
    for (const QString& name : ListFiles("portal", "*.xml"))
      CopyFileTo("portal/" + name, ResourcesFolder() + name);
    Shop.emplace();
  }

  THttpAnswer Get(const QString& path, const char* accepted = "image/png,text/html",
                  const char* key = "beispielschluessel", const char* password = "beispiel") const {
    THttpRequest request;
    request.Address = (*Shop)->Address("/design" + path);
    request.User = "velmora";
    request.Password = password;
    request.Headers = {{"Accept", accepted}, {"x-api-key", key}};
    return SendHttp(request);
  }
  QJsonDocument Json(const QString& path) const {
    return QJsonDocument::fromJson(Get("/api" + path).Content);
  }

  const QString May = "?Year=2030&Month=5&Region=DE-NW&Country=DE";
  std::optional<TTestShop> Shop;
};

TEST_F(ShopDesigns, RefusesWhatItCannotGive) {
  const std::pair<QString, int> cases[] = {
      {"/api/designs", 400},
      {"/api/products/KA-A4/designs?features=all", 400},
      {"/api/designs/99", 404},
      {"/api/designs/x/teaser", 404},
      {"/api/layers/1014", 404},
      {"/api/layers/1014/render" + May, 404},
      {"/api/layers/1012/render" + May, 406},
      {"/api/layers/1015/render" + May, 406},
      {"/api/layers/1013/render" + May + "&Resolution=High", 400},
      {"/api/layers/1013/render?Year=2100&Month=5&Region=NONE&Country=DE", 400},
      {"/api/layers/1013/render?Year=2030&Month=13&Region=NONE&Country=DE", 400},
      {"/api/layers/1013/render?Year=2030&Month=5&Region=DE-NW&Country=AT", 400},
      {"/api/designs/101/preview?Year=2030&Month=5&Country=DE", 400},
      {"/auswahl?produkt=KA-A5", 404},
  };
  for (const auto& [path, status] : cases) EXPECT_EQ(Get(path).Status, status) << path.toStdString();
  EXPECT_EQ(Get("/api/designs/101/teaser", "text/html").Status, 406);
  EXPECT_EQ(Get("/api/designs/101", "", "falsch").Status, 401);
  EXPECT_EQ(Get("/api/designs/101", "", "beispielschluessel", "falsch").Status, 401);
  for (const char* open : {"/auswahl?produkt=KA-TI-GLO&0123ABCD", "/bilder/302/titel.jpg"})
    EXPECT_EQ(Get(open, "", "", "falsch").Status, 200) << open;
}

TEST_F(ShopDesigns, ListsDesignsByFormatAndYearsByItsClock) {
  QStringList listed;
  for (const QJsonValue design : Json("/products/KA-A3-GLO/designs?features=blank").array())
    listed << QString::number(design["id"].toInt()) + design["name"].toString();
  // Saved projects rely on the names.
  EXPECT_EQ(listed.join(' '), "201Klar 202Papier 203Nacht 204Jahreszeiten");
  EXPECT_EQ(Get("/api/products/KA-A30/designs?features=blank").Content, "[]");
  EXPECT_EQ(Json("/designs?features=blank").array().size(), 12);
  EXPECT_EQ(Json("/designs/102")["layers"][3], QJsonValue(Json("/layers/1024").object()));

  (*Shop)->Service<TCalendarDesignService>().SetToday({2030, 12, 31});
  EXPECT_EQ(Json("/holidays/countries")[1]["years"], QJsonValue(QJsonArray{2030, 2031, 2032}));
}

TEST_F(ShopDesigns, PicturesHaveTheAnnouncedSizeAndChecksum) {
  const auto picture = [this](const QString& path, const char* accepted = "image/png") {
    const THttpAnswer answer = Get("/api" + path, accepted);
    EXPECT_EQ(answer.Header("x-checksum"),
              QCryptographicHash::hash(answer.Content, QCryptographicHash::Md5).toHex());
    return QImage::fromData(answer.Content, accepted + qstrlen("image/"));
  };
  const QJsonDocument layer = Json("/layers/3023");
  const QSize size(layer["width"].toInt(), layer["height"].toInt());
  const QImage full = picture("/layers/3023/render" + May),
               low = picture("/layers/3023/render" + May + "&Resolution=Low");
  EXPECT_EQ(full.size(), size);
  EXPECT_EQ(low.size() * 2, size);
  EXPECT_NEAR(full.dotsPerMeterX() * 0.0254, 300, 0.1);
  EXPECT_NEAR(low.dotsPerMeterX() * 0.0254, 150, 0.1);
  EXPECT_EQ(full.pixelColor(0, 0).alpha(), 0);
  const QImage tiles = picture("/layers/3043/render" + May);
  int lightest = 0;
  for (int x = 0; x < tiles.width(); ++x)
    if (const QRgb pixel = tiles.pixel(x, tiles.height() / 2); qAlpha(pixel) < 255)
      lightest = std::max(lightest, qGray(pixel));
  EXPECT_EQ(lightest, 255) << "white that shines through is stored as white";
  EXPECT_NE(picture("/layers/3023/render?Year=2030&Month=5&Region=NONE&Country=DE"), full);
  EXPECT_EQ(picture("/layers/3023/render" + May, "image/jpeg").pixelColor(0, 0), QColor(Qt::white));
  EXPECT_EQ(picture("/designs/303/preview" + May).size(), QSize(2551, 1311));
  EXPECT_EQ(picture("/designs/104/teaser").size(), QSize(424, 600));
}

}  // namespace
