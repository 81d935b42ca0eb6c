const LETTERS = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
const VALUES = new Map([...LETTERS].map((letter, value) => [letter.charCodeAt(0), value]));

/** The bytes of a base64 text. Padding, line breaks and whatever else is no part of it are left out. */
export function base64Bytes(text: string): Uint8Array {
  const bytes = new Uint8Array(Math.ceil((text.length * 3) / 4));
  let length = 0;
  let held = 0;
  let bits = 0;
  for (let at = 0; at < text.length; at += 1) {
    const value = VALUES.get(text.charCodeAt(at));
    if (value === undefined) continue;
    held = ((held << 6) | value) & 0xfff;
    bits += 6;
    if (bits < 8) continue;
    bits -= 8;
    bytes[length] = held >> bits;
    length += 1;
  }
  return bytes.subarray(0, length);
}

const UNREADABLE = 0xfffd;
/** So many characters fit into one call. */
const PIECE = 8192;

/** Phones have no decoder of their own. A byte that begins no whole character gives U+FFFD. */
export function utf8Text(bytes: Uint8Array): string {
  let text = "";
  let letters: number[] = [];
  for (let at = 0; at < bytes.length; ) {
    const byte = bytes[at] ?? 0;
    if (byte < 0x80) {
      // Nearly all of most texts: a pair for each letter would cost more than all the rest.
      letters.push(byte);
      at += 1;
    } else {
      const [letter, size] = letterAt(bytes, at);
      letters.push(letter);
      at += size;
    }
    if (letters.length < PIECE) continue;
    text += String.fromCodePoint(...letters);
    letters = [];
  }
  return text + String.fromCodePoint(...letters);
}

function letterAt(bytes: Uint8Array, at: number): [letter: number, size: number] {
  const first = bytes[at] ?? 0;
  const size = first < 0xc0 || first > 0xf7 ? 0 : first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4;
  if (size === 0 || at + size > bytes.length) return [UNREADABLE, 1];
  let letter = first & (0xff >> (size + 1));
  for (const byte of bytes.subarray(at + 1, at + size)) {
    if ((byte & 0xc0) !== 0x80) return [UNREADABLE, 1];
    letter = (letter << 6) | (byte & 0x3f);
  }
  return letter > 0x10ffff ? [UNREADABLE, 1] : [letter, size];
}

export const decodeBase64Utf8 = (text = ""): string => utf8Text(base64Bytes(text));
