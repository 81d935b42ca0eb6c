import { useId } from "react";
import type { IconDrawing } from "./IconDrawing";

/**
 * The browser parses the SVG itself, since lists render hundreds of icons. react-native-web
 * positions all its views, so without `relative` an absolute one behind the icon would cover it.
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
 * Ids are global to the page. With shared ids an icon could take its gradients from a copy in a
 * hidden screen, and they would draw nothing.
 */
const withIds = (xml: string, prefix: string) =>
  xml.replace(/ id="|url\(#/g, (before) => before + prefix);
