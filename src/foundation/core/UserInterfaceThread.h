#pragma once

#include <QString>

#include <exception>
#include <functional>

/// Work for the user-interface thread, from any other. It is done by the event loop, and also while that
/// thread waits for another one to end (TBaseThread::WaitFor), so the two never wait for each other.

bool InUserInterfaceThread();

/// Runs the work there and waits for it: at once when called in that thread. What it raises reaches the
/// caller.
void SynchronizeEx(const std::function<void()>& work);

/// Runs the work there soon, after the current event, and does not wait.
void RunLater(std::function<void()> work);

/// For places that cannot let an exception out (destructors, callbacks, the end of a thread): logs it and
/// raises it again in the event loop, where the application object takes care of it like of any other.
void ReportLater(std::exception_ptr error, const QString& place);

/// Does what is waiting; then waits until there is more to do or `isDone` gives true. Only for that thread.
void ServeUntil(const std::function<bool()>& isDone);
/// Makes ServeUntil ask again.
void WakeUserInterfaceThread();
