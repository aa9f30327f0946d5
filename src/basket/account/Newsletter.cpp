#include "basket/account/Newsletter.h"

#include "foundation/config/ConnectionsXmlHelper.h"
#include "platform/net/Address.h"
#include "platform/text/Format.h"

bool TNewsletter::Subscribe(const QString& email) {
  if (email.isEmpty()) return false;
  TNewsletterConfig config = TConnectionsXmlHelper().GetNewsletterConfig();
  if (config.URL.isEmpty()) return false;
  try {
    if (config.Mode == nlmREST)
      FNetTransfer->Post(config.URL, "application/x-www-form-urlencoded",
                         {"email=" + email, "source=desktop"});
    else
      FNetTransfer->Get(config.URL.replace("{EMAIL}", EncodeForAddress(email)));
    return true;
  } catch (const ENetworkException& error) {
    GetLogger()->Warn(QualifiedName("Subscribe", this),
                      Format("Exception of type %s ignored. Could not subscribe to newsletter",
                             {ExceptionClassName(error)}));
    return false;
  }
}
