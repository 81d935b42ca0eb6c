import type { User } from "@/core/contract/account";
import type { Machine } from "@/core/contract/machine";
import type { Project } from "@/core/contract/project";
import { LOCAL_EXEC_FEATURE } from "@/data/account/machines";
import { orderProjects } from "@/data/projects/projectList";

/** All that decides where a session may run. A list that is absent has not come yet. */
export type NewSessionContext = {
  /** Whether this client can run sessions itself, and as which device. A phone can't. */
  here: { local: boolean; deviceId?: string };
  features?: readonly string[];
  machines?: readonly Machine[];
  /** The list of machines is empty only because it couldn't be loaded. */
  machinesFailed?: boolean;
  projects?: readonly Project[];
  /** The machines that hold a copy, by project. A project without an entry isn't checked. */
  replicas?: Readonly<Record<string, readonly string[]>>;
  /** Machines on which running sessions is turned off. */
  execDisabled?: ReadonlySet<string>;
  harness?: string;
  /** False where the harness may not run on a device. */
  localExec?: boolean;
};

/** `host` is `CLOUD_HOST`, `LOCAL_HOST` or a machine's id. */
export type NewSessionSelection = { host: string; projectId: string | null };

export type ProjectReplicas = { projectId: string; ids?: ReadonlySet<string> };

export type ContextFacts = {
  me?: Pick<User, "features">;
  /** Null when they couldn't be loaded. */
  machines?: readonly Machine[] | null;
  projects?: readonly Project[];
  replicas?: ProjectReplicas;
  harness?: string;
};

/** The account may run sessions on its own devices. */
export const devicesOpen = (account: Pick<User, "features"> | undefined): boolean =>
  account?.features?.includes(LOCAL_EXEC_FEATURE) ?? false;

/** The phone's context. Until it is ready, what it lacks is no reason to hold a message back. */
export function newSessionContext({ me, machines, projects, replicas, harness }: ContextFacts): {
  ctx: NewSessionContext;
  ready: boolean;
} {
  const open = devicesOpen(me);
  const ctx: NewSessionContext = {
    here: { local: false },
    features: me?.features,
    harness,
    machines: open && machines !== null ? machines : [],
    machinesFailed: machines === null,
    projects: projects && orderProjects(projects),
    replicas: replicas?.ids && { [replicas.projectId]: [...replicas.ids] },
  };
  return { ctx, ready: Boolean(me && projects && (!open || machines)) };
}

export const projectIn = (ctx: NewSessionContext, projectId: string | null | undefined) =>
  ctx.projects?.find((project) => project.project_id === projectId);
