/*
 * Holds a made-up commit history for each of several projects and writes it into a project. A
 * history is kept short: a number of commits per week and a few titles with authors. `tellHistory`
 * first turns the numbers into points in time counted back from `now`, then walks through them
 * from the latest and hands out the titles in turn.
 */
import { DAY } from "../clock";
import type { ServiceProject } from "./projects";

const MARA = "Mara Lindqvist";
const INES = "Ines Carvalho";
const TOMASZ = "Tomasz Zieliński";

/**
 * The two lists need not match in length. prj_seeds has 41 commits over twelve weeks but six
 * titles, so the seventh latest commit bears the first title again.
 */
type History = {
  /** Commits of each of the last weeks, oldest first. */
  weeks: readonly number[];
  /** The latest first; further back they come again. */
  commits: readonly (readonly [title: string, author: string])[];
};

/** By project. */
export const busyCommits: Readonly<Record<string, History>> = {
  prj_seeds: {
    weeks: [1, 2, 1, 3, 3, 2, 4, 5, 3, 4, 6, 7],
    commits: [
      ["Find a jar by who gave it", MARA],
      ["Show the month for sowing beside each name", MARA],
      ["Correct the Latin names that the choir sang wrongly", INES],
      ["Link the logo to the start page, where everybody clicks anyway", TOMASZ],
      ["Jars 201 to 214", MARA],
      ["Read the old notebook into jars.csv", INES],
    ],
  },
  prj_tides: {
    weeks: [6, 5, 8, 4, 3, 4, 2, 2, 4, 3, 3, 2],
    commits: [
      ["Take the station's offset from its own file", MARA],
      ["Round to the minute, not to the hour", TOMASZ],
      ["Turn the hand backwards when the water falls", TOMASZ],
      ["Test the night of the change to summer time", MARA],
      ["Log each high water", MARA],
    ],
  },
  prj_cookbook: {
    weeks: [0, 0, 1, 4, 6, 2, 0, 1, 3, 5, 2, 4],
    commits: [
      ["Look for words, not for letters", MARA],
      ["荠菜也可以做馄饨", MARA],
      ["Weigh flour in grams everywhere", INES],
      ["Index by ingredient", MARA],
      ["Forty cakes from Tomasz’s aunt", TOMASZ],
    ],
  },
  prj_choir: {
    weeks: [0, 0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 2],
    commits: [
      ["Move the rehearsal out of the boiler room", INES],
      ["Add the altos’ addresses", MARA],
      ["Letters of the last two years", MARA],
    ],
  },
  prj_newsletter: {
    weeks: [2, 0, 2, 0, 2, 0, 2, 0, 2, 0, 2, 1],
    commits: [
      ["Draft of the March issue", MARA],
      ["Send the February issue", MARA],
      ["Warn when a link leads nowhere", TOMASZ],
      ["Send the January issue", MARA],
      ["Make the text wider than a stamp", INES],
    ],
  },
  prj_benches: {
    weeks: [0, 0, 0, 0, 0, 0, 0, 1, 2, 6, 9, 12],
    commits: [
      ["Draw shade from the height of the trees", MARA],
      ["Fetch the town’s list of trees", MARA],
      ["Eleven benches along the river", TOMASZ],
      ["Leave out the bench that is a sculpture", INES],
      ["Load the map only when it is in sight", MARA],
    ],
  },
  prj_books: {
    weeks: [3, 4, 2, 1, 0, 0, 0, 0, 0, 0, 1, 1],
    commits: [
      ["把活动时间改到周六下午", MARA],
      ["书目里补上三十二本童书", MARA],
      ["海报换成横版", MARA],
      ["整理去年的书目", MARA],
    ],
  },
  prj_minutes: {
    weeks: [1, 0, 0, 0, 1, 0, 0, 0, 1, 0, 0, 0],
    commits: [
      [
        "Minutes of the meeting at which the roof, the cake and the bicycle cellar were one point",
        INES,
      ],
      ["Minutes of the winter meeting", INES],
      ["One file for each meeting", MARA],
    ],
  },
};

const WEEK = 7 * DAY;

/** Spreads each week's commits evenly over it. */
export function tellHistory(project: ServiceProject, history: History, now: number): void {
  const { weeks, commits } = history;
  const times = weeks.flatMap((count, week) =>
    Array.from({ length: count }, (_, commit) => {
      // The last entry ends at `now`, and each one before it a week earlier: the first of twelve
      // ends eleven weeks ago.
      const weekEnd = now - (weeks.length - 1 - week) * WEEK;
      // The half puts each commit in the middle of its share of the week. With 7 commits a share
      // is one day, so they lie 0.5, 1.5 and so on to 6.5 days before the week's end. A week with
      // 0 commits never gets here, so nothing is divided by zero.
      return weekEnd - ((commit + 0.5) * WEEK) / count;
    }),
  );
  // Weeks run from old to new but the commits within one from new to old, so the times need
  // sorting before titles are given out.
  const latestFirst = times.sort((a, b) => b - a);
  for (const [at, time] of latestFirst.entries()) {
    // The empty pair is used only when a history has no titles at all.
    const [title, author] = commits[at % commits.length] ?? ["", ""];
    project.commit(title, author, time);
  }
}
