#pragma once

#include <QString>

/// What the upload of one sub-order came to.
enum TFileUploadResult {
  fuSuccess,
  fuAbort,
  fuErrUnknown,
  fuErrPrePost,
  fuErrData,
  fuErrOpenSSL,
  fuErrServer,
  fuErrCryptKey,
  fuErrTransfer,
  fuErrUploadedFiles,
  fuErrSessionKey,
  fuErrDatabaseConnection,
  fuErrDatabaseNotFound,
  fuErrSql,
  fuErrOrderIdNotFound,
  fuErrParse,
  fuErrHttp,
  fuErrWebsite,
  fuErrPortalId,
  fuErrSocket,
  fuSuccessErrDatabaseConnection,
  fuNetworkConnectionError,
  fuNetworkTransferError,
  fuFilesMissing,
  fuNoFiles
};

/// How the whole upload ended, as the customer is told of it.
enum TTransferResult {
  trSuccess,
  trAbort,
  trSocketError,
  trError,
  trOrderGenerationFailed,
  trNetworkConnectionError,
  trNetworkTransferError
};

struct TFileTransferResult {
  TTransferResult Code = trSuccess;
  QString OrderIDs = {};  ///< as the customer is told them: "91, 92"; empty unless it has succeeded
};

namespace TUploadResultAnalyzer {
QString GetErrorMessage(TFileUploadResult result);  ///< for the log
TTransferResult GetTransferResultCode(TFileUploadResult result);
}  // namespace TUploadResultAnalyzer
