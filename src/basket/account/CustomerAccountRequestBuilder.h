#pragma once

#include "basket/account/KavCustomer.h"

/// The bodies of the account's calls.
namespace TCustomerAccountRequestBuilder {
QString GetLoginRequest(const TKavLoginData& loginData);
/// The service takes billing addresses only; an empty password is left out.
QString GetRegisterRequest(const TKavCustomer& customerData);
inline QString GetUpdateRequest(const TKavCustomer& customerData) { return GetRegisterRequest(customerData); }
}  // namespace TCustomerAccountRequestBuilder
