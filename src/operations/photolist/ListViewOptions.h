#pragma once

#include "foundation/core/LoggedObject.h"
#include "operations/photolist/PhotoOrder.h"
#include "platform/xml/Xml.h"

/// How the customer has last seen a frame's list.
struct TListViewOptions {
  int ControlWidth = 0;
  int ColumnCount = 0;
  TPhotoOrder Order = {isoPictureDate, false};
};

/// Keeps the options of one frame in its element of "Defaults.xml".
class TListViewOptionsBroker : public TLoggedObject {
  LOGGED_CLASS(TListViewOptionsBroker)
 public:
  explicit TListViewOptionsBroker(const QString& nodeName) : FNodeName(nodeName) {}

  /// The defaults for what is missing; also, and that is logged, when the whole document is.
  TListViewOptions Read(const TListViewOptions& defaults) const;
  /// Saves the whole document. For destructors: a failure is only logged.
  void WriteOptions(const TListViewOptions& options) const noexcept;

 private:
  TXmlNode GetRootNode() const;
  QString FNodeName;
};
