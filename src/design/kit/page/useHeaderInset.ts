import { createContext, useContext } from "react";
import { useTheme } from "../../theme/useTheme";

/** Height of the navigator's header over the page; whoever draws the header fills it. */
export const HeaderHeightContext = createContext(0);

/** What a page that doesn't scroll keeps free at its top. Only the ios skin's header lies over the page. */
export function useHeaderInset(): number {
  const height = useContext(HeaderHeightContext);
  return useTheme().skin === "ios" ? height : 0;
}
