import type { ConfigFields, ScopeConfig } from "@/core/contract/config";
import { isoTime, type ServiceClock } from "../clock";
import { ServiceError } from "../serviceError";

/** One user's settings: a record that is only ever written whole. */
export class Configuration {
  record: ScopeConfig | undefined;
  /** What another client of the user changes just before the next write. */
  changedElsewhere: ConfigFields | undefined;

  constructor(
    private readonly clock: ServiceClock,
    private readonly userId: string,
  ) {}

  change(fields: ConfigFields): void {
    this.put({ ...this.record, ...fields });
  }

  /** Replaces the record. Without an expected version the write isn't checked. */
  write(fields: ScopeConfig, expectedVersion: number | undefined): ScopeConfig {
    const { changedElsewhere } = this;
    this.changedElsewhere = undefined;
    if (changedElsewhere) this.change(changedElsewhere);
    const version = this.record?.version ?? 0;
    if (expectedVersion !== undefined && expectedVersion !== version) {
      throw new ServiceError("CONFLICT");
    }
    return this.put(fields);
  }

  private put(fields: ScopeConfig): ScopeConfig {
    const version = (this.record?.version ?? 0) + 1;
    const updated_at = isoTime(this.clock.wall());
    this.record = { ...fields, scope: "user", scope_id: this.userId, version, updated_at };
    return this.record;
  }
}
