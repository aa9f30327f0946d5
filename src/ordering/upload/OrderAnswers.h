#pragma once

#include "basket/account/KavResponseReader.h"

/// The order calls whose answers have data, by the names under which they are parsed.
namespace OrderCalls {
constexpr char NewOrder[] = "order", SendFile[] = "order/%s/%s/file", Release[] = "order/release",
               Status[] = "order/status", Cancel[] = "order/%s/%s/cancel",
               CancelPayment[] = "order/%s/cancelPayment";
}

/// The reader's data are a TKavOrderStatus for the status, else a TKavOrderInfo.
TKavResponseReader CreateOrderResponseReader();
