/** The least that makes a file of a square picture with one byte of grey for each pixel. */
import { crc32, deflateSync } from 'node:zlib';

/**
 * Latin-1 turns each character up to \xff into one byte, so the \x89 that opens a PNG stays a
 * single byte; UTF-8 would make two of it.
 */
const join = (...parts: (Buffer | string)[]) =>
  Buffer.concat(parts.map((part) => (typeof part === 'string' ? Buffer.from(part, 'latin1') : part)));

/** The highest byte first. */
function bigEndian(value: number, length: number): Buffer {
  // Throws a RangeError when the value doesn't fit the length, so nothing is cut off silently;
  // lengths from 1 to 6 work.
  const bytes = Buffer.alloc(length);
  bytes.writeUIntBE(value, 0, length);
  return bytes;
}

/**
 * reverse() works in place, which is harmless on the fresh buffer bigEndian returns.
 */
const littleEndian = (value: number, length: number) => bigEndian(value, length).reverse();

/**
 * Expects side * side bytes, line by line from the top.
 */
export function pngOf(pixels: Buffer, side: number) {
  // The checksum covers the name and the data, but the length counts the data alone.
  const chunk = (name: string, data: Buffer) =>
    join(bigEndian(data.length, 4), name, data, bigEndian(crc32(join(name, data)), 4));
  const EIGHT_BITS_OF_GREY = Buffer.of(8, 0, 0, 0, 0);
  const UNFILTERED = Buffer.of(0);
  // A PNG line starts with a byte naming its filter, so each becomes side + 1 bytes before
  // compression.
  const lines = Array.from({ length: side }, (_, y) => join(UNFILTERED, pixels.subarray(y * side, (y + 1) * side)));
  return join(
    '\x89PNG\r\n\x1a\n',
    chunk('IHDR', join(bigEndian(side, 4), bigEndian(side, 4), EIGHT_BITS_OF_GREY)),
    chunk('IDAT', deflateSync(join(...lines))),
    chunk('IEND', join()),
  );
}

const SECONDARY_CAPTURE = '1.2.840.10008.5.1.4.1.1.7';
const EXPLICIT_LITTLE_ENDIAN = '1.2.840.10008.1.2.1';

export function dicomOf(pixels: Buffer, side: number) {
  // Derived from the pixels, so the same picture gets the same identifier each time.
  const instance = `2.25.${crc32(pixels)}`;
  // Built before the rest because the element in front of it states its length in bytes.
  const meta = join(
    element(0x0002, 0x0001, 'OB', Buffer.of(0, 1)), // version
    uid(0x0002, 0x0002, SECONDARY_CAPTURE),
    uid(0x0002, 0x0003, instance),
    uid(0x0002, 0x0010, EXPLICIT_LITTLE_ENDIAN),
  );
  return join(
    Buffer.alloc(128),
    'DICM',
    element(0x0002, 0x0000, 'UL', littleEndian(meta.length, 4)),
    meta,
    uid(0x0008, 0x0016, SECONDARY_CAPTURE),
    uid(0x0008, 0x0018, instance),
    short(0x0028, 0x0002, 1), // samples for each pixel
    element(0x0028, 0x0004, 'CS', join('MONOCHROME2 ')),
    short(0x0028, 0x0010, side), // rows
    short(0x0028, 0x0011, side), // columns
    short(0x0028, 0x0100, 8), // bits allocated
    short(0x0028, 0x0101, 8), // bits stored
    short(0x0028, 0x0102, 7), // high bit
    short(0x0028, 0x0103, 0), // unsigned
    element(0x7fe0, 0x0010, 'OB', pixels),
  );
}

function element(group: number, number: number, kind: string, value: Buffer): Buffer {
  // OB takes two reserved bytes and a four-byte length, the other kinds used here a two-byte one.
  // Pixels need the long form: 320 * 320 is 102400, past the 65535 that two bytes hold.
  const length = kind === 'OB' ? join('\0\0', littleEndian(value.length, 4)) : littleEndian(value.length, 2);
  return join(littleEndian(group, 2), littleEndian(number, 2), kind, length, value);
}

const short = (group: number, number: number, value: number) => element(group, number, 'US', littleEndian(value, 2));

/** Every value has an even length. */
const uid = (group: number, number: number, value: string) =>
  element(group, number, 'UI', join(value, value.length % 2 ? '\0' : ''));
