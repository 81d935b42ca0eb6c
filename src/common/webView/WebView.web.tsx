import { useEffect, useImperativeHandle, useLayoutEffect, useRef, useState } from "react";
import { useStore } from "zustand";
import type { FrameReport } from "@/core/contract/previewFrame";
import { platformScheduler } from "@/services/platform/scheduler";
import { FramedPage } from "./framedPage";
import type { WebViewProps } from "./webViewProps";

/** A page with scripts of its own, but without windows, dialogs or a way to move the app's window. */
const SANDBOX = "allow-scripts allow-same-origin allow-forms";

/**
 * A frame shows only pages that carry the local service's script, since no other tells what happens
 * in it. The app's own origin stays out: a page there could read the sign-in.
 */
export function WebView(props: WebViewProps) {
  return <FramedWebView key={props.url} {...props} />;
}

function FramedWebView(props: WebViewProps) {
  const {
    url,
    label,
    earlyScript,
    interactive = true,
    background = "white",
    ref,
    ...events
  } = props;
  const element = useRef<HTMLIFrameElement>(null);
  const [page] = useState(() => new FramedPage(url, platformScheduler));
  const { src, generation } = useStore(page.frame);
  const isForeign = URL.canParse(url) && new URL(url).origin !== window.location.origin;

  useLayoutEffect(() =>
    page.use(events, (order) =>
      element.current?.contentWindow?.postMessage(order, new URL(url).origin),
    ),
  );
  useImperativeHandle(
    ref,
    () => ({
      back: page.back,
      forward: page.forward,
      run: page.run,
      focus: () => element.current?.focus(),
    }),
    [page],
  );
  useEffect(() => {
    const hear = ({ source, origin, data }: MessageEvent<FrameReport>) => {
      const isOurs = source === element.current?.contentWindow && origin === new URL(url).origin;
      if (!isOurs) return;
      if (data.kind === "key") pressEscape();
      else page.hear(data);
    };
    window.addEventListener("message", hear);
    const stop = page.start();
    if (!isForeign) page.hearLoad();
    return () => {
      window.removeEventListener("message", hear);
      stop();
    };
  }, [page, url, isForeign]);

  if (!isForeign) return null;
  return (
    <iframe
      key={generation}
      ref={element}
      src={src}
      title={label}
      // The script in the page runs it first.
      name={earlyScript}
      // Without it, Tab would still lead in.
      inert={!interactive}
      sandbox={SANDBOX}
      referrerPolicy="no-referrer"
      onLoad={page.hearLoad}
      style={{ ...frameStyle, background }}
    />
  );
}

/** As if it had been pressed outside the frame. */
function pressEscape() {
  for (const type of ["keydown", "keyup"]) {
    document.body.dispatchEvent(new KeyboardEvent(type, { key: "Escape", bubbles: true }));
  }
}

/** Pages without colours of their own expect a white window. */
const frameStyle = {
  flex: 1,
  width: "100%",
  border: 0,
  colorScheme: "light",
} as const;
