/** Measurements of what lies over a desktop, in points. */
export const DESK = {
  badgeH: 28,
  badgePadX: 11,
  badgeFont: 11,
  edge: 10,
  expand: 32,
  expandIcon: 15,
  ovTitle: 14.5,
  ovTitleBig: 17,
  ovBody: 12,
  ovBodyBig: 13,
  ovBodyOpacity: 0.75,
  ovMaxW: 260,
  ovGap: 4,
  ovPadX: 20,
  ovBtnH: 36,
  ovBtnPadX: 18,
  ovBtnFont: 14,
  ovBtnTop: 10,
} as const;

/** A desktop's width in relation to its height. */
export const DESK_ASPECT = 1.6;
