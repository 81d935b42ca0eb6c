import { dictionary } from "@/i18n/dictionary";
import { expectAccessible } from "./accessible";
import { EveryRoute, type Stop, stopName, textsOn, tooWide } from "./everyRoute";
import { expect, test } from "./journey";
import { openSettings, signIn } from "./signIn";
import { storedData } from "./storedData";

/*
 * Takes every screen of the app, and checks what no single screen's journey does. What is found is
 * gathered, so that one run names it all.
 */

test.use({ viewport: { width: 360, height: 640 } });
test.setTimeout(600_000);

/** Screens for developers, in one language. */
const FOR_DEVELOPERS = ["DesignSystem", "Placeholder"];
/** A part of the product's name, and a word of the app. */
const NAMES = ["Cloud"];
/** What the service calls the cloud computer in the list of devices, whatever the language. */
const NAME_OF_CLOUD = "Cloud computer";
/** What an engine says where the app should. */
const ENGINE_WORDS = /\b(undefined|null|NaN|\[object|TypeError|Failed to fetch|NetworkError)\b/;
const HAN = /\p{Script=Han}/u;

const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, "\\$&");

/** Matches the texts that `sources` make once their placeholders are filled. */
function anyOf(sources: string[]): (text: string) => boolean {
  const plain = new Set(sources);
  const filled = sources
    // With less than a word around its placeholders, it would match anything.
    .filter((text) => /\{\w+\}/.test(text) && /\p{L}{2}/u.test(text.replace(/\{\w+\}/g, "")))
    .map((text) => new RegExp(`^${escaped(text).replace(/\\\{\w+\\\}/g, ".+")}$`, "u"));
  return (text) => plain.has(text) || filled.some((pattern) => pattern.test(text));
}

const pairs = [...dictionary].filter(([english, chinese]) => english !== chinese);
const isEnglish = anyOf(pairs.map(([english]) => english).filter((text) => !NAMES.includes(text)));
const isChinese = anyOf(pairs.map(([, chinese]) => chinese).filter((text) => HAN.test(text)));

/** Opens all screens one after another, and gives what `look` finds on each. */
async function walk(app: EveryRoute, look: (stop: Stop) => Promise<string[]>, part = 0, of = 1) {
  const found: string[] = [];
  const stops = (await app.stops()).filter((_, at) => at % of === part);
  for (const stop of stops) {
    await app.open(stop);
    for (const finding of await look(stop)) found.push(`${stopName(stop)}: ${finding}`);
  }
  expect(stops.length).toBeGreaterThan(20);
  return found;
}

/** What holds for every screen, whatever it shows. */
async function common({ page }: EveryRoute, { name }: Stop, foreign: (text: string) => boolean) {
  const texts = await textsOn(page);
  const wrong = texts.filter((text) => ENGINE_WORDS.test(text));
  if (!FOR_DEVELOPERS.includes(name)) wrong.push(...texts.filter(foreign));
  // The way back alone is no content.
  if (texts.length < 2) wrong.push("nothing to see");
  return [...wrong, ...(await tooWide(page))];
}

const ACCOUNTS = ["Mara Lindqvist", "Jonas Okafor"];
const PARTS = 3;

for (const person of ACCOUNTS) {
  for (let part = 0; part < PARTS; part++) {
    test(`every screen of ${person} is whole and accessible (${part + 1} of ${PARTS})`, async ({
      page,
    }) => {
      const app = new EveryRoute(page);
      await app.signIn(person);
      const look = async (stop: Stop) => {
        const found = await common(app, stop, isChinese);
        await expectAccessible(page).catch((error) => found.push(String(error)));
        return found;
      };
      expect(await walk(app, look, part, PARTS)).toEqual([]);
    });
  }
}

test.describe("in Chinese", () => {
  test.use({ locale: "zh-CN" });
  test("no screen shows an English text of the app's own", async ({ page }) => {
    const app = new EveryRoute(page);
    await app.signIn();
    const foreign = (text: string) => isEnglish(text) && text !== NAME_OF_CLOUD;
    const look = (stop: Stop) =>
      common(app, stop, stop.name === "WorkspaceFeature" ? foreign : isEnglish);
    expect(await walk(app, look)).toEqual([]);
  });
});

/** They need no call to be of use, or show what was loaded before. A word more names one of a route's pages. */
const WITHOUT_RETRY = [
  ...["Home", "Drawer", "Sessions", "Search", "Projects", "NewProject", "MoveProject"],
  ...["NewSession", "Chat", "ChatPermission", "ChatReport", "SideChat", "ChatMap"],
  ...["Preview", "Settings", "SettingsAccount", "SettingsProfile", "NotificationSettings"],
  ...["SettingsLanguage", "SettingsPalette", "SettingsDisplay", "AdminRisk", "KeyProvider"],
  ...["KeyModels", "PlusEntry", "Computer", "Live", "LiveSheet", "Upload", "Capabilities"],
  ...["Imports", "ChatPanel preview", "ChatPanel computer", "WorkspaceFeature sensitive"],
  ...["WorkspaceFeature export prj_seeds", ...FOR_DEVELOPERS],
].map((names) => names.split(" "));

const needsRetry = (stop: Stop) =>
  !WITHOUT_RETRY.some(
    ([name, ...page]) =>
      name === stop.name && page.every((word) => stopName(stop).includes(`"${word}"`)),
  );

test("with every call failing a screen says so, and its Retry works", async ({ page, service }) => {
  const app = new EveryRoute(page);
  await app.signIn();
  const retry = page.getByRole("button", { name: "Retry", exact: true }).filter({ visible: true });
  const found = await walk(app, async (stop) => {
    service.trouble.call({ operation: "*", times: Infinity, status: 500, code: "INTERNAL" });
    await app.open(stop);
    const found = await common(app, stop, isChinese);
    const offers = await retry.count();
    if (offers === 0 && needsRetry(stop)) found.push("no Retry");
    service.trouble.clear();
    if (FOR_DEVELOPERS.includes(stop.name)) return found;
    // A page may have one for each of its lists.
    for (let left = offers; left > 0; left--) {
      if ((await retry.count()) > 0) await retry.first().click();
      await app.settle();
    }
    if ((await retry.count()) > 0) found.push("Retry changes nothing");
    return found;
  });
  expect(found).toEqual([]);
});

test("after another sign-in nothing of the first user is left", async ({ page, service }) => {
  const app = new EveryRoute(page);
  await app.signIn();
  await walk(app, async () => []);
  const hers = [
    ...service.sessions.ownedBy("usr_mara").map(({ record }) => record.title),
    ...service.projects.ownedBy("usr_mara").map(({ name }) => name),
    ...["Mara", "mara@example.com"],
  ].filter((text): text is string => !!text && !isEnglish(text));
  const tellsOfHer = (text: string) => hers.some((name) => text.includes(name));

  await app.open({ name: "Home", params: undefined });
  await openSettings(page);
  await page.getByRole("button", { name: "Sign out" }).click();
  await expect(page.getByRole("button", { name: "Continue with Corvane" })).toBeVisible();
  const stored = async () => (await storedData(page)).filter(tellsOfHer);
  await expect.poll(stored).toEqual([]);

  await signIn(page, "Jonas Okafor");
  await page.getByRole("button", { name: "Menu" }).waitFor();
  const look = async ({ name }: Stop) =>
    FOR_DEVELOPERS.includes(name) ? [] : (await textsOn(page)).filter(tellsOfHer);
  expect(await walk(app, look)).toEqual([]);
  expect(await stored()).toEqual([]);
});
