import { useIsFocused } from "@react-navigation/native";
import { type Ref, useImperativeHandle, useRef } from "react";
import { type StyleProp, StyleSheet, View, type ViewStyle } from "react-native";
import { KeepAwake } from "@/common/views/KeepAwake";
import { originOf } from "@/common/webView/pageRules";
import { WebView } from "@/common/webView/WebView";
import type { WebViewHandle } from "@/common/webView/webViewProps";
import { jsonOf } from "@/core/contract/outsideData";
import { useKeyboardShown, useTheme } from "@/design";
import { useT } from "@/i18n/useT";
import { useServices } from "@/services/useServices";
import { sameOrigin } from "./liveProtocol";
import { LIVE_BRIDGE_JS, LIVE_KEYBOARD_CLOSE_JS, LIVE_KEYBOARD_JS } from "./liveScripts";
import type { LiveViewState } from "./useLiveView";

export type LiveWebHandle = {
  /** Opens the phone's keyboard for the desktop, or closes it: an iPhone's has no key for that. */
  keyboard(): void;
};

type Props = {
  live: LiveViewState;
  /** Presses and keys reach the desktop. */
  interactive: boolean;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<LiveWebHandle>;
};

/** The live desktop over whatever its parent shows; until it works, that shows through. */
export function LiveWeb({ live, interactive, style, ref }: Props) {
  const { t } = useT();
  const { color } = useTheme();
  const { platform } = useServices();
  const isShown = useIsFocused();
  const hasKeyboard = useKeyboardShown();
  const page = useRef<WebViewHandle>(null);
  useImperativeHandle(ref, () => ({
    keyboard() {
      page.current?.focus();
      page.current?.run(hasKeyboard ? LIVE_KEYBOARD_CLOSE_JS : LIVE_KEYBOARD_JS);
    },
  }));
  const { link, nonce, conn, signal } = live;
  if (!link) return null;

  const works = conn === "ok";
  const takesInput = works && interactive;
  const allows = (url: string, topFrame: boolean) => {
    if (url === "about:blank" || sameOrigin(url, link.url)) return true;
    // Only the page itself may lead elsewhere. A frame inside it loads addresses that the user hasn't
    // pressed.
    if (topFrame && originOf(url)) platform.openFromPage(url);
    return false;
  };
  const hear = (text: string, from: string) => {
    const data = sameOrigin(from, link.url) ? jsonOf(text) : undefined;
    if (data !== undefined) signal(nonce, { kind: "msg", data });
  };

  return (
    <View
      style={[
        StyleSheet.absoluteFill,
        { opacity: works ? 1 : 0, pointerEvents: takesInput ? "auto" : "none" },
        style,
      ]}
    >
      <WebView
        // No state of a page passes on to the next link.
        key={nonce}
        ref={page}
        url={link.url}
        label={t("Cloud computer")}
        background={color.canvas}
        fixed
        interactive={takesInput}
        earlyScript={LIVE_BRIDGE_JS}
        allows={allows}
        onMessage={hear}
        onEnd={() => signal(nonce, { kind: "loaded" })}
        onLoadError={() => signal(nonce, { kind: "neterror" })}
        onHttpError={(status) => signal(nonce, { kind: "http", status })}
        onCrash={() => signal(nonce, { kind: "crash" })}
      />
      {isShown ? <KeepAwake on={works} /> : null}
    </View>
  );
}
