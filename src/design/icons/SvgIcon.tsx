import { type JsxAST, parse, SvgAst } from "react-native-svg";
import type { IconDrawing } from "./IconDrawing";

const drawings = new Map<string, JsxAST | null>();

/** Lists render hundreds of icons, and parsing an SVG takes longer than drawing it. */
function drawingOf(xml: string): JsxAST | null {
  const known = drawings.get(xml);
  if (known !== undefined) return known;
  const drawing = parse(xml);
  drawings.set(xml, drawing);
  return drawing;
}

export const SvgIcon: IconDrawing = ({ xml, size, color }) => (
  <SvgAst ast={drawingOf(xml)} override={{ width: size, height: size, color }} />
);
