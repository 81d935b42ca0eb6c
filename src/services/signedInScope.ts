import type { MobileAuth } from "./signin/mobileAuth";

/** Something that belongs to one signed-in user: made when first asked for, released with the user. */
export type SignedInService<Container, Instance> = {
  readonly create: (services: Container) => Instance;
  readonly clear?: (instance: Instance) => unknown;
};

export type SignedInScope<Container> = {
  /** The current user's instance. Its definition's identity is the key. */
  get<Instance>(service: SignedInService<Container, Instance>): Instance;
  /** Runs whenever the user's data must go. */
  onClear(hook: () => unknown): () => void;
  /** Tells when instances may have been replaced. */
  subscribe(listener: () => void): () => void;
};

type AnyService<Container> = SignedInService<Container, unknown>;

/** Releasing one thing must not keep the others. */
function guarded(release: () => unknown): void {
  try {
    Promise.resolve(release()).catch(() => {});
  } catch {
    // The same for one that fails at once.
  }
}

/**
 * Holds what belongs to the signed-in user, and lets go of it when that user signs out or another
 * takes over.
 */
export function createSignedInScope<Container>(
  services: () => Container,
  auth: Pick<MobileAuth, "signedIn" | "userId" | "onChange">,
): SignedInScope<Container> {
  const hooks = new Set<() => unknown>();
  const listeners = new Set<() => void>();
  let user = auth.userId();
  let instances = new Map<AnyService<Container>, unknown>();
  /**
   * Views of the user who left may draw once more before the login screen takes their place. They
   * get what they had, since one made then would serve nobody and pass to the next user.
   */
  let left: typeof instances = new Map();

  function release() {
    const old = instances;
    instances = new Map();
    left = auth.signedIn() ? new Map() : old;
    for (const [service, instance] of old) guarded(() => service.clear?.(instance));
  }

  auth.onChange((signedIn) => {
    const before = user;
    user = signedIn ? auth.userId() : null;
    if (signedIn && user === before) return;
    release();
    // Who signs in after nobody finds the rest empty already.
    if (!signedIn || before !== null) for (const hook of [...hooks]) guarded(hook);
    for (const listener of [...listeners]) listener();
  });

  return {
    get<Instance>(service: SignedInService<Container, Instance>) {
      const key = service as AnyService<Container>;
      if (instances.has(key)) return instances.get(key) as Instance;
      if (!auth.signedIn() && left.has(key)) return left.get(key) as Instance;
      const instance = service.create(services());
      instances.set(key, instance);
      return instance;
    },
    onClear(hook) {
      hooks.add(hook);
      return () => {
        hooks.delete(hook);
      };
    },
    subscribe(listener) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
  };
}
