/**
 * Names the texts that a reader of Chinese would see in English. Run by `npm run check`.
 *
 * A text counts as shown when it is handed to `t` or `tf`, whether imported, taken from `useT` or
 * received as an argument, or to `textKey`, which marks texts kept as data until they are shown:
 *
 *     const pages = [{ route: "Appearance", title: textKey("Appearance") }];
 *     <Text>{t(page.title)}</Text>
 *
 * So `t(variable)` is not followed; what the variable holds must be marked where it is written.
 *
 * Three faults that lose a translation in other ways fail the check too: a text put together at run
 * time, which no entry can match; an entry whose placeholders differ from its text's; and a
 * component or hook that imports `t` instead of calling `useT`, because the React Compiler would
 * keep its texts when the language changes. Entries that nothing uses are listed, but don't fail.
 */
import { readdirSync, readFileSync } from "node:fs";
import { basename, join } from "node:path";
import { parse } from "@babel/parser";
import { localizeWhere } from "../src/common/format/permissionModes";
import { dictionary } from "../src/i18n/dictionary";

type Node = { type: string; loc: { start: { line: number } }; [field: string]: unknown };
type ShownText = { text: string; line: number };
type Fault = { line: number; message: string };

const TRANSLATING = new Set(["t", "tf", "textKey"]);
/** What `src/i18n` offers for code that no component draws from. */
const CURRENT_LANGUAGE = /^@\/i18n\/(t|locale)$/;
const BOUND_TO_LANGUAGE = new Set(["t", "tf", "zhEn", "errText", "getLocale"]);

/** The texts that a source file shows, the faults in how it does, and all texts that occur in it. */
export function readTexts(file: string, code: string) {
  const shown: ShownText[] = [];
  const faults: Fault[] = [];
  const written = new Set<string>();
  const names = new Set(TRANSLATING);
  const drawn = file.endsWith(".tsx") || /^use[A-Z]/.test(basename(file));

  const plugins = ["typescript" as const, ...(file.endsWith(".tsx") ? ["jsx" as const] : [])];
  const nodes = [...descendants(parse(code, { sourceType: "module", plugins }).program)];

  for (const node of nodes) {
    if (node.type === "ImportDeclaration") {
      const source = (node.source as Node).value as string;
      for (const specifier of node.specifiers as Node[]) {
        const imported = nameOf(specifier.imported);
        if (imported && TRANSLATING.has(imported)) names.add(nameOf(specifier.local) ?? imported);
        if (drawn && CURRENT_LANGUAGE.test(source) && imported && BOUND_TO_LANGUAGE.has(imported)) {
          const hook = imported === "getLocale" ? "useLocale" : "useT";
          const message = `components and hooks take ${imported} from ${hook}()`;
          faults.push({ line: specifier.loc.start.line, message });
        }
      }
    }
    // const { t: translate } = useT()
    if (node.type === "ObjectPattern") {
      for (const property of node.properties as Node[]) {
        const alias = nameOf(property.value);
        if (alias && TRANSLATING.has(nameOf(property.key) ?? "")) names.add(alias);
      }
    }
  }

  for (const node of nodes) {
    const text = literal(node);
    if (text !== undefined) written.add(text);
    if (node.type !== "CallExpression" && node.type !== "OptionalCallExpression") continue;
    const callee = node.callee as Node;
    const called = nameOf(callee.type === "MemberExpression" ? callee.property : callee);
    const [first] = node.arguments as Node[];
    if (!called || !names.has(called) || !first) continue;
    for (const choice of choices(first)) {
      const { line } = choice.loc.start;
      const choiceText = literal(choice);
      if (choiceText !== undefined) shown.push({ text: choiceText, line });
      else if (choice.type === "TemplateLiteral" || choice.type === "BinaryExpression") {
        const message = `a text put together at run time has no entry; use placeholders and tf`;
        faults.push({ line, message });
      }
    }
  }
  return { shown, faults, written };
}

/** A placeholder for the brand may be left out: `t` fills it, and some texts do without. */
export function samePlaceholders(en: string, zh: string): boolean {
  const placeholders = (text: string) =>
    (text.match(/\{\w+\}/g) ?? [])
      .filter((name) => name !== "{brand}" && name !== "{product}")
      .sort()
      .join();
  return placeholders(en) === placeholders(zh);
}

function* descendants(node: object): Generator<Node> {
  if ("type" in node && typeof node.type === "string") yield node as Node;
  for (const [field, value] of Object.entries(node)) {
    if (typeof value === "object" && value !== null && field !== "loc") yield* descendants(value);
  }
}

function nameOf(node: unknown): string | undefined {
  const { type, name } = (node ?? {}) as Partial<Node>;
  return type === "Identifier" && typeof name === "string" ? name : undefined;
}

/** The expressions that a value may come from: `open ? "Hide" : "Show"` has two. */
function choices(node: Node): Node[] {
  switch (node.type) {
    case "ConditionalExpression":
      return [node.consequent as Node, node.alternate as Node].flatMap(choices);
    case "LogicalExpression":
      return [node.left as Node, node.right as Node].flatMap(choices);
    case "TSAsExpression":
    case "TSNonNullExpression":
    case "TSSatisfiesExpression":
      return choices(node.expression as Node);
    default:
      return [node];
  }
}

function literal(node: Node): string | undefined {
  if (node.type === "StringLiteral") return node.value as string;
  if (node.type !== "TemplateLiteral") return undefined;
  const [only, ...more] = node.quasis as { value: { cooked: string } }[];
  return more.length === 0 ? only?.value.cooked : undefined;
}

function checkSources(root: string): boolean {
  const faults: string[] = [];
  const written = new Set<string>();
  for (const name of readdirSync(root, { recursive: true, encoding: "utf8" }).sort()) {
    const file = join(root, name);
    if (!/\.tsx?$/.test(name) || /\.test\.tsx?$/.test(name)) continue;
    // The dictionary's own keys say nothing about their use.
    if (file.startsWith(join(root, "i18n", "zh"))) continue;
    const texts = readTexts(file, readFileSync(file, "utf8"));
    // A text about the cloud is also shown in its form for a device.
    for (const text of texts.written) written.add(text).add(localizeWhere(text, true));
    for (const { line, message } of texts.faults) faults.push(`${file}:${line}  ${message}`);
    for (const { line, text } of texts.shown) {
      if (text && !dictionary.has(text)) {
        faults.push(`${file}:${line}  no Chinese for ${JSON.stringify(text)}`);
      }
    }
  }
  for (const [en, zh] of dictionary) {
    if (!samePlaceholders(en, zh)) faults.push(`placeholders differ: ${en} / ${zh}`);
  }

  const unused = [...dictionary.keys()].filter((text) => !written.has(text));
  if (unused.length > 0) console.log(`Entries that nothing uses:\n  ${unused.join("\n  ")}`);
  if (faults.length > 0) console.error(`Texts to mend:\n  ${faults.join("\n  ")}`);
  return faults.length === 0;
}

if (basename(process.argv[1] ?? "") === "checkTexts.ts" && !checkSources("src")) {
  process.exitCode = 1;
}
