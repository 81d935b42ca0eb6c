/** The type check runs these: each `@ts-expect-error` fails it once its line is accepted. */
import { expectTypeOf, test } from "vitest";
import { spec } from "./spec";
import type { SpecBox } from "./specBox";
import type { NamesIn } from "./specNames";
import { pick } from "./styles";

// Its type alone: importing the hook would load React Native.
declare const useSpec: typeof import("./useSpec").useSpec;

/** Never called. */
function useMisspeltNames() {
  // @ts-expect-error no such group
  useSpec("compser");
  // @ts-expect-error no such variant
  pick(useSpec("composer"), "runing");
  // @ts-expect-error no such fallback
  pick(useSpec("composer"), "running", "idel");
  // @ts-expect-error the group has no variant "default"
  pick(useSpec("composer"));
  // @ts-expect-error no such part
  pick(useSpec("composer"), "running").parts.inptu;
  // @ts-expect-error no such part in the variant "default"
  pick(useSpec("composer-wrap")).parts.inptu;
  // @ts-expect-error a part of another variant
  pick(useSpec("user-message"), "edited").parts.bubble;
  // @ts-expect-error no such variant, read from the theme's tree
  pick(spec.ios["nav-bar"], "pgae");
  // @ts-expect-error no such part, read without `pick`
  spec.android.drawer?.default?.parts.haed;

  // What exists is accepted, and may be missing in a skin.
  return pick(useSpec("composer"), "running").parts.input;
}

test("a name that the spec lacks is a type error", () => {
  expectTypeOf(useMisspeltNames).returns.toEqualTypeOf<SpecBox | undefined>();
});

test("every name of a tree is listed, which is how the ios tables are checked", () => {
  type Tree = { sheet?: { large: { parts: { title: SpecBox } }; auto?: { parts: object } } };
  expectTypeOf<NamesIn<Tree>>().toEqualTypeOf<
    "sheet" | "sheet/large" | "sheet/large.title" | "sheet/auto"
  >();
});
