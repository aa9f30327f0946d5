#pragma once

#include "platform/graphics/Bitmap32.h"
#include "sampleshop/Service.h"

#include <QCache>
#include <QDate>
#include <QStringList>

#include <mutex>

/// The design service below /design/api: the calendars' designs, their pictures, and the holiday countries.
/// Its pictures need a QGuiApplication.
class TCalendarDesignService : public TShopService {
 public:
  TCalendarDesignService(const TShop& shop, TRoutes& routes);

  /// For tests: calendars may begin in the year of that day and in the next two.
  void SetToday(QDate today);
  /// For tests: path and query of each layer that was given out since the last time of asking.
  QStringList TakeRenderedLayers();

 private:
  void AnswerCountries(TCall& call);
  void AnswerTeaser(TCall& call);
  void AnswerLayerPicture(TCall& call);
  void AnswerPreview(TCall& call);
  /// As the kind of file that the caller accepts. What has been drawn under that name is not drawn again.
  void AnswerPicture(TCall& call, const QString& name, double dpi, const std::function<TBitmap32()>& draw);
  QDate Today();

  std::mutex FMutex;
  std::optional<QDate> FToday;
  QStringList FRenderedLayers;
  QCache<QString, QByteArray> FPictures;
};
