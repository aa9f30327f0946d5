/*
 * Arranges the exception types in a tree, so that a handler chooses its breadth by the type it
 * catches: EFileSystemException, for example, also takes file errors, folder errors and full
 * disks. Classes with data of their own copy it at construction and add it to the log text by
 * overriding GetMessageForCreateLog. Types declared by the macro inherit their parent's
 * constructors and so demand the same arguments.
 */
#pragma once

#include "foundation/core/BaseException.h"

class QObject;

/// The program's own exceptions: ESystemException for technical failures, EUserException for those whose
/// text is meant for the user. How they are raised stands at EBaseException.

/// A text that an exception carries beside its message. Each has its own type, made explicitly.
template <class Role>
struct TExceptionText {
  // Since the conversion is explicit and the type differs by role, a call that swaps node and
  // attribute, or passes a bare QString, does not compile.
  explicit TExceptionText(const QString& text) : Text(text) {}
  QString Text;
};
using TSource = TExceptionText<struct SourceRole>;
using TParamName = TExceptionText<struct ParamNameRole>;
using TKeyName = TExceptionText<struct KeyNameRole>;
using TNodeName = TExceptionText<struct NodeNameRole>;
using TAttrName = TExceptionText<struct AttrNameRole>;
using TUrl = TExceptionText<struct UrlRole>;
using TExpectedType = TExceptionText<struct ExpectedTypeRole>;
using TActualType = TExceptionText<struct ActualTypeRole>;
using TTypeText = TExceptionText<struct TypeTextRole>;
using THostName = TExceptionText<struct HostNameRole>;

/// Declares an exception that adds nothing to its parent.
#define EXCEPTION_CLASS(Name, Parent) \
  class Name : public Parent {        \
   public:                            \
    using Parent::Parent;             \
  }

// One of the constructors taken over from EBaseException must accept a lone message, for the
// classes below call it that way.
EXCEPTION_CLASS(ESystemException, EBaseException);
EXCEPTION_CLASS(EProcessingException, ESystemException);
EXCEPTION_CLASS(EInitializationFailed, ESystemException);
EXCEPTION_CLASS(EUnexpectedCaselabel, ESystemException);
EXCEPTION_CLASS(EInvalidFileException, ESystemException);
EXCEPTION_CLASS(EInconsistentState, ESystemException);
EXCEPTION_CLASS(EDivisionByZero, ESystemException);
EXCEPTION_CLASS(ENotImplementedException, ESystemException);
EXCEPTION_CLASS(EInternalError, ESystemException);
EXCEPTION_CLASS(EInvalidReferenceData, ESystemException);

/// Tells what it happened to: a file, a folder, a node.
class ESourceException : public ESystemException {
 public:
  ESourceException(const QString& message, const TSource& source)
      : ESystemException(message), FSource(source.Text) {}
  const QString& Source() const { return FSource; }
  /// For the one who catches an exception without a source and knows it; then `throw;`.
  void SetSource(const QString& source) { FSource = source; }
  QString GetMessageForCreateLog() const override;

 private:
  // SetSource changes it in place, so the catcher needs a non-const reference; a change made to a
  // copy would be lost at `throw;`.
  QString FSource;
};
// This one and EFileAlreadyExists derive straight from ESourceException, so a handler for
// EFileException or EFileSystemException does not take them.
EXCEPTION_CLASS(EFileNotExists, ESourceException);
EXCEPTION_CLASS(EFileAlreadyExists, ESourceException);
EXCEPTION_CLASS(ERangeCheckException, ESourceException);
EXCEPTION_CLASS(EConvertException, ESourceException);
EXCEPTION_CLASS(EUpdateException, ESourceException);
EXCEPTION_CLASS(EReadException, ESourceException);
EXCEPTION_CLASS(EWriteException, ESourceException);
EXCEPTION_CLASS(EInitializationMissing, ESourceException);
EXCEPTION_CLASS(EObjectMissing, ESourceException);
EXCEPTION_CLASS(EInvalidConfiguration, ESourceException);
EXCEPTION_CLASS(EXmlLoadError, ESourceException);
EXCEPTION_CLASS(EXmlSaveError, ESourceException);
EXCEPTION_CLASS(EDBException, ESourceException);
EXCEPTION_CLASS(EFileSystemException, ESourceException);
EXCEPTION_CLASS(EFileException, EFileSystemException);
// IsDiskFull recognises this type by a cast. A handler for it must stand before one for
// EFileException, which would take it first.
EXCEPTION_CLASS(EDiskFullError, EFileException);
EXCEPTION_CLASS(EDirectoryException, EFileSystemException);
EXCEPTION_CLASS(EDirectoryNotExists, EDirectoryException);

/// Carries the system's error code.
class EWindowsFileException : public EFileException {
 public:
  EWindowsFileException(const QString& message, quint32 errorCode, const TSource& source)
      : EFileException(message, source), FErrorCode(errorCode) {}
  quint32 ErrorCode() const { return FErrorCode; }
  QString GetMessageForCreateLog() const override;

 private:
  quint32 FErrorCode;
};

class EComponentNotFoundException : public ESourceException {
 public:
  // The host is read only during this call and its name copied, so the exception may outlive the
  // host.
  EComponentNotFoundException(const QString& missingComponent, const QObject* hostComponent);
  EComponentNotFoundException(const QString& missingComponent, const THostName& hostComponent);
  QString GetMessageForCreateLog() const override;

