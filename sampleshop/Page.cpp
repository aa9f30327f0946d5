#include "sampleshop/Page.h"

namespace {

constexpr auto PageFrame = R"(<!DOCTYPE html>
<html lang="de"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width, initial-scale=1">
<title>%1 – %2</title><link rel="icon" href="data:,">
<style>
* { box-sizing: border-box; margin: 0; }
body { min-height: 100vh; display: flex; flex-direction: column; background: #faf8f4; color: #2c3335;
       font: 15px/1.55 "Open Sans", "Liberation Sans", sans-serif; }
header { display: flex; flex-wrap: wrap; align-items: center; gap: 4px 24px; padding: 8px 24px; background: #fff;
         border-bottom: 1px solid #dcd7cd; }
header img { height: 40px; margin-right: auto; }
header a { font-weight: 600; text-decoration: none; }
main { flex: 1; width: 100%; max-width: 780px; margin: 0 auto; padding: 28px 24px; }
footer { padding: 10px 24px; background: #f3f0e9; border-top: 1px solid #dcd7cd; color: #646c6f; font-size: 13px;
         text-align: center; }
h1 { margin-bottom: 10px; font: bold 34px/1.15 Caladea, "Liberation Serif", serif; color: #17474a; }
h2 { margin: 22px 0 6px; font-size: 17px; }
p, ol, table { margin-bottom: 12px; }
li { margin-bottom: 6px; }
a { color: #17625d; }
a:focus-visible, .button:focus-visible { outline: 2px solid #c9781c; outline-offset: 2px; }
table { width: 100%; border-collapse: collapse; }
th, td { padding: 8px 12px 8px 0; border-bottom: 1px solid #dcd7cd; text-align: left; }
code { padding: 3px 8px; border-radius: 5px; background: #e9f2f0; color: #17625d; font-family: inherit;
       font-weight: 700; letter-spacing: .04em; }
svg { display: block; width: 100%; border-radius: 6px; }
.lead { margin-bottom: 20px; font-size: 17px; }
.quiet { color: #646c6f; }
.cards { display: flex; flex-wrap: wrap; gap: 14px; }
.card { flex: 1 1 180px; padding: 16px; background: #fff; border: 1px solid #dcd7cd; border-radius: 8px; }
.card h2 { margin-top: 10px; }
.button { display: inline-block; padding: 10px 20px; border: 0; border-radius: 8px; background: #1f7a74; color: #fff;
          font: inherit; font-weight: 600; text-decoration: none; cursor: pointer; }
.button:hover { background: #17625d; }
</style></head>
<body><header><img src="/logo.png" alt="%2">%3</header>
<main><h1>%1</h1>%4</main>
<footer>Dies ist ein Beispielladen auf Ihrem eigenen Computer. Es wird nichts gedruckt und nichts berechnet.</footer>
</body></html>
)";

constexpr auto PageMenu =
    R"(<a href="/">Start</a><a href="/lieferzeiten">Lieferzeiten</a><a href="/agb">AGB</a>)"
    R"(<a href="/datenschutz">Datenschutz</a><a href="/hilfe/index.html?mfr001.htm">Hilfe</a>)";

}  // namespace

void AnswerPage(TCall& call, const TShop& shop, const TShopPage& page, int status) {
  const QString html =
      QString(PageFrame).arg(page.Title.toHtmlEscaped(), shop.Portal.Company().toHtmlEscaped(),
                             page.HasMenu ? PageMenu : "", page.Body);
  call.Answer(html.toUtf8(), "text/html; charset=UTF-8", status);
}
