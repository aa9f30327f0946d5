#include "basket/model/CustomerStamp.h"

#include "foundation/tools/StringTools.h"

QString CustomerStamp(const QString& zip, const QString& lastname, const QString& firstname,
                      const QString& street) {
  const auto part = [](const QString& text, int length) {
    return StringTools::SetStrLength(text, length, '0');
  };
  return part(zip, 5) + part(lastname, 4) + part(firstname, 4) + part(street, 3);
}
