/*
 * Checks that effects read from XML are written back byte for byte, and what they store when
 * elements were left out. Stored lists the effects with the content of a document; Elements and
 * Mask shorten the writing of that XML. LoadedAndSaved creates an effect by class name, loads it,
 * saves it into a new document and returns what lies inside the root. The test adds the elements
 * common to the effects in front.
 */
#include "document/drawn/dtpEffect.h"
#include "document/drawn/dtpEffectClasses.h"
#include "document/effects/RegisterEffects.h"
#include "document/storage/dtpDefaults.h"

#include <gtest/gtest.h>

namespace {

/// "A=1 B=x" as elements.
QByteArray Elements(const QByteArray& values) {
  QByteArray xml;
  // Values are split at spaces, so a text that contains one, such as "Col1 to Col2", has to be
  // written out as XML by the caller.
  for (const QByteArray& value : values.split(' ')) {
    const qsizetype sign = value.indexOf('=');
    const QByteArray name = value.left(sign), text = value.mid(sign + 1);
    // An empty value becomes a closed element, as the compact layout writes it: "GlyphText=" gives
    // <GlyphText/>.
    xml += text.isEmpty() ? "<" + name + "/>" : "<" + name + ">" + text + "</" + name + ">";
  }
  return xml;
}

QByteArray Mask(const QByteArray& content) { return "<Mask Index=\"1\">" + content + "</Mask>"; }

QByteArray LoadedAndSaved(const QByteArray& name, const QByteArray& content) {
  const auto source = TXmlDocument::FromBytes("<effect>" + content + "</effect>");
  // The class comes from the argument and not from the content, so an effect can also be loaded
  // from XML without a ClassName. It has to be registered by then.
  const auto effect = CreateEffect(name);
  effect->LoadFromXml(source->Root());
  const auto saved = CreateXmlForDtp("effect");
  effect->SaveToXml(saved->Root());
  const QByteArray xml = saved->ToBytes(TXmlLayout::Compact);
  // 8 is the length of the opening tag.
  const qsizetype start = xml.indexOf("<effect>") + 8;
  return xml.mid(start, xml.lastIndexOf("</effect>") - start);
}

// Has to stand before Stored, which uses it: constants of one file are initialized in the order of
// their definition.
const QByteArray NoPicture = "<ClassName>TdtpBitmapResource</ClassName><ArchiveName/><FileName/>";

struct TStoredEffect {
  const char* Name;
  QByteArray ClassName;
  QByteArray Content;       ///< as documents hold it
  // Left empty, it makes the test skip the second half for this entry.
  QByteArray Missing = {};  ///< what is stored of it when only `Given` was there
  QByteArray Given = {};
};
std::ostream& operator<<(std::ostream& out, const TStoredEffect& effect) { return out << effect.Name; }

// Missing numbers are mostly read as 0, not as the value of a new effect: a missing Contrast
// becomes 0, which paints flat grey. Width and Height of a mask become 1 instead. The unknown
// names Sideways and All fall back to Horizontal and "Col1 to Col2". Stop colours are signed
// decimals, -16777216 being 0xFF000000, and stops keep their stored order even when 1 comes before
// 0.25. The palette has 255 equal entries and a different last one. A mask of an unknown class
// keeps its content, including elements ahead of ClassName.
const TStoredEffect Stored[] = {
    {"BrightnessAndContrast", "TdtpBrightContrEffect", Elements("Brightness=-20.5 Contrast=1.25"),
     Elements("Brightness=0 Contrast=0")},
    {"Hsl", "TdtpHSLAdjustEffect", Elements("Hue=0.5 Saturation=-1 Lightness=0.125"),
     Elements("Hue=0 Saturation=0 Lightness=0")},
    {"Sepia", "TdtpSepiaEffect", Elements("Depth=20"), Elements("Depth=0")},
    {"Shadow", "TdtpShadowEffect", Elements("DeltaX=3 DeltaY=-1.5 Intensity=0.7 Blur=2 Color=$00102030"),
     Elements("DeltaX=0 DeltaY=0 Intensity=0 Blur=0 Color=$00000000")},
    {"Frame", "TdtpFrameEffect",
     Elements("FillAlpha=128 FillColor=$00FFFFFF FrameWidth=1.5 FrameSpacing=0 FrameRadius=3 "
              "FrameColor=$000000FF"),
     Elements(
         "FillAlpha=0 FillColor=$00000000 FrameWidth=0 FrameSpacing=0 FrameRadius=0 FrameColor=$00000000")},
    {"TwoColours", "TdtpGradientEffect",
     Elements("Replace=4 Color1=$80FF0000 Color2=$FF00FF00 Direction=FromCenter") +
         "<FillMethod>Col1-Col2-Col1</FillMethod>" + Elements("PaletteMethod=0"),
     Elements("Replace=0 Color1=$00000000 Color2=$00000000 Direction=Horizontal") +
         "<FillMethod>Col1 to Col2</FillMethod>" + Elements("PaletteMethod=0"),
     Elements("Direction=Sideways FillMethod=All")},
    {"Preset", "TdtpGradientEffect",
     Elements("Replace=3 Color1=$FFFFFFFF Color2=$FF000000 Direction=DiagonalUp") +
         "<FillMethod>Col2 to Col1</FillMethod>" + Elements("PaletteMethod=1 Preset=Sapphire")},
    {"ColourStopsAsTheyWereStored", "TdtpGradientEffect",
     Elements("Replace=3 Color1=$FFFFFFFF Color2=$FF000000 Direction=Vertical") +
         "<FillMethod>Col1 to Col2</FillMethod>" + Elements("PaletteMethod=2") +
         "<ColorStops><Stop Color=\"-16777216\" Position=\"1\"/><Stop Color=\"255\" Position=\"0.25\"/>"
         "</ColorStops>"},
    {"CustomPalette", "TdtpGradientEffect",
     Elements("Replace=3 Color1=$FFFFFFFF Color2=$FF000000 Direction=Vertical") +
         "<FillMethod>Col2 to Col1</FillMethod>" + Elements("PaletteMethod=3") + "<Palette>" +
         QByteArray("<C>$FF0102AB</C>").repeated(255) + "<C>$00000007</C></Palette>"},
    {"Texture", "TdtpTextureEffect",
     Elements("Replace=4 OffsetX=1 OffsetY=2 RenderDpm=11.811 Tiled=true") +
         "<Texture><ClassName>TdtpBitmapResource</ClassName><ArchiveName>TMP0000001.png</ArchiveName>"
         "<FileName>.png</FileName><Storage>Archive</Storage></Texture>",
     Elements("Replace=0 OffsetX=0 OffsetY=0 RenderDpm=0 Tiled=false") + "<Texture>" + NoPicture +
         "<Storage>Embedded</Storage></Texture>"},
    {"AlphaToColour", "TdtpAlphaToColorEffect", {}},
    {"NoMasks", "TdtpMaskEffect", {}},
    {"FeatherMask", "TdtpMaskEffect",
     Mask(Elements("ClassName=TdtpFeatherMask Enabled=true FlipAlphaChannel=true Operation=3 Feather=0.05")),
     Mask(Elements("ClassName=TdtpFeatherMask Enabled=false FlipAlphaChannel=false Operation=0 Feather=0")),
     Mask(Elements("ClassName=TdtpFeatherMask"))},
    {"BitmapMask", "TdtpMaskEffect",
     Mask(Elements(
              "ClassName=TdtpBitmapMask Enabled=true FlipAlphaChannel=false Operation=0 Height=0.5 Left=0.25 "
              "Top=0.125 Width=0.5 Rotation=1 OutsideIsTransparent=true") +
          "<Image><ClassName>TdtpBitmapResource</ClassName><ArchiveName/>"
          "<FileName>C:\\Masks\\heart.png</FileName><Storage>External</Storage></Image>"),
     Mask(Elements("ClassName=TdtpBitmapMask Enabled=false FlipAlphaChannel=false Operation=0 Height=1 "
                   "Left=0 Top=0 "
                   "Width=1 Rotation=0 OutsideIsTransparent=false") +
          "<Image>" + NoPicture + "<Storage>Embedded</Storage></Image>"),
     Mask(Elements("ClassName=TdtpBitmapMask"))},
    {"PolygonMask", "TdtpMaskEffect",
     Mask(Elements("ClassName=TdtpPolygonMask Enabled=true FlipAlphaChannel=false Operation=0 Height=1 "
                   "Left=0 Top=0 "
                   "Width=1 Rotation=0 GlyphFontName=Arial Shape=2 Style=1") +
          "<GlyphFontStyle>" + Elements("Bold=true Italic=false Underline=false Strikeout=true") +
          "</GlyphFontStyle><GlyphText>\xC3\x84 b</GlyphText>"),
     Mask(Elements(
         "ClassName=TdtpPolygonMask Enabled=false FlipAlphaChannel=false Operation=0 Height=1 Left=0 Top=0 "
         "Width=1 Rotation=0 GlyphFontName= Shape=0 Style=0 GlyphText=")),
     Mask(Elements("ClassName=TdtpPolygonMask"))},
    {"MaskOfAnotherVersion", "TdtpMaskEffect",
     Mask("<Points><X>1</X></Points>" +
          Elements("ClassName=TdtpCloudMask Enabled=true FlipAlphaChannel=false Operation=0"))},
};

class StoredEffects : public testing::TestWithParam<TStoredEffect> {};
// The names turn up in the test names, so they have to be unique and free of spaces and
// punctuation.
INSTANTIATE_TEST_SUITE_P(All, StoredEffects, testing::ValuesIn(Stored),
                         [](const auto& info) { return std::string(info.param.Name); });

TEST_P(StoredEffects, ComeBackAsTheyWere) {
  RegisterEffects();
  const TStoredEffect& stored = GetParam();
  const QByteArray all =
      Elements("ClassName=" + stored.ClassName + " Enabled=true Source=1 Tag=-3") + stored.Content;
  // Each value differs from what a missing element would give where that matters, such as Source=1
  // and Tag=-3, so a value that was not read shows up as a difference.
  EXPECT_EQ(all, LoadedAndSaved(stored.ClassName, all));
  if (stored.Missing.isEmpty()) return;
  // A missing Source is stored as -2, unlike Tag, which becomes 0, and Enabled turns false.
  const QByteArray none = Elements("ClassName=" + stored.ClassName + " Enabled=false Source=-2 Tag=0");
  // Given is empty for most entries, so the effect is loaded from an element without children.
  // Masks have to name their class there, because without it there would be no mask to fill in.
  EXPECT_EQ(none + stored.Missing, LoadedAndSaved(stored.ClassName, stored.Given))
      << "with elements left out";
}

}  // namespace
