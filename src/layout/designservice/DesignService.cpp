#include "layout/designservice/DesignService.h"

#include "foundation/tools/Checksums.h"
#include "layout/designservice/DesignReaders.h"
#include "platform/net/Address.h"
#include "shell/state/PaintWhileWaiting.h"

#include <QBuffer>

#include <optional>

namespace {
constexpr int MostChecksumTries = 5;

TRestCallParams CallOf(const QString& resource) {
  TRestCallParams call;
  call.SetMethod(rcmGET);
  call.SetResource(resource);
  return call;
}

/// Errors come as pages.
void Accept(TRestCallParams& call, const QString& type) {
  call.AddParameter("Accept", Format("%s,%s", {type, "text/html"}), rpkHttpHeader, rpoDoNotEncode);
}

QString MimeTypeOf(TFileType fileType) {
  switch (fileType) {
    case ftJpeg:
      return "image/jpeg";
    case ftPng:
      return "image/png";
  }
  Raise(EUnexpectedCaselabel(Format("No accept-header defines for filetype %d", {qint64{fileType}})));
}

TRestCallParams DesignsCall(const QString& resource) {
  TRestCallParams call = CallOf(resource);
  call.AddParameter("features", "blank", rpkUrlSegment);
  return call;
}

TRestCallParams PictureCall(const QString& resource, int id, const TRenderParameters& parameters,
                            TFileType fileType) {
  TRestCallParams call = CallOf(Format(resource, {id}));
  for (const QString& name : parameters.Keys()) call.AddParameter(name, parameters.Get(name), rpkUrlSegment);
  Accept(call, MimeTypeOf(fileType));
  return call;
}

QString ParametersForLog(const TRenderParameters& parameters, QChar between) {
  QStringList pairs;
  for (const QString& name : parameters.Keys()) pairs << name + between + parameters.Get(name);
  return pairs.join('|');
}
}  // namespace

void TRestDesignServiceConnection::PrepareRestCall(const TRestCallParams& params) {
  TBasicAuthRestApiConnection::PrepareRestCall(params);
  GetRestRequestAdapter().AddParameter(
      {"x-api-key", GetApiConfig().GetItem("apikey"), rpkHttpHeader, rpoDoNotEncode});
}

TDesignService::TDesignService(std::shared_ptr<const IApiConfig> apiConfig,
                               const TProxySettings& proxySettings)
    : FConnection(proxySettings, std::move(apiConfig)) {
  FConnection.SetOnProgress(PaintWhileWaiting);
}

template <class TRead>
auto TDesignService::Execute(const QString& method, const TRestCallParams& call, TRead read) {
  std::optional<TRestCallResponse> response;
  try {
    response = FConnection.ExecuteCall(call);
    ValidateRestCallResponse(*response);
    return read(*response);
  } catch (const std::exception& error) {
    HandleException(method, error, response ? &*response : nullptr);
  }
}

template <class TReader>
auto TDesignService::Fetch(const QString& method, const TRestCallParams& call) {
  return Execute(method, call,
                 [](const TRestCallResponse& response) { return TReader().Read(response.GetContent()); });
}

std::shared_ptr<const TDesigns> TDesignService::GetDesignsForProduct(const QString& foreign) {
  return Fetch<TDesignsJsonReader>("GetDesignsForProduct",
                                   DesignsCall(Format("/products/%s/designs", {EncodeForAddress(foreign)})));
}

std::shared_ptr<const TDesigns> TDesignService::GetAllDesigns() {
  return Fetch<TDesignsJsonReader>("GetAllDesigns", DesignsCall("/designs"));
}

std::shared_ptr<const TDesign> TDesignService::GetDesignById(int designId) {
  return Fetch<TDesignJsonReader>("GetDesignById", CallOf(Format("/designs/%d", {designId})));
}

std::shared_ptr<const TDesignLayer> TDesignService::GetLayerById(int layerId) {
  return Fetch<TLayerJsonReader>("GetLayerById", CallOf(Format("/layers/%d", {layerId})));
}

std::shared_ptr<const TCalendarHolidayCountries> TDesignService::GetCalendarHolidayCountries() {
  TRestCallParams call = CallOf("/holidays/countries");
  Accept(call, "application/json");
  return Fetch<TCalendarHolidayCountriesJsonReader>("GetCalendarHolidayCountries", call);
}

QByteArray TDesignService::GetTeaserForDesignById(int designId, TFileType fileType) {
  const TRestCallParams call = PictureCall("/designs/%d/teaser", designId, {}, fileType);
  return Download("GetTeaserForDesignById", call,
                  Format("Checksum of downloaded design with id=%d for file-type \"%s\" is wrong",
                         {designId, TFileTypeHelper::ToFileExtension(fileType)}));
}

QByteArray TDesignService::GetRenderedDesignById(int designId, const TRenderParameters& parameters,
                                                 TFileType fileType) {
  const TRestCallParams call = PictureCall("/designs/%d/preview", designId, parameters, fileType);
  return Download(
      "GetRenderedDesignById", call,
      Format("Checksum of downloaded design with id=%d for file-type \"%s\" is wrong. Parameters: %s",
             {designId, TFileTypeHelper::ToFileExtension(fileType), ParametersForLog(parameters, '=')}));
}

