/*
 * Serves the HTML page on which a customer picks a design for a product, and the JPEG samples that
 * its cards show. The page is filled from two templates, one for the frame and one for each design
 * of the product's format. Its image addresses lead back to the second route here, which draws the
 * sheet when the browser asks for it.
 */
#include "sampleshop/DesignSelectionService.h"

#include "platform/images/Jpeg.h"
#include "sampleshop/DesignSamples.h"

#include <QDate>

namespace {

// A card's sheets take the room that the window leaves: they overlap in a narrow card and part in a wide one.
constexpr auto SelectionPage = R"(<!DOCTYPE html>
<html lang="de"><head><meta charset="utf-8"><title>Wählen Sie Ihr Design</title><link rel="icon" href="data:,">
<style>
* { box-sizing: border-box; margin: 0; }
body { min-height: 100vh; display: flex; flex-direction: column; padding: 8px 8px 4px; background: #faf8f4;
       color: #2c3335; font: 13px/1.35 "Open Sans", "Liberation Sans", sans-serif; user-select: none; }
main { flex: 1; display: grid; grid-template-columns: repeat(4, 1fr); gap: 8px; }
a { display: flex; flex-direction: column; gap: 2px; padding: 8px 8px 10px; background: #fff; color: inherit;
    border: 1px solid #dcd7cd; border-radius: 8px; text-decoration: none; outline: none; }
a:hover, a:focus-visible { border-color: #1f7a74; box-shadow: 0 0 0 2px #1f7a74; }
figure { flex: 1; position: relative; min-height: 150px; margin-bottom: 5px; border-radius: 5px;
         background: linear-gradient(135deg, #eef3ee, #dfe9e4); }
img { position: absolute; right: 5%; bottom: 5%; object-fit: contain; filter: drop-shadow(0 2px 3px #20363a66); }
img:first-child { left: 5%; top: 5%; }
.upright img { width: 54%; height: 78%; }
.wide img { width: 78%; height: 54%; }
.desk img { width: 88%; height: 43%; }
h2 { font-size: 15px; padding: 0 2px; }
p { color: #646c6f; padding: 0 2px; }
span { align-self: flex-end; margin-top: 5px; padding: 5px 16px; border-radius: 7px; background: #1f7a74; color: #fff;
       font-size: 12px; font-weight: 700; }
a:hover span { background: #17625d; }
footer { padding-top: 6px; color: #646c6f; font-size: 11px; text-align: center; }
@media (min-height: 570px) {
  main { grid-template-columns: 1fr 1fr; }
  .upright img { width: 44%; height: 90%; }
  .wide img { width: 56%; height: 66%; }
  .desk img { width: 56%; height: 44%; }
}
</style></head>
<body><main class="%1">%2</main>
<footer>Das Design können Sie später noch wechseln. Dies ist ein Beispielladen: Es wird nichts gedruckt und nichts
berechnet.</footer></body></html>
)";

// The id stands in three places, and QString::arg fills them all. The addresses of the images must
// agree with the pattern of the picture route below, and the order of the images matters too: the
// style sheet puts the first one at the top left and the other at the bottom right.
constexpr auto SelectionCard = R"(
<a href="/design/design-chosen?designId=%1" draggable="false"><figure>
<img src="/design/bilder/%1/titel.jpg" alt="Titelblatt" draggable="false">
<img src="/design/bilder/%1/monat.jpg" alt="Monatsblatt" draggable="false">
</figure><h2>%2</h2><p>%3</p><span>Auswählen</span></a>)";

// A missing product reads as empty text and goes through the same lookup as an unknown one.
void AnswerSelection(TCall& call) {
  const auto format = Calendars::FormatOf(call.Parameter("produkt"));
  if (!format) throw TRefusal{404, "There are no designs for that product"};
  QString cards;
  for (const Calendars::TDesign& design : Calendars::Designs())
    if (design.Format == format)
      cards += QString(SelectionCard).arg(QString::number(design.Id), design.DisplayName, design.Description);
  // The class selects the size of the images in the style sheet: "upright" gives them 54% of the
  // width and 78% of the height, "wide" the reverse. Every other format is shown as "desk", so a
  // new one needs a case here and its rules there.
  const char* shape = format == Calendars::UprightA4 ? "upright"
                      : format == Calendars::WideA3  ? "wide"
                                                     : "desk";
  // The percent signs of the style sheet survive because no digit follows them; one directly
  // before a digit would be taken for a place to fill.
  call.Answer(QString(SelectionPage).arg(shape, cards).toUtf8(), "text/html; charset=UTF-8");
}

}  // namespace

TDesignSelectionService::TDesignSelectionService(const TShop& shop, TRoutes& routes) : TShopService(shop) {
  routes.Add(TRoutes::Get, "/design/auswahl", AnswerSelection);
  // For /design/bilder/12/titel.jpg the brackets give "12" and "titel". The id must stay the
  // first, since RequestedDesign reads it there. The pattern admits only two names, so whatever is
  // not "titel" is the month sheet.
  routes.Add(TRoutes::Get, R"(/design/bilder/(\d+)/(titel|monat)\.jpg)", [this](TCall& call) {
    const auto sheet = call.PathPart(2) == "titel" ? Calendars::TSheet::Cover : Calendars::TSheet::Month;
    // The samples show next year, 900 pixels on the longer side. They are drawn anew for each
    // request.
    const QImage sample =
        DrawDesignSample(FShop.Portal, RequestedDesign(call), sheet, QDate::currentDate().year() + 1, 900);
    call.Answer(EncodeJpeg(TBitmap32::FromImage(sample), {.Quality = 92}), "image/jpeg");
  });
}
