#pragma once

#include "document/model/dtpDocument.h"
#include "platform/print/PrintJob.h"

/// Dots to the inch: 150, 300, 600, and as many as the printer has.
enum TPrintQualityType { pqLow, pqMedium, pqHigh, pqDevice };
float GetPrinterDpm(TPrintQualityType quality);  ///< dots to the millimetre; 0 for pqDevice

/// Prints pages, counted from 0, each on a sheet of its own: as large as the sheet lets them be, and turned
/// where that makes them larger. The caller has started the job and finishes it; one that is given up after
/// an error never reaches the printer.
void PrintSelection(TdtpDocument& document, TPrintJob& job, const std::vector<int>& pages,
                    TPrintQualityType quality = pqLow);
/// All pages, one of them, and so many from a first one on.
void Print(TdtpDocument& document, TPrintJob& job, TPrintQualityType quality = pqLow);
void Print(TdtpDocument& document, TPrintJob& job, const TdtpPage& page, TPrintQualityType quality = pqLow);
void Print(TdtpDocument& document, TPrintJob& job, int start, int count, TPrintQualityType quality = pqLow);
