/*
 * Receives feedback archives by upload and stores each, unpacked, in a numbered folder. An archive
 * is unpacked beside the uploaded file first and moved into place only when its Feedback.xml could
 * be read.
 */
#include "sampleshop/FeedbackService.h"

#include "platform/archive/ZipReader.h"
#include "platform/files/Folders.h"
#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

#include <QScopeGuard>

namespace {

void UnpackFeedback(const QString& archive, const QString& folder) {
  constexpr qint64 MostBytes = qint64{1} << 30;
  try {
    TZipReader reader(archive);
    // The size is checked before anything is extracted; the limit is 1073741824 bytes.
    if (reader.UnpackedSize() > MostBytes) throw TRefusal{413, "The archive is too large"};
    reader.Extract(folder);
    // Read only to see that it parses; the document is dropped.
    TXmlDocument::FromFile(folder + "/Feedback.xml");
  } catch (const std::runtime_error&) {
    throw TRefusal{400, "No readable archive with Feedback.xml"};
  }
}

}  // namespace

TFeedbackService::TFeedbackService(const TShop& shop, TRoutes& routes)
    : TShopService(shop), FFolder(shop.Folder + "Feedback/") {
  routes.AddUpload(R"(/upload/Scripts/FeedBackReceive\.php)",
                   [this](TCall& call, const TUpload& upload) { Receive(call, upload); });
}

QStringList TFeedbackService::Received() const {
  QStringList folders = ListFolders(FFolder);
  for (QString& folder : folders) folder = FFolder + folder + '/';
  return folders;
}

void TFeedbackService::Receive(TCall& call, const TUpload& upload) {
  if (call.Parameter("kdnr") != FShop.Portal.Id()) throw TRefusal{403, "Unknown portal"};
  if (upload.Field != "fbfile") throw TRefusal{400, "The field fbfile is missing"};
  const QString unpacked = upload.File + ".unpacked";
  // Set up before unpacking, so that a half unpacked archive is removed as well.
  const auto removed = qScopeGuard([&unpacked] { RemoveFolder(unpacked); });
  UnpackFeedback(upload.File, unpacked);

  // Held from the search for the last number to the move, or two uploads could take the same one.
  const std::lock_guard lock(FLock);
  int last = 0;
  // Names that are no numbers count as 0. After "0041" comes "0042", and an empty folder starts
  // with "0001".
  for (const QString& name : ListFolders(FFolder)) last = std::max(last, name.toInt());
  if (!CreateFolder(FFolder) ||
      !MoveFolder(unpacked, FFolder + QString("%1").arg(last + 1, 4, 10, QChar('0'))))
    throw TRefusal{500, "The feedback could not be stored"};
  call.Answer("OK", "text/plain");
}
