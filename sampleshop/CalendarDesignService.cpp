/*
 * Answers GET requests below /design/api with JSON about the calendar designs or with rendered
 * pictures of them. The constructor wraps each handler in one check of credentials and key, so the
 * handlers themselves deal only with their parameters. Those are read by the Requested… helpers,
 * which throw a TRefusal for anything unknown or out of range. Teasers, previews and layers all
 * end in AnswerPicture, which keeps the encoded files in a cache and calls the given drawing
 * function only on a miss. The cache, the day set for tests and the log of layers share FMutex,
 * which is not held while drawing.
 */
#include "sampleshop/CalendarDesignService.h"

#include "platform/images/Jpeg.h"
#include "platform/images/Png.h"
#include "sampleshop/DesignSamples.h"
#include "sampleshop/calendars/Holidays.h"

#include <QCryptographicHash>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QPainter>

namespace {

// The cache counts the size of encoded files, so its limit is 48 * 1048576 = 50331648 bytes. The
// other two are entries in the log of layers and pixels on the longer side of a teaser.
constexpr int KeptPictureBytes = 48 << 20, KeptRequests = 1000, TeaserSide = 600;

// The names are found by position: they must stand in the order of the enumeration, counted from
// Background, which gives index 0. A new kind needs its name at the same place here.
const char* OrderName(Calendars::TKind kind) {
  constexpr const char* Names[] = {"BACKGROUND",        "LAYOUT_AUTO",      "CALENDAR",
                                   "FOREGROUND",        "CUSTOMER_TEXT",    "BACKGROUND_COVER",
                                   "LAYOUT_AUTO_COVER", "FOREGROUND_COVER", "CUSTOMER_TEXT_COVER"};
  return Names[kind - Calendars::Background];
}

QJsonObject LayerJson(const Calendars::TDesign& design, const Calendars::TLayer& layer) {
  // Rounds to one decimal: 123.456 becomes 1234.56, then 1235, then 123.5.
  const auto tenths = [](double pixels) { return std::round(pixels * 10) / 10; };
  return {{"id", design.IdOf(layer)},
          {"zOrder", OrderName(layer.Kind)},
          {"centerX", tenths(PixelCenter(layer).x())},
          {"centerY", tenths(PixelCenter(layer).y())},
          {"width", tenths(PixelSize(layer).width())},
          {"height", tenths(PixelSize(layer).height())},
          {"angle", layer.Angle},
          {"parameters", QJsonArray()}};
}

QJsonObject DesignJson(const Calendars::TDesign& design) {
  QJsonArray layers;
  for (const Calendars::TLayer& layer : design.Layers) layers << LayerJson(design, layer);
  const QJsonObject text = {{"alignment", design.Text.Alignment},
                            {"size", design.Text.Points},
                            {"font", design.Text.Font},
                            {"hexColor", design.Text.Color.name()}};
  return {{"id", design.Id},
          {"name", design.Name},
          {"displayName", design.DisplayName},
          {"textSettings", text},
          {"layers", layers}};
}

// A template because QJsonDocument is built from an object or from an array, and the callers have
// both.
template <class TJson>
void AnswerDesignJson(TCall& call, const TJson& json) {
  call.Answer(QJsonDocument(json).toJson(QJsonDocument::Compact), "application/json; charset=UTF-8");
}

// The predicate decides which designs are listed, and none matching gives an empty array, not a
// refusal. Only the value "blank" is accepted for the features.
void AnswerDesigns(TCall& call, const std::function<bool(const Calendars::TDesign&)>& isListed) {
  if (call.RequiredParameter("features") != "blank") throw TRefusal{400, "Unknown features"};
  QJsonArray designs;
  for (const Calendars::TDesign& design : Calendars::Designs())
    if (isListed(design)) designs << DesignJson(design);
  AnswerDesignJson(call, designs);
}

// Searches the layers of all designs, since the route names no design. Ids are compared as text,
// so "007" does not find layer 7. The result holds references, so it relies on the designs
// outliving the request.
std::pair<const Calendars::TDesign&, const Calendars::TLayer&> RequestedLayer(const TCall& call) {
  for (const Calendars::TDesign& design : Calendars::Designs())
    for (const Calendars::TLayer& layer : design.Layers)
      if (QString::number(design.IdOf(layer)) == call.PathPart(1)) return {design, layer};
  throw TRefusal{404, "There is no such layer"};
}

// Both bounds are allowed values. Text that is no number becomes 0 in toInt and is refused only
// because the ranges used here begin above 0; a range that includes 0 would need a check of its
// own.
int RequestedNumber(const TCall& call, const char* name, int lowest, int highest) {
  const int number = call.RequiredParameter(name).toInt();
  if (number < lowest || number > highest)
    throw TRefusal{400, QString("The parameter %1 is wrong").arg(name)};
  return number;
}

// The region must belong to the country that is named with it, so a valid region under another
// country's code is refused. The country serves this check only and is not part of the result.
Calendars::TMonth RequestedMonth(const TCall& call) {
  const Calendars::TMonth month{RequestedNumber(call, "Year", 2000, 2099),
                                RequestedNumber(call, "Month", 1, 12), call.RequiredParameter("Region")};
  const QString code = call.RequiredParameter("Country");
  for (const Calendars::TCountry& country : Calendars::Countries())
    for (const Calendars::TRegion& region : country.Regions)
      if (country.Code == code && region.Code == month.Region) return month;
  throw TRefusal{400, "There is no such region in that country"};
}

// Without the parameter the picture has the full page resolution. "Low" halves it in both
// directions, which leaves about a quarter of the pixels.
double RequestedDpi(const TCall& call) {
  if (!call.HasParameter("Resolution")) return Calendars::PageDpi;
  if (call.Parameter("Resolution") != "Low") throw TRefusal{400, "The parameter Resolution is wrong"};
  return Calendars::PageDpi / 2;
}

// Part of the cache key, for example "2027 3 DE-ALL". It must contain everything in TMonth that
// can change the drawing, or two months would share one picture.
QString NameOfMonth(const Calendars::TMonth& month) {
  return QString("%1 %2 %3").arg(month.Year).arg(month.Month).arg(month.Region);
}

QByteArray EncodedPicture(const TBitmap32& picture, bool isPng, double dpi) {
  if (isPng) return EncodePng(picture, dpi, TPngCompression::Fast);
  // JPEG has no transparency, so the picture is first laid on opaque white.
  TBitmap32 onWhite(picture.Width(), picture.Height(), TColor32::FromArgb(255, 255, 255, 255));
  // The painter draws on this image, yet the bitmap is what gets encoded: this relies on AsImage
  // giving a view of the bitmap's own pixels. The painter is a temporary and has finished by the
  // end of its statement, before the encoding.
  QImage ground = onWhite.AsImage();
  QPainter(&ground).drawImage(0, 0, picture.AsImage());
  return EncodeJpeg(onWhite, {.Quality = 92, .Dpi = dpi});
}

}  // namespace

