#pragma once

#include "document/text/dtpFont.h"

#include <QByteArray>

#include <memory>
#include <vector>

/// The fonts of one document. With those that are stored in it, a text looks the same where its font is not
/// installed.
class TdtpFontManager {
 public:
  /// The font for a text, shared by all that have the same; a font is in use as long as someone holds it.
  /// Null for an empty name; raises EGlyphError when the system has no font at all.
  std::shared_ptr<TdtpFont> FontByNameAndStyle(const QString& name, TFontStyles style);
  void ClearFontList() { FFonts.clear(); }

  /// Adds stored fonts. Damaged ones raise and add nothing.
  void LoadFromStream(const QByteArray& bytes);
  /// The fonts in use. Until all texts are known, loaded fonts are kept as well: pages that have not been
  /// read yet may need them, and steps that can be undone.
  QByteArray SaveToStream(bool allTextsKnown);

 private:
  struct TEntry {
    std::shared_ptr<TdtpFont> Font;
    bool IsLoaded, MayHoldStandIns = IsLoaded;
  };
  std::vector<TEntry> FFonts;
};

/// Fonts of texts that stand in no document, and of those that are not stored with it; one for each thread.
TdtpFontManager& SystemFonts();
