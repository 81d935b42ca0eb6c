import { useImperativeHandle, useRef } from "react";
import { StyleSheet } from "react-native";
import { WebView as NativeWebView } from "react-native-webview";
import type { WebViewProps } from "./webViewProps";

/** Else the library hands every other scheme to the system before it asks. */
const ASK_FOR_ALL = ["*"];

type HttpError = { status: number; url: string };

export function WebView({ url, label, allows, ref, ...on }: WebViewProps) {
  const view = useRef<NativeWebView>(null);
  const httpError = useRef<HttpError>(undefined);
  useImperativeHandle(ref, () => ({
    back: () => view.current?.goBack(),
    forward: () => view.current?.goForward(),
  }));

  /** Android tells of the start only once the page is there, after its HTTP error. */
  const end = () => {
    const failed = httpError.current;
    httpError.current = undefined;
    if (failed) on.onHttpError?.(failed.status, failed.url);
    on.onEnd?.();
  };

  return (
    <NativeWebView
      key={url}
      ref={view}
      source={{ uri: url }}
      style={styles.page}
      accessibilityLabel={label}
      originWhitelist={ASK_FOR_ALL}
      setSupportMultipleWindows={false}
      allowFileAccess={false}
      // Else Android's sheet takes the drags that scroll the page.
      nestedScrollEnabled
      allowsBackForwardNavigationGestures
      onShouldStartLoadWithRequest={({ url: wanted, isTopFrame = true }) =>
        allows(wanted, isTopFrame)
      }
      onLoadStart={() => on.onStart?.()}
      onLoadProgress={({ nativeEvent }) => on.onProgress?.(nativeEvent.progress)}
      onHttpError={({ nativeEvent: { statusCode: status, url: failed } }) => {
        httpError.current = { status, url: failed };
      }}
      onError={() => on.onLoadError?.()}
      onLoadEnd={end}
      onNavigationStateChange={({ url: shown, canGoBack, canGoForward }) =>
        on.onLocation?.({ url: shown, canGoBack, canGoForward })
      }
    />
  );
}

const styles = StyleSheet.create({ page: { flex: 1 } });
