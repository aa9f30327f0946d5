#include "editors/creative/content/ContentMessages.h"

#include "foundation/core/LoggedObject.h"
#include "platform/images/ImageError.h"
#include "platform/images/ImageFile.h"
#include "shell/state/MainApp.h"
#include "shell/state/Translation.h"

void LogContent(const QString& method, const QString& message) {
  TDefaultLogger::GetInstance()->Info("frmCreativeEditor." + method, message);
}

bool TryWithPicture(const QString& method, const std::function<void()>& work) {
  try {
    work();
    return true;
  } catch (const std::exception& error) {
    LogExceptAction("TfrmCreativeEditor", method, error, eaRemoved, {}, llError);
    MainApp.GetUIServices()->ShowWarningMessage(
        _("Dieses Motiv konnte nicht verwendet werden. Seine Datei fehlt oder ist beschädigt, oder auf dem "
          "Datenträger ist kein Platz mehr. Ihre Seite bleibt, wie sie war."));
    return false;
  }
}

QSize RequirePicture(const QString& file) {
  const QSize size = LoadImageFile(file).Bounds().size();
  if (size.isEmpty()) throw EImageError("No pixels in " + file.toStdString());
  return size;
}
