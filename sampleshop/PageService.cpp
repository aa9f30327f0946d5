#include "sampleshop/PageService.h"

#include "platform/files/SafeFile.h"
#include "sampleshop/EditorHelp.h"
#include "sampleshop/HelpTopics.h"
#include "sampleshop/Page.h"
#include "sampleshop/VoucherService.h"

namespace {

TShopPage HomePage() {
  QString rows;
  for (const TSampleVoucher& voucher : TVoucherService::Vouchers())
    rows += QString("<tr><td><code>%1</code></td><td>%2</td></tr>").arg(voucher.Code, voucher.Description);
  return {"Willkommen im Beispielladen", R"(
<p class="lead">Hier können Sie alles ausprobieren: ein Kundenkonto anlegen, Gutscheine einlösen und bestellen.</p>
<h2>Gutscheine zum Ausprobieren</h2>
<p>Klicken Sie im Warenkorb auf den Gutschein und geben Sie einen dieser Codes ein.</p>
<table>)" + rows + "</table>"};
}

TShopPage TermsPage() {
  return {"Allgemeine Geschäftsbedingungen", R"(
<p class="lead">In einem Beispielladen sind sie kurz.</p>
<h2>1. Es kommt kein Vertrag zustande</h2>
<p>Ihre Bestellung wird entgegengenommen und auf Ihrem eigenen Computer abgelegt. Niemand stellt sie her.</p>
<h2>2. Preise</h2>
<p>Alle Preise enthalten die Mehrwertsteuer, und alle sind erfunden. Sie bezahlen nichts.</p>
<h2>3. Ihre Fotos</h2>
<p>Ihre Fotos bleiben Ihre. Verwenden Sie bitte nur Bilder, die Sie verwenden dürfen.</p>)"};
}

TShopPage PrivacyPage() {
  return {"Datenschutz", R"(
<p class="lead">Was Sie diesem Laden schicken, verlässt Ihren Computer nicht.</p>
<h2>Was gespeichert wird</h2>
<p>Ihr Kundenkonto, Ihre Bestellungen, Ihr Feedback, Ihre Anmeldung zum Newsletter und welche Teile des Programms Sie
benutzt haben. Ihr Passwort wird nicht im Klartext gespeichert.</p>
<h2>Wie Sie alles löschen</h2>
<p>Beenden Sie das Programm und löschen Sie im Programmverzeichnis den Ordner „SampleShop“.</p>)"};
}

TShopPage DeliveryTimesPage() {
  return {"Lieferzeiten", R"(
<p class="lead">So lange würde es dauern, vom Eingang Ihrer Bestellung an gerechnet.</p>
<table><tr><th>Produkt</th><th>Zu Ihnen nach Hause</th><th>In die Filiale</th></tr>
<tr><td>Fotoabzüge und Poster</td><td>2 bis 3 Werktage</td><td>3 Werktage</td></tr>
<tr><td>Karten und Kalender</td><td>3 bis 5 Werktage</td><td>5 Werktage</td></tr>
<tr><td>Fotobücher</td><td>5 bis 7 Werktage</td><td>7 Werktage</td></tr>
<tr><td>Wandbilder und Geschenke</td><td>6 bis 8 Werktage</td><td>8 Werktage</td></tr></table>)"};
}

TShopPage PasswordPage() {
  return {"Passwort vergessen?", R"(
<p class="lead">Ein echter Laden würde Ihnen jetzt eine E-Mail schicken. Dieser verschickt keine.</p>
<p>Sie können auch ohne Kundenkonto bestellen oder mit einer anderen E-Mail-Adresse ein neues anlegen.</p>
<p class="quiet">Alle Kundenkonten stehen im Programmverzeichnis in der Datei „SampleShop/Accounts.xml“. Wenn Sie
diese löschen, können Sie sich mit derselben Adresse neu registrieren.</p>)"};
}

/// The parts of the address are joined by "+", and each is encoded by itself.
TShopPage MapPage(const TCall& call) {
  QByteArray place = call.Target().split('?').first();
  place = place.mid(place.indexOf("/place/") + 7).replace('+', ' ');
  return {"Hier holen Sie ab", R"(<p class="lead">)" +
                                   QString::fromUtf8(QByteArray::fromPercentEncoding(place)).toHtmlEscaped() +
                                   R"(</p>
<div class="card"><svg viewBox="0 0 700 300" role="img" aria-label="Stadtplan">
<rect width="700" height="300" fill="#efe9dd"/><rect x="470" y="20" width="140" height="85" rx="12" fill="#cfe3c8"/>
<rect x="60" y="130" width="120" height="60" rx="12" fill="#cfe3c8"/>
<path d="M0 270C150 210 260 310 420 255S620 200 700 235" fill="none" stroke="#bcdbe0" stroke-width="30"/>
<path d="M0 115H700M0 205L700 160M200 0V300M450 0L430 300M630 0V300M0 45H450M40 0V205" fill="none" stroke="#fff" stroke-width="11"/>
<path d="M350 165C318 125 322 88 350 88S382 125 350 165" fill="#1f7a74"/><circle cx="350" cy="112" r="9" fill="#fff"/>
</svg></div><p class="quiet">Die Filiale ist erfunden, und der Stadtplan auch.</p>)"};
}

TShopPage FramesPage() {
  const QString card = R"(<div class="card"><svg viewBox="0 0 200 150" aria-hidden="true">
<rect width="200" height="150" fill="#e9f2f0"/><rect x="30" y="22" width="140" height="106" fill="#fff" stroke="%2" stroke-width="10"/>
<rect x="48" y="40" width="104" height="70" fill="#bcdbe0"/><circle cx="128" cy="58" r="8" fill="#f4cf7a"/>
<path d="M48 110V96L80 64L108 94L122 82L152 106V110Z" fill="#1f7a74"/></svg><h2>%1</h2>ab 14,95 €</div>)";
  return {"Bilderrahmen",
          R"(<p class="lead">Ein Zuhause für Ihre Bilder, für alle unsere Formate.</p><div class="cards">)" +
              card.arg("Eiche", "#cfa56f") + card.arg("Nussbaum", "#6b4a35") + card.arg("Weiß", "#f6f3ec") +
              "</div>"};
}

