#include "app/start/Program.h"
#include "platform/application/Application.h"

#include <csignal>
#include <cstdlib>

int main(int argc, char** argv) {
  // Who closes the terminal that he started the program in means the terminal, not his book.
  std::signal(SIGHUP, SIG_IGN);
  TApplication application(argc, argv);
  TApplication::setApplicationName("Velmora");
  // When the desktop goes away, Qt ends the program by exit(), and windows cannot be freed any more.
  std::atexit([] {
    if (QCoreApplication::instance()) std::_Exit(EXIT_FAILURE);
  });
  // The program itself and not what it was called by: one that is started by a link is no other program.
  QStringList arguments = TApplication::arguments();
  arguments[0] = TApplication::applicationFilePath();
  return TProgram(arguments).Run();
}
