import { useEffect, useRef, useState } from "react";
import { useOneAtATime } from "@/common/load/useOneAtATime";
import type { Project } from "@/core/contract/project";
import type { FromRepo } from "./useProjectCreate";

/**
 * Clones a repository and hands on the project that comes of it, unless its list has gone by then.
 * `importing` is the full name of the one that is under way; no second one starts meanwhile.
 */
export function useRepoImport(fromRepo: FromRepo, onPicked: (project: Project) => void) {
  const [importing, setImporting] = useState<string>();
  const shown = useRef(false);
  useEffect(() => {
    shown.current = true;
    return () => {
      shown.current = false;
    };
  }, []);
  const { run } = useOneAtATime(async (fullName: string, connectorRef: string) => {
    setImporting(fullName);
    const project = await fromRepo(fullName, connectorRef);
    setImporting(undefined);
    if (project && shown.current) onPicked(project);
  });
  return { importing, importRepo: run };
}
