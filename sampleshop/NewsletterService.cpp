#include "sampleshop/NewsletterService.h"

#include <QRegularExpression>

TNewsletterService::TNewsletterService(const TShop& shop, TRoutes& routes)
    : TShopService(shop), FSubscribers(shop.Folder + "Newsletter.txt") {
  routes.Add(TRoutes::Get, "/newsletter", [this](TCall& call) { Subscribe(call); });
  routes.Add(TRoutes::Post, "/newsletter", [this](TCall& call) {
    call.RequiredParameter("source");
    Subscribe(call);
  });
}

void TNewsletterService::Subscribe(TCall& call) {
  const QString email = call.RequiredParameter("email");
  if (!QRegularExpression(R"(\A\S+@\S+\z)").match(email).hasMatch()) throw TRefusal{400, "No e-mail address"};
  if (!Subscribers().contains(email.toUtf8())) FSubscribers.Add(email.toUtf8());
  call.Answer("OK", "text/plain");
}
