#include "document/model/dtpDocument.h"
#include "document/model/dtpPage.h"
#include "document/storage/dtpDefaults.h"

namespace {

void SaveGuides(TXmlNode node, const TdtpPageGuides& guides) {
  WriteInteger(node, "Cnt", guides.GetGuideCount());
  for (int i = 0; i < guides.GetGuideCount(); ++i) {
    const TdtpGuide& guide = *guides.GuideByIndex(i);
    const TXmlNode element = node.Append(QString::number(i));
    WriteFloat(element, "SPX", guide.StartPoint.X);
    WriteFloat(element, "SPY", guide.StartPoint.Y);
    WriteFloat(element, "EPX", guide.EndPoint.X);
    WriteFloat(element, "EPY", guide.EndPoint.Y);
  }
}

void LoadGuides(TXmlNode node, TdtpPageGuides& guides) {
  const int count = ReadInteger(node, "Cnt");
  for (int i = 0; i < count; ++i) {
    const TXmlNode element = node.Find(QString::number(i));
    if (!element) return;
    guides.AddGuideDirect({ReadLength(element, "SPX"), ReadLength(element, "SPY")},
                          {ReadLength(element, "EPX"), ReadLength(element, "EPY")});
  }
}

}  // namespace

void TdtpPage::SaveToXml(TXmlNode node) {
  WriteBool(node, "IsDefaultPage", GetIsDefaultPage());
  if (!FIsDefaultPage) {
    FLook.SaveToXml(node, "");
    WriteFloat(node, "PageWidth", FDocWidth);
    WriteFloat(node, "PageHeight", FDocHeight);
    WriteBool(node, "IsCreativeTemplate", FIsCreativeTemplate);
    SaveBackground(node, "BackgroundImage", FBackgroundImage);
    WriteBool(node, "BackgroundTiled", FLook.BackgroundTiled);
  }
  if (FPageGuides.GetGuideCount() > 0) SaveGuides(node.Append("PageGuides"), FPageGuides);
  TdtpShape::SaveToXml(node);
}

void TdtpPage::LoadFromXml(TXmlNode node) {
  TdtpShape::LoadFromXml(node);
  FIsDefaultPage = ReadBool(node, "IsDefaultPage", true);
  FBackgroundImage.Clear();
  if (!FIsDefaultPage) {
    const TdtpPageLook missing{
        .MarginLeft = 0, .MarginTop = 0, .MarginRight = 0, .MarginBottom = 0, .GridSize = 0};
    FLook.LoadFromXml(node, "", missing);
    TdtpShape::SetDocSize(ReadLength(node, "PageWidth", FDocWidth),
                          ReadLength(node, "PageHeight", FDocHeight));
    FIsCreativeTemplate = ReadBool(node, "IsCreativeTemplate");
    LoadBackground(node, "BackgroundImage", FBackgroundImage);
    FLook.BackgroundTiled = ReadBool(node, "BackgroundTiled");
  }
  FPageGuides.DeleteAllGuides();
  LoadGuides(node.Find("PageGuides"), FPageGuides);
  FIsThumbnailModified = false;
}
