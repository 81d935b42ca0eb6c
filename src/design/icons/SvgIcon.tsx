import { SvgXml } from "react-native-svg";
import type { IconDrawing } from "./IconDrawing";

export const SvgIcon: IconDrawing = ({ xml, size, color }) => (
  <SvgXml xml={xml} width={size} height={size} color={color} />
);
