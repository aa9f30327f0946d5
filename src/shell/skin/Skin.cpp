#include "shell/skin/Skin.h"

#include "foundation/config/Settings.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"
#include "platform/text/Text.h"
#include "shell/skin/OwnLook.h"
#include "shell/state/MainApp.h"

#include <QApplication>
#include <QRegularExpression>
#include <QStyleFactory>

void LoadSkin(const QString& file) {
  const QString found = ResolvePath(file);
  QString sheet = DecodeText(ReadFile(found));
  // Pictures are named from the sheet's own folder. Without quotes a blank in it would void the whole sheet.
  static const QRegularExpression Picture(R"(url\(\s*["']?([^"')]*)["']?\s*\))");
  sheet.replace(Picture, "url(\"" + FolderOf(found) + "\\1\")");
  // The same on every desktop.
  QApplication::setStyle(QStyleFactory::create("Fusion"));
  UseOwnLook();
  UseStyleSheet(sheet);
}

QString ProgramTitle() {
  const QString title = MainApp.HasContainer() ? MainApp.GetContainer()->GetSettings().GetTitle() : QString();
  return title.isEmpty() ? QApplication::applicationDisplayName() : title;
}
