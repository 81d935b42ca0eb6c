import { useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import { useStore } from "zustand";
import { useOpenOutside } from "@/common/load/useOpenOutside";
import { navAction } from "@/common/webView/pageRules";
import { WebView } from "@/common/webView/WebView";
import type { WebViewHandle } from "@/common/webView/webViewProps";
import { selectSession } from "@/core/stores/sessionsStore";
import { projectIdOf } from "@/data/projects/projectFacts";
import { useProjectPorts } from "@/data/projects/useProjectPorts";
import { ProgressBar, showToast, useScreenBack } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { chatErrorText } from "../../session/chatErrorText";
import { leadsToComputer } from "../../session/leadsToComputer";
import { PortTabs } from "./PortTabs";
import { PreviewCover } from "./PreviewCover";
import { PreviewToolBar } from "./PreviewToolBar";
import { NO_PORTS } from "./ports";
import { PreviewBrowser } from "./previewBrowser";

type Props = {
  sessionId: string;
  initialUrl?: string;
  /** Of what lies around the page: the view may stand in a sheet or alone. */
  background: string;
  /** What it keeps free below the page, where the system has its buttons or its handle. */
  bottom: number;
};

/** A browser for the pages that the session's agent serves on its computer. */
export function PreviewView({ sessionId, initialUrl, background, bottom }: Props) {
  const { api, platform, runtime, stores } = useServices();
  const { t } = useT();
  const session = useStore(stores.sessions, selectSession(sessionId));
  const projectId = projectIdOf(session);
  const [browser] = useState(
    () => new PreviewBrowser(api, runtime.scheduler, sessionId, initialUrl),
  );
  const state = useStore(browser.store);
  const page = useRef<WebViewHandle>(null);
  useEffect(() => browser.follow(projectId), [browser, projectId]);
  const { data, error, loading, reload } = useProjectPorts(projectId);
  const ports = projectId ? data && (data.previews ?? NO_PORTS) : NO_PORTS;
  const failure = loading ? undefined : error;
  useEffect(() => browser.setPorts(ports, failure), [browser, ports, failure]);

  const { tunnel, phase, canGoBack, progress } = state;
  const showsPage = tunnel !== undefined && (phase === "web" || phase === "preparing");
  // A browser's own Back leaves the screen: with a step of its own it would move the frame as well.
  useScreenBack(() => {
    page.current?.back();
    return true;
  }, showsPage && canGoBack);

  const submit = () => {
    if (!browser.submit()) showToast(t("Only http and https addresses can be previewed"));
  };
  const leave = useOpenOutside(() => browser.outsideAddress(), { failed: chatErrorText });
  const openExternal = () => {
    if (browser.lacksProject) showToast(t("This conversation can’t preview cloud computer ports"));
    else leave.run();
  };
  const allows = (url: string, topFrame: boolean) => {
    const action = navAction(url, browser.tunnelOrigin, topFrame);
    if (action === "external") {
      if (leadsToComputer(url)) browser.followLink(url);
      else platform.openFromPage(url);
    }
    return action === "allow";
  };

  return (
    <View style={[styles.fill, { backgroundColor: background, paddingBottom: bottom }]}>
      <PreviewToolBar
        state={state}
        canMove={showsPage}
        onBack={() => page.current?.back()}
        onForward={() => page.current?.forward()}
        onText={browser.setText}
        onTextFocus={browser.enterText}
        onTextBlur={browser.leaveText}
        onSubmit={submit}
        onReload={browser.reload}
        onOpenExternal={openExternal}
      />
      <PortTabs ports={state.ports} target={state.target} onChoose={browser.choosePort} />
      <View style={styles.fill}>
        {showsPage ? (
          <WebView
            key={tunnel.opening}
            ref={page}
            url={tunnel.url}
            label={t("Preview")}
            allows={allows}
            onStart={browser.loadStarted}
            onProgress={browser.loadProgressed}
            onEnd={browser.loadEnded}
            onHttpError={browser.httpFailed}
            onLoadError={browser.pageFailed}
            onLocation={browser.moved}
          />
        ) : null}
        {showsPage && phase === "web" && progress < 1 ? (
          <View style={styles.progress}>
            <ProgressBar label={t("Loading")} value={progress} />
          </View>
        ) : null}
        <PreviewCover
          state={state}
          background={background}
          leaving={leave.underWay}
          onRetry={state.target === undefined ? reload : browser.retryNow}
          onOpenExternal={openExternal}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  progress: {
    position: "absolute",
    top: 0,
    left: 0,
    right: 0,
    flexDirection: "row",
    pointerEvents: "none",
  },
});
