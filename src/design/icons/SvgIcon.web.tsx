import { useId } from "react";
import type { IconDrawing } from "./IconDrawing";

/**
 * The browser reads the document itself: lists draw hundreds of icons. `relative` puts the drawing
 * on a par with the toolkit's views, which else would cover it wherever one is spread out behind it.
 */
export const SvgIcon: IconDrawing = ({ xml, size, color }) => {
  const id = useId();
  const html = withIds(xml, id).replace("<svg ", '<svg width="100%" height="100%" ');
  return (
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
      dangerouslySetInnerHTML={{ __html: html }}
    />
  );
};

/**
 * Ids belong to the whole page. Were they shared, a drawing would take its gradients from the same one
 * in a hidden screen, where they draw nothing.
 */
const withIds = (xml: string, prefix: string) =>
  xml.replace(/ id="|url\(#/g, (before) => before + prefix);
