import { createClock } from "@testing/clock";
import { expect, test } from "vitest";
import type { Site } from "@/config/sites";
import { createHealthProbe, type ProbeFetch } from "./healthProbe";

const site = (id: Site["id"]): Site => ({
  id,
  apiBase: "https://api.example",
  gatewayBase: "",
  consoleBase: "",
  clerkPublishableKey: "",
});
const healthy = (country?: string) =>
  new Response('{"status":"ok"}', { headers: country ? { "X-WB-Country": country } : {} });

/** Answers each path with the next of its replies; a path without one fails as a dead network does. */
function setup(replies: Record<string, (Response | "silent")[]>) {
  const clock = createClock();
  const asked: string[] = [];
  const fetch: ProbeFetch = async (url) => {
    const path = new URL(url).pathname;
    asked.push(path);
    const reply = replies[path]?.shift();
    if (reply === "silent") return new Promise(() => {});
    if (!reply) throw new TypeError(`Cannot reach ${url} now`);
    return reply;
  };
  return { clock, asked, probe: createHealthProbe(fetch, clock.scheduler) };
}

test.each([
  ["a country in the header", [healthy(" cn ")], { ok: true, country: "CN" }],
  ["a country that is none", [healthy("CHN")], { ok: true, country: undefined }],
  ["a second try", [new Response("", { status: 503 }), healthy()], { ok: true }],
  [
    "two bad states",
    [1, 2].map(() => new Response("", { status: 503 })),
    { ok: false, error: "http 503" },
  ],
  [
    "a page of someone else",
    [1, 2].map(() => new Response("<html>")),
    { ok: false, error: "bad body" },
  ],
  ["a dead network", [], { ok: false, error: "Cannot reach <url> now" }],
])("%s", async (_, replies, result) => {
  const { probe } = setup({ "/healthz": replies });
  expect(await probe(site("primary"))).toEqual(result);
});

test("only the second site is asked for the country, and only when its header has none", async () => {
  const geo = () => [new Response('{"country":"us"}')];
  const without = setup({ "/healthz": [healthy()], "/v1/geo": geo() });
  expect(await without.probe(site("fallback"))).toEqual({ ok: true, country: "US" });
  const withHeader = setup({ "/healthz": [healthy("CN")], "/v1/geo": geo() });
  await withHeader.probe(site("fallback"));
  expect(withHeader.asked).toEqual(["/healthz"]);
});

test("a silent site costs no more time than is left", async () => {
  const { clock, asked, probe } = setup({ "/healthz": ["silent", "silent"] });
  const result = probe(site("primary"), clock.scheduler.now() + 4000);
  await clock.advance(3999);
  expect(asked).toHaveLength(2);
  await clock.advance(1);
  expect(await result).toEqual({ ok: false, error: "timeout" });
  expect(clock.pending()).toBe(0);
  expect(await probe(site("primary"), clock.scheduler.now())).toEqual({
    ok: false,
    error: "budget",
  });
});
