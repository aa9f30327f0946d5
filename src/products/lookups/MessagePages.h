#pragma once

#include "foundation/core/Types.h"

#include <QString>

#include <optional>

/// The message windows that the catalogue's routines need. The program has one, in
/// TContext<IMessageWindows>. Both return, once the window is closed, whether the user ticked that the
/// message need not come again; only with `canDisable` there is a box for it.
class IMessageWindows : public IBaseInterface {
 public:
  virtual bool ShowHtmlFile(const QString& file, bool canDisable) = 0;
  virtual bool ShowInformation(const QString& html, bool canDisable) = 0;
};

/// The portal's pages of HTML that explain something. For the user-interface thread.
namespace PortalTools {

/// The page that explains a part of the product; empty when there is none in the user's language.
QString GetProductHint(const QString& productId, const QString& hintId);

/// Whether the user still wants a message of "Messages.xml"; nothing when there is no such message.
std::optional<bool> IsMessageEnabled(const QString& messageId);
/// For good.
void DisableMessage(const QString& messageId);
/// For a message that can be switched on again; it gets its entry where it has none.
void SetMessageEnabled(const QString& messageId, bool isEnabled);

/// Shows a message of "Messages.xml" unless the user has switched it off, which `showDisableBox` lets him do
/// here.
void GetViewerHtmlMessage(const QString& messageId, const QString& languageId, bool showDisableBox);

/// The address of the portal's current promotion; empty when there is none. Raises for a "Connections.xml"
/// that cannot be read.
QString GetPromotion();

}  // namespace PortalTools
