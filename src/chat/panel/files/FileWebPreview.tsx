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

/** How far a page has come. The service may name the same address again, but never in the same reply. */
type Page = { reply: { url: string }; state: "shown" | "failed" };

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
  const reply = loading ? undefined : data;
  const state = page?.reply === reply ? page?.state : undefined;

  if (!loading && (error !== undefined || state === "failed")) {
    const text =
      error === undefined ? t("Couldn’t load the preview") : filePreviewError(error, translator);
    return <StateView state="error" icon error={text} onRetry={reload} />;
  }
  const fail = () => reply && setPage({ reply, state: "failed" });
  return (
    <View style={[styles.fill, { paddingBottom }]}>
      {reply?.url ? (
        <WebView
          url={reply.url}
          label={path}
          background={background}
          allows={(wanted, topFrame) => {
            const action = navAction(wanted, originOf(reply.url), topFrame);
            if (action === "external") platform.openFromPage(wanted);
            return action === "allow";
          }}
          onHttpError={(status, failed) => {
            const isPage = failed === undefined || originOf(failed) === originOf(reply.url);
            if (status >= 400 && isPage) fail();
          }}
          onLoadError={fail}
          onEnd={() =>
            setPage((last) => (last?.reply === reply ? last : { reply, state: "shown" }))
          }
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
