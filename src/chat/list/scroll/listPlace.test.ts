import { createDice, type Dice } from "@testing/sessionLog";
import { expect, test } from "vitest";
import { PretendList, type PretendRow } from "./pretendList";

const HEIGHT = 600;
const KEYBOARD = 280;
const REQUEST = { kind: "approval", resolved: false } as const;

/** No two of them are equally high. */
const someHeight = (dice: Dice, most: number) => 30 + dice.roll(most * 16) / 16;

function rowMaker(dice: Dice, most: number) {
  let count = 0;
  return (more?: Partial<PretendRow>): PretendRow => {
    count += 1;
    return { key: `row${count}`, height: someHeight(dice, most), kind: "result", ...more };
  };
}

test.each<[string, Partial<PretendRow>, string?]>([
  ["A text that is read", {}],
  ["A request", REQUEST],
  ["A message that is being edited", {}, "watched"],
])("%s stays in its place, whatever comes while a phone is late", (_name, watched, edited) => {
  for (let seed = 1; seed <= 200; seed++) {
    const dice = createDice(seed);
    const rowOf = rowMaker(dice, 500);
    const many = () => Array.from({ length: 9 }, () => rowOf());
    const row = rowOf({ ...watched, key: "watched", height: 100 });
    // Another request waits right below what shows.
    const other = rowOf({ ...REQUEST, height: 200 });
    const list = new PretendList([...many(), other, row, ...many()], {
      isLate: true,
      isAndroid: seed % 2 === 0,
    });
    list.pass();
    list.drag(list.offset + list.standing("watched") - 10);
    list.write(edited);
    list.pass();
    const isHeld = list.held?.key !== undefined;
    let expected = list.standing("watched");
    let height = HEIGHT;
    const happenings = [
      () => list.add(rowOf()),
      () =>
        list.show(([newest, ...rows]) =>
          newest ? [{ ...newest, height: newest.height + someHeight(dice, 500) }, ...rows] : rows,
        ),
      () => {
        const next = (dice.chance(0.5) ? HEIGHT : HEIGHT - KEYBOARD) - dice.roll(3) * 20;
        // A keyboard pushes up what is read, and another line in the composer doesn’t.
        if (!isHeld && Math.abs(height - next) < 150) expected += next - height;
        height = next;
        list.resize(next, next <= HEIGHT - KEYBOARD);
      },
    ];
    for (let step = 0; step < 20; step++) {
      dice.pick(happenings)();
      list.pass(dice.roll(60));
    }
    list.pass();
    expect(list.standing("watched"), `seed ${seed}`).toBeCloseTo(expected);
  }
});

test("a request stays under the finger though a busy phone tells only late how far it has scrolled for a new row", () => {
  for (let seed = 1; seed <= 100; seed++) {
    const dice = createDice(seed);
    const rowOf = rowMaker(dice, 300);
    const rowsOf = (many: number) => Array.from({ length: many }, () => rowOf());
    const ask = { ...REQUEST, key: "ask", height: 100 };
    const list = new PretendList([...rowsOf(dice.pick([9, 60])), ask, ...rowsOf(9)], {
      isLate: true,
      isAndroid: seed % 2 === 0,
    });
    list.pass();
    list.drag(list.offset + list.standing("ask") - 200);
    const before = list.standing("ask");
    list.add(rowOf());
    list.wait(600);
    for (let step = 0; step < 20; step++) {
      list.pass(1);
      expect(list.standing("ask"), `seed ${seed}`).toBeCloseTo(before);
    }
    list.wait(600);
    list.pass();
    expect(list.standing("ask"), `seed ${seed}`).toBeCloseTo(before);
  }
});

