import type { IconDrawing } from "./IconDrawing";

/**
 * The browser reads the document itself: lists draw hundreds of icons. `relative` puts the drawing
 * on a par with the toolkit's views, which else would cover it wherever one is spread out behind it.
 */
export const SvgIcon: IconDrawing = ({ xml, size, color }) => (
  <span
    aria-hidden
    style={{
      position: "relative",
      display: "inline-flex",
      flexShrink: 0,
      width: size,
      height: size,
      color,
    }}
    // biome-ignore lint/security/noDangerouslySetInnerHtml: only drawings that come with the app
    dangerouslySetInnerHTML={{ __html: xml.replace("<svg ", '<svg width="100%" height="100%" ') }}
  />
);
