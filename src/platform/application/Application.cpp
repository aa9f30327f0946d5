#include "platform/application/Application.h"

#include "platform/application/Messages.h"
#include "platform/application/TidyInput.h"

#include <QRegularExpression>
#include <QThread>

#include <utility>

namespace {
TApplication::TExceptionHook& Hook() {
  static TApplication::TExceptionHook hook;
  return hook;
}

void CallHook(const std::exception_ptr& exception) noexcept {
  try {
    if (Hook()) {
      Hook()(exception);
      return;
    }
    qCritical("Unhandled exception: %s", qUtf8Printable(ExceptionText(exception)));
  } catch (const std::exception& error) {
    qCritical("The exception hook failed itself: %s", error.what());
  } catch (...) {
    qCritical("The exception hook failed itself");
  }
}

/// Must be said before the application exists.
void PrepareForWebEngine() {
  QCoreApplication::setAttribute(Qt::AA_ShareOpenGLContexts);
  // Else a dialog that asks for its handle gives one to all controls of its owner, and those are not painted
  // any more once that window has shown a web page.
  QCoreApplication::setAttribute(Qt::AA_DontCreateNativeWidgetSiblings);
}
constexpr char Platform[] = "QT_QPA_PLATFORM", X11First[] = "xcb;wayland";

/// Wayland lets no program place its windows, so X11 comes first wherever there is any.
void PreferX11() {
  if (!qEnvironmentVariableIsSet(Platform)) qputenv(Platform, X11First);
}

/// Who copies a cell of a table or a line of a text copies the end of the line along. A field would keep that
/// unseen, as a part of a new password, too.
QString WithoutLineEnds(QString text) {
  static const QRegularExpression atEnds(R"(^\s*\R\s*|\s*\R\s*$)"), between(R"(\s*\R\s*)");
  return text.remove(atEnds).replace(between, " ");
}
}  // namespace

TApplication::TApplication(int& argc, char** argv)
    : QApplication((PrepareForWebEngine(), PreferX11(), argc), argv) {
  // Programs that this one opens choose for themselves.
  if (qgetenv(Platform) == X11First) qunsetenv(Platform);
}

TApplication::~TApplication() { DestroyReleased(); }

bool TApplication::notify(QObject* receiver, QEvent* event) {
  if (receiver && StrayInput.IsStray(*receiver, *event)) return true;
  const TCallScope scope;
  try {
    // Before a field is shown for the first time.
    if (event->type() == QEvent::Polish)
      if (auto* edit = qobject_cast<QLineEdit*>(receiver); edit && !edit->validator())
        edit->setValidator(new TTidyInput(*edit, WithoutLineEnds));
    return QApplication::notify(receiver, event);
  } catch (...) {
    CallHook(std::current_exception());
    return false;
  }
}

TApplication::TExceptionHook SetExceptionHook(TApplication::TExceptionHook hook) {
  return std::exchange(Hook(), std::move(hook));
}

void ReportException(const std::exception_ptr& exception) noexcept {
  auto* application = QCoreApplication::instance();
  if (!application || application->thread() == QThread::currentThread()) return CallHook(exception);
  QMetaObject::invokeMethod(
      application, [exception] { CallHook(exception); }, Qt::QueuedConnection);
}

QString ExceptionText(const std::exception_ptr& exception) {
  try {
    std::rethrow_exception(exception);
  } catch (const std::exception& error) {
    return QString::fromUtf8(error.what());
  } catch (...) {
    return QStringLiteral("an exception of unknown kind");
  }
}
