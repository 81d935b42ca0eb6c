/*
 * Merges each skin's component spec into its table of screen measurements and exports the two
 * finished records. `withSpec` reads fixed paths of the spec, field by field, and falls back on
 * the table wherever a path ends in nothing; `withLogin` does the same for the sign-in screen.
 * Small helpers turn the spec's forms into the table's: one length or a list into four sides or a
 * single number, and numeric weights into strings. The merge runs once, as the module loads, so
 * `shells` has to stay below the arrow functions it depends on.
 */
import { android } from "./android/android";
import { ios } from "./ios/ios";
import {
  type FourSides,
  SHELL_ANDROID,
  SHELL_IOS,
  type ShellSpec,
  type Weight,
} from "./shellTables";
import type { Sides, SpecText } from "./specBox";
import type { SpecTree, VariantOf } from "./specNames";

/**
 * The spec may give one number for each side, a list, or nothing.
 */
type Lengths = Sides | undefined;

/** A padding counts as one number or as all four. */
function padding(value: Lengths, table: FourSides): FourSides {
  // A single 5 becomes [5, 5, 5, 5].
  if (typeof value === "number") return [value, value, value, value];
  // There is no merging side by side: a list of any other length, such as [1, 2, 3], is dropped
  // whole and the table's four values stay. The length test is what makes the cast hold.
  return value?.length === 4 ? (value as FourSides) : table;
}

/**
 * Takes one length out of a list, or the number itself whatever the index. With a table value of
 * 10, [6, 9] gives 6 at index 0 and 10 at index 2, where the list has ended. `??` lets a measured
 * 0 through, which `||` would replace. For paddings and margins index 0 is the top, 1 the right
 * and 2 the bottom.
 */
const at = (value: Lengths, index: 0 | 1 | 2, table: number) =>
  (typeof value === "object" ? value[index] : value) ?? table;

/**
 * The spec counts weights as numbers, the table holds them as strings for React Native: 600
 * becomes "600".
 */
const weight = (text: SpecText | undefined, table: Weight): Weight =>
  text?.weight === undefined ? table : `${text.weight}`;

/** Lays a skin's component spec over its table; what the spec leaves out stays. */
export function withSpec(table: ShellSpec, spec: SpecTree): ShellSpec {
  // Any component or variant may be absent from a skin, hence the optional chains; an undefined
  // result here sends each field that depends on it to the table. This constant holds the parts
  // alone, while `item` and `recent` keep the whole variant because their roots are read too.
  const drawer = spec.drawer?.default?.parts;
  const item = spec.drawer?.item;
  const recent = spec.drawer?.recent;
  const today = spec["home-today"];
  const card = today?.card?.parts;
  const login = spec.login?.default?.parts;
  const dock = spec["home-composer"]?.default;
  const section = spec["session-list"]?.section;
  const project = spec["session-list"]?.project;
  // Only the root is read, so the text size of this row always comes from the table.
  const more = spec["session-list"]?.more?.root;

  // Settled before the record is built, because the inset below must be worked out from the same
  // diameter that is returned.
  const ring = today?.ring?.root.w ?? table.usage.ring;
  // Stays undefined when the centre was not measured. The inset is then the table's, even if the
  // spec changes the ring; it is not scaled. With a table ring of 100, a centre of 76 would give
  // (100 - 76) / 2 = 12.
  const centre = today?.ring?.parts.center?.w;
  const { drHead, drItem, drRecent, drLabel, drFooter, drNew, usage, sec, folder } = table;
  // Builds a new record and leaves the table unchanged. Each group spreads its table values first,
  // so fields without a counterpart in the spec, such as `drNew.minW`, survive; placed last, the
  // spread would undo the overrides. Groups not named here, such as `home` and `compose`, are
  // shared with the table by reference and must not be mutated.
  return {
    ...table,
    drHead: {
      ...drHead,
      padding: padding(drawer?.head?.padding, drHead.padding),
      gap: at(drawer?.head?.gap, 0, drHead.gap),
      logo: drawer?.logo?.w ?? drHead.logo,
      brandSize: drawer?.brand?.text?.size ?? drHead.brandSize,
      brandLs: drawer?.brand?.text?.letterSpacing ?? drHead.brandLs,
    },
    drLabel: {
      ...drLabel,
      size: drawer?.label?.text?.size ?? drLabel.size,
      weight: weight(drawer?.label?.text, drLabel.weight),
      ls: drawer?.label?.text?.letterSpacing ?? drLabel.ls,
      padding: padding(drawer?.label?.padding, drLabel.padding),
    },
    drFooter: {
      ...drFooter,
      padding: padding(drawer?.footer?.padding, drFooter.padding),
      gap: at(drawer?.footer?.gap, 0, drFooter.gap),
      hit: drawer?.account?.w ?? drFooter.hit,
    },
    drNew: {
      ...drNew,
      h: drawer?.newButton?.h ?? drNew.h,
      padding: padding(drawer?.newButton?.padding, drNew.padding),
      radius: at(drawer?.newButton?.radius, 0, drNew.radius),
      gap: at(drawer?.newButton?.gap, 0, drNew.gap),
      size: drawer?.newButton?.text?.size ?? drNew.size,
      weight: weight(drawer?.newButton?.text, drNew.weight),
    },
    drItem: {
      ...drItem,
      h: item?.root.h ?? drItem.h,
      px: at(item?.root.padding, 1, drItem.px),
      radius: at(item?.root.radius, 0, drItem.radius),
      gap: at(item?.root.gap, 0, drItem.gap),
      size: item?.parts.label?.text?.size ?? drItem.size,
      weight: weight(item?.parts.label?.text, drItem.weight),
      iconSlot: item?.parts.icon?.w ?? drItem.iconSlot,
      icon: item?.parts.icon?.h ?? drItem.icon,
    },
    drRecent: {
      ...drRecent,
      h: recent?.root.h ?? drRecent.h,
      size: recent?.parts.label?.text?.size ?? drRecent.size,
      weight: weight(recent?.parts.label?.text, drRecent.weight),
      icon: recent?.parts.icon?.h ?? drRecent.icon,
    },
    usage: {
      ...usage,
      padding: padding(today?.plate?.root.padding, usage.padding),
      sum: today?.plate?.parts.sumValue?.text?.size ?? usage.sum,
      sumLs: today?.plate?.parts.sumValue?.text?.letterSpacing ?? usage.sumLs,
      unit: today?.plate?.parts.sumUnit?.text?.size ?? usage.unit,
      statsGap: at(today?.plate?.parts.stats?.gap, 0, usage.statsGap),
      statsTop: at(today?.plate?.parts.stats?.margin, 0, usage.statsTop),
      stat: today?.stat?.parts.value?.text?.size ?? usage.stat,
      statIc: today?.stat?.parts.icon?.w ?? usage.statIc,
      statIcRadius: at(today?.stat?.parts.icon?.radius, 0, usage.statIcRadius),
      ring,
      ringInset: centre ? (ring - centre) / 2 : usage.ringInset,
      ringCenter: today?.ring?.parts.value?.text?.size ?? usage.ringCenter,
      ringLabel: today?.ring?.parts.label?.text?.size ?? usage.ringLabel,
    },
    card: {
      ...table.card,
      nameSize: card?.name?.text?.size ?? table.card.nameSize,
      nameGap: at(card?.name?.gap, 0, table.card.nameGap),
      namePadRight: at(card?.name?.padding, 1, table.card.namePadRight),
      nameBottom: at(card?.name?.margin, 2, table.card.nameBottom),
      nameIcon: card?.nameIcon?.w ?? table.card.nameIcon,
      runGap: at(card?.run?.gap, 0, table.card.runGap),
      runSize: card?.run?.text?.size ?? table.card.runSize,
    },
    login: withLogin(table.login, login ?? {}),
    dock: {
      ...table.dock,
      composerPad: padding(dock?.root.padding, table.dock.composerPad),
      mic: dock?.parts.icon?.w ?? table.dock.mic,
    },
    sec: {
      ...sec,
      h: section?.root.h ?? sec.h,
      padding: padding(section?.root.padding, sec.padding),
      gap: at(section?.root.gap, 0, sec.gap),
      size: section?.parts.label?.text?.size ?? sec.size,
      weight: weight(section?.parts.label?.text, sec.weight),
      chevron: section?.parts.chevron?.w ?? sec.chevron,
    },
    folder: {
      ...folder,
      h: project?.root.h ?? folder.h,
      padding: padding(project?.root.padding, folder.padding),
      gap: at(project?.root.gap, 0, folder.gap),
      size: project?.parts.name?.text?.size ?? folder.size,
      weight: weight(project?.parts.name?.text, folder.weight),
      icon: project?.parts.icon?.w ?? folder.icon,
      newHit: project?.parts.newButton?.w ?? folder.newHit,
    },
    more: {
      ...table.more,
      h: more?.h ?? table.more.h,
      padding: padding(more?.padding, table.more.padding),
      gap: at(more?.gap, 0, table.more.gap),
    },
    swipeAct: spec["session-list"]?.swipe?.parts.pin?.w ?? table.swipeAct,
  };
}

