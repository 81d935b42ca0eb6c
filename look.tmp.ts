/*
 * Drives the built app in a browser against a local service and saves pictures of its screens. For
 * each set of language, colours and size it opens a new context, signs in and walks the same
 * screens in the same order. The sets share one service, so whatever a walk changes there has to
 * be undone before the next.
 */
import { createLocalService } from "/tmp/wt/devices/local-service/createLocalService";
import { withBuiltApp } from "/tmp/wt/devices/e2e/withBuiltApp";
import { signIn } from "/tmp/wt/devices/e2e/signIn";
const service = createLocalService({ scenario: "busy", pace: 0 });
/**
 * A tag such as "zh-dark" limits the run to that set; without one all the sets run.
 */
const only = process.argv[2];
const sets = [
  { tag: "en", locale: "en-US", colorScheme: "light", viewport: { width: 412, height: 915 } },
  { tag: "zh-dark", locale: "zh-CN", colorScheme: "dark", viewport: { width: 412, height: 915 } },
  { tag: "small", locale: "en-US", colorScheme: "dark", viewport: { width: 360, height: 640 } },
] as const;
void withBuiltApp(service, async (browser, url) => {
  for (const { tag, ...options } of sets) {
    if (only && only !== tag) continue;
    const zh = tag.startsWith("zh");
    // A new context has no cookies or storage from the set before, so each set signs in afresh.
    const context = await browser.newContext({ ...options, deviceScaleFactor: 1 });
    const page = await context.newPage();
    page.on("pageerror", (e) => console.log("pageerror", e.message));
    page.on("console", (m) => m.type() === "error" && console.log("console", m.text()));
    await page.goto(url);
    // The wait begins before the press; begun after it, it could miss a page that opens at once.
    const opened = context.waitForEvent("page");
    await page.getByRole("button", { name: zh ? /继续|使用/ : "Continue with" }).first().click();
    const gate = await opened;
    await gate.getByText("Mara Lindqvist").click();
    await gate.getByRole("button", { name: "Continue" }).click();
    // The menu button shows that the sign-in has reached the first page; going elsewhere sooner
    // could cut it short.
    await page.getByRole("button", { name: zh ? "菜单" : "Menu" }).waitFor();
    // The pause gives the screen time to settle before the picture.
    const shot = async (name: string) => { await page.waitForTimeout(900); await page.screenshot({ path: `/tmp/devices/pics/${tag}-${name}.png` }); };
    const open = async (n: string) => {
      await page.goto(`${url}/capabilities`);
      // The same text may also stand in a hidden part of the page, which can't be pressed.
      await page.getByText(n, { exact: true }).filter({ visible: true }).first().click();
    };
    await page.goto(`${url}/capabilities`);
    await page.getByText("01", { exact: true }).waitFor();
    await shot("index");
    await open("03"); await shot("machines");
    await page.getByText("Mara’s desk").filter({ visible: true }).first().click(); await shot("machines-desk");
    // The wheel scrolls what lies under the pointer, so the pointer is put over the page first.
    // The point fits the smallest viewport too, 360 by 640.
    await page.mouse.move(200, 400); await page.mouse.wheel(0, 3000); await shot("machines-desk-end");
    await open("04"); await shot("policy-cloud");
    await page.getByRole("button", { name: zh ? /^设备/ : /^Device:/ }).filter({ visible: true }).click(); await shot("choice");
    await page.getByRole("menuitem", { name: "Mara’s desk" }).click(); await shot("policy-desk");
    await page.mouse.wheel(0, 3000); await shot("policy-desk-end");
    await open("11"); await shot("runtime");
    await page.mouse.wheel(0, 3000); await shot("runtime-end");
    await open("14"); await shot("log-cloud");
    await page.getByRole("button", { name: zh ? /^设备/ : /^Device:/ }).filter({ visible: true }).click();
    await page.getByRole("menuitem", { name: "Mara’s desk" }).click(); await shot("log-desk");
    await page.mouse.wheel(0, 9000); await shot("log-desk-end");
    await page.mouse.wheel(0, -9000);
    await page.getByRole("button", { name: zh ? /^设备/ : /^Device:/ }).filter({ visible: true }).click();
    await page.getByRole("menuitem", { name: "Shed" }).click(); await shot("log-shed");
    await open("13"); await shot("sensitive");
    // Set only after the good pictures of this screen, which is then opened again to show its
    // failure.
    service.trouble.call({ operation: "machine.GetMachinePolicy", code: "FORBIDDEN", times: 9 } as never);
    await open("04"); await shot("policy-failed");
    // Calls that are still due to fail would otherwise spoil the next set.
    service.trouble.clear?.();
    await context.close();
  }
}).catch((e) => { console.log(String(e).slice(0,900)); }).finally(() => process.exit(0));