test("a request that comes is shown and then stands still, whatever comes with it and after it", () => {
  for (let seed = 1; seed <= 400; seed++) {
    const dice = createDice(seed);
    const rowOf = rowMaker(dice, 100);
    const rowsOf = (many: number) => Array.from({ length: many }, () => rowOf());
    const waiting = rowsOf(dice.pick([0, 9]));
    const come = (...rows: readonly PretendRow[]) => {
      list.show((before) => [...waiting, ...rows, ...before.slice(waiting.length)]);
      list.pass(dice.roll(1 + (seed % 60)));
    };
    const list = new PretendList([...waiting, ...rowsOf(dice.pick([10, 40]))], { isLate: true });
    list.pass();
    come(...rowsOf(dice.pick([0, 30, 100])), { ...REQUEST, key: "ask", height: 150 });
    // It takes several steps a second.
    const work = () => {
      for (let step = 0; step < 9; step++) {
        come(rowOf());
        list.wait(250);
        list.pass();
      }
    };
    work();
    const place = list.standing("ask");
    // Its buttons are at its lower end.
    expect(place, `seed ${seed}`).toBeGreaterThan(-1);
    expect(place, `seed ${seed}`).toBeLessThan(HEIGHT - 100);
    work();
    expect(Math.abs(list.standing("ask") - place), `seed ${seed}`).toBeLessThan(1);
  }
});

test("a chat opens at a request far above the newest steps, though a busy phone is always late", () => {
  for (let seed = 1; seed <= 200; seed++) {
    const dice = createDice(seed);
    const rowOf = rowMaker(dice, 90);
    const rowsOf = (many: number) => Array.from({ length: many }, () => rowOf());
    const ask = { ...REQUEST, key: "ask", height: 150 };
    const list = new PretendList([...rowsOf(60), ask, ...rowsOf(20)], {
      isLate: true,
      isAndroid: seed % 2 === 0,
    });
    for (let step = 0; step < 40; step++) {
      list.add(rowOf());
      list.pass(dice.roll(12));
      list.wait(dice.roll(300));
      list.pass(dice.roll(12));
    }
    list.pass();
    expect(list.isInSight("ask"), `seed ${seed}`).toBe(true);
  }
});

test("a screen reader goes on from a request that has come, and isn’t taken back there", () => {
  for (let seed = 1; seed <= 400; seed++) {
    const dice = createDice(seed);
    const rowOf = rowMaker(dice, 90);
    const rows = Array.from({ length: 30 }, () => rowOf());
    const list = new PretendList([{ ...REQUEST, key: "ask", height: 150 }, ...rows], {
      isLate: true,
      isAndroid: seed % 2 === 0,
    });
    for (let steps = dice.roll(6); steps > 0; steps--) {
      list.add(rowOf());
      list.pass(dice.roll(20));
      list.wait(dice.roll(300));
    }
    for (let times = 0; times < 4; times++) {
      list.pass();
      list.wait(600);
    }
    const to = list.offset + 700;
    list.scroll(to);
    list.pass();
    expect(list.offset, `seed ${seed}`).toBeCloseTo(to);
  }
});

test("the next request shows, and then the newest end again, whatever a phone tells late", () => {
  for (let seed = 1; seed <= 400; seed++) {
    const dice = createDice(seed);
    const rowOf = rowMaker(dice, 100);
    const list = new PretendList(
      Array.from({ length: 40 }, () => rowOf()),
      { isLate: true },
    );
    const add = (row = rowOf()) => {
      list.add(row);
      list.pass(dice.roll(30));
    };
    const work = () => {
      for (let step = 0; step < 6; step++) add();
    };
    list.pass();
    // Also to somebody who reads further up.
    list.drag(dice.pick([0, 900]));
    if (dice.chance(0.5)) work();
    add({ ...REQUEST, key: "first", height: 150 });
    add({ ...REQUEST, key: "second", height: 150 });
    if (dice.chance(0.5)) work();
    // An answered one becomes a line, or goes with its run.
    list.show((rows) =>
      rows.map((row) => (row.key === "first" ? { ...row, resolved: true, height: 40 } : row)),
    );
    list.pass(dice.roll(30));
    work();
    list.pass();
    expect(list.standing("second"), `seed ${seed}`).toBeGreaterThan(-1);
    expect(list.standing("second"), `seed ${seed}`).toBeLessThan(HEIGHT - 150 + 1);
    add();
    list.remove("second");
    work();
    list.pass();
    expect([list.offset, list.held], `seed ${seed}`).toEqual([0, undefined]);
  }
});

