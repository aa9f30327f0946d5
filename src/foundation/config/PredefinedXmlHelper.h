#pragma once

#include "foundation/core/LoggedObject.h"
#include "platform/graphics/Color.h"

#include <QStringList>

#include <vector>

/// A data package that the information window lists.
struct TInfoResource {
  QString Id;  ///< a file in "Resources"
  QString Description;
  bool operator==(const TInfoResource&) const = default;
};

/// Colours that go well together, proposed for designs.
struct TBgColorScheme {
  TColor CoverFontColor = TColor::FromRgb(0, 0, 0);
  TColor CoverBgColor = TColor::FromRgb(255, 255, 255);
  std::vector<TColor> BgColors = {TColor::FromRgb(255, 255, 255)};
  bool IsDefault = false;
};

/// Reads "Predefined.xml", lists that the editors and windows offer. Each call reads the file anew.
class TPredefinedXmlHelper : public TLoggedInterfacedObject {
  LOGGED_CLASS(TPredefinedXmlHelper)
 public:
  std::vector<TInfoResource> GetInfoResources(const QString& languageId) const;
  /// The fonts that may be engraved on an article. Raises EReadException for an article without a list.
  QStringList GetLaserFonts(const QString& articleId) const;
  /// The files that belong to a font; none for a font that is not listed.
  QStringList GetFontFiles(const QString& fontName) const;
  std::vector<TBgColorScheme> GetBgColorSchemes() const;
};

/// Reads "Feedback.xml".
class TFeedbackXmlHelper : public TLoggedInterfacedObject {
  LOGGED_CLASS(TFeedbackXmlHelper)
 public:
  /// Whether the questionnaire holds answers that have not been sent yet.
  bool IsFeedbackModified() const;
};
