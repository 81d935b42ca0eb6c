/*
 * Holds the showcase catalogue as data: an entry joins its labels and a usage line to the sample
 * component that draws it. Optional fields link it to the component spec, name the groups to
 * compare across skins and pick a backdrop. Nothing is rendered here, since render keeps a
 * reference to a component and not an element. The spec links are checked by the compiler, while
 * the descriptions and usage lines are free text.
 */
import type { ComponentType } from "react";
import type { GroupName, VariantName } from "../spec/specNames";
import { Buttons } from "./samples/Buttons";
import { Chat } from "./samples/Chat";
import { Choices } from "./samples/Choices";
import { Colors } from "./samples/Colors";
import { Controls } from "./samples/Controls";
import { Fields } from "./samples/Fields";
import { IconButtons } from "./samples/IconButtons";
import { Overlays } from "./samples/Overlays";
import { Pickers } from "./samples/Pickers";
import { PlainList } from "./samples/PlainList";
import { SettingsList } from "./samples/SettingsList";
import { States } from "./samples/States";
import { Status } from "./samples/Status";
import { Threads } from "./samples/Threads";
import { Type } from "./samples/Type";

/**
 * Maps each group name to a tuple of that group and one of its own variants, then indexes the map
 * to get the union of those tuples. A pair such as ["button", "filled"] is checked against
 * button's variants, so a variant that belongs to another group does not compile. A tuple of two
 * independent unions would let such a mix through.
 */
type GroupAndVariant = { [Group in GroupName]: readonly [Group, VariantName<Group>] }[GroupName];

export type ShowcaseSection = {
  /**
   * A key separate from the spec's group names: the section "list" shows the groups "list-group"
   * and "list-row". No two entries share an id, and a new one should keep it so.
   */
  id: string;
  /** The area of the kit. */
  group: "基础" | "控件" | "列表" | "状态" | "会话" | "浮层";
  title: string;
  en: string;
  /**
   * Free text that repeats figures from the specs, such as height 40 and side padding 24 for
   * Android buttons. It is not derived from them, so a change to a spec has to be copied here by
   * hand.
   */
  desc: string;
  /** An example of its use in a screen. */
  usage: string;
  /** Variants of the component spec that the section shows. */
  spec?: readonly GroupAndVariant[];
  /** Groups worth holding side by side in both skins. */
  compare?: readonly GroupName[];
  /** What lies behind the samples; otherwise the canvas. */
  bg?: "sidebar";
  /**
   * Given no props by its type, so a sample has to supply its own data and state. Each mounted
   * copy therefore starts from the sample's initial values.
   */
  render: ComponentType;
};

/**
 * Entries of one group stand together, and the groups follow the order of the union above. The
 * spec and compare lists need not match: "controls" compares "chip" without listing a chip
 * variant, and "plain-list" has spec pairs but nothing to compare. Colours, typography and the
 * picker card have neither list. The usage strings are not compiled, so renaming a prop leaves
 * them stale without an error.
 */