/**
 * Receives an empty object when the skin has no sign-in spec, in which case each field comes out
 * equal to the table's.
 */
function withLogin(
  table: ShellSpec["login"],
  parts: VariantOf<"login">["parts"],
): ShellSpec["login"] {
  // Any of these parts may be missing, so each is read through an optional chain.
  const { hero, icon, title, actions, or, terms } = parts;
  // A column with a height of its own has no limit to its width.
  const free = actions?.h === undefined ? table.maxW : 0;
  // For `maxW` a measured `maxWidth` comes first, then 0 if the column has a height, then the
  // table's limit. A column with height 10 and padding [0, 30, 40, 0] gives `maxW` 0, `px` 30 and
  // `bottom` 40. The side padding is read from the right side alone, so a different left value
  // would have no effect.
  return {
    ...table,
    hero: padding(hero?.padding, table.hero),
    icon: icon?.w ?? table.icon,
    iconGap: at(icon?.margin, 2, table.iconGap),
    title: title?.text?.size ?? table.title,
    titleLh: title?.text?.lineHeight ?? table.titleLh,
    titleLs: title?.text?.letterSpacing ?? table.titleLs,
    titleWeight: weight(title?.text, table.titleWeight),
    maxW: actions?.maxWidth ?? free,
    px: at(actions?.padding, 1, table.px),
    bottom: at(actions?.padding, 2, table.bottom),
    gap: at(actions?.gap, 0, table.gap),
    or: {
      ...table.or,
      size: or?.text?.size ?? table.or.size,
      ls: or?.text?.letterSpacing ?? table.or.ls,
      gap: at(or?.gap, 0, table.or.gap),
      top: at(or?.margin, 0, table.or.top),
      bottom: at(or?.margin, 2, table.or.bottom),
    },
    terms: {
      ...table.terms,
      size: terms?.text?.size ?? table.terms.size,
      lh: terms?.text?.lineHeight ?? table.terms.lh,
      ls: terms?.text?.letterSpacing ?? table.terms.ls,
      top: at(terms?.margin, 0, table.terms.top),
    },
  };
}

/** One record for each skin, so that screens may memoise on it. */
export const shells = { ios: withSpec(SHELL_IOS, ios), android: withSpec(SHELL_ANDROID, android) };
