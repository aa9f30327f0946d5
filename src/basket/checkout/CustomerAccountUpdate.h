#pragma once

#include "basket/account/ICustomerAccount.h"

/// Brings what the customer has typed into the account, which is logged in. A failure must not keep the
/// customer from ordering: only one that is meant for the user is raised. False when the session has expired,
/// which the customer has to be told. Without a card number the account's own stays.
bool UpdateCustomerAccount(ICustomerAccount& account, const TCustomer& customer,
                           const std::optional<QString>& cardNumber);