export const SECTIONS: readonly ShowcaseSection[] = [
  {
    id: "color",
    group: "基础",
    title: "颜色",
    en: "Color",
    desc: "两套皮肤的通用颜色同名，取值随色系和明暗变化；最后四块是皮肤专有色：iOS 为玻璃，Android 为 Material 3 表面",
    usage: "const { color } = useTheme();",
    render: Colors,
  },
  {
    id: "type",
    group: "基础",
    title: "字号",
    en: "Typography",
    desc: "每种文字角色都量自真实组件，并自带默认颜色；iOS 用系统字体 SF Pro，Android 用 Roboto，都不指定字体名",
    usage: "<Text style={type.rowTitle}>…</Text>",
    render: Type,
  },
  {
    id: "button",
    group: "控件",
    title: "按钮",
    en: "Button",
    desc: "主要、次要（iOS 玻璃，Android 描边）、胶囊、面板头操作、链接、危险、整行，以及实底和描边的禁用态。Android 按 Material 3 通用按钮：高 40，文字 14、字重 500、字距 0.1，左右留白 24（文字按钮 12），按下叠加 10%，禁用时底色 12%、文字 38%",
    usage: '<Button title="Continue" onPress={save} />',
    spec: [
      ["button", "filled"],
      ["button", "secondary"],
    ],
    compare: ["button"],
    render: Buttons,
  },
  {
    id: "icon-button",
    group: "控件",
    title: "图标按钮",
    en: "Icon button",
    desc: "iOS 是圆形玻璃按钮，Android 没有底色、触控区 48；可以带红点",
    usage: '<IconButton label="Close" icon={<Close />} onPress={close} />',
    spec: [["icon-button", "default"]],
    compare: ["icon-button"],
    render: IconButtons,
  },
  {
    id: "controls",
    group: "控件",
    title: "搜索 · 分段 · 开关 · 标签",
    en: "Inputs",
    desc: "搜索框（iOS 玻璃胶囊，Android Material 3 搜索栏）、分段控件、开关和标签",
    usage: "<SegmentedControl items={items} value={value} onChange={setValue} />",
    spec: [
      ["search-field", "default"],
      ["segmented", "default"],
      ["switch", "on"],
    ],
    compare: ["search-field", "segmented", "switch", "chip"],
    render: Controls,
  },
  {
    id: "fields",
    group: "控件",
    title: "表单行 · 选择行",
    en: "Fields",
    desc: "设置卡片里的输入行（左边名称，右边内容）、选择行和多行输入",
    usage: '<FieldRow label="Name" value={name} onChangeText={setName} />',
    spec: [
      ["text-field", "default"],
      ["select-row", "default"],
    ],
    compare: ["text-field", "select-row"],
    bg: "sidebar",
    render: Fields,
  },
  {
    id: "list",
    group: "列表",
    title: "设置卡片",
    en: "Grouped list",
    desc: "侧栏底色上的圆角卡片；iOS 行间有 0.5 的分隔线，Android（Material 3）没有。分组标题右侧可以放说明（trailing）或操作（action）",
    usage: '<Group label="Account"><Row title="Language" onPress={open} /></Group>',
    spec: [
      ["list-group", "card"],
      ["list-row", "default"],
    ],
    compare: ["list-group", "list-row"],
    bg: "sidebar",
    render: SettingsList,
  },
  {
    id: "plain-list",
    group: "列表",
    title: "普通页面列表",
    en: "Plain list",
    desc: "设置以外的页面：没有卡片底色，分组标题是小号等宽字（Android 用主色）",
    usage: '<Group variant="plain" label="MACHINES">…</Group>',
    spec: [
      ["list-group", "plain"],
      ["list-row", "plain"],
    ],
    render: PlainList,
  },
  {
    id: "threads",
    group: "列表",
    title: "会话行",
    en: "Session row",
    desc: "标题，加上待处理标签、未读点或运行状态；时间用等宽数字",
    usage: '<ThreadRow title={title} time="2m" onPress={open} />',
    spec: [["thread-row", "default"]],
    compare: ["thread-row"],
    render: Threads,
  },
  {
    id: "options",
    group: "列表",
    title: "单选列表",
    en: "Option list",
    desc: "语言、配色这类单选：整行可点，iOS 在行尾打勾，Android 在行首放 Material 3 单选圈；行首可以带图形，也可以禁用",
    usage: '<OptionRow title="English" selected={chosen} onPress={choose} />',
    spec: [["option-list", "selected"]],
    compare: ["option-list"],
    bg: "sidebar",
    render: Choices,
  },
  {
    id: "status",
    group: "状态",
    title: "状态标记",
    en: "Status",
    desc: "在线点、未读点、待处理标签、增删行数、加载圈（11、13、默认、大号）、单选圈和图标底座（各色圆形与方形）",
    usage: '<NeedsTag label={t("Needs input")} />',
    spec: [["status", "needs"]],
    compare: ["status"],
    render: Status,
  },
  {
    id: "states",
    group: "状态",
    title: "空态 · 失败态",
    en: "Empty & error",
    desc: "列表为空或加载失败时的样子，可以重试，也可以带图标；加载中只显示加载圈",
    usage: '<StateView state="error" error={message} onRetry={load} />',
    spec: [["state-view", "empty"]],
    compare: ["state-view"],
    render: States,
  },
  {
    id: "chat",
    group: "会话",
    title: "消息 · 审批卡",
    en: "Messages",
    desc: "消息流里的用户气泡、智能体正文和审批卡",
    usage: '<InlineCard title="Run a command?" command={command}>…</InlineCard>',
    spec: [
      ["message", "user"],
      ["inline-card", "approval"],
    ],
    compare: ["message", "inline-card"],
    render: Chat,
  },
  {
    id: "pickers",
    group: "浮层",
    title: "浮动菜单卡",
    en: "Picker card",
    desc: "选模型或选项目的浮动卡片：默认与项目两种，里面是分组标题（PickerLabel）和选项行（PickerRow，可带图标、勾选和箭头）",
    usage: '<PickerCard variant="project"><PickerRow title={name} onPress={choose} /></PickerCard>',
    render: Pickers,
  },
  {
    id: "overlays",
    group: "浮层",
    title: "面板头 · 轻提示",
    en: "Sheet & toast",
    desc: "面板本身由系统弹出；这里展示面板头（拖动条、标题、关闭）和轻提示",
    usage: '<SheetHeader title="Changes" onClose={close} />',
    spec: [
      ["sheet", "large"],
      ["toast", "default"],
    ],
    compare: ["sheet", "toast"],
    render: Overlays,
  },
];
