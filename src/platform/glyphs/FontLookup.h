#pragma once

#include <QByteArray>
#include <QString>

#include <optional>

/// Where a face lies, and what has to be made up for it.
struct TFontFile {
  QByteArray Path;
  int Index = 0;
  QString Family;
  bool LacksBold = false, LacksItalic = false;
  /// In 1/2048 em, those of the Windows font that this one stands for; 0 where the face's own hold.
  int Ascent = 0, Descent = 0;
};

/// The face of exactly this family that comes closest in style; nothing where the family is not installed.
std::optional<TFontFile> FindInstalledFont(const QString& family, bool bold, bool italic);
/// The installed face for a name, or its stand-in; nothing only when no outline font is installed.
std::optional<TFontFile> FindFont(const QString& family, bool bold, bool italic);
/// Whether the family draws signs in place of letters, as Webdings does.
bool IsFontOfSigns(const QString& family);
/// A face of that style that has the character, the most similar to `family` first.
std::optional<TFontFile> FindFontWith(char32_t character, const QString& family, bool bold, bool italic);