QByteArray TDesignService::GetRenderedLayerById(int layerId, const TRenderParameters& parameters,
                                                TFileType fileType, bool lowResolution) {
  TRestCallParams call = PictureCall("/layers/%d/render", layerId, parameters, fileType);
  if (lowResolution) call.AddParameter("Resolution", "Low", rpkUrlSegment);
  const QString extension = TFileTypeHelper::ToFileExtension(fileType);
  if (GetLogger()->GetLogLevel() == llDebug)
    GetLogger()->Debug(
        QualifiedName("GetRenderedLayerByIdInternal", this),
        Format("Downloading layer %d as type \"%s\". LowResolution: %s | Parameters: \"%s\"",
               {layerId, extension, lowResolution ? "-1" : "0", ParametersForLog(parameters, ':')}));
  return Download(
      "GetRenderedLayerById", call,
      Format(
          "Checksum of downloaded layer with id=%d for file-type \"%s\" is wrong. LowRes: %s. Parameters: %s",
          {layerId, extension, lowResolution ? "True" : "False", ParametersForLog(parameters, '=')}));
}

QByteArray TDesignService::Download(const QString& method, const TRestCallParams& call,
                                    const QString& mismatchLine) {
  const QString oneTry = method + "Internal";
  const auto checked = [&](const TRestCallResponse& response) {
    const QString expected = ReadChecksumFromResponseHeaders(response);
    QBuffer content;
    content.setData(response.GetRawBytes());
    content.open(QIODevice::ReadOnly);
    const QString actual = TMD5Calculator().CalculateFromStream(&content);
    if (expected.compare(actual, Qt::CaseInsensitive) == 0) return response.GetRawBytes();
    GetLogger()->Error(QualifiedName(oneTry, this), mismatchLine);
    Raise(EInvalidChecksum("Checksum is wrong", expected, actual), TRaisedIn(QualifiedName(oneTry, this)));
  };
  for (int tries = 1;; ++tries) {
    try {
      return Execute(oneTry, call, checked);
    } catch (const EInvalidChecksum& error) {
      const bool givesUp = tries == MostChecksumTries;
      LogExceptAction(method, error, givesUp ? eaReRaised : eaRemoved,
                      Format("Checksum is invalid after %d/%d tries", {tries, MostChecksumTries}));
      if (givesUp) throw;
    }
  }
}

void TDesignService::ValidateRestCallResponse(const TRestCallResponse& response) const {
  const auto with = [&](const QString& text) {
    return Format("%s Error-message: %s", {text, response.GetErrorMessage()});
  };
  switch (response.GetStatusCode()) {
    case 200:
      return;
    case 406:
      Raise(ENotAcceptable(with("Requested resource cannot be rendered.")));
    case 429:
      Raise(ETooManyRequests(
          with("Requested resource can currently not be rendered do to too many requests on the server.")));
    case 500:
      Raise(EServerError(with("Server has an internal error.")));
    case 503:
      Raise(EServiceUnavailable(with("Server is currently not available.")));
    default:
      Raise(EDesignServiceError(with(Format("Unexpected http-status-code %d.", {response.GetStatusCode()}))));
  }
}

QString TDesignService::ReadChecksumFromResponseHeaders(const TRestCallResponse& response) const {
  const auto& headers = response.GetHeaders();
  if (const auto found = headers.find("x-checksum"); found != headers.end()) return found->second;
  const QString missing = "Header with name \"x-checksum\" containing the expected checksum is missing";
  QStringList names;
  for (const auto& [name, value] : headers) names << name;
  GetLogger()->Error(QualifiedName("ReadChecksumFromResponseHeaders", this),
                     Format("%s. Available headers are: %s", {missing, names.join('|')}));
  Raise(EDesignServiceError(missing));
}

void TDesignService::HandleException(const QString& method, const std::exception& error,
                                     const TRestCallResponse* response) const {
  const TRaisedIn place(QualifiedName(method, this));
  if (response) {
    constexpr int MostLogged = 1024;
    const QString& content = response->GetContent();
    GetLogger()->Error(place.Name,
                       Format("Response-Error-Message: %s. Response-Content: %s",
                              {response->GetErrorMessage(),
                               content.size() > MostLogged ? content.left(MostLogged) + "..." : content}));
  }
  if (IsConnectionFailure(error) || dynamic_cast<const EDesignServiceError*>(&error)) {
    LogExceptAction(method, error, eaReRaised);
    throw;
  }
  LogExceptAction(method, error, eaWrapped);
  if (dynamic_cast<const ERestConnectionError*>(&error) ||
      dynamic_cast<const ENetworkTransferException*>(&error))
    Raise(ENetworkConnectionFailed(ExceptionMessage(error)), place);
  Raise(EDesignServiceError(Format("Error (%s) with message \"%s\" occured",
                                   {ExceptionClassName(error), ExceptionMessage(error)})),
        place);
}
