import { expect, test } from "vitest";
import { pastedSecret } from "./pastedSecret";

const key = (kind: string, ...lines: string[]) =>
  [`-----BEGIN ${kind}-----`, ...lines, `-----END ${kind}-----`, ""].join("\n");

const PLAIN = key("OPENSSH PRIVATE KEY", "b3BlbnNzaC1rZXk+", "AAAA/w==");
const HEADERS = ["Proc-Type: 4,ENCRYPTED", "DEK-Info: AES-128-CBC,3F17", ""];

test.each([
  ["a key", PLAIN],
  ["one with headers", key("RSA PRIVATE KEY", ...HEADERS, "MIIEow==")],
  ["a certificate and its key", key("CERTIFICATE", "MIID") + key("PRIVATE KEY", "MIIE")],
])("%s gets back the line ends that it lost on the way", (_name, file) => {
  const onOneLine = file.replaceAll("\n", " ");
  expect(pastedSecret(onOneLine)).toBe(file);
  expect(pastedSecret(onOneLine.trimEnd())).toBe(file);
  // From a field that kept them, trimmed like any answer.
  expect(pastedSecret(file.trimEnd())).toBe(file);
});

test.each([
  ["a password with blanks", " correct horse "],
  ["a key whose line ends are written out", PLAIN.replaceAll("\n", "\\n")],
])("%s stays as it was typed", (_name, typed) => {
  expect(pastedSecret(typed)).toBe(typed);
});
