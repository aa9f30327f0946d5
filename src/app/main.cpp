#include "app/start/Program.h"
#include "platform/application/Application.h"

int main(int argc, char** argv) {
  TApplication application(argc, argv);
  TApplication::setApplicationName("Velmora");
  return TProgram(TApplication::arguments()).Run();
}
