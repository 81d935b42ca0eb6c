/*
 * Races the import of a package of the largest allowed size through the app against a bare read,
 * hash and PUT of the same file. `raceOn` ties both ways to one page and service, and `timeRace`
 * runs them by turns. An untimed import through the app comes first, because its request reveals
 * the origin that the bare way needs.
 */
import { mara } from "@local-service/accounts/people";
import type { LocalService } from "@local-service/localService";
import type { FileChooser, Page } from "@playwright/test";
import { MAX_CSHARE_BYTES } from "@/workspace/imports/importPackage";
import { withApp } from "./appPage";
import type { Figure } from "./figure";
import { openPicker, type Race, sendBare, timeRace, withLargeFile } from "./sentFile";

function raceOn(page: Page, service: LocalService, path: string, address: string): Race {
  const row = /\.cshare/;
  let chooser: FileChooser | undefined;
  return {
    async open() {
      // Kept for `send`, so that opening the picker stays outside the timed part.
      chooser = await openPicker(page, row);
    },
    async send() {
      await chooser?.setFiles(path);
      // The timed part ends when this text appears, not when the service has given its answer;
      // `settle` waits for that.
      await page.getByText("Importing…").waitFor();
    },
    // What is sent is no session, so the service refuses it in the end.
    settle: () => page.getByText("Pick a session package").waitFor(),
    async bare() {
      const announced = { bytes: MAX_CSHARE_BYTES, sha256: "" };
      // Each bare run begins an import of its own, with a new id and write key in its address.
      const begun = service.imports.begin(mara, announced);
      const url = `${address}/storage/imports/${begun.record.import_id}/package`;
      await sendBare(page, path, [`${url}?key=${begun.writeKey}`], MAX_CSHARE_BYTES);
      begun.bytes = undefined;
    },
  };
}

export const packageImport: Figure = {
  name: "importing a session package of 50 MiB, from the choice up to the commit",
  baseline: "it only read, hashed and sent",
  unit: "ms",
  mostTimes: 1.5,
  measure: () =>
    withLargeFile("chat.cshare", MAX_CSHARE_BYTES, (path) =>
      withApp([{ title: "A session", events: 10 }], async ({ page, service }) => {
        page.setDefaultTimeout(180_000);
        await page.goto(`${new URL(page.url()).origin}/imports`);
        // Watches before the first import starts, since a request already sent would not be seen.
        const sent = page.waitForRequest(/\/storage\/imports\//);
        const address = sent.then((request) => new URL(request.url()).origin);
        // The first only warms up, and tells where packages go.
        const first = raceOn(page, service, path, "");
        await first.open();
        await first.send();
        await first.settle();
        const race = raceOn(page, service, path, await address);
        await race.bare();
        return timeRace(race);
      }),
    ),
};
