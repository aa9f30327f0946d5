#pragma once

class TMvpRegistry;

/// "EXTERNALPAYMENT": opened with an IOnlineTransferParams, it lets the customer pay the basket on the page
/// of Klarna or PayPal. While it closes after a payment, it opens "ONLINETRANSFER" with the same parameter.
void RegisterExternalPaymentModule(TMvpRegistry& registry);
