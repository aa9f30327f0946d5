/*
 * Words the errors for a module without a presenter and for one already disposed, naming the
 * module in both text and source.
 */
#include "shell/modules/ModuleExceptions.h"

#include "platform/text/Format.h"

namespace {
/// "TInfoPresenter.Show" gives "Show".
QString NameOf(const TRaisedIn& raisedIn, const QString& module) {
  // Without a dot indexOf gives -1, so mid starts at 0 and keeps the whole name.
  return module.isEmpty() ? raisedIn.Name.mid(raisedIn.Name.indexOf('.') + 1) : module;
}
}  // namespace

EPresenterMissingException::EPresenterMissingException(const TRaisedIn& raisedIn, const QString& module)
    : ESourceException(Format("Module %s does not have a presenter", {NameOf(raisedIn, module)}),
                       TSource(NameOf(raisedIn, module))) {}

EAlreadyFinalizedException::EAlreadyFinalizedException(const TRaisedIn& raisedIn, const QString& module)
    : ESourceException(
          Format("Ressources on module %s have already been disposed", {NameOf(raisedIn, module)}),
          TSource(NameOf(raisedIn, module))) {}
