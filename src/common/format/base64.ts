const OUTSIDE_ALPHABET = /[^A-Za-z0-9+/]+/g;
/** Letters that take several bytes each, at most as many as fit into one call, or a byte that is part of none. */
const BEYOND_ASCII =
  /(?:[\xc0-\xdf][\x80-\xbf]|[\xe0-\xef][\x80-\xbf]{2}|[\xf0-\xf3][\x80-\xbf]{3}|\xf4[\x80-\x8f][\x80-\xbf]{2}){1,4096}|[\x80-\xff]/g;

/**
 * The text that is written as UTF-8 in base64. Padding, line breaks and whatever else is no part of it
 * are left out, and a byte that begins no whole letter gives U+FFFD. On phones `TextDecoder` is a loop
 * over each letter, which takes ten times as long as what the engine does by itself.
 */
export function decodeBase64Utf8(text = ""): string {
  const digits = text.replace(OUTSIDE_ALPHABET, "");
  // A last digit by itself holds no whole byte, and `atob` would refuse it.
  const bytes = atob(digits.length % 4 === 1 ? digits.slice(0, -1) : digits);
  return bytes.replace(BEYOND_ASCII, lettersOf);
}

function lettersOf(bytes: string): string {
  if (bytes.length === 1) return "\ufffd";
  const letters: number[] = [];
  for (let at = 0; at < bytes.length; ) {
    const first = bytes.charCodeAt(at);
    const end = at + (first < 0xe0 ? 2 : first < 0xf0 ? 3 : 4);
    let letter = first & (0xff >> (end - at + 1));
    for (at += 1; at < end; at += 1) letter = (letter << 6) | (bytes.charCodeAt(at) & 0x3f);
    letters.push(letter);
  }
  return String.fromCodePoint(...letters);
}
