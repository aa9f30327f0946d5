#include "foundation/core/BaseException.h"

#include "foundation/core/ILogger.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Format.h"

#include <dlfcn.h>
#include <execinfo.h>

#include <array>
#include <new>
#include <stdexcept>

EBaseException::EBaseException(const QString& message)
    : FMessage(message), FClassName(TypeName<EBaseException>()), FUtf8(message.toUtf8()) {}

QString EBaseException::GetMessageForCreateLog() const {
  QString text = Format("Exception %s created with message \"%s\"", {FClassName, FMessage});
  if (!FRaisedIn.isEmpty()) text += Format(" raised from %s", {FRaisedIn});
  return text;
}

void EBaseException::Created(const QString& className, const QString& raisedIn) {
  FClassName = className;
  FRaisedIn = raisedIn;
  FInner = std::current_exception();
  std::array<void*, 32> frames;
  const int count = backtrace(frames.data(), static_cast<int>(frames.size()));
  // The first is this function.
  FStack.assign(frames.begin() + std::min(count, 1), frames.begin() + count);
  TDefaultLogger::GetInstance()->Error(FRaisedIn, GetMessageForCreateLog(), this);
}

QString EBaseException::StackTrace() const {
  QStringList lines;
  for (void* const frame : FStack) {
    Dl_info place;
    if (!dladdr(frame, &place)) continue;
    const auto offset = reinterpret_cast<quintptr>(frame) - reinterpret_cast<quintptr>(place.dli_fbase);
    lines << FileNameOf(QString::fromLocal8Bit(place.dli_fname)) + "+0x" + QString::number(offset, 16);
  }
  return lines.join('\r');
}

QString ExceptionClassName(const std::exception& error) {
  if (const auto* own = dynamic_cast<const EBaseException*>(&error)) return own->ClassName();
  if (dynamic_cast<const EFileError*>(&error)) return "EFileError";
  if (dynamic_cast<const std::bad_alloc*>(&error)) return "std::bad_alloc";
  if (dynamic_cast<const std::logic_error*>(&error)) return "std::logic_error";
  if (dynamic_cast<const std::runtime_error*>(&error)) return "std::runtime_error";
  return "std::exception";
}

QString ExceptionMessage(const std::exception& error) {
  if (const auto* own = dynamic_cast<const EBaseException*>(&error)) return own->Message();
  return QString::fromUtf8(error.what());
}

QString ErrorLogText(const QString& message, const std::exception* error) {
  if (!error || !message.isEmpty()) return message;
  return Format("Exception of class %s occured with message \"%s\"",
                {ExceptionClassName(*error), ExceptionMessage(*error)});
}

QString GetExceptionStackTrace(const std::exception& error) {
  const auto* own = dynamic_cast<const EBaseException*>(&error);
  return own ? own->StackTrace() : QString();
}

std::exception_ptr InnerExceptionOf(const std::exception& error) {
  if (const auto* own = dynamic_cast<const EBaseException*>(&error)) return own->InnerException();
  if (const auto* nested = dynamic_cast<const std::nested_exception*>(&error)) return nested->nested_ptr();
  return nullptr;
}
