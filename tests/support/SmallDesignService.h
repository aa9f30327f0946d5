#pragma once

#include "foundation/core/ReadOnlyDictionary.h"
#include "platform/images/Png.h"
#include "support/HttpServer.h"

#include <QCryptographicHash>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QUrl>
#include <QUrlQuery>

/// A design service that answers at once and can be made to fail, for the sample shop's A4 calendar. Its
/// pictures are a few pixels, whose colour tells layer, year and month.
///
/// Design 1, "Hell": layers 11 to 15 for the months (background, photos, days, a turned foreground, text) and
/// 16 and 17 for the cover. Design 2, "Dunkel": 21 to 23 and 26 and 27, without foreground and text.
class TSmallDesignService {
 public:
  TSmallDesignService() {
    Offer({Design(
               1, "Hell",
               {Layer(11, "BACKGROUND"), Layer(12, "LAYOUT_AUTO", {200, 300, 2100, 1500}),
                Layer(13, "CALENDAR", {200, 2300, 2100, 1000}), Layer(14, "FOREGROUND", {0, 0, 600, 300}, 90),
                Layer(15, "CUSTOMER_TEXT", {300, 1800, 1500, 300}), Layer(16, "BACKGROUND_COVER"),
                Layer(17, "LAYOUT_AUTO_COVER", {200, 300, 2100, 2400})}),
           Design(2, "Dunkel",
                  {Layer(21, "BACKGROUND"), Layer(22, "LAYOUT_AUTO", {300, 1500, 1800, 1800}),
                   Layer(23, "CALENDAR", {200, 300, 2100, 1000}), Layer(26, "BACKGROUND_COVER"),
                   Layer(27, "LAYOUT_AUTO_COVER", {200, 300, 2100, 2400})})});
    Serve("/holidays/countries", {200, R"([
      {"name":"Österreich","code":"AT","years":[2031,2032],"regions":[{"name":"Alle","code":"AT-ALL"},
        {"name":"Keine","code":"NONE"}]},
      {"name":"Deutschland","code":"DE","years":[2030,2031],"regions":[{"name":"Bayern","code":"DE-BY"},
        {"name":"Bundesweit","code":"DE-ALL"},{"name":"Keine","code":"NONE"}]}])"});
  }

  static QJsonObject Layer(int id, const QString& kind, QRectF place = {0, 0, 2551, 3579}, double angle = 0) {
    return {{"id", id},
            {"zOrder", kind},
            {"centerX", place.center().x()},
            {"centerY", place.center().y()},
            {"width", place.width()},
            {"height", place.height()},
            {"angle", angle},
            {"parameters", QJsonArray()}};
  }
  static QJsonObject Design(int id, const QString& name, const QJsonArray& layers) {
    return {{"id", id}, {"name", name}, {"textSettings", QJsonObject{{"size", 18}}}, {"layers", layers}};
  }
  /// From now on these are the article's designs.
  void Offer(const QJsonArray& designs, const QByteArray& foreign = "KA-A4-GLO") {
    Serve("/products/" + foreign + "/designs", {200, QJsonDocument(designs).toJson()});
    for (const QJsonValue& design : designs) {
      Serve("/designs/" + QByteArray::number(design["id"].toInt()) + "/teaser",
            WithChecksum(EncodePng(TBitmap32(400, 300, TColor32::FromArgb(255, 200, 220, 210)))));
      for (const QJsonValue& layer : design["layers"].toArray()) ServeLayer(layer["id"].toInt());
    }
  }
  void Serve(const QByteArray& path, const TServedAnswer& answer) { Server.Serve(Root + path, answer); }
  void ServeLayer(int id) {
    Server.Serve(Root + "/layers/" + QByteArray::number(id) + "/render", [id](const TServedCall& call) {
      const QUrlQuery query(QUrl(QString::fromLatin1(call.Target)));
      return WithChecksum(
          EncodePng(TBitmap32(8, 8,
                              TColor32::FromArgb(255, id, query.queryItemValue("Year").toInt() % 100,
                                                 query.queryItemValue("Month").toInt()))));
    });
  }

  static TServedAnswer WithChecksum(const QByteArray& content) {
    return {
        200, content, {{"X-Checksum", QCryptographicHash::hash(content, QCryptographicHash::Md5).toHex()}}};
  }
  /// "13 2031-01" for the days of "Hell" in that January.
  static QString Meaning(const TBitmap32& picture) {
    const TColor32 color = picture.Pixel(0, 0);
    return Format("%d 20%.2d-%.2d", {color.Red(), color.Green(), color.Blue()});
  }
  std::shared_ptr<IApiConfig> Config() const {
    return std::make_shared<TApiConfig>(std::map<QString, QString>{
        {"url", Server.Address(Root)}, {"username", "anna"}, {"password", "geheim"}, {"apikey", "key"}});
  }

  static inline const QByteArray Root = "/design/api";
  THttpServer Server;
};
