import type { Page, Request } from "@playwright/test";
import type { RouteName, RouteParams } from "@/common/navigation/routeNames";
import type { rootNavigation } from "@/shell/navigation/rootNavigation";
import { examplesOf } from "./routeExamples";
import { visit } from "./visit";

declare global {
  /** The app's own navigator: `serveApp` hands it to the page. */
  var navigator_: typeof rootNavigation;
}

/** A screen and what it is opened with. */
export type Stop = { name: RouteName; params: RouteParams[RouteName] };

export const stopName = ({ name, params }: Stop) =>
  params ? `${name} ${JSON.stringify(params)}` : name;

/** How long a screen may take until nothing moves on it; some always have something on its way. */
const PATIENCE_MS = 8000;

/** Opens every screen of the app, most of which no link leads to. */
export class EveryRoute {
  private readonly underWay = new Set<Request>();

  constructor(readonly page: Page) {
    page.on("request", (request) => this.underWay.add(request));
    page.on("requestfinished", (request) => this.underWay.delete(request));
    page.on("requestfailed", (request) => this.underWay.delete(request));
  }

  async signIn(person?: string): Promise<void> {
    await visit(this.page, "/", person);
    await this.page.getByRole("button", { name: /^(Menu|菜单)$/ }).waitFor();
  }

  /** Every screen that is there once somebody is signed in, with each example of its parameters. */
  async stops(): Promise<Stop[]> {
    const names = await this.page.evaluate(() => navigator_.getRootState()?.routeNames ?? []);
    return (names as RouteName[]).flatMap((name) =>
      examplesOf(name).map((params) => ({ name, params })),
    );
  }

  /** Straight above home, in place of whatever was there. */
  async open(stop: Stop): Promise<void> {
    // No function in here has a name: the program that runs `npm run pictures` would mark it with a
    // helper of its own, which the page lacks.
    await this.page.evaluate(async ({ name, params }) => {
      const home = { name: "Home" } as const;
      // The screen before may say itself where it leads when it is left.
      const ways = name === "Home" ? [[home]] : [[home], [home, { name, params }]];
      for (const routes of ways) {
        navigator_.resetRoot({ index: routes.length - 1, routes });
        // A large screen takes its time to come up, and no frame is drawn meanwhile.
        for (let frame = 0; frame < 3; frame++) await new Promise(requestAnimationFrame);
      }
    }, stop);
    await this.settle();
  }

  /** Until nothing is on its way and the page has stood still for a moment. */
  async settle(): Promise<void> {
    const end = Date.now() + PATIENCE_MS;
    const look = () => this.page.evaluate(() => document.body.textContent);
    let before = await look();
    for (let still = 0; still < 3 && Date.now() < end; ) {
      await this.page.waitForTimeout(100);
      const now = await look();
      still = this.underWay.size === 0 && now === before ? still + 1 : 0;
      before = now;
    }
  }
}

/** All that a person reads or hears on the page: its texts, and the names of its controls. */
export function textsOn(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const shows = (element: Element | null) =>
      element?.checkVisibility({ visibilityProperty: true, opacityProperty: true }) === true &&
      !element.closest("[inert], [aria-hidden=true]");
    const texts = new Set<string>();
    const walker = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    while (walker.nextNode()) {
      const { parentElement, textContent } = walker.currentNode;
      if (textContent?.trim() && shows(parentElement)) texts.add(textContent.trim());
    }
    for (const attribute of ["aria-label", "placeholder", "alt", "title"]) {
      for (const element of document.querySelectorAll(`body [${attribute}]`)) {
        const text = element.getAttribute(attribute)?.trim();
        if (text && shows(element)) texts.add(text);
      }
    }
    return [...texts];
  });
}

/** What reaches over the window's edge, unless it scrolls there. */
export function tooWide(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    const edge = document.documentElement.clientWidth + 1;
    const over = (element: Element) => element.getBoundingClientRect().right > edge;
    const clipped = (element: Element): boolean => {
      for (let at = element.parentElement; at && at !== document.body; at = at.parentElement) {
        if (getComputedStyle(at).overflowX !== "visible" && !over(at)) return true;
      }
      return false;
    };
    return [...document.querySelectorAll("body *")]
      .filter((element) => element.checkVisibility() && over(element) && !clipped(element))
      .map((element) => `too wide: ${element.outerHTML.slice(0, 200)}`);
  });
}