test("the app knows after a while where a request stands, though a phone can’t keep its place in a short chat", () => {
  for (let seed = 1; seed <= 200; seed++) {
    const dice = createDice(seed);
    const rowOf = rowMaker(dice, 500);
    const list = new PretendList([{ ...REQUEST, key: "ask", height: 100 }], { isLate: true });
    for (let step = 0; step < 12; step++) {
      list.add(rowOf());
      list.pass(dice.roll(30));
    }
    list.pass();
    list.wait(600);
    list.add(rowOf());
    list.pass();
    expect(list.place.endsOf("ask")?.end, `seed ${seed}`).toBeCloseTo(list.standing("ask"));
  }
});

test("the app knows where a request stands though the agent takes equal steps one after the other", () => {
  const list = new PretendList([{ ...REQUEST, key: "ask", height: 150 }], { isLate: true });
  list.pass();
  for (let step = 0; step < 20; step++) {
    list.add({ key: `step${step}`, kind: "result", height: 36 });
    // It has heard how high the step is, and not yet how far the phone has scrolled for it.
    list.pass(2);
    list.wait(250);
    list.pass();
    expect(list.place.endsOf("ask")?.end, `step ${step}`).toBe(list.standing("ask"));
  }
});

test("in a new chat one sees what comes, what one writes into, and the request that waits", () => {
  for (let seed = 1; seed <= 400; seed++) {
    const dice = createDice(seed);
    const rowOf = rowMaker(dice, 150);
    const message = rowOf({ kind: "user", height: 70 });
    let newest = rowOf();
    let isEdited = false;
    let isTyping = false;
    let request: PretendRow | undefined;
    const list = new PretendList([newest, message], { isLate: true, isAndroid: seed % 2 === 0 });
    list.pass();
    const happenings = {
      come() {
        newest = rowOf();
        list.add(newest);
      },
      open() {
        // It would rise to show more of itself, and take along what is above.
        if (isEdited || request) return;
        list.pass();
        if (list.isInSight(newest.key)) list.press(newest.key, () => list.grow(newest.key, 200));
      },
      edit() {
        const begin = () => {
          list.write(message.key);
          list.grow(message.key, 250);
        };
        if (isEdited) {
          list.write(undefined);
          list.grow(message.key, 70);
          isEdited = false;
          return;
        }
        // Nobody presses on what is still moving.
        list.pass();
        isEdited = list.isInSight(message.key);
        if (isEdited) list.press(message.key, begin);
      },
      type() {
        // A keyboard may push a request out of sight.
        if (request) return;
        isTyping = !isTyping;
        list.resize(isTyping ? HEIGHT - KEYBOARD : HEIGHT, isTyping);
      },
      ask() {
        if (request) list.remove(request.key);
        request = request ? undefined : rowOf({ ...REQUEST, height: 150 });
        if (request) list.add(request);
      },
    };
    const log: string[] = [];
    for (let step = 0; step < 12; step++) {
      const name = dice.pick(Object.keys(happenings) as (keyof typeof happenings)[]);
      log.push(name);
      happenings[name]();
      list.pass(dice.roll(30));
      if (dice.chance(0.5)) continue;
      list.pass();
      list.wait(1000);
      list.pass();
      const at = `seed ${seed}: ${log}`;
      const watched = isEdited ? message : request;
      if (watched) expect(list.isInSight(watched.key), at).toBe(true);
      else expect([Math.floor(list.offset), list.held], at).toEqual([0, undefined]);
    }
  }
});

test("an edited message stays in sight in a new chat when a keyboard takes the room below it", () => {
  const message = { key: "message", kind: "user", height: 70 } as const;
  const list = new PretendList([{ key: "answer", kind: "result", height: 330 }, message], {
    isLate: true,
  });
  list.pass();
  list.press("message", () => {
    list.write("message");
    list.grow("message", 130);
  });
  list.resize(HEIGHT - KEYBOARD, true);
  list.pass();
  expect(list.isInSight("message")).toBe(true);
});
