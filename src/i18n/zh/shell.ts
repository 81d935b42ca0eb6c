/** Home, the drawer, and the lists of sessions and projects. */
export const shell: Readonly<Record<string, string>> = {
  Earlier: "更早",
  Other: "其他",
  Pinned: "置顶",
  Today: "今天",
};
