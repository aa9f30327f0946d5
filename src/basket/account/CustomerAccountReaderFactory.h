#pragma once

#include "basket/account/KavResponseReader.h"

namespace TCustomerAccountReaderFactory {
/// Gives a TKavCustomerLogin for "login", and a TKavCustomer for "info", "update", "register" and "logout".
TKavResponseReader CreateResponseReader();
}  // namespace TCustomerAccountReaderFactory
