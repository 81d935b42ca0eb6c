/** What the agent's replies edit. A project that lacks such a file is taken to have had it all along. */
export const scriptFiles: Readonly<Record<string, string>> = {
  "src/opening-hours.ts": `import { atHour, HOUR, startOfDay } from "./calendar";

/** The shop opens at ten, whatever the clocks do. */
export const opensAt = (day: Date) =>
  new Date(startOfDay(day).getTime() + 10 * HOUR);

export const closesAt = (day: Date) => atHour(day, 18);
`,
  "site/index.html": `<!doctype html>
<html lang="en">
  <head>
    <meta charset="utf-8" />
    <meta name="viewport" content="width=device-width" />
    <title>Start page</title>
    <style>
      :root { color-scheme: light dark; font: 17px/1.5 system-ui, sans-serif; }
      body { max-width: 34rem; margin: 0 auto; padding: 2rem 1.25rem; }
    </style>
  </head>
  <body>
    <h1>It works</h1>
    <p>This page is <code>site/index.html</code>. Have the agent change it, then reload.</p>
  </body>
</html>
`,
  "src/shipping.ts": `export const FREE_FROM = 200;

/** 满 200 包邮。 */
export function shipping(total: number, discount: number): number {
  const counted = total - discount;
  return counted >= FREE_FROM ? 0 : 12;
}
`,
  "src/basket/basket.ts": `import type { Voucher } from "./voucher";

export class Basket {
  readonly items = new Map<string, number>();
  readonly vouchers: Voucher[] = [];
}
`,
  "src/basket/restore.ts": `import { Basket } from "./basket";
import { apply } from "./voucher";

/** Brings a saved basket back. */
export function restore(saved: Basket, code: string): Basket {
  const basket = Object.assign(new Basket(), saved);
  apply(basket, code);
  return basket;
}
`,
};
