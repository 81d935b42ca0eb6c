import type { ReactNode } from "react";
import { StyleSheet, View } from "react-native";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import { ERROR_FALLBACK_MSG } from "@/core/api/errorTexts";
import { shellFeed } from "@/data/feed/shellFeed";
import { Alert, StateView } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";

type Props = {
  onRetry: () => void;
  /** Below Retry: the way out. */
  children?: ReactNode;
};

/** Stands in for a screen that threw. The error's own words are for developers and don't show. */
export function FailureView({ onRetry, children }: Props) {
  const { t, zhEn } = useT();
  const { scope } = useServices();
  const retrying = useOneAtATime(async () => {
    // A screen loads its own data again when it mounts. The feed outlives it, and a record in there
    // that made it throw would do so again before any effect could reload it.
    await scope.peek(shellFeed)?.refresh();
    onRetry();
  });
  const title = zhEn(ERROR_FALLBACK_MSG);
  const error = t("This page couldn’t be shown");
  return (
    <View style={styles.whole}>
      <Alert says={retrying.underWay ? null : `${title}\n${error}`} style={styles.state}>
        <StateView
          state={retrying.underWay ? "loading" : "error"}
          title={title}
          error={error}
          onRetry={retrying.run}
          icon
        />
      </Alert>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  // It grows, but has a height of its own too: some sheets are as high as their content.
  whole: { flexGrow: 1, alignItems: "center", justifyContent: "center", paddingBottom: 48 },
  // The way out keeps its place while the spinner shows, close below Retry.
  state: { minHeight: 240, justifyContent: "center", marginBottom: -36 },
});
