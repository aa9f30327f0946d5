/*
 * Holds the inner loops over pixels twice: Plain in ordinary C++, and Fast with SSE2, which is
 * another name for Plain where SSE2 is lacking. Blend, Merge and Cover put colours onto a ground.
 * The others serve scaling: rows become 16-bit values in pairs of pixels, StretchRow weighs them
 * across, WeighRows weighs rows against one another, and the Finish functions make pixels again,
 * while AddToSums gathers plain channel sums. Several Fast loops take four pixels at a time and
 * leave the rest to their Plain counterpart, so both must compute alike.
 */
#include "platform/graphics/PixelKernels.h"

#include <algorithm>
#include <limits>

#ifdef __SSE2__
#include <emmintrin.h>
#endif

namespace {

/// Rounded to the nearest, for products of two bytes.
constexpr int Over255(int product) {
  // Divides by 255 without a division: 255 * 255 = 65025 is raised to 65153, plus 254 is 65407,
  // and the shift gives 255.
  const int raised = product + 128;
  return (raised + (raised >> 8)) >> 8;
}

// Stops at the limits instead of wrapping, as _mm_packs_epi32 does in the fast form.
constexpr qint16 Saturated(int value) {
  return static_cast<qint16>(
      std::clamp<int>(value, std::numeric_limits<qint16>::min(), std::numeric_limits<qint16>::max()));
}

constexpr int Byte(int value) { return std::clamp(value, 0, 255); }

namespace Plain {

// The two weights add up to 255, so the sum is at most 65025 and stays in the range of Over255.
// The ground's alpha is passed on unchanged.
quint32 BlendPixel(TColor32 color, TColor32 ground, int alpha) {
  const auto mixed = [&](int above, int below) { return Over255(above * alpha + below * (255 - alpha)); };
  return TColor32::FromArgb(ground.Alpha(), mixed(color.Red(), ground.Red()),
                            mixed(color.Green(), ground.Green()), mixed(color.Blue(), ground.Blue()))
      .Value;
}

/// Single precision holds all these products exactly; only the quotient is rounded.
quint32 MergePixel(TColor32 color, TColor32 ground, int alpha) {
  // Besides saving work, this keeps the sum below from being zero when the ground is transparent
  // as well.
  if (alpha == 0) return ground.Value;
  // Both weights carry a factor of 255. Alpha 128 on a ground of alpha 128 gives 32640 and 16256,
  // so the colour has about two thirds of the mix, and the new alpha is 48896 / 255, rounded to
  // 192.
  const int above = alpha * 255, below = ground.Alpha() * (255 - alpha);
  const float scale = 1.0f / static_cast<float>(above + below);
  const auto mixed = [&](int colorPart, int groundPart) {
    // At most 255 * 65025 = 16581375, which is below 2^24, the limit for exact whole numbers in a
    // float.
    const float sum = static_cast<float>(colorPart) * static_cast<float>(above) +
                      static_cast<float>(groundPart) * static_cast<float>(below);
    // A weighted mean of bytes stays within a byte, so no clamping is needed.
    return static_cast<int>(sum * scale + 0.5f);
  };
  return TColor32::FromArgb(Over255(above + below), mixed(color.Red(), ground.Red()),
                            mixed(color.Green(), ground.Green()), mixed(color.Blue(), ground.Blue()))
      .Value;
}

void Blend(const quint32* source, quint32* ground, int count, int masterAlpha) {
  for (int i = 0; i < count; ++i) {
    const TColor32 color{source[i]};
    // The pixel's alpha is scaled by the master alpha first: 128 and 128 give 64.
    ground[i] = BlendPixel(color, {ground[i]}, Over255(color.Alpha() * masterAlpha));
  }
}

void Merge(const quint32* source, quint32* ground, int count, int masterAlpha) {
  for (int i = 0; i < count; ++i) {
    const TColor32 color{source[i]};
    ground[i] = MergePixel(color, {ground[i]}, Over255(color.Alpha() * masterAlpha));
  }
}

// Merges a single colour, with a coverage byte for each pixel in the role of the master alpha.
void Cover(TColor32 color, const uchar* coverage, quint32* ground, int count) {
  for (int i = 0; i < count; ++i)
    ground[i] = MergePixel(color, {ground[i]}, Over255(color.Alpha() * coverage[i]));
}

/// Where a channel of a pixel stands among the pairs.
constexpr int InPairs(int pixel, int channel) { return pixel / 2 * 8 + channel * 2 + pixel % 2; }

// Two neighbours stand side by side channel by channel: B0 B1 G0 G1 R0 R1 A0 A1. Values are scaled
// by 64, so 255 becomes 16320 and leaves headroom in 16 bits. The result tells whether all alphas
// were 255.
bool OpaqueToPairs(const quint32* source, qint16* pairs, int count) {
  // Starting with the alpha bits alone keeps the colours out of the comparison at the end.
  quint32 all = 0xFF000000;
  for (int i = 0; i < count; ++i) {
    all &= source[i];
    for (int channel = 0; channel < 4; ++channel)
      pairs[InPairs(i, channel)] = static_cast<qint16>((source[i] >> 8 * channel & 255) * 64);
  }
  // An odd row gets a transparent black partner, since pairs are read whole. The buffer needs room
  // for it.
  if (count % 2)
    for (int channel = 0; channel < 4; ++channel) pairs[InPairs(count, channel)] = 0;
  return all == 0xFF000000;
}

// Same layout as OpaqueToPairs, but with colours multiplied by their alpha, so that transparent
// pixels lend no colour when weighed. Channel 255 at alpha 128 becomes 8192, the same as 128 * 64.
void AnyToPairs(const quint32* source, qint16* pairs, int count) {
  for (int i = 0; i < count; ++i) {
    const quint32 alpha = source[i] >> 24;
    for (int channel = 0; channel < 3; ++channel)  // 16449 / 65536 stands for 64 / 255
      pairs[InPairs(i, channel)] =
          static_cast<qint16>((source[i] >> 8 * channel & 255) * alpha * 16449 >> 16);
    pairs[InPairs(i, 3)] = static_cast<qint16>(alpha * 64);
  }
  if (count % 2)
    for (int channel = 0; channel < 4; ++channel) pairs[InPairs(count, channel)] = 0;
}

// Shares are parts of 16384, and the 8192 at the start of each sum rounds to the nearest. Shares
// of 8192 each on 16320 and 0 give 8160. The result stands pixel by pixel, no longer in pairs.
void StretchRow(const qint16* pairs, const TStretchShares& columns, qint16* result) {
  const qint16* share = columns.Shares.data();
  for (const int first : columns.First) {
    // Offset first * 4 meets the start of a pair only if first is even: pixel 6 starts pair 3 at
    // 24. The loop below also takes shares in twos, so Each must be even.
    const qint16* pair = pairs + static_cast<ptrdiff_t>(first) * 4;
    int sums[4] = {8192, 8192, 8192, 8192};
    for (int i = 0; i < columns.Each; i += 2, pair += 8, share += 2)
      for (int channel = 0; channel < 4; ++channel)
        sums[channel] += pair[channel * 2] * share[0] + pair[channel * 2 + 1] * share[1];
    for (const int sum : sums) *result++ = Saturated(sum >> 14);
  }
}

// Each value is weighed with those at the same place in the other rows, so the layout of the rows
// passes through unchanged.
void WeighRows(const qint16* const* rows, const qint16* shares, int rowCount, qint16* result, int pixels) {
  for (int i = 0; i < pixels * 4; ++i) {
    int sum = 8192;
    for (int row = 0; row < rowCount; ++row) sum += rows[row][i] * shares[row];
    result[i] = Saturated(sum >> 14);
  }
}

// Takes the factor of 64 out again with rounding: (16320 + 32) >> 6 is 255. Weighing can overshoot
// a byte, hence the clamp.
void FinishOpaque(const qint16* source, quint32* target, int pixels) {
  for (int i = 0; i < pixels; ++i, source += 4) {
    const auto rounded = [&](int channel) { return Byte((source[channel] + 32) >> 6); };
    target[i] = TColor32::FromArgb(rounded(3), rounded(2), rounded(1), rounded(0)).Value;
  }
}

// Undoes the multiplication by alpha. The factor of 64 is in both colour and alpha and cancels
// out: colour 6425 at alpha 8192 gives 200.
void FinishAny(const qint16* source, quint32* target, int pixels) {
  for (int i = 0; i < pixels; ++i, source += 4) {
    const int alpha = Byte((source[3] + 32) >> 6);
    // Past this point source[3] is at least 32, so the division below is never by zero.
    if (alpha == 0) {
      target[i] = 0;
      continue;
    }
    const float scale = 255.0f / static_cast<float>(source[3]);
    const auto rounded = [&](int channel) {
      return Byte(static_cast<int>(static_cast<float>(source[channel]) * scale + 0.5f));
    };
    target[i] = TColor32::FromArgb(alpha, rounded(2), rounded(1), rounded(0)).Value;
  }
}

// Adds to what the sums already hold, so they must be set before the first row. A sum has room for
// 16843009 values of 255.
void AddToSums(const quint32* source, quint32* sums, int pixels) {
  for (int i = 0; i < pixels; ++i)
    for (int channel = 0; channel < 4; ++channel) *sums++ += source[i] >> 8 * channel & 255;
}

}  // namespace Plain

#ifdef __SSE2__
namespace Fast {

// Unaligned access, because rows are entered at any pixel. It touches 16 bytes, whatever the
// pointer's type.
__m128i Load(const void* from) { return _mm_loadu_si128(static_cast<const __m128i*>(from)); }
void Store(void* to, __m128i value) { _mm_storeu_si128(static_cast<__m128i*>(to), value); }

/// In each 16 bits.
__m128i Over255(__m128i product) {
  // The largest interim value, 65407, still fits 16 unsigned bits. Products in 32-bit lanes may
  // come here too if they are below 65536: their empty upper halves stay zero.
  const __m128i raised = _mm_add_epi16(product, _mm_set1_epi16(128));
  return _mm_srli_epi16(_mm_add_epi16(raised, _mm_srli_epi16(raised, 8)), 8);
}

/// Two pixels in 16-bit channels; the alphas stand in all channels of their pixel.
__m128i MixTwo(__m128i colors, __m128i grounds, __m128i alphas) {
  // Products reach 65025, beyond signed 16 bits, but the low halves are right when read as
  // unsigned, which the logical shifts in Over255 do.
  const __m128i rest = _mm_sub_epi16(_mm_set1_epi16(255), alphas);
  return Over255(_mm_add_epi16(_mm_mullo_epi16(colors, alphas), _mm_mullo_epi16(grounds, rest)));
}

// Copies the low half of each 32 bits into the high half. Unpacking the result with itself then
// gives an alpha for all four channels of a pixel.
__m128i Spread(__m128i alphas) {
  return _mm_shufflehi_epi16(_mm_shufflelo_epi16(alphas, _MM_SHUFFLE(2, 2, 0, 0)), _MM_SHUFFLE(2, 2, 0, 0));
}

/// Four pixels; one alpha in each 32 bits. The ground's alpha stays.
__m128i BlendFour(__m128i colors, __m128i grounds, __m128i alphas) {
  const __m128i zero = _mm_setzero_si128(), opaque = _mm_set1_epi32(static_cast<int>(0xFF000000));
  const __m128i doubled = Spread(alphas);
  const __m128i low = MixTwo(_mm_unpacklo_epi8(colors, zero), _mm_unpacklo_epi8(grounds, zero),
                             _mm_unpacklo_epi32(doubled, doubled));
  const __m128i high = MixTwo(_mm_unpackhi_epi8(colors, zero), _mm_unpackhi_epi8(grounds, zero),
                              _mm_unpackhi_epi32(doubled, doubled));
  // Packing restores the order of the four pixels; the mask then swaps the mixed alpha for the
  // ground's.
  return _mm_or_si128(_mm_andnot_si128(opaque, _mm_packus_epi16(low, high)), _mm_and_si128(opaque, grounds));
}

bool All(__m128i mask) { return _mm_movemask_epi8(mask) == 0xFFFF; }

__m128i MergeFour(__m128i colors, __m128i grounds, __m128i alphas) {
  const __m128i byte = _mm_set1_epi32(255);
  const __m128i groundAlphas = _mm_srli_epi32(grounds, 24);
  // On an opaque ground both weights add up to 65025, so merging comes to the same as blending,
  // and the float work is saved.
  if (All(_mm_cmpeq_epi32(groundAlphas, byte))) return BlendFour(colors, grounds, alphas);
  // A 16-bit multiplication will do in these 32-bit lanes: the factors are at most 255, so the
  // product fits the low half and the high half stays zero.
  const __m128i above = _mm_mullo_epi16(alphas, byte);
  const __m128i below = _mm_mullo_epi16(groundAlphas, _mm_sub_epi32(byte, alphas));
  const __m128i both = _mm_add_epi32(above, below);
  const __m128 aboveShare = _mm_cvtepi32_ps(above), belowShare = _mm_cvtepi32_ps(below);
  // Where both alphas are zero this divides by zero. The useless lanes that follow are replaced by
  // the ground at the end.
  const __m128 scale = _mm_div_ps(_mm_set1_ps(1), _mm_cvtepi32_ps(both));
  const auto mixed = [&](int shift) {
    const __m128 color = _mm_cvtepi32_ps(_mm_and_si128(_mm_srli_epi32(colors, shift), byte));
    const __m128 ground = _mm_cvtepi32_ps(_mm_and_si128(_mm_srli_epi32(grounds, shift), byte));
    const __m128 sum = _mm_add_ps(_mm_mul_ps(color, aboveShare), _mm_mul_ps(ground, belowShare));
    // The result fits a byte, so shifted back it cannot run into the neighbouring channel.
    return _mm_slli_epi32(_mm_cvttps_epi32(_mm_add_ps(_mm_mul_ps(sum, scale), _mm_set1_ps(0.5f))), shift);
  };
  const __m128i merged = _mm_or_si128(_mm_or_si128(mixed(0), mixed(8)),
                                      _mm_or_si128(mixed(16), _mm_slli_epi32(Over255(both), 24)));
  // Alpha 0 keeps the ground bit for bit, like the early return in MergePixel.
  const __m128i untouched = _mm_cmpeq_epi32(alphas, _mm_setzero_si128());
  return _mm_or_si128(_mm_and_si128(untouched, grounds), _mm_andnot_si128(untouched, merged));
}

/// Whole groups of four go through the given function, the rest through the plain form.
template <__m128i (*Four)(__m128i, __m128i, __m128i), bool KeepsAlpha>
int DrawFours(const quint32* source, quint32* ground, int count, int masterAlpha) {
  const __m128i zero = _mm_setzero_si128(), byte = _mm_set1_epi32(255), master = _mm_set1_epi32(masterAlpha);
  int i = 0;
  for (; i + 4 <= count; i += 4) {
    const __m128i colors = Load(source + i);
    __m128i alphas = _mm_srli_epi32(colors, 24);
    // Four transparent pixels change nothing, so the ground is neither read nor written.
    if (All(_mm_cmpeq_epi32(alphas, zero))) continue;
    if (masterAlpha != 255) alphas = Over255(_mm_mullo_epi16(alphas, master));
    // With alpha 255 throughout, merging yields the source itself. Blend may not take this way, as
    // it would overwrite the ground's alpha.
    if (!KeepsAlpha && All(_mm_cmpeq_epi32(alphas, byte)))
      Store(ground + i, colors);
    else
      Store(ground + i, Four(colors, Load(ground + i), alphas));
  }
  // The number of pixels dealt with, a multiple of four, from which the caller goes on.
  return i;
}

void Blend(const quint32* source, quint32* ground, int count, int masterAlpha) {
  const int done = DrawFours<BlendFour, true>(source, ground, count, masterAlpha);
  Plain::Blend(source + done, ground + done, count - done, masterAlpha);
}

void Merge(const quint32* source, quint32* ground, int count, int masterAlpha) {
  const int done = DrawFours<MergeFour, false>(source, ground, count, masterAlpha);
  Plain::Merge(source + done, ground + done, count - done, masterAlpha);
}

void Cover(TColor32 color, const uchar* coverage, quint32* ground, int count) {
  const __m128i zero = _mm_setzero_si128(), byte = _mm_set1_epi32(255);
  const __m128i colors = _mm_set1_epi32(static_cast<int>(color.Value)), own = _mm_set1_epi32(color.Alpha());
  int i = 0;
  for (; i + 4 <= count; i += 4) {
    int four;
    // Copied as bytes, since coverage + i need not be aligned for an int.
    std::copy_n(coverage + i, 4, reinterpret_cast<uchar*>(&four));
    if (four == 0) continue;
    // Widens the four coverage bytes to 32 bits each, the form MergeFour expects its alphas in.
    const __m128i covered = _mm_unpacklo_epi16(_mm_unpacklo_epi8(_mm_cvtsi32_si128(four), zero), zero);
    const __m128i alphas = Over255(_mm_mullo_epi16(covered, own));
    if (All(_mm_cmpeq_epi32(alphas, byte)))
      Store(ground + i, colors);
    else
      Store(ground + i, MergeFour(colors, Load(ground + i), alphas));
  }
  Plain::Cover(color, coverage + i, ground + i, count - i);
}

/// Bytes of two pairs, each pair channel by channel.
__m128i PairUp(__m128i pixels) {
  // Puts the pixels in the order 0, 2, 1, 3, so that interleaving the two halves joins 0 with 1
  // and 2 with 3, as InPairs lays them out.
  const __m128i evenFirst = _mm_shuffle_epi32(pixels, _MM_SHUFFLE(3, 1, 2, 0));
  return _mm_unpacklo_epi8(evenFirst, _mm_srli_si128(evenFirst, 8));
}

bool OpaqueToPairs(const quint32* source, qint16* pairs, int count) {
  const __m128i zero = _mm_setzero_si128();
  __m128i all = _mm_set1_epi32(-1);
  int i = 0;
  for (; i + 4 <= count; i += 4) {
    const __m128i pixels = Load(source + i), paired = PairUp(pixels);
    all = _mm_and_si128(all, pixels);
    Store(pairs + i * 4, _mm_slli_epi16(_mm_unpacklo_epi8(paired, zero), 6));
    Store(pairs + i * 4 + 8, _mm_slli_epi16(_mm_unpackhi_epi8(paired, zero), 6));
  }
  const bool opaque = All(_mm_cmpeq_epi32(_mm_srli_epi32(all, 24), _mm_set1_epi32(255)));
  // The plain call must stand first: behind a false opaque it would be skipped, and the last
  // pixels would not be converted.
  return Plain::OpaqueToPairs(source + i, pairs + i * 4, count - i) && opaque;
}

void AnyToPairs(const quint32* source, qint16* pairs, int count) {
  const __m128i zero = _mm_setzero_si128();
  const __m128i alphaChannel = _mm_set_epi16(-1, -1, 0, 0, 0, 0, 0, 0);
  const auto multiplied = [&](__m128i pair) {
    // The last 32 bits hold A0 A1. Repeated, they meet B0 B1, G0 G1 and R0 R1 in the right order.
    const __m128i alphas = _mm_shuffle_epi32(pair, _MM_SHUFFLE(3, 3, 3, 3));
    // Both steps must count as unsigned, because colour times alpha reaches 65025. The high half
    // equals the shift by 16 in the plain form.
    const __m128i colors = _mm_mulhi_epu16(_mm_mullo_epi16(pair, alphas), _mm_set1_epi16(16449));
    // The alpha is taken from the pair itself, as the product would hold it squared.
    return _mm_or_si128(_mm_andnot_si128(alphaChannel, colors),
                        _mm_and_si128(alphaChannel, _mm_slli_epi16(pair, 6)));
  };
  int i = 0;
  for (; i + 4 <= count; i += 4) {
    const __m128i paired = PairUp(Load(source + i));
    Store(pairs + i * 4, multiplied(_mm_unpacklo_epi8(paired, zero)));
    Store(pairs + i * 4 + 8, multiplied(_mm_unpackhi_epi8(paired, zero)));
  }
  Plain::AnyToPairs(source + i, pairs + i * 4, count - i);
}

// Repeats two neighbouring shares in every 32 bits, ready for _mm_madd_epi16, which multiplies
// 16-bit neighbours and adds the two products.
__m128i TwoShares(const qint16* shares) {
  int both;
  std::copy_n(reinterpret_cast<const uchar*>(shares), 4, reinterpret_cast<uchar*>(&both));
  return _mm_set1_epi32(both);
}

// The pair layout pays off here: one _mm_madd_epi16 weighs two pixels in all four channels.
void StretchRow(const qint16* pairs, const TStretchShares& columns, qint16* result) {
  const qint16* share = columns.Shares.data();
  for (const int first : columns.First) {
    const qint16* pair = pairs + static_cast<ptrdiff_t>(first) * 4;
    __m128i sums = _mm_set1_epi32(8192);
    for (int i = 0; i < columns.Each; i += 2, pair += 8, share += 2)
      sums = _mm_add_epi32(sums, _mm_madd_epi16(Load(pair), TwoShares(share)));
    sums = _mm_srai_epi32(sums, 14);
    // Stores 8 bytes, just one pixel, so nothing is written behind the last one.
    _mm_storel_epi64(reinterpret_cast<__m128i*>(result), _mm_packs_epi32(sums, sums));
    result += 4;
  }
}

// Takes two pixels and two rows at a time. The row count must be even, and with an odd number of
// pixels the rows and the result need room for one more.
void WeighRows(const qint16* const* rows, const qint16* shares, int rowCount, qint16* result, int pixels) {
  for (int i = 0; i < pixels * 4; i += 8) {
    __m128i low = _mm_set1_epi32(8192), high = low;
    for (int row = 0; row < rowCount; row += 2) {
      const __m128i one = Load(rows[row] + i), other = Load(rows[row + 1] + i),
                    both = TwoShares(shares + row);
      // Interleaving puts values of the same place in both rows side by side, where their two
      // shares meet them.
      low = _mm_add_epi32(low, _mm_madd_epi16(_mm_unpacklo_epi16(one, other), both));
      high = _mm_add_epi32(high, _mm_madd_epi16(_mm_unpackhi_epi16(one, other), both));
    }
    Store(result + i, _mm_packs_epi32(_mm_srai_epi32(low, 14), _mm_srai_epi32(high, 14)));
  }
}

void FinishOpaque(const qint16* source, quint32* target, int pixels) {
  const auto rounded = [](const qint16* two) {
    // The saturating addition keeps values near 32767 from turning negative, which packing would
    // make 0 instead of 255.
    return _mm_srai_epi16(_mm_adds_epi16(Load(two), _mm_set1_epi16(32)), 6);
  };
  int i = 0;
  for (; i + 4 <= pixels; i += 4)
    Store(target + i, _mm_packus_epi16(rounded(source + i * 4), rounded(source + i * 4 + 8)));
  Plain::FinishOpaque(source + i * 4, target + i, pixels - i);
}

// Goes pixel by pixel, since each has its own divisor; the four channels are worked out together.
void FinishAny(const qint16* source, quint32* target, int pixels) {
  const __m128i alphaChannel = _mm_set_epi32(-1, 0, 0, 0);
  for (int i = 0; i < pixels; ++i, source += 4) {
    const int alpha = Byte((source[3] + 32) >> 6);
    if (alpha == 0) {
      target[i] = 0;
      continue;
    }
    const __m128i narrow = _mm_loadl_epi64(reinterpret_cast<const __m128i*>(source));
    // Doubling each value and shifting right by 16 widens it to 32 bits with its sign.
    const __m128 channels = _mm_cvtepi32_ps(_mm_srai_epi32(_mm_unpacklo_epi16(narrow, narrow), 16));
    const __m128 scale = _mm_set1_ps(255.0f / static_cast<float>(source[3]));
    const __m128i colors = _mm_cvttps_epi32(_mm_add_ps(_mm_mul_ps(channels, scale), _mm_set1_ps(0.5f)));
    const __m128i whole = _mm_or_si128(_mm_andnot_si128(alphaChannel, colors),
                                       _mm_and_si128(alphaChannel, _mm_set1_epi32(alpha)));
    // The two packings clamp to 0 to 255, as Byte does in the plain form.
    const __m128i packed = _mm_packs_epi32(whole, whole);
    target[i] = static_cast<quint32>(_mm_cvtsi128_si32(_mm_packus_epi16(packed, packed)));
  }
}

void AddToSums(const quint32* source, quint32* sums, int pixels) {
  const __m128i zero = _mm_setzero_si128();
  const auto add = [](quint32* to, __m128i four) { Store(to, _mm_add_epi32(Load(to), four)); };
  int i = 0;
  for (; i + 4 <= pixels; i += 4) {
    const __m128i colors = Load(source + i);
    // Bytes are widened to 16 and then 32 bits, so four pixels fill sixteen sums in the order of
    // the plain form.
    const __m128i low = _mm_unpacklo_epi8(colors, zero), high = _mm_unpackhi_epi8(colors, zero);
    add(sums + i * 4, _mm_unpacklo_epi16(low, zero));
    add(sums + i * 4 + 4, _mm_unpackhi_epi16(low, zero));
    add(sums + i * 4 + 8, _mm_unpacklo_epi16(high, zero));
    add(sums + i * 4 + 12, _mm_unpackhi_epi16(high, zero));
  }
  Plain::AddToSums(source + i, sums + i * 4, pixels - i);
}

}  // namespace Fast
#else
namespace Fast = Plain;
#endif

}  // namespace

// Entries go by position. Blend and Merge have the same signature, as do the two Finish functions,
// so a swap would compile unnoticed.
const TPixelKernels PlainKernels = {
    Plain::Blend,      Plain::Merge,     Plain::Cover,        Plain::OpaqueToPairs, Plain::AnyToPairs,
    Plain::StretchRow, Plain::WeighRows, Plain::FinishOpaque, Plain::FinishAny,     Plain::AddToSums};
const TPixelKernels FastKernels = {Fast::Blend,      Fast::Merge,      Fast::Cover,     Fast::OpaqueToPairs,
                                   Fast::AnyToPairs, Fast::StretchRow, Fast::WeighRows, Fast::FinishOpaque,
                                   Fast::FinishAny,  Fast::AddToSums};
