import type { ReactNode } from "react";
import { Caption, type CaptionProps, Inset } from "@/design";

type LeadProps = { children: ReactNode; tone?: CaptionProps["tone"]; top?: number };

/** What a page is about, in a few words at its top. */
export function Lead({ children, tone, top = 4 }: LeadProps) {
  return (
    <Inset style={{ paddingTop: top }}>
      <Caption inset tone={tone}>
        {children}
      </Caption>
    </Inset>
  );
}
