/*
 * Declares the string services behind the IStringTools interfaces. TStringTools has no fields of
 * its own, while a phone separator is bound to one delimiter for splitting, joining and checking
 * alike. That delimiter enters through the factory, which stores it and passes it on with each
 * separator it creates.
 */
#pragma once

#include "foundation/core/LoggedObject.h"
#include "foundation/tools/IStringTools.h"

class TStringTools : public TLoggedInterfacedObject, public IStringTools {
  LOGGED_CLASS(TStringTools)
 public:
  QString FormatTime(int Seconds) override;
  QString FormatFileSize(qint64 Size) override;
  QString GenerateGuid(bool UseSeparators) override;
  QString GetUniqueTimestampString() override;
  QStringList Split(const QString& Text, QChar Separator) override;
};

class TPhoneNumberSeparator : public TLoggedInterfacedObject, public IPhoneNumberSeparator {
  LOGGED_CLASS(TPhoneNumberSeparator)
 public:
  /* Raises EInvalidParamException for a null character, so the other methods can rely on a real
     delimiter. */
  explicit TPhoneNumberSeparator(QChar Delimiter);
  void SplitParts(const QString& Value, QString& CountryCode, QString& AreaCode,
                  QString& PhoneExtension) override;
  void SplitParts(const QString& Value, QString& CountryCode, QString& PhoneExtension) override;
  QString CombineParts(const QString& CountryCode, const QString& AreaCode,
                       const QString& PhoneExtension) override;
  QString CombineParts(const QString& CountryCode, const QString& PhoneExtension) override;
  bool ValidateParts(const QString& CountryCode, const QString& AreaCode,
                     const QString& PhoneExtension) override;
  bool ValidateParts(const QString& CountryCode, const QString& PhoneExtension) override;

 private:
  bool IsFilled(const QString& part) const;
  /* Asks for a leading "+" on top of what IsFilled demands; a lone "+" is enough. */
  bool IsCountryCode(const QString& part) const;

  QChar FDelimiter;
};

class TStringToolsFactory : public TLoggedInterfacedObject, public IStringToolsFactory {
  LOGGED_CLASS(TStringToolsFactory)
 public:
  /* Takes the delimiter unchecked; a null one raises only when CreatePhoneNumberSeparator is
     called. */
  explicit TStringToolsFactory(QChar PhoneDelimiter) : FPhoneDelimiter(PhoneDelimiter) {}
  std::shared_ptr<IStringTools> CreateStringTools() override;
  std::shared_ptr<IPhoneNumberSeparator> CreatePhoneNumberSeparator() override;

 private:
  QChar FPhoneDelimiter;
};
