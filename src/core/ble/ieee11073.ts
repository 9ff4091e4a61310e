/** The numbers of IEEE 11073-20601: a mantissa and a power of ten, both signed. What is no number comes out as NaN. */

export type Bytes = ArrayLike<number>;

/** Not a number, not at this resolution, both infinities, and one that is reserved. */
const SPECIAL_SFLOATS = [0x07ff, 0x0800, 0x07fe, 0x0802, 0x0801];
const SPECIAL_FLOATS = [0x7fffff, 0x800000, 0x7ffffe, 0x800002, 0x800001];

export function decodeIeee11073Sfloat(word: number): number {
  if (SPECIAL_SFLOATS.includes(word & 0xffff)) return NaN;
  return scaled(signed(word, 12), signed(word >> 12, 4));
}

export function decodeIeee11073Float(bytes: Bytes, offset = 0): number {
  const word = wholeAt(bytes, offset, 4);
  if (word === undefined || SPECIAL_FLOATS.includes(word)) return NaN;
  return scaled(signed(word, 24), word >> 24);
}

/** So many bytes as one number, the low byte first; nothing where the packet ends before. */
export function wholeAt(bytes: Bytes, offset: number, size: number): number | undefined {
  const field = Array.from(bytes).slice(offset, offset + size);
  return field.length === size ? field.reduceRight((high, low) => high * 256 + low, 0) : undefined;
}

/** The low bits in two's complement. */
const signed = (word: number, bits: number) => (word << (32 - bits)) >> (32 - bits);

/** By dividing, 365 tenths are 36.5 exactly, and round as they read. */
const scaled = (mantissa: number, exponent: number) =>
  exponent < 0 ? mantissa / 10 ** -exponent : mantissa * 10 ** exponent;
