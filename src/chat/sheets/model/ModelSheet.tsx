import { useState } from "react";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { NewSessionModelSheet } from "./NewSessionModelSheet";
import { SessionModelSheet } from "./SessionModelSheet";

/**
 * Picks the model of a session or, without a session id, of the next new one. Nothing is applied
 * before "Done".
 */
export function ModelSheet({ route }: ScreenProps<"ChatModel">) {
  const sessionId = route.params?.sessionId;
  const [page, setPage] = useState(route.params?.page ?? "main");
  return sessionId ? (
    <SessionModelSheet key={sessionId} sessionId={sessionId} page={page} onPage={setPage} />
  ) : (
    <NewSessionModelSheet page={page} onPage={setPage} />
  );
}
