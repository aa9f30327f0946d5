#pragma once

#include <QString>

/// "12345MLLEANNAHAU": the sixteen letters and digits by which vouchers and orders name a customer.
QString CustomerStamp(const QString& zip, const QString& lastname, const QString& firstname,
                      const QString& street);
