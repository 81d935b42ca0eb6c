import type { Scheduler } from "@/core/ports";
import type { Recogniser } from "./recogniserPort";

const ENGLISH = "Run the tests again and tell me which ones fail.".split(/(?= )/);
const CHINESE = ["再", "跑一遍", "测试，", "告诉我", "哪些", "没有", "通过。"];

const TICK_MS = 100;
const TICKS_PER_WORD = 3;
/** Like a real one, it takes a moment for the word that was being said. */
const ENDING_MS = 300;

/** Uneven, as syllables are. */
const volumeAt = (tick: number) => 1.5 + 8 * Math.abs(Math.sin(tick * 1.1) * Math.cos(tick * 0.23));

/** Hears one sentence, word by word, and then silence. It needs no microphone and no network. */
export const scriptedRecogniser = (scheduler: Scheduler): Recogniser => ({
  available: () => true,
  prepare: async () => true,
  start(lang, events) {
    const words = lang === "zh-CN" ? CHINESE : ENGLISH;
    let ticks = 0;
    let said = 0;
    const report = (final: boolean) => events.onResult(words.slice(0, said).join(""), final);
    const tick = () => {
      timer = scheduler.setTimeout(tick, TICK_MS);
      ticks += 1;
      const speaking = said < words.length;
      events.onVolume(speaking ? volumeAt(ticks) : 0);
      if (!speaking || ticks % TICKS_PER_WORD !== 0) return;
      said += 1;
      report(said === words.length);
    };
    let timer = scheduler.setTimeout(tick, TICK_MS);
    return {
      stop() {
        scheduler.clearTimeout(timer);
        timer = scheduler.setTimeout(() => {
          if (said > 0) said += 1;
          report(true);
          events.onEnd();
        }, ENDING_MS);
      },
      abort: () => scheduler.clearTimeout(timer),
    };
  },
});
