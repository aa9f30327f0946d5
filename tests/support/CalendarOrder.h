/*
 * Prepares a calendar project and the address of the design service, then fetches the layer images
 * through the program's own getter. AddCalendar writes the project CAL_1, which LoadLayers and
 * ImagesFolder take for granted, so it has to come first. PointDesignServiceAt and WithChecksum
 * let a test's server play the service.
 */
#pragma once

#include "foundation/config/CryptingTools.h"
#include "support/HttpServer.h"
#include "support/OrderProgram.h"

#include <QCryptographicHash>

/// A calendar in the basket whose layers are to be fetched. It has no pages.
class TCalendarOrder : public TOrderProgram {
 public:
  /// Each section is a kind of sheet, "COVER" or "MONTH", and their number.
  static void AddCalendar(const QString& design, const QString& settings,
                          const TPieces& sections = {{"COVER", 1}, {"MONTH", 12}}) {
    QString content = R"(<additives><additive id="SURFACE" value="GLO"/></additives><sections>)";
    // The pair "MONTH" and 12 becomes one section of type CALENDERMONTHSHEET with quantity 12, not
    // twelve sections.
    for (const auto& [kind, quantity] : sections)
      content +=
          QString(R"(<section type="CALENDER%1SHEET" dpi="300" width="2160" height="3030" quantity="%2" )"
                  R"(margin_type="CUT"/>)")
              .arg(kind)
              .arg(quantity);
    // The settings go in as ready attribute text, such as FromDecember. One arg call fills both
    // places, so a %2 inside design would stay as it is.
    content += QString(R"(</sections><design name="%1"/><calendar %2/>)").arg(design, settings);
    WriteFileSafely(FileOf("CAL_1"),
                    QString(R"(<project version="3" product="CAL" article="CAL000001" saved="1" )"
                            R"(created="15.03.2024 14:30:05" description="Oma">%1</project>)")
                        .arg(content)
                        .toUtf8());
  }
  static constexpr char FromDecember[] =
      R"(startyear="2030" startmonth="12" holidaycountry="DE" holidayregion="DE-NW")";

  static void PointDesignServiceAt(const QString& address) {
    const auto connections = TXmlDocument::FromFile(ResourcesFolder() + "Connections.xml");
    // Just the url entry of DESIGN changes, and its value is stored encrypted. Saving over the
    // same file keeps the address for later readers.
    for (const TXmlNode entry : connections->Root().Child("apiconfigs"))
      for (TXmlNode item : entry)
        if (entry.AttributeIs("id", "DESIGN") && item.AttributeIs("key", "url"))
          item.SetAttribute("value", TCryptingTools().GetEncrypt(address));
    connections->SaveToFile(ResourcesFolder() + "Connections.xml");
  }
  static TServedAnswer WithChecksum(const QByteArray& content) {
    return {
        200, content, {{"x-checksum", QCryptographicHash::hash(content, QCryptographicHash::Md5).toHex()}}};
  }

  void LoadLayers(const QString& foreign = "KA-A4-GLO") {
    TDesignServiceImageGetter(Settings().GetProxySettings())
        .LoadHighResLayerImages(FileOf("CAL_1"), foreign, Progress, Progress);
  }
  static QString ImagesFolder() { return ProjectFolderOf(Settings(), "CAL_1") + "Images/"; }
};
