/**
 * Converts bytes to unpadded URL-safe base64 and back, gathering bits in a small buffer.
 */
const ALPHABET = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";

export function base64Url(bytes: Uint8Array): string {
  let text = "";
  let pending = 0;
  let bits = 0;
  for (const byte of bytes) {
    // At most 4 bits are left over, so 12 hold them plus a new byte.
    pending = ((pending << 8) | byte) & 0xfff;
    bits += 8;
    while (bits >= 6) {
      bits -= 6;
      text += ALPHABET.charAt((pending >> bits) & 63);
    }
  }
  // Leftover bits are filled with zeros on the right: the byte 255 gives "_", then 11 becomes
  // 110000, "w".
  return bits > 0 ? text + ALPHABET.charAt((pending << (6 - bits)) & 63) : text;
}

/** Takes standard base64 too, with or without padding; null when the text is neither. */
export function base64UrlDecode(text: string): Uint8Array | null {
  const digits = text.replace(/=+$/, "").replaceAll("+", "-").replaceAll("/", "_");
  // One spare digit carries 6 bits, too few for a byte.
  if (digits.length % 4 === 1) return null;
  const bytes: number[] = [];
  let pending = 0;
  let bits = 0;
  for (const digit of digits) {
    const value = ALPHABET.indexOf(digit);
    if (value < 0) return null;
    pending = ((pending << 6) | value) & 0xffff;
    bits += 6;
    if (bits >= 8) {
      bits -= 8;
      bytes.push((pending >> bits) & 255);
    }
  }
  return Uint8Array.from(bytes);
}