TCalendarDesignService::TCalendarDesignService(const TShop& shop, TRoutes& routes)
    : TShopService(shop), FPictures(KeptPictureBytes) {
  // The handler is captured by value because the parameter is gone when requests arrive. The
  // service is captured by its address, so it must live as long as the routes are in use.
  const auto add = [&](const std::string& pattern, TRoutes::THandler answer) {
    routes.Add(TRoutes::Get, "/design/api" + pattern, [this, answer](TCall& call) {
      if (!call.IsAuthorisedFor(FShop.Portal, "DESIGN") ||
          call.Header("x-api-key") != FShop.Portal.ApiItem("DESIGN", "apikey"))
        throw TRefusal{401, "Access denied"};
      answer(call);
    });
  };
  // The product may contain slashes, while the ids in the other patterns end at the next one. A
  // product without a format is not refused here, as it is on the selection page.
  add("/products/(.+)/designs", [](TCall& call) {
    const auto format = Calendars::FormatOf(call.PathPart(1));
    AnswerDesigns(call, [format](const Calendars::TDesign& design) { return design.Format == format; });
  });
  add("/designs", [](TCall& call) { AnswerDesigns(call, [](const Calendars::TDesign&) { return true; }); });
  add("/designs/([^/]+)", [](TCall& call) { AnswerDesignJson(call, DesignJson(RequestedDesign(call))); });
  // std::apply spreads the pair of design and layer over the two parameters of LayerJson.
  add("/layers/([^/]+)",
      [](TCall& call) { AnswerDesignJson(call, std::apply(LayerJson, RequestedLayer(call))); });
  add("/holidays/countries", [this](TCall& call) { AnswerCountries(call); });
  add("/designs/([^/]+)/teaser", [this](TCall& call) { AnswerTeaser(call); });
  add("/designs/([^/]+)/preview", [this](TCall& call) { AnswerPreview(call); });
  add("/layers/([^/]+)/render", [this](TCall& call) { AnswerLayerPicture(call); });
}

void TCalendarDesignService::SetToday(QDate today) {
  const std::lock_guard lock(FMutex);
  FToday = today;
}

// Takes the mutex itself, so it must not be called while that is held: std::mutex cannot be locked
// twice by one thread. Without a set day the date is read anew at each call, so a running shop
// follows the turn of the year.
QDate TCalendarDesignService::Today() {
  const std::lock_guard lock(FMutex);
  return FToday.value_or(QDate::currentDate());
}

