#pragma once

#include "sampleshop/Routes.h"
#include "sampleshop/ShopPortal.h"

/// What the calls for accounts and those for orders share: who may ask, and the XML around every answer,
/// which names the same status as HTTP.
namespace Envelope {

/// Refuses a call without the credentials ("AccessDenied") or the key ("InvalidAccessKeyId") of the entry.
void CheckAccess(const TCall& call, const TShopPortal& portal, const QString& entry);
/// Refuses another portal ("InvalidPortalId").
void CheckPortalId(const QString& id, const TShopPortal& portal);
/// Refuses a body that is no XML with that root, with the code.
std::shared_ptr<TXmlDocument> ReadBody(const TCall& call, const QString& root, const QString& code);

/// A copy of the content, where there is one, becomes the child of "data".
void Succeed(TCall& call, const QString& code, TXmlNode content = {});
/// The writer for the routes. A refusal without a code is "InternalError" from 500 on, else
/// "InvalidParameter".
void Refuse(TCall& call, const TRefusal& refusal);

}  // namespace Envelope
