import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useCall } from "@/common/load/useCall";
import { useListBottom } from "@/common/views/useListBottom";
import { navAction, originOf } from "@/common/webView/pageRules";
import { WebView } from "@/common/webView/WebView";
import { Spinner, StateView } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { filePreviewError } from "./filePreview";

/** How far the page at an address has come. */
type Page = { url: string; state: "shown" | "failed" };

type Props = {
  projectId: string;
  path: string;
  /** Around a picture, and behind what it leaves clear. A page gets the white that it expects. */
  background?: string;
};

export function FileWebPreview({ projectId, path, background }: Props) {
  const translator = useT();
  const { t } = translator;
  const { platform } = useServices();
  const paddingBottom = useListBottom(0);
  const { data, error, loading, reload } = useCall("preview.OpenFile", {
    project_id: projectId,
    path,
  });
  const [page, setPage] = useState<Page>();
  const url = loading ? undefined : data?.url;
  const state = page?.url === url ? page?.state : undefined;

  if (!loading && (error !== undefined || state === "failed")) {
    const text =
      error === undefined ? t("Couldn’t load the preview") : filePreviewError(error, translator);
    return <StateView state="error" icon error={text} onRetry={reload} />;
  }
  const fail = () => url && setPage({ url, state: "failed" });
  return (
    <View style={[styles.fill, { paddingBottom }]}>
      {url ? (
        <WebView
          url={url}
          label={path}
          background={background}
          allows={(wanted, topFrame) => {
            const action = navAction(wanted, originOf(url), topFrame);
            if (action === "external") platform.openFromPage(wanted);
            return action === "allow";
          }}
          onHttpError={(status, failed) => {
            const isPage = failed === undefined || originOf(failed) === originOf(url);
            if (status >= 400 && isPage) fail();
          }}
          onLoadError={fail}
          onEnd={() => setPage((last) => (last?.url === url ? last : { url, state: "shown" }))}
        />
      ) : null}
      {state === undefined ? (
        <View style={styles.cover}>
          <Spinner />
        </View>
      ) : null}
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  cover: {
    position: "absolute",
    inset: 0,
    alignItems: "center",
    justifyContent: "center",
    pointerEvents: "none",
  },
});
