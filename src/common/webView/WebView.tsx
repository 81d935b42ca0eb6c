import { useImperativeHandle, useRef } from "react";
import { Platform, StyleSheet } from "react-native";
import { WebView as NativeWebView } from "react-native-webview";
import { CANVAS_JS } from "./canvasScript";
import { useRestart } from "./useRestart";
import type { WebViewProps } from "./webViewProps";

/** Else the library hands every other scheme to the system before it asks. */
const ASK_FOR_ALL = ["*"];

/** Of a page that stands still in its place. */
const FIXED = {
  scrollEnabled: false,
  bounces: false,
  overScrollMode: "never",
  setBuiltInZoomControls: false,
  allowsBackForwardNavigationGestures: false,
  allowsLinkPreview: false,
  automaticallyAdjustContentInsets: false,
  androidLayerType: "hardware",
  keyboardDisplayRequiresUserAction: false,
  hideKeyboardAccessoryView: true,
} as const;

type HttpError = { status: number; url: string };

export function WebView(props: WebViewProps) {
  const { url, label, allows, earlyScript, fixed, background, ref, ...on } = props;
  const { onMessage } = on;
  const view = useRef<NativeWebView>(null);
  const httpError = useRef<HttpError>(undefined);
  const { restarts, end: endProcess } = useRestart();
  const crash = on.onCrash ?? endProcess;
  useImperativeHandle(ref, () => ({
    back: () => view.current?.goBack(),
    forward: () => view.current?.goForward(),
    focus: () => view.current?.requestFocus(),
    run: (script) => view.current?.injectJavaScript(script),
  }));

  /** Android tells of the start only once the page is there, after its HTTP error. */
  const end = () => {
    // Not by the property `injectedJavaScript`, with which Android leaves an object of the library's in the page.
    if (!background) view.current?.injectJavaScript(CANVAS_JS);
    const failed = httpError.current;
    httpError.current = undefined;
    if (failed) on.onHttpError?.(failed.status, failed.url);
    on.onEnd?.();
  };

  return (
    <NativeWebView
      key={`${restarts} ${url}`}
      ref={view}
      source={{ uri: url }}
      style={[styles.page, { backgroundColor: background ?? "white" }]}
      accessibilityLabel={label}
      originWhitelist={ASK_FOR_ALL}
      setSupportMultipleWindows={false}
      allowFileAccess={false}
      // Else Android's sheet takes the drags that scroll the page.
      nestedScrollEnabled
      allowsBackForwardNavigationGestures
      // Else a video that is pressed fills an iPhone's screen …
      allowsInlineMediaPlayback
      // … and its pages stop soon after the finger lifts. This is the number for "normal": that word would
      // end the app on Android.
      decelerationRate={0.998}
      injectedJavaScriptBeforeContentLoaded={earlyScript}
      onShouldStartLoadWithRequest={({ url: wanted, isTopFrame = true }) =>
        allows(wanted, isTopFrame)
      }
      onLoadStart={() => on.onStart?.()}
      onLoadProgress={({ nativeEvent: { progress } }) => {
        on.onProgress?.(progress);
        // An iPhone tells of no other end when the connection breaks half way.
        if (Platform.OS === "ios" && progress === 1) end();
      }}
      onHttpError={({ nativeEvent: { statusCode: status, url: failed } }) => {
        httpError.current = { status, url: failed };
      }}
      onError={() => on.onLoadError?.()}
      onLoadEnd={end}
      onNavigationStateChange={({ url: shown, canGoBack, canGoForward }) =>
        on.onLocation?.({ url: shown, canGoBack, canGoForward })
      }
      onContentProcessDidTerminate={() => crash()}
      onRenderProcessGone={() => crash()}
      // Only a page that is listened to can post.
      onMessage={onMessage && (({ nativeEvent }) => onMessage(nativeEvent.data, nativeEvent.url))}
      {...(fixed ? FIXED : undefined)}
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
