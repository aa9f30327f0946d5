#pragma once

#include "ordering/payment/PayPalTypes.h"
#include "ordering/payment/PurchaseItems.h"

/// The JSON document that asks PayPal to reserve the sum of the items. Prices are gross and in euros, so its
/// tax is always 0.
QByteArray GetPayPalPaymentRequest(const TPayPalConfig& config, const std::vector<TPurchaseItem>& items);
