/*
 * Builds the German help text about the page editor as a piece of HTML, without the frame of a
 * page. Two tables hold the tools; both the cards in the text and the list of icons are made from
 * them, so a tool added to a table appears in both. The drawing of the window is a fixed text
 * whose numbers refer to the list below it.
 */
#include "sampleshop/EditorHelp.h"

#include <span>

namespace {

// The icon is a file name without folder and ending, "save" for save.png. Name and text go into
// the HTML as they are, so characters such as < or & would have to be written as entities.
struct TToolHelp {
  const char *Icon, *Name, *Text;
};

// The cards appear in the order of the table.
constexpr TToolHelp ToolBarHelp[] = {
    {"save", "Speichern", "Ihr Projekt steht danach unter „Meine Projekte“."},
    {"undo", "Rückgängig", "Nimmt den letzten Schritt seit dem Speichern zurück, auch mit Strg+Z."},
    {"photo-box", "Bildbox", "Ein weiterer Platz für ein Foto."},
    {"text-box", "Textbox", "Ein Platz für Ihre Worte. Ein Doppelklick ändert sie später."},
    {"qr-code", "QR-Code", "Führt vom Papier zu einem Video oder einer Internetseite."},
    {"frame", "Rahmen", "Für ein Foto, eine Seite oder das ganze Projekt."},
    {"shadow", "Schatten", "Hebt Fotos vom Hintergrund ab."},
    {"effects", "Farbeffekt", "Macht ein Foto etwa schwarz-weiß."},
    {"correction", "Korrektur", "Hellt ein Foto auf oder gibt ihm mehr Kontrast."},
    {"optimize", "Optimierung", "Legt fest, welche Fotos wir vor dem Druck verbessern."},
    {"arrange", "Anordnen", "Bestimmt, was vorne und was hinten liegt."},
    {"preview", "Vorschau", "Zeigt alle Seiten so, wie sie gedruckt werden."},
};

// Shown under a heading of its own, as these tools belong to a photo or text that has been
// clicked.
constexpr TToolHelp ToolBoxHelp[] = {
    {"zoom-in", "Vergrößern", "Holt das Motiv näher heran; die Box bleibt, wie sie ist."},
    {"crop", "Ausschnitt", "Bestimmt, was vom Foto zu sehen ist."},
    {"rotate-right", "Drehen", "Dreht das Foto in seiner Box."},
    {"as-background", "Als Hintergrund", "Legt das Foto unter die ganze Seite."},
    {"spelling", "Rechtschreibung", "Zeigt unbekannte Wörter und macht Vorschläge."},
    {"delete", "Entfernen", "Nimmt Foto oder Text von der Seite."},
};

// The raw string needs its own delimiter, since the transform attributes contain a bracket
// followed by a quotation mark, which would end a plain one. Rows of buttons and thumbnails are
// single dashed lines: a stroke 20 wide with dashes "20 14" gives squares of 20 every 34 units.
// The photo is drawn once and repeated by reference; moved by 360 and -50 at scale 2, its corner
// 10, 86 lands on 380, 122 with a size of 112 x 84, exactly inside the dashed selection frame. The
// six circles must keep the order of the list items.
constexpr auto EditorWindowDrawing = R"html(<div class="card">
<svg viewBox="0 0 700 380" role="img" aria-label="Das Fenster mit seinen sechs Bereichen">
<rect width="700" height="380" fill="#e3e3e0"/>
<path d="M0 0H700V42H0ZM0 44H138V338H0ZM562 44H700V338H562ZM140 274H560V338H140Z" fill="#fff"/>
<rect y="340" width="700" height="40" fill="#f3f0e9"/><rect x="570" y="348" width="120" height="24" rx="5" fill="#1f7a74"/>
<path d="M12 21H400" stroke="#b9cbc8" stroke-width="20" stroke-dasharray="20 14"/>
<g id="photo"><rect x="10" y="86" width="56" height="42" fill="#bcdbe0"/><circle cx="54" cy="96" r="5" fill="#f4cf7a"/>
<path d="M10 128V118L28 99L44 118L52 111L66 124V128Z" fill="#1f7a74"/></g>
<use href="#photo" x="62"/><use href="#photo" y="50"/><use href="#photo" x="62" y="50"/><use href="#photo" y="100"/>
<rect x="10" y="54" width="118" height="22" rx="5" fill="none" stroke="#b9cbc8"/>
<rect x="176" y="66" width="348" height="186" fill="#fffefa"/><path d="M350 66V252" stroke="#dcd7cd"/>
<use href="#photo" transform="translate(165 -127) scale(2.6)"/><use href="#photo" transform="translate(360 -50) scale(2)"/>
<rect x="380" y="122" width="112" height="84" fill="none" stroke="#2c3335" stroke-dasharray="4 3"/>
<rect x="380" y="92" width="112" height="24" rx="6" fill="#fff" stroke="#b9cbc8"/>
<path d="M388 104H486M192 222H310" stroke="#b9cbc8" stroke-width="10" stroke-dasharray="12 9"/>
<path d="M152 306H520" stroke="#ece8df" stroke-width="40" stroke-dasharray="66 8"/>
<path d="M572 65H692" stroke="#e9f2f0" stroke-width="22" stroke-dasharray="27 4"/>
<path d="M572 112H692" stroke="#f6ddd2" stroke-width="54" stroke-dasharray="56 6"/>
<path d="M572 172H692" stroke="#cfe3c8" stroke-width="54" stroke-dasharray="56 6"/>
<path d="M572 232H692" stroke="#f9d88a" stroke-width="54" stroke-dasharray="56 6"/>
<g fill="#b9543f"><circle cx="69" cy="280" r="14"/><circle cx="176" cy="72" r="14"/><circle cx="430" cy="21" r="14"/>
<circle cx="631" cy="296" r="14"/><circle cx="536" cy="306" r="14"/><circle cx="540" cy="360" r="14"/></g>
<g fill="#fff" font-size="16" font-weight="700" text-anchor="middle"><text x="69" y="286">1</text><text x="176" y="78">2</text>
<text x="430" y="27">3</text><text x="631" y="302">4</text><text x="536" y="312">5</text><text x="540" y="366">6</text></g>
</svg></div><h2>Das Fenster</h2><ol>
<li><b>Ihre Fotos.</b> Holen Sie sie mit „Fotos hinzufügen“ hierher und ziehen Sie sie auf die Seite.</li>
<li><b>Die Seite.</b> Klicken Sie ein Foto oder einen Text an, um es zu verschieben oder seine Größe zu ändern.</li>
<li><b>Die Werkzeuge.</b> Sie sind weiter unten erklärt.</li>
<li><b>Vorlagen, Hintergründe, Cliparts und Masken.</b> Ein Doppelklick wendet sie an; oder Sie ziehen sie auf die Seite.</li>
<li><b>Alle Seiten.</b> Hier blättern Sie, fügen Seiten hinzu und ändern ihre Reihenfolge.</li>
<li><b>Produkt und Preis.</b> „Produkt ändern“ wechselt Format oder Papier, ohne dass Sie von vorn beginnen.</li></ol>)html";