QStringList TCalendarDesignService::TakeRenderedLayers() {
  const std::lock_guard lock(FMutex);
  return std::exchange(FRenderedLayers, {});
}

// The years follow from the current day: in 2026 every country offers 2026, 2027 and 2028.
void TCalendarDesignService::AnswerCountries(TCall& call) {
  const int year = Today().year();
  QJsonArray countries;
  for (const Calendars::TCountry& country : Calendars::Countries()) {
    QJsonArray regions;
    for (const Calendars::TRegion& region : country.Regions)
      regions << QJsonObject{{"name", region.Name}, {"code", region.Code}};
    countries << QJsonObject{{"name", country.Name},
                             {"code", country.Code},
                             {"years", QJsonArray{year, year + 1, year + 2}},
                             {"regions", regions}};
  }
  AnswerDesignJson(call, countries);
}

// Shows the coming year, which is also the name in the cache key, so a new year brings new
// teasers. The size is fixed in pixels, hence the 0 for the resolution.
void TCalendarDesignService::AnswerTeaser(TCall& call) {
  const Calendars::TDesign& design = RequestedDesign(call);
  const int year = Today().year() + 1;
  AnswerPicture(call, QString::number(year), 0, [&] {
    return TBitmap32::FromImage(
        DrawDesignSample(FShop.Portal, design, Calendars::TSheet::Month, year, TeaserSide));
  });
}

void TCalendarDesignService::AnswerPreview(TCall& call) {
  const Calendars::TDesign& design = RequestedDesign(call);
  const Calendars::TMonth month = RequestedMonth(call);
  const double dpi = RequestedDpi(call);
  AnswerPicture(call, NameOfMonth(month), dpi, [&] {
    return TBitmap32::FromImage(RenderSheet(design, Calendars::TSheet::Month, month, dpi));
  });
}

void TCalendarDesignService::AnswerLayerPicture(TCall& call) {
  const Calendars::TLayer& layer = RequestedLayer(call).second;
  const Calendars::TMonth month = RequestedMonth(call);
  const double dpi = RequestedDpi(call);
  if (!layer.Draw) throw TRefusal{406, "That layer has no picture"};
  // A layer that looks the same all year gets an empty name, so its twelve months share one cached
  // picture. The month is still read and checked before.
  AnswerPicture(call, layer.IsSameAllYear ? "" : NameOfMonth(month), dpi,
                [&] { return RenderLayer(layer, month, dpi); });
  // Reached only when the picture has been answered, so refused requests are not logged, but those
  // served from the cache are. AnswerPicture has released the mutex by now. Beyond 1000 entries
  // the oldest is dropped.
  const std::lock_guard lock(FMutex);
  FRenderedLayers << call.Target();
  if (FRenderedLayers.size() > KeptRequests) FRenderedLayers.removeFirst();
}

void TCalendarDesignService::AnswerPicture(TCall& call, const QString& name, double dpi,
                                           const std::function<TBitmap32()>& draw) {
  const QString accepted = call.Header("Accept");
  // PNG wins when the header names both types. A header that names neither is refused, even if it
  // has a wildcard.
  const bool isPng = accepted.contains("image/png");
  if (!isPng && !accepted.contains("image/jpeg")) throw TRefusal{406, "Pictures are PNG or JPEG"};
  const char* type = isPng ? "image/png" : "image/jpeg";
  // The path carries the id and the kind of picture; the rest tells apart month, file type and
  // resolution. The arguments are replaced in one pass, so a percent sign in the path does no
  // harm.
  const QString key = QString("%1 %2 %3 %4").arg(call.Path(), name, type, QString::number(dpi));
  std::unique_lock lock(FMutex);
  // The bytes are copied under the lock, because an insertion by another thread may delete the
  // cached entry.
  QByteArray bytes = FPictures.contains(key) ? *FPictures[key] : QByteArray();
  if (bytes.isEmpty()) {
    // Drawing is slow, so other requests may go on meanwhile. Two requests for the same missing
    // picture may therefore both draw it; the later insertion replaces the earlier.
    lock.unlock();
    bytes = EncodedPicture(draw(), isPng, dpi);
    lock.lock();
    // The cache owns the new array and deletes it at once if it alone exceeds the limit. The
    // answer is therefore made from the local copy and not from the cache.
    FPictures.insert(key, new QByteArray(bytes), bytes.size());
  }
  lock.unlock();
  call.SetHeader("x-checksum", QCryptographicHash::hash(bytes, QCryptographicHash::Md5).toHex());
  call.Answer(bytes, type);
}