TShopPage PromotionPage() {
  return {"Der Sommer passt in ein Buch", R"(
<p class="lead">Holen Sie Ihre Urlaubsfotos aus dem Telefon, solange Sie noch wissen, wie der kleine Hafen hieß.</p>
<div class="card"><h2>10 % auf alle Fotobücher</h2>
<p>Geben Sie im Warenkorb den Gutscheincode <code>BUCH10</code> ein.</p></div>)",
          false};
}

TShopPage ThanksPage() {
  return {"Vielen Dank für Ihre Bestellung", R"(
<p class="lead">Sie ist bei uns angekommen. Dieses Fenster können Sie schließen.</p>)"};
}

TShopPage UnknownPage() {
  return {"Diese Seite gibt es nicht", R"(<p><a class="button" href="/">Zur Startseite</a></p>)"};
}

}  // namespace

TPageService::TPageService(const TShop& shop, TRoutes& routes) : TShopService(shop) {
  const std::pair<const char*, TShopPage (*)()> pages[] = {
      {"/", HomePage},
      {"/agb", TermsPage},
      {"/datenschutz", PrivacyPage},
      {"/lieferzeiten", DeliveryTimesPage},
      {"/passwort-vergessen", PasswordPage},
      {"/bilderrahmen", FramesPage},
      {"/aktion", PromotionPage},
      {"/danke", ThanksPage},
  };
  for (const auto& [path, page] : pages)
    routes.Add(TRoutes::Get, path, [this, make = page](TCall& call) { AnswerPage(call, FShop, make()); });
  routes.Add(TRoutes::Get, "/maps/place/.+", [this](TCall& call) { AnswerPage(call, FShop, MapPage(call)); });
  routes.Add(TRoutes::Get, R"(/hilfe/index\.html)", [this](TCall& call) {
    const auto page = HelpTopicPage(QString(call.Target()).section('?', 1).section(".htm", 0, 0));
    AnswerPage(call, FShop, page.value_or(UnknownPage()), page ? 200 : 404);
  });
  for (const QString& icon : EditorHelpIcons())
    routes.Add(TRoutes::Get, "/hilfe/" + icon.toStdString() + R"(\.png)", [this, icon](TCall& call) {
      call.Answer(ReadFile(FShop.Portal.File("Icons/" + icon + "@2x.png")), "image/png");
    });
  routes.Add(TRoutes::Get, R"(/logo\.png)", [this](TCall& call) {
    call.Answer(ReadFile(FShop.Portal.File("KeyAccount/LOGO.png")), "image/png");
  });
  routes.SetUnknown([this](TCall& call) { AnswerPage(call, FShop, UnknownPage(), 404); });
}