// Takes a span so that both tables fit, whatever their length.
QString ToolCards(std::span<const TToolHelp> tools) {
  QString cards;
  // The address of the icon is relative, so the page must lie directly below /hilfe/ for it to
  // lead to the icon. The alternative text is empty because the name follows right after.
  for (const TToolHelp& tool : tools)
    cards +=
        QString(
            R"(<div class="card"><img src="%1.png" width="32" height="32" alt=""><br><b>%2</b><br>%3</div>)")
            .arg(tool.Icon, tool.Name, tool.Text);
  return R"(<div class="cards">)" + cards + "</div>";
}

}  // namespace

QString EditorHelp() {
  // The inner brackets are needed: the drawing and the heading are both plain character pointers,
  // which cannot be added. Joining the heading with the cards first makes a QString, and from
  // there on each sum has one.
  return EditorWindowDrawing + ("<h2>Die Werkzeuge</h2>" + ToolCards(ToolBarHelp)) +
         "<h2>Über einem angeklickten Foto oder Text</h2>" + ToolCards(ToolBoxHelp) + R"(
<h2>Ein gelbes Dreieck auf dem Foto</h2>
<p>Das Foto ist für seinen Platz zu klein und würde unscharf. Machen Sie es kleiner, oder nehmen Sie das Original aus
der Kamera.</p>)";
}

// Lists the tool bar first, then the tools of a box. No icon occurs twice in the tables, and
// nothing here would remove a duplicate.
QStringList EditorHelpIcons() {
  QStringList icons;
  for (const TToolHelp& tool : ToolBarHelp) icons << tool.Icon;
  for (const TToolHelp& tool : ToolBoxHelp) icons << tool.Icon;
  return icons;
}
