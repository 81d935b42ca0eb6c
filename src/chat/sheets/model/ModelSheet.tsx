import { useState } from "react";
import type { ScreenProps } from "@/common/navigation/routeNames";
import { NewSessionModelSheet } from "./NewSessionModelSheet";
import { SessionModelSheet } from "./SessionModelSheet";

/** What a session runs with, or without one the next new session. Nothing counts before "Done". */
export function ModelSheet({ route }: ScreenProps<"ChatModel">) {
  const sessionId = route.params?.sessionId;
  const [page, setPage] = useState(route.params?.page ?? "main");
  return sessionId ? (
    <SessionModelSheet key={sessionId} sessionId={sessionId} page={page} onPage={setPage} />
  ) : (
    <NewSessionModelSheet page={page} onPage={setPage} />
  );
}
