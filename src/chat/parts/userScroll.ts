import { createContext } from "react";

/** Whether the user is scrolling the list at this moment. The list around the cards provides it. */
export const UserScrollCtx = createContext<() => boolean>(() => false);
