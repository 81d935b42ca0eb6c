/**
 * The names of groups, variants and parts are those of the android tables, so a misspelt one is a
 * type error. Every value stays optional, since the ios skin has only some of them.
 */
import type { android } from "./android/android";
import type { Variant } from "./specBox";

type Android = typeof android;

/** Parts that a view reads and the android skin has no use for: it draws no lines between rows. */
type IosParts = { "list-group": "separator" };

/** The components that have measurements. */
export type GroupName = keyof Android;

export type VariantName<Group extends GroupName> = keyof Android[Group] & string;

/** The parts of a variant; given several variants, those that any of them has. */
export type PartsOf<Measured> = Measured extends { parts: infer Parts }
  ? keyof Parts & string
  : never;

/** What `pick` returns, for a function that is handed it. */
export type VariantOf<
  Group extends GroupName,
  Name extends VariantName<Group> = VariantName<Group>,
> = Variant<
  PartsOf<Android[Group][Name]> | (Group extends keyof IosParts ? IosParts[Group] : never)
>;

/** The measurements of one component by variant. */
export type ComponentSpec<Group extends GroupName> = {
  readonly [Name in VariantName<Group>]?: VariantOf<Group, Name>;
};

/** The measurements of one skin. */
export type SpecTree = { readonly [Group in GroupName]?: ComponentSpec<Group> };

/** Every name in a tree, written as "sheet", "sheet/large" and "sheet/large.title". */
export type NamesIn<Tree> = {
  [Group in keyof Tree & string]: Group | `${Group}/${NamesInGroup<NonNullable<Tree[Group]>>}`;
}[keyof Tree & string];

type NamesInGroup<Spec> = {
  [Name in keyof Spec & string]: Name | `${Name}.${PartsOf<Spec[Name]>}`;
}[keyof Spec & string];
