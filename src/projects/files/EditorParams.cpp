/*
 * Implements the parameter objects that carry a file, and what goes with it, to the module that is
 * opened. The classes stay hidden here; callers get shared pointers to interfaces from the
 * functions at the end. The file and design parameters cannot change after construction, while the
 * preview parameter also takes values back.
 */
#include "projects/files/EditorParams.h"

namespace {

// Inherits the interface virtually, so that a class that joins it with another interface doing the
// same holds one IFileNameParam and needs no GetFilename of its own.
class TFilenameParamImpl : public virtual IFileNameParam {
 public:
  explicit TFilenameParamImpl(const QString& fileName) : FFilename(fileName) {}
  QString GetFilename() const override { return FFilename; }

 private:
  const QString FFilename;
};

// Adds a second interface to the file name, which is reached by a cast from the first.
class TStartDesignAndFilenameParam : public TFilenameParamImpl, public IStartDesignParam {
 public:
  TStartDesignAndFilenameParam(const QString& fileName, const QString& designName)
      : TFilenameParamImpl(fileName), FDesignName(designName) {}
  QString GetStartDesign() const override { return FDesignName; }

 private:
  const QString FDesignName;
};

class TCalendarDesignAndFilenameParam : public TFilenameParamImpl, public ICalendarDesignAndFilenameParam {
 public:
  TCalendarDesignAndFilenameParam(const QString& fileName, int designId)
      : TFilenameParamImpl(fileName), FDesignId(designId) {}
  int GetDesignId() const override { return FDesignId; }

 private:
  const int FDesignId;
};

// Works in both directions: file, page and continue flag start with the caller's values and can be
// overwritten through the setters.
class TPreviewProjectParam : public IPreviewProjectParam {
 public:
  TPreviewProjectParam(const QString& fileName, int pageIndex, bool isContinue, int quantity)
      : FProjectFile(fileName), FProjectPageIndex(pageIndex), FIsContinue(isContinue), FQuantity(quantity) {}
  int GetModalResult() const override { return FModalResult; }
  QString GetProjectFile() const override { return FProjectFile; }
  int GetProjectPageIndex() const override { return FProjectPageIndex; }
  bool GetIsContinue() const override { return FIsContinue; }
  int GetQuantity() const override { return FQuantity; }
  void SetModalResult(int value) override { FModalResult = value; }
  void SetProjectFile(const QString& value) override { FProjectFile = value; }
  void SetProjectPageIndex(int value) override { FProjectPageIndex = value; }
  void SetIsContinue(bool value) override { FIsContinue = value; }

 private:
  QString FProjectFile;
  int FProjectPageIndex;
  bool FIsContinue;
  // Has no setter, unlike its neighbours: the quantity only goes in.
  const int FQuantity;
  int FModalResult = 0;
};

}  // namespace

std::shared_ptr<IFileNameParam> FileNameParam(const QString& fileName) {
  return std::make_shared<TFilenameParamImpl>(fileName);
}

// Returned as a plain IFileNameParam. A receiver finds the design only by a dynamic cast to
// IStartDesignParam.
std::shared_ptr<IFileNameParam> StartDesignAndFilenameParam(const QString& fileName,
                                                            const QString& designName) {
  return std::make_shared<TStartDesignAndFilenameParam>(fileName, designName);
}

std::shared_ptr<ICalendarDesignAndFilenameParam> CalendarDesignAndFilenameParam(const QString& fileName,
                                                                                int designId) {
  return std::make_shared<TCalendarDesignAndFilenameParam>(fileName, designId);
}

std::shared_ptr<IPreviewProjectParam> PreviewProjectParam(const QString& fileName, int pageIndex,
                                                          bool isContinue, int quantity) {
  return std::make_shared<TPreviewProjectParam>(fileName, pageIndex, isContinue, quantity);
}
