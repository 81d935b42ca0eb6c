import { expect, test } from "vitest";
import { navAction, originOf } from "@/common/webView/pageRules";
import { localTarget, logicalUrl, normAddress } from "./addresses";

test.each([
  ["3000", "http://localhost:3000/"],
  [" localhost:5173/app ", "http://localhost:5173/app"],
  ["127.0.0.1:3000", "http://127.0.0.1:3000/"],
  ["[::1]:5173", "http://[::1]:5173/"],
  ["HTTP://LOCALHOST:3000/A", "http://LOCALHOST:3000/A"],
  ["7", "https://7/"],
  ["123456", "https://123456/"],
  ["seeds.example:8080", "https://seeds.example:8080/"],
  ["ftp://host/file", undefined],
  ["localhost:3000 and more", undefined],
  ["https://", undefined],
])("the entry %j becomes %j", (entry, url) => {
  expect(normAddress(entry)).toEqual(url === undefined ? { err: true } : { url });
});

test("an entry of blanks is none", () => expect(normAddress("  ")).toBeUndefined());

test.each([
  ["http://localhost/", { port: 80, path: "/", rest: "" }],
  ["https://127.0.0.1/x?y=1#/z?", { port: 443, path: "/x", rest: "?y=1#/z?" }],
  ["http://[::1]:5173/#a?b", { port: 5173, path: "/", rest: "#a?b" }],
  ["http://localhost:3000?x", { port: 3000, path: "/", rest: "?x" }],
  ["http://localhost.example/", undefined],
  ["http://localhost:3000.example/", undefined],
  [undefined, undefined],
])("%j leads to %j", (address, target) => expect(localTarget(address)).toEqual(target));

test("no token shows in a page's address", () => {
  const page = "https://t.example/a/b?x=1&access_token=s&Token=s";
  expect(logicalUrl(`${page}#/top`, 3000)).toBe("http://localhost:3000/a/b?x=1#/top");
  expect(logicalUrl(`${page}#id_token=s`, 3000)).toBe("http://localhost:3000/a/b?x=1");
  expect(logicalUrl("about:blank", 3000)).toBe("http://localhost:3000/");
});

test.each([
  ["https://t.example/next", true, "allow"],
  ["https://t.example.evil/", true, "external"],
  ["https://other.example/", false, "allow"],
  ["mailto:a@b.example", true, "external"],
  ["mailto:a@b.example", false, "block"],
  ["about:blank", true, "allow"],
  ["file:///etc/passwd", true, "block"],
  ["corvane://settings", true, "block"],
])("a page asks for %s (top frame: %s): %s", (address, topFrame, action) => {
  expect(navAction(address, originOf("HTTPS://T.example/start"), topFrame)).toBe(action);
});
