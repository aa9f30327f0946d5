/*
 * Translates the result of one sub-order's upload, once into a text for the log and once into the
 * coarser code for the whole run. Both are plain lookups without state, so a new TFileUploadResult
 * needs a text and, unless it counts as a general error, a case in the switch.
 */
#include "ordering/upload/UploadResult.h"

#include <iterator>

QString TUploadResultAnalyzer::GetErrorMessage(TFileUploadResult result) {
  // The enum value is the index, so the texts must keep the order of TFileUploadResult:
  // fuErrOpenSSL is 5 and finds "OpenSSL not found".
  static const char* const texts[] = {"No error occured",
                                      "User has aborted transfer",
                                      "Unknown error",
                                      "Error before transferring order",
                                      "Uploaded files were not found",
                                      "OpenSSL not found",
                                      "Unknown server error",
                                      "Authentification failed: Wrong crypt-key",
                                      "Transfer error",
                                      "Uploaded files are not available",
                                      "Authentification failed: session-key is not available",
                                      "No to connection to database",
                                      "Database not found",
                                      "Wrong sql-query",
                                      "Order-id not found",
                                      "Parsing error",
                                      "Wrong http-address",
                                      "Website not found",
                                      "Invalid portal-id",
                                      "Socket error",
                                      "Unknown error",
                                      "No internet connection",
                                      "Server is currently not available",
                                      "All files have been uploaded but order is not satisfied",
                                      "Order does not contain any files"};
  // Catches a missing or surplus text, but not two that are swapped.
  static_assert(std::size(texts) == fuNoFiles + 1);
  return texts[result];
}

TTransferResult TUploadResultAnalyzer::GetTransferResultCode(TFileUploadResult result) {
  switch (result) {
    case fuSuccess:
      return trSuccess;
    case fuAbort:
      return trAbort;
    case fuErrSocket:
      return trSocketError;
    case fuNetworkConnectionError:
      return trNetworkConnectionError;
    case fuNetworkTransferError:
      return trNetworkTransferError;
    // Everything else, such as fuFilesMissing or fuNoFiles, ends as trError; only the logged text
    // tells them apart.
    default:
      return trError;
  }
}
