#pragma once

#include <QString>

/// Small kinds of the design service. What cannot be parsed gives the first value.

enum TDesignTextAlignment { dtaUnknown, dtaLeft, dtaCenter, dtaRight };

namespace TDesignTextAlignmentHelper {
TDesignTextAlignment Parse(const QString& text);
QString ToString(TDesignTextAlignment value);
}  // namespace TDesignTextAlignmentHelper

/// The query parameter through which the web page for choosing a design tells the choice.
enum TDesignSelectionUrlParamKey { dskUnknown, dpkDesignId };

namespace TDesignSelectionUrlParamKeyHelper {
TDesignSelectionUrlParamKey Parse(const QString& text);
QString ToString(TDesignSelectionUrlParamKey value);
}  // namespace TDesignSelectionUrlParamKeyHelper

/// The kind of picture that is asked of the service.
enum TFileType { ftJpeg, ftPng };

namespace TFileTypeHelper {
QString ToFileExtension(TFileType value);
}  // namespace TFileTypeHelper
