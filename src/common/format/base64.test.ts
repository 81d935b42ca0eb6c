import { expect, test } from "vitest";
import { decodeBase64Utf8 } from "./base64";

test.each(["", "a", "ab", "abc", "plain text\n", "种子记录 – “ü”", "🌱".repeat(9000)])(
  "%.20j comes back whole, also from lines with padding",
  (text) => {
    const encoded = Buffer.from(text).toString("base64");
    expect(decodeBase64Utf8(encoded)).toBe(text);
    expect(decodeBase64Utf8(encoded.replace(/.{7}/g, "$&\r\n"))).toBe(text);
  },
);

test.each([
  [[0xe2, 0x82, 0xac], "€"],
  [[0xe2, 0x28, 0xa1], "\ufffd(\ufffd"],
  [[0x61, 0xff, 0x62], "a\ufffdb"],
  [[0xf8, 0x80, 0x80], "\ufffd\ufffd\ufffd"],
  [[0xf4, 0x90, 0x80, 0x80], "\ufffd\ufffd\ufffd\ufffd"],
  [[0x61, 0xe4, 0xbd], "a\ufffd\ufffd"],
])("the bytes %j become %j", (bytes, text) =>
  expect(decodeBase64Utf8(Buffer.from(bytes).toString("base64"))).toBe(text),
);

test("whatever is no part of it is left out", () =>
  expect(decodeBase64Utf8("-Y_W=J\njZ")).toBe("abc"));
