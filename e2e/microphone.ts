import type { Page } from "@playwright/test";

type Watched = { openedTracks: MediaStreamTrack[] };

/** Runs in the page, before the app. */
function watch() {
  const openedTracks: MediaStreamTrack[] = [];
  const devices = navigator.mediaDevices;
  const open = devices.getUserMedia.bind(devices);
  devices.getUserMedia = async (constraints) => {
    const stream = await open(constraints);
    openedTracks.push(...stream.getTracks());
    return stream;
  };

  /** The browser's own needs a network. This one holds the microphone as that would, and hears one word. */
  class Recognition extends EventTarget {
    private stream?: Promise<MediaStream>;
    start() {
      this.stream = devices.getUserMedia({ audio: true });
      const results = [[{ transcript: "Hello", confidence: 1 }]];
      void this.stream.then(() =>
        this.dispatchEvent(Object.assign(new Event("result"), { results, resultIndex: 0 })),
      );
    }
    async stop() {
      for (const track of (await this.stream)?.getTracks() ?? []) track.stop();
      this.dispatchEvent(new Event("end"));
    }
    abort() {
      void this.stop();
    }
  }
  Object.assign(window, { openedTracks, webkitSpeechRecognition: Recognition });
}

/** Gives a way to count how often the page holds the microphone at the moment. */
export async function watchMicrophone(page: Page): Promise<() => Promise<number>> {
  await page.addInitScript(`(${watch})()`);
  return () =>
    page.evaluate(
      () =>
        (window as unknown as Watched).openedTracks.filter((track) => track.readyState === "live")
          .length,
    );
}
