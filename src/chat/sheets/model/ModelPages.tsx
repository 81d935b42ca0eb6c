import { useLayoutEffect } from "react";
import { StyleSheet, View } from "react-native";
import { useForeground } from "@/common/load/useForeground";
import { useNavigation } from "@/common/navigation/useNavigation";
import { SheetBack } from "@/common/views/SheetBack";
import { SheetPage } from "@/common/views/SheetPage";
import { effortSpec } from "@/data/models/efforts";
import { pickedModel } from "@/data/models/modelGroups";
import { alpha, pick, Spinner, StateView, useSpec, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { HeaderIcon } from "../../parts/HeaderIcon";
import { MsPage } from "../MsPage";
import { EffortPage } from "./EffortPage";
import { HarnessPage } from "./HarnessPage";
import { MainPage } from "./MainPage";
import type { ModelPagesProps } from "./modelPagesProps";
import { SourcePage } from "./SourcePage";

const PAGES = { main: MainPage, source: SourcePage, effort: EffortPage, harness: HarnessPage };

/** The frame of the model sheet, around the page that is open. */
export function ModelPages(props: ModelPagesProps) {
  const { ready, error, onPage } = props;
  const { t, zhEn } = useT();
  const navigation = useNavigation();
  const efforts = effortSpec(pickedModel(props.choices, props.draft));
  // The user may have bought the plan on the web, or connected a subscription there.
  useForeground(props.onRetry);

  const hasNothing =
    (props.page === "effort" && ready && efforts.levels.length === 0) ||
    (props.page === "harness" && !props.harnessChoice);
  const page = hasNothing ? "main" : props.page;
  useLayoutEffect(() => {
    if (hasNothing) onPage("main");
  });

  const title = {
    main: t("Select model"),
    source: t("Source"),
    effort: t(efforts.title),
    harness: "Harness",
  }[page];
  useLayoutEffect(() => navigation.setOptions({ title }), [navigation, title]);

  const Page = PAGES[page];
  const done = zhEn({ en: "Done", zh: "完成" });
  return (
    <SheetPage
      title={title}
      left={page === "main" ? undefined : <SheetBack onBack={() => onPage("main")} />}
      right={page === "main" ? <DoneButton label={done} {...props} /> : undefined}
    >
      {ready ? (
        <MsPage key={page}>
          <Page {...props} />
        </MsPage>
      ) : (
        <StateView state={error ? "error" : "loading"} icon error={error} onRetry={props.onRetry} />
      )}
    </SheetPage>
  );
}

type DoneProps = Pick<ModelPagesProps, "dirty" | "saving" | "onConfirm"> & { label: string };

/**
 * Takes the place of other sheets' close button. The spinner of a save shows beside it, so it is in
 * sight however long the page is.
 */
function DoneButton({ label, dirty, saving, onConfirm }: DoneProps) {
  const { color } = useTheme();
  const { close } = pick(useSpec("sheet"), "large").parts;
  const size = close?.w ?? 40;
  const backgroundColor = dirty ? alpha(color.accentText, 0.14) : alpha(color.textPrimary, 0.06);
  return (
    <View style={styles.end}>
      {saving ? <Spinner /> : null}
      <View
        style={[
          styles.disc,
          { width: size, height: size, borderRadius: size / 2, backgroundColor },
        ]}
      >
        <HeaderIcon
          icon="check"
          label={label}
          tone={dirty ? "accent" : "muted"}
          navBar={false}
          onPress={onConfirm}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  end: { flexDirection: "row", alignItems: "center", gap: 16 },
  disc: { alignItems: "center", justifyContent: "center" },
});
