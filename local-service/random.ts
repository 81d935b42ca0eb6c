const ID_LETTERS = "abcdefghijkmnpqrstuvwxyz23456789";

/** Ids and choices that a seed repeats. Tokens don't come from here: they must not be guessable. */
export type Random = {
  /** From 0 up to 1. */
  next(): number;
  pick<T>(list: readonly [T, ...T[]]): T;
  id(prefix: string): string;
};

export function createRandom(seed: number): Random {
  let state = seed >>> 0;
  const next = () => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32;
  };
  return {
    next,
    pick: (list) => list[Math.floor(next() * list.length)] ?? list[0],
    id(prefix) {
      let id = `${prefix}_`;
      for (let count = 0; count < 12; count += 1) {
        id += ID_LETTERS[Math.floor(next() * ID_LETTERS.length)];
      }
      return id;
    },
  };
}
