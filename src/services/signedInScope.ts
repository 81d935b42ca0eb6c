import { guarded } from "./guarded";
import type { MobileAuth } from "./signin/mobileAuth";

/** Something that belongs to one signed-in user: made when first asked for, released with the user. */
export type SignedInService<Container, Instance> = {
  readonly create: (services: Container) => Instance;
  readonly clear?: (instance: Instance) => unknown;
};

export type SignedInScope<Container> = {
  /** What views and per-user services are given: the same object until another generation signs in. */
  services(): Container;
  /** The current user's instance. Its definition's identity is the key. */
  get<Instance>(service: SignedInService<Container, Instance>): Instance;
  /** The same, but never makes one. */
  peek<Instance>(service: SignedInService<Container, Instance>): Instance | undefined;
  /** Runs whenever the user's data must go. */
  onClear(hook: () => unknown): () => void;
  /** Releases all of the user's instances at once; resolves when their clean-up has ended. */
  clear(): Promise<void>;
  /** The same without the hooks, for instances that were made while nobody was signed in. */
  release(): Promise<void>;
  /** Rises with each clear. */
  generation(): number;
  /** Tells when instances may have been replaced. */
  subscribe(listener: () => void): () => void;
};

type AnyService<Container> = SignedInService<Container, unknown>;

/**
 * Holds what belongs to the signed-in user, until it is cleared: see `bindScopeToAuth`. `servicesUntil`
 * makes the container that one generation is given, which asks whether that one has ended.
 */
export function createSignedInScope<Container>(
  servicesUntil: (hasEnded: () => boolean) => Container,
  auth: Pick<MobileAuth, "signedIn">,
): SignedInScope<Container> {
  const hooks = new Set<() => unknown>();
  const listeners = new Set<() => void>();
  let generation = 0;
  let given: { services: Container; hasEnded: () => boolean } | undefined;
  let instances = new Map<AnyService<Container>, unknown>();
  /**
   * After a sign-out, components may render once more before the login screen replaces them. They
   * get the old instances, since one created then would pass to the next user.
   */
  let left: typeof instances = new Map();

  async function letGo(hooksToRun: Iterable<() => unknown>): Promise<void> {
    const old = instances;
    instances = new Map();
    left = auth.signedIn() ? new Map() : old;
    const work = [...old].map(([service, instance]) => guarded(() => service.clear?.(instance)));
    for (const hook of [...hooksToRun]) work.push(guarded(hook));
    for (const listener of [...listeners]) listener();
    await Promise.all(work);
  }

  /** After a sign-out they stay the ended ones, since nobody is there to ask for anything. */
  function services(): Container {
    if (!given || (given.hasEnded() && auth.signedIn())) {
      const began = generation;
      const hasEnded = () => generation !== began;
      given = { services: servicesUntil(hasEnded), hasEnded };
    }
    return given.services;
  }

  return {
    services,
    get<Instance>(service: SignedInService<Container, Instance>) {
      const key = service as AnyService<Container>;
      if (instances.has(key)) return instances.get(key) as Instance;
      if (!auth.signedIn() && left.has(key)) return left.get(key) as Instance;
      const instance = service.create(services());
      instances.set(key, instance);
      return instance;
    },
    peek: <Instance>(service: SignedInService<Container, Instance>) =>
      instances.get(service as AnyService<Container>) as Instance | undefined,
    onClear(hook) {
      hooks.add(hook);
      return () => {
        hooks.delete(hook);
      };
    },
    clear() {
      generation += 1;
      return letGo(hooks);
    },
    release: () => letGo([]),
    generation: () => generation,
    subscribe(listener) {
      listeners.add(listener);
      return () => {
        listeners.delete(listener);
      };
    },
  };
}

/** Clears the scope when its user signs out or another takes over. Returns a function that stops this. */
export function bindScopeToAuth(
  scope: Pick<SignedInScope<never>, "clear" | "release">,
  auth: Pick<MobileAuth, "userId" | "onChange">,
): () => void {
  let user = auth.userId();
  return auth.onChange((signedIn) => {
    const before = user;
    user = signedIn ? auth.userId() : null;
    if (signedIn && user === before) return;
    // After nobody there is no data to clear, only what a late render may have created.
    void (signedIn && before === null ? scope.release() : scope.clear());
  });
}
