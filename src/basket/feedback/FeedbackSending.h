#pragma once

#include <QString>

#include <functional>

class TCustomer;
class TFeedbackFiles;
class TSettings;

namespace FeedbackSending {

/// Told the share that is done, from 0 to 1.
using TProgress = std::function<void(double)>;

/// Packs answers, screenshots, the customer's address and a description of the computer into a new archive in
/// "Temp", and gives its path.
QString WriteArchive(const TFeedbackFiles& files, const TCustomer& customer, const TSettings& settings,
                     const TProgress& progress);

/// Posts it to each upload address of the portal. One that cannot be reached is told to `notReached`, and the
/// result is false. Raises for any other failure, and when the portal names no address.
bool Upload(const QString& archive, const TSettings& settings, const TProgress& progress,
            const std::function<void()>& notReached);

}  // namespace FeedbackSending