 private:
  // FHostComponent is kept apart from the source, so a later SetSource leaves the host's name in
  // the log text as it was.
  QString FMissingComponent, FHostComponent;
};

EXCEPTION_CLASS(ENetworkException, ESystemException);
// Takes a message but no TUrl, for the address belongs to its sibling ENetworkTransferException; a
// handler for ENetworkException takes both.
EXCEPTION_CLASS(ENetworkConnectionFailed, ENetworkException);

class ENetworkTransferException : public ENetworkException {
 public:
  /// User and query are cut from the address: keys and session ids travel there.
  ENetworkTransferException(const QString& message, const TUrl& url);
  const QString& Url() const { return FUrl; }
  QString GetMessageForCreateLog() const override;

 private:
  // Holds the shortened address, so Url() and the log text both show that form.
  QString FUrl;
};

class EInvalidParentException : public ESystemException {
 public:
  EInvalidParentException(const QString& message, const TExpectedType& expected, const TActualType& actual)
      : ESystemException(message), FExpectedParentType(expected.Text), FActualParentType(actual.Text) {}
  QString GetMessageForCreateLog() const override;

 private:
  // Neither has an accessor; the two types come out only through the log text.
  QString FExpectedParentType, FActualParentType;
};

class EConversionError : public ESystemException {
 public:
  using ESystemException::ESystemException;
  /// An empty type is named "unknown".
  static EConversionError CreateTypeConversion(const QString& value, const TTypeText& type);
  // Public and static, so that an exception of another type, such as EXmlAttributeConvertError,
  // can carry the same sentence beside its own fields.
  static QString FormatMessage(const QString& value, const TTypeText& type);
};

// EXmlLoadError and EXmlSaveError are not among its children: they derive from ESourceException,
// so a handler for all XML failures must name them too.
EXCEPTION_CLASS(EXmlException, ESystemException);

class EXmlAttributeException : public EXmlException {
 public:
  EXmlAttributeException(const QString& message, const TNodeName& node, const TAttrName& attribute)
      : EXmlException(message), FNodeName(node.Text), FAttrName(attribute.Text) {}
  const QString& NodeName() const { return FNodeName; }
  const QString& AttrName() const { return FAttrName; }
  QString GetMessageForCreateLog() const override;

 private:
  QString FNodeName, FAttrName;
};
EXCEPTION_CLASS(EXmlAttributeNotFound, EXmlAttributeException);
EXCEPTION_CLASS(EXmlAttributeIsEmpty, EXmlAttributeException);
EXCEPTION_CLASS(EXmlAttributeConvertError, EXmlAttributeException);

// A sibling of EXmlAttributeException, not its parent: a handler for this type misses attribute
// errors, although those name a node as well.
class EXmlNodeException : public EXmlException {
 public:
  EXmlNodeException(const QString& message, const TNodeName& node)
      : EXmlException(message), FNodeName(node.Text) {}
  const QString& NodeName() const { return FNodeName; }
  QString GetMessageForCreateLog() const override;

 private:
  QString FNodeName;
};
EXCEPTION_CLASS(EXmlNodeValueConvertError, EXmlNodeException);
EXCEPTION_CLASS(EXmlNodeNotAssigned, EXmlNodeException);
EXCEPTION_CLASS(EXmlNodeIsEmpty, EXmlNodeException);

class EInvalidParamException : public ESystemException {
 public:
  EInvalidParamException(const QString& message, const TParamName& param)
      : ESystemException(message), FParamName(param.Text) {}
  const QString& ParamName() const { return FParamName; }
  QString GetMessageForCreateLog() const override;

 private:
  QString FParamName;
};

class EParamNotAssignedException : public EInvalidParamException {
 public:
  // The parent's constructors are not taken over, so the message is worded from the name alone and
  // the two cannot disagree.
  explicit EParamNotAssignedException(const QString& paramName);
};

class EKeyException : public ESystemException {
 public:
  EKeyException(const QString& message, const TKeyName& key)
      : ESystemException(message), FKeyName(key.Text) {}
  const QString& KeyName() const { return FKeyName; }
  QString GetMessageForCreateLog() const override;

 private:
  // The key as text, whatever its type was: a TDictionary with int keys passes 7 as "7".
  QString FKeyName;
};
EXCEPTION_CLASS(EKeyNotFoundException, EKeyException);
EXCEPTION_CLASS(EKeyDuplicatedException, EKeyException);

/// One entry of the catalogue of user errors.
struct TUserError {
  int ID = 0;
  QString MSG;
};

// Derives from EBaseException directly, so a handler for ESystemException lets it pass on to one
// that can show its text to the user.
class EUserException : public EBaseException {
 public:
  explicit EUserException(const TUserError& error) : EBaseException(error.MSG), FUsercode(error.ID) {}
  // The details follow the catalogue text after a carriage return. The code is the same with or
  // without them, so callers can tell errors apart by Usercode and need not compare messages.
  EUserException(const TUserError& error, const QString& details)
      : EBaseException(error.MSG + '\r' + details), FUsercode(error.ID) {}
  int Usercode() const { return FUsercode; }
  QString GetMessageForCreateLog() const override;

 private:
  int FUsercode;
};
