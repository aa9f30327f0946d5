#pragma once

#include "document/model/dtpDocument.h"

// Brackets that an exception cannot leave open.

/// Raises EDocumentWorking when the document is working already. While one exists, others get that.
class TdtpWorking {
 public:
  TdtpWorking(TdtpDocument& document, Qt::CursorShape cursor) : FDocument(document) {
    FDocument.CheckNotWorking();
    FDocument.BeginWorking(cursor);
  }
  ~TdtpWorking() { FDocument.EndWorking(); }
  TdtpWorking(const TdtpWorking&) = delete;
  TdtpWorking& operator=(const TdtpWorking&) = delete;

 private:
  TdtpDocument& FDocument;
};

/// While one exists, the document does not paint its window.
class TdtpPrinting {
 public:
  explicit TdtpPrinting(TdtpDocument& document) : FDocument(document) { FDocument.BeginPrinting(); }
  ~TdtpPrinting() { FDocument.EndPrinting(); }
  TdtpPrinting(const TdtpPrinting&) = delete;
  TdtpPrinting& operator=(const TdtpPrinting&) = delete;

 private:
  TdtpDocument& FDocument;
};

/// While one exists, the view shows the page as it was.
class TdtpPaintLock {
 public:
  explicit TdtpPaintLock(TdtpDocument& document) : FDocument(document) { ++FDocument.FPaintLockCount; }
  ~TdtpPaintLock() {
    if (--FDocument.FPaintLockCount == 0 && FDocument.View()) FDocument.View()->Repaint(TLayer::Overlay);
  }
  TdtpPaintLock(const TdtpPaintLock&) = delete;
  TdtpPaintLock& operator=(const TdtpPaintLock&) = delete;

 private:
  TdtpDocument& FDocument;
};
