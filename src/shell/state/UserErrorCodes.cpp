/*
 * Keeps the catalogue of numbered error messages and turns a number into a TUserError. UserError
 * searches the table for the number, raises when no row has it, and otherwise sends the row's text
 * through the translation function. The table is fixed at compile time, so only the translation
 * can differ from one run to the next. A new error needs just a row with an unused number, and an
 * entry in the translation files if it is to appear in other languages.
 */
#include "shell/state/UserErrorCodes.h"

#include "platform/text/Format.h"
#include "shell/state/Translation.h"

#include <algorithm>

namespace {
/// The texts are the keys of their translations, so they stay as they are.
constexpr struct {
  // Stored in the row, not derived from its position, because the numbering has gaps: 11 is
  // followed by 15, 28 by 33, and 62, 70, 72 and 75 do not occur. Rows can therefore be added or
  // moved without changing what a number means. A number may occur only once, since the search
  // stops at the first match and a second row with it would never be reached.
  int Code;
  // Has to match the key in the translation file character for character, including the blank
  // before "\r" in 73 and 74. The file writes that line break as "\n", which the reader turns into
  // "\r". Where a text is split over several literals the compiler joins them without adding
  // anything, so the blank at the end of a piece belongs to the key. QString takes the bytes as
  // UTF-8, which the umlauts depend on. Some rows share a text, such as 35 and 36, and so share
  // its translation; only the number tells them apart.
  const char* Text;
} UserErrors[] = {
    {1,
     "Unerwarteter Fehler im Programm. Das Programm befindet sich in einem unerwarteten Zustand. Bitte "
     "starten Sie die Anwendung neu und prüfen Sie ob das Problem weiterbesteht."},
    {2, "Bei der Initialisierung des Warenkorbs ist ein Fehler aufgetreten."},
    {3, "Zu mindestens einem Produkt im Warenkorb wurden keine Stammdaten gefunden."},
    {4, "Bei der Berechnung des Warenkorbs ist ein Fehler aufgetreten."},
    {5, "Beim Laden des Warenkorbs ist ein unbekannter Fehler aufgetreten."},
    {6, "Unbekanner Fehlertyp im Programm."},
    {7, "Fehler bei der Aktivierung des Gutscheins."},
    {8, "Fehler beim Speichern des Warenkorbs."},
    {9,
     "Eine Datei der Anwendungsressourcen für die Anzeige wurde nicht gefunden oder konnte nicht geladen "
     "werden."},
    {10, "Fehler beim Ändern der Bestellmenge."},
    {11, "Fehler beim Auslesen der Konfigurationsdaten."},
    {15, "Fehler beim Auslesen der Konfigurationsdaten für die Vorlagengenerierung."},
    {16, "Fehler bei der Vorlagengenerierung."},
    {17, "Fehler bei der Aktualisierung der Vorlagen."},
    {18, "Fehler beim laden der Favoriten und/oder Vorlagen."},
    {19, "Fehler beim Neuzeichnen einer Liste aufgetreten."},
    {20, "Es wurden keine Abholfilialen gefunden. Bitte wenden Sie sich an unseren Kundendienst."},
    {21,
     "Die Abholfilialen konnten nicht korrekt geladen werden. Bitte wenden Sie sich an unseren "
     "Kundendienst."},
    {22, "Fehler beim Anwenden der Vorlage."},
    {23, "Fehler beim Laden der Konfiguration."},
    {24, "Fehler beim Löschen des Favoriten."},
    {25, "Fehler beim Anzeigen der Vorlagen."},
    {26, "Fehler beim Anzeigen der Favoriten."},
    {27, "Fehler beim Anzeigen der Vorlagen."},
    {28, "Fehler beim Anzeigen der Favoriten."},
    {33, "Fehler beim Auslesen der Konfigurationsdaten."},
    {34, "Fehler bei der Auftragsgenerierung."},
    {35, "Auftragsgenerierung wurde aufgrund beschädigter\rProjekt- und/oder Bilddateien abgebrochen."},
    {36, "Auftragsgenerierung wurde aufgrund beschädigter\rProjekt- und/oder Bilddateien abgebrochen."},
    {37,
     "Bei der Erstellung Ihres Buchvorschlags ist ein Fehler aufgetreten.\rBitte versuchen Sie es erneut."},
    {38, "Beim Laden Ihres Buchvorschlags ist ein Fehler aufgetreten.\rBitte versuchen Sie es erneut."},
    {39,
     "Fehler beim Ändern der durchschnittlichen Bildanzahl pro Doppelseite.\rBitte schließen Sie den "
     "Fotobuch-Assistenten und versuchen Sie es erneut."},
    {40,
     "Fehler beim Ändern des Farbschemas.\rBitte schließen Sie den Fotobuch-Assistenten und versuchen Sie es "
     "erneut."},
    {41,
     "Fehler bei der Auswahl der Seiten, die gestaltet werden sollen.\rBitte schließen Sie den "
     "Fotobuch-Assistenten und versuchen Sie es erneut."},
    {42,
     "Fehler beim Navigieren im Fotobuch-Assistenten.\rBitte schließen Sie den Fotobuch-Assistenten und "
     "versuchen Sie es erneut."},
    {43,
     "Fehler beim Navigieren im Fotobuch-Assistenten.\rBitte schließen Sie den Fotobuch-Assistenten und "
     "versuchen Sie es erneut."},
    {44,
     "Fehler beim Löschen der ausgewählten Bilder.\rBitte schließen Sie den Fotobuch-Assistenten und "
     "versuchen Sie es erneut."},
    {45,
     "Fehler beim Hinzufügen von Bildern mittels Drag & Drop.\rBitte schließen Sie den Fotobuch-Assistenten "
     "und versuchen Sie es erneut."},
    {46,
     "Fehler beim Hinzufügen von Bildern mittels Drag & Drop.\rBitte schließen Sie den Fotobuch-Assistenten "
     "und versuchen Sie es erneut."},
    {47,
     "Fehler beim Hinzufügen der ausgewählten Bilder.\rBitte schließen Sie den Fotobuch-Assistenten und "
     "versuchen Sie es erneut."},
    {48,
     "Fehler beim Hinzufügen der ausgewählten Bilder mittels Drag & Drop.\rBitte schließen Sie den "
     "Fotobuch-Assistenten und versuchen Sie es erneut."},
    {49, "Fehler beim Wechseln des Bildquell-Verzeichnisses."},
    {50, "Fehler bei der Auswahl des Fotobuch-Assistenten."},
    {51, "Fehler im Fotobuch-Assistent."},
    {52, "Fehler im Fotobuch-Assistent."},
    {53, "Beim Komprimieren eines Auftrags ist ein Fehler aufgetreten.\rBitte versuchen Sie es erneut."},
    {54, "Bezahlformular kann nicht angezeigt werden.\rBitte wenden Sie sich an unseren Kundendienst."},
    {55,
     "Fehler beim Bezahlen mit Klarna. Der Bezahlprozess wurde abgebrochen.\rBitte wenden Sie sich an "
     "unseren Kundendienst."},
    {56, "Fehler beim Einloggen.\rBitte wenden Sie sich an unseren Kundendienst."},
    {57, "Unbekannter Fehler beim Ausloggen."},
    {58, "Fehler beim Registrieren. Ungültige Daten."},
    {59, "Unbekannter Fehler beim Registrieren."},
    {60, "Unbekannter Fehler beim Einloggen."},
    {61, "Unbekannter Fehler beim Registrieren."},
    {63, "Fehler beim Bezahlprozess.\rBitte wenden Sie sich an unseren Kundendienst."},
    {64, "Fehler bei der Navigation im Bezahlprozess.\rBitte versuchen Sie es erneut."},
    {65, "Fehlerhafte PayPal-Konfiguration.\rBitte wenden Sie sich an unseren Kundendienst."},
    {66, "Fehlerhafte Kundenkonto-Konfiguration.\rBitte wenden Sie sich an unseren Kundendienst."},
    {67, "Beim Abschicken des Feedbacks ist ein Fehler aufgetreten."},
    {68, "Fehler bei der Berechnung des Warenkorbs.\rBitte wenden Sie sich an unseren Kundendienst."},
    {69, "Fehler bei der Aktivierung der Versandadresse."},
    {71, "Fehler beim Laden der Designs."},
    {73, "Fehler beim Anwenden der Kalendereinstellungen. \rBitte wenden Sie sich an unseren Kundendienst."},
    {74, "Fehler beim Laden der Kalendereinstellungen. \rBitte wenden Sie sich an unseren Kundendienst."},
    {76, "Fehler beim Laden des Designs."},
};
}  // namespace

// UserError(7) gives the number 7 with the text about the voucher, translated if there is an entry
// for it; UserError(12) raises, because 12 lies in a gap of the numbering.
TUserError UserError(int code) {
  // Goes through the rows one by one, which needs no sorted table and is quick enough for fewer
  // than a hundred of them.
  const auto* found = std::find_if(std::begin(UserErrors), std::end(UserErrors),
                                   [&](const auto& entry) { return entry.Code == code; });
  // Has to come before the row is used, as std::end points behind the last one. An unknown number
  // is a mistake in the calling code, so it is raised as a wrong parameter and not turned into a
  // message for the user.
  if (found == std::end(UserErrors))
    Raise(EInvalidParamException(Format("User error %d does not exist", {qint64{code}}), TParamName("code")));
  // Translated at each call, because the constant table exists before any translations do. An
  // error made before they are available carries the German text.
  return {code, _(found->Text)};
}
