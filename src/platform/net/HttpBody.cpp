#include "platform/net/HttpBody.h"

#include "platform/files/Paths.h"
#include "platform/files/SafeFile.h"

#include <QFile>

struct THttpBody::TSource {
  TCurlCall& Call;
  std::unique_ptr<QFile> File;
  QByteArray Content;
  qint64 Size = 0;
  qint64 Position = 0;
};

THttpBody::THttpBody(TCurlCall& call, const THttpRequest& request) : FCall(call) {
  if (request.Parts.empty()) {
    TSource& source = AddSource(request.Body);
    call.Set(CURLOPT_POST, 1L);
    call.Set(CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t{source.Size});
    call.Set(CURLOPT_READFUNCTION, &THttpBody::Read);
    call.Set(CURLOPT_READDATA, &source);
    // Without a body there is nothing that a repetition would have to rewind.
    if (request.Body.isEmpty()) call.Set(CURLOPT_FRESH_CONNECT, 1L);
    return;
  }
  FForm.reset(curl_mime_init(call.Handle()));
  for (const THttpPart& part : request.Parts) {
    TSource& source = part.File.isEmpty() ? AddSource(part.Content) : AddFile(part.File);
    curl_mimepart* entry = curl_mime_addpart(FForm.get());
    curl_mime_name(entry, part.Name.toUtf8().constData());
    if (!part.File.isEmpty()) curl_mime_filename(entry, FileNameOf(part.File).toUtf8().constData());
    if (!part.ContentType.isEmpty()) curl_mime_type(entry, part.ContentType.toUtf8().constData());
    curl_mime_data_cb(entry, source.Size, &THttpBody::Read, nullptr, nullptr, &source);
  }
  call.Set(CURLOPT_MIMEPOST, FForm.get());
}

THttpBody::~THttpBody() = default;

THttpBody::TSource& THttpBody::AddSource(const QByteArray& content) {
  FSources.push_back(std::make_unique<TSource>(TSource{FCall, nullptr, content, content.size()}));
  return *FSources.back();
}

THttpBody::TSource& THttpBody::AddFile(const QString& file) {
  auto opened = std::make_unique<QFile>(ResolvePath(file));
  if (!opened->open(QIODevice::ReadOnly)) throw EFileError(file, opened->errorString(), errno);
  const qint64 size = opened->size();
  FSources.push_back(std::make_unique<TSource>(TSource{FCall, std::move(opened), {}, size}));
  return *FSources.back();
}

size_t THttpBody::Read(char* buffer, size_t size, size_t count, void* pointer) {
  TSource& source = *static_cast<TSource*>(pointer);
  const qint64 wanted = std::min<qint64>(qint64(size * count), source.Size - source.Position);
  if (wanted == 0) return 0;
  qint64 read = wanted;
  if (source.File)
    read = source.File->read(buffer, wanted);
  else
    std::memcpy(buffer, source.Content.constData() + source.Position, size_t(wanted));
  if (read <= 0) {
    source.Call.PutAside(std::make_exception_ptr(
        EFileError(source.File->fileName(), "The file became shorter while it was sent", 0)));
    return CURL_READFUNC_ABORT;
  }
  source.Position += read;
  return size_t(read);
}
