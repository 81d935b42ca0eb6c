/** What one dictation has heard so far. */
export type DictationState = {
  /** The field's text when it began. */
  base: string;
  /** What the recogniser has settled on. */
  done: string;
  /** Its guess at the phrase that is being spoken. */
  live: string;
  /** The phrase settled last: some recognisers report it twice. */
  last?: string;
};

const CJK = /[\u2E80-\u9FFF\uF900-\uFAFF\uFF00-\uFFEF]/;

export const startDictation = (base: string): DictationState => ({ base, done: "", live: "" });

export const dictationLang = (locale: string) => (locale === "zh-CN" ? "zh-CN" : "en-US");

/** Puts `b` after `a`, with a space where the script wants one. */
export function joinText(a: string, b: string): string {
  const next = b.trimStart();
  if (!a || !next) return a || next;
  const end = a.slice(-1);
  const close = /\s/.test(end) || CJK.test(end) || CJK.test(next.charAt(0));
  return close ? a + next : `${a} ${next}`;
}

export function applyResult(
  state: DictationState,
  transcript: string,
  final: boolean,
): DictationState {
  if (!final) return { ...state, live: transcript };
  // A final result without words says that the guess was right.
  const phrase = transcript.trim() ? transcript : state.live;
  const last = phrase.trim();
  if (!last || (!state.live && last === state.last)) return state;
  return { ...state, done: joinText(state.done, phrase), live: "", last };
}

/** The field's text that the state stands for. */
export const dictationText = ({ base, done, live }: DictationState): string =>
  joinText(base, joinText(done, live).trim());
