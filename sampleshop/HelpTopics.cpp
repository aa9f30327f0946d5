#include "sampleshop/HelpTopics.h"

#include "sampleshop/EditorHelp.h"

namespace {

const struct {
  QString Topic, Title, Body;
} HelpTopics[] = {
    {"mfr001", "So fangen Sie an", R"(<ol>
<li><b>Produkt aussuchen.</b> Klicken Sie oben auf eine Gruppe, etwa „Fotobücher“, und dann bei einem Produkt auf „Gestalten“.</li>
<li><b>Gestalten.</b> Holen Sie Ihre Fotos dazu und verteilen Sie sie auf die Seiten.</li>
<li><b>Bestellen.</b> Legen Sie das fertige Projekt in den Warenkorb.</li></ol>
<p>Was Sie gespeichert haben, finden Sie unter „Meine Projekte“ wieder. Alle Preise stehen unter „Preise“.</p>)"},
    {"cre001", "Seiten gestalten", EditorHelp()},
    {"pwa001", "Eine Fotowand gestalten", R"(
<p>Eine Fotowand besteht aus einzelnen Bildern, die Sie am Bildschirm so anordnen, wie sie später hängen sollen.
Ihr Preis ist die Summe der einzelnen Bilder.</p>)"},
    {"prj001", "Meine Projekte", R"(
<p>Hier steht alles, was Sie gespeichert haben, auch das schon Bestellte. Sie können ein Projekt weiter bearbeiten,
kopieren, löschen oder noch einmal in den Warenkorb legen.</p>
<p>In welchem Ordner Ihre Projekte liegen, sehen Sie unter „Einstellungen“.</p>)"},
    {"ord001", "Bestellen", R"(<ol>
<li><b>Anschrift eintragen.</b> Felder mit * müssen ausgefüllt sein. Ein Kundenkonto brauchen Sie nicht; es erspart Ihnen beim nächsten Mal das Tippen.</li>
<li><b>Warenkorb prüfen.</b> Bei jedem Projekt können Sie die Menge ändern. Einen Gutschein lösen Sie mit seinem Code ein.</li>
<li><b>Lieferung und Zahlung wählen.</b> Wenn Sie in einer Filiale abholen, sparen Sie den Versand.</li>
<li><b>Kaufen.</b> Erst jetzt werden Ihre Fotos übertragen. Lassen Sie das Programm offen, bis Sie Ihre Bestellnummer sehen.</li></ol>)"},
};

}  // namespace

std::optional<TShopPage> HelpTopicPage(const QString& topic) {
  std::optional<TShopPage> page;
  QStringList others;
  for (const auto& each : HelpTopics) {
    if (topic == each.Topic)
      page = TShopPage{each.Title, each.Body};
    else
      others << QString(R"(<a href="?%1.htm">%2</a>)").arg(each.Topic, each.Title);
  }
  if (page) page->Body += "<h2>Weitere Themen</h2><p>" + others.join(" · ") + "</p>";
  return page;
}
