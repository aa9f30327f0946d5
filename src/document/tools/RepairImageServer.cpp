#include "document/tools/RepairImageServer.h"

#include "document/storage/dtpResource.h"
#include "foundation/config/Settings.h"
#include "foundation/core/Exceptions.h"
#include "foundation/imaging/ImageTools.h"
#include "foundation/net/ProxyTools.h"
#include "platform/application/Messages.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/net/Address.h"
#include "platform/net/Http.h"
#include "platform/text/Format.h"
#include "shell/state/MainApp.h"

namespace {

THttpRequest RequestFor(const QString& imageName) {
  const TSettings& settings = MainApp.GetContainer()->GetSettings();
  const QString name = ChangeExtension(imageName, ExtensionOf(imageName).toLower());
  THttpRequest request;
  request.Address =
      WithTrailingSlash(settings.GetResourcesUrl()) + "portals/REPAIR/" + EncodeForAddress(name);
  request.Proxy = CurrentProxy(settings.GetProxySettings());
  request.OnProgress = [](const TNetProgress&) {
    const TdtpCreateTemplate reading(false);  // the pages in them want their photos
    ProcessMessagesWithoutInput();  // clicks are kept, for they may break off an order that is being made
    return true;
  };
  return request;
}

QString FailureText(const std::exception& error) {
  const auto* failure = dynamic_cast<const ENetError*>(&error);
  const QString message = ExceptionMessage(error);
  if (failure && failure->Status() != 0)
    return Format("HTTP_Error:%s|ErrorCode:%d", {message, qint64{failure->Status()}});
  if (failure && failure->Failure() == TNetFailure::NoConnection) return "SOCKET_Error:" + message;
  return ExceptionClassName(error) + ':' + message;
}

}  // namespace

bool TRepairImageServer::LoadImageFromServer(const QString& projectsFolder, const QString& imageName,
                                             const QString& targetFile) {
  if (FIsSilent) return false;
  const QString place = QualifiedName("LoadImageFromServer", "DtpTools");
  const auto logger = GetLogger();
  bool isLoaded = false;
  try {
    const THttpRequest request = RequestFor(imageName);
    logger->Info(place, Format("START|strPath:%s|flnInput:%s|flnOutput:%s",
                               {projectsFolder, AddressForLog(request.Address), targetFile}));
    DownloadFile(request, targetFile);
    isLoaded = ImageTools::IsValidBitmapFile(targetFile);
    if (!isLoaded) logger->Error("Tools.HTTPLoadFile", "The answer is no picture: " + imageName);
  } catch (const std::exception& error) {
    const auto* failure = dynamic_cast<const ENetError*>(&error);
    FIsSilent = failure && failure->Failure() == TNetFailure::NoConnection;
    logger->Error("Tools.HTTPLoadFile", FailureText(error));
  }
  if (!isLoaded) RemoveFile(targetFile);
  logger->Info(place, "END");
  return isLoaded;
}
