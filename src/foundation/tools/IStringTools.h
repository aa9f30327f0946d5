#pragma once

#include "foundation/core/Types.h"

#include <QString>
#include <QStringList>

#include <memory>

class IStringTools : public IBaseInterface {
 public:
  virtual QString FormatTime(int Seconds) = 0;      ///< "01:02:05", from 100 hours on "> 99:59:59"
  virtual QString FormatFileSize(qint64 Size) = 0;  ///< "1,00 MB", for people
  /// Upper-case and without braces.
  virtual QString GenerateGuid(bool UseSeparators) = 0;
  /// "20240301080509007_1B2C3D4", fit for file names.
  virtual QString GetUniqueTimestampString() = 0;
  /// A separator at the end adds no piece.
  virtual QStringList Split(const QString& Text, QChar Separator) = 0;
};

/// Takes phone numbers apart for the customer's form, and puts them together.
class IPhoneNumberSeparator : public IBaseInterface {
 public:
  /// All parts stay empty unless the value has exactly as many.
  virtual void SplitParts(const QString& Value, QString& CountryCode, QString& AreaCode,
                          QString& PhoneExtension) = 0;
  virtual void SplitParts(const QString& Value, QString& CountryCode, QString& PhoneExtension) = 0;
  virtual QString CombineParts(const QString& CountryCode, const QString& AreaCode,
                               const QString& PhoneExtension) = 0;
  virtual QString CombineParts(const QString& CountryCode, const QString& PhoneExtension) = 0;
  virtual bool ValidateParts(const QString& CountryCode, const QString& AreaCode,
                             const QString& PhoneExtension) = 0;
  virtual bool ValidateParts(const QString& CountryCode, const QString& PhoneExtension) = 0;
};

class IStringToolsFactory : public IBaseInterface {
 public:
  virtual std::shared_ptr<IStringTools> CreateStringTools() = 0;
  virtual std::shared_ptr<IPhoneNumberSeparator> CreatePhoneNumberSeparator() = 0;
};
