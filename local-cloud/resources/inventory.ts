import { createHash } from 'node:crypto';
import type { Person } from '../people';
import {
  type BucketContents,
  type Kind,
  kinds,
  nameOf,
  privateIp,
  publicIp,
  type RecordOf,
  type Resource,
  type Vnic,
} from './kinds';

/** A transitional state ends after this many reads of the resource, or after this long, whichever comes first. */
const TRANSITION_READS = 2;
const TRANSITION_MS = 15_000;

/** As the last state of a transition: the resource no longer exists. */
export const GONE = 'GONE';

const HOUR_MS = 3_600_000;
const CREATED_BEFORE = Date.UTC(2025, 10, 3, 9, 12);

/** Where a resource is. The default is where the customer lands: the home region and the tenancy itself. */
export interface ResourceLocation {
  region?: string;
  compartmentId?: string;
}

export type NewResource<K extends Kind> = ResourceLocation &
  Partial<RecordOf<K>> & { vnics?: Vnic[]; contents?: Partial<BucketContents> };

interface Transition {
  /** The states still to come. */
  next: string[];
  readsLeft: number;
  endsAt: number;
}

/** The resources of one tenancy. Services answer from it; tests and benchmarks change it through `resourcesOf`. */
export class Inventory {
  /** Rows in a page of any resource list. Small, so that the seed already needs paging. */
  pageSize = 10;
  /** Hits in one page of a search, of every kind and compartment. */
  searchPageSize = 500;
  /** Objects in one listing of a bucket. */
  objectPageSize = 5;
  /** Actions are accepted, and answered, before the resource leaves its state. */
  startsActionsLate = false;

  private readonly byId = new Map<string, Resource>();
  private readonly transitions = new Map<Resource, Transition>();
  /** Sorted lists, kept until a resource is added or removed, so that a page of a long list is cheap. */
  private readonly lists = new Map<string, Resource[]>();
  private serial = 0;

  constructor(
    readonly tenancy: Person['tenancy'],
    readonly homeRegion: string,
    private readonly now: () => number,
  ) {}

  get namespace(): string {
    return this.tenancy.name;
  }

  /** Adds a resource with realistic values for every field that is not given. */
  add<K extends Kind>(kind: K, name: string | undefined, given: NewResource<K> = {}): Resource<K> {
    const { region = this.homeRegion, vnics, contents, ...fields } = given;
    const serial = ++this.serial;
    const { searchType, defaults } = kinds[kind];
    const suffix = createHash('md5').update(`${this.tenancy.id}/${serial}`).digest('hex').slice(0, 16);
    const record = {
      id: `kyrid1.${searchType.toLowerCase()}.${region}.${suffix}`,
      compartmentId: this.tenancy.id,
      timeCreated: new Date(CREATED_BEFORE - serial * 7.3 * HOUR_MS).toISOString(),
      ...defaults({ name, namespace: this.namespace, region, serial }),
      ...fields,
    } as RecordOf<K>;
    const primaryVnic = {
      id: `kyrid1.vnic.${region}.${suffix}`,
      isPrimary: true,
      privateIp: privateIp(serial),
      publicIp: publicIp(serial),
    };
    const resource: Resource<K> = {
      kind,
      region,
      record,
      vnics: vnics ?? (kind === 'Compute' ? [primaryVnic] : []),
      contents: {
        objects: [],
        preauthenticatedRequests: 0,
        multipartUploads: 0,
        replicationPolicies: 0,
        ...contents,
      },
      metrics: {},
      stoppedAt: isStopped(record.lifecycleState) ? 0 : undefined,
    };
    this.byId.set(record.id, resource);
    this.lists.clear();
    return resource;
  }

  /** Adds resources named "PREFIX-001" to "PREFIX-200", with as many digits as the count has. */
  addMany<K extends Kind>(kind: K, count: number, prefix = 'row', given: NewResource<K> = {}): Resource<K>[] {
    const digits = String(count).length;
    return Array.from({ length: count }, (_, index) =>
      this.add(kind, `${prefix}-${String(index + 1).padStart(digits, '0')}`, given),
    );
  }

  remove(resource: Resource): void {
    this.byId.delete(resource.record.id);
    this.transitions.delete(resource);
    this.lists.clear();
  }

  /** Removes every resource of a kind, in all regions and compartments. */
  clear(kind: Kind): void {
    for (const resource of this.byId.values()) if (resource.kind === kind) this.remove(resource);
  }

  /** The resource of that name or id in a region. Throws when there is none. */
  get<K extends Kind>(kind: K, nameOrId: string, region = this.homeRegion): Resource<K> {
    const found = this.inRegion(region).find(
      (resource) => resource.kind === kind && [nameOf(resource), resource.record.id].includes(nameOrId),
    );
    if (!found) throw new Error(`${this.tenancy.name} has no ${kind} "${nameOrId}" in ${region}.`);
    return found as Resource<K>;
  }

  find(id: string): Resource | undefined {
    this.endExpiredStates();
    return this.byId.get(id);
  }

  inRegion(region = this.homeRegion): Resource[] {
    this.endExpiredStates();
    return [...this.byId.values()].filter((resource) => resource.region === region);
  }

  /** The resources of a kind in one compartment, in ascending order. */
  list<K extends Kind>(
    kind: K,
    { region = this.homeRegion, compartmentId = this.tenancy.id }: ResourceLocation = {},
    sortBy: 'name' | 'timeCreated' = 'name',
  ): readonly Resource<K>[] {
    this.endExpiredStates();
    const key = [kind, region, compartmentId, sortBy].join(' ');
    let list = this.lists.get(key);
    if (!list) {
      const sortKey = (resource: Resource) =>
        sortBy === 'name' ? (nameOf(resource) ?? '').toLowerCase() : resource.record.timeCreated;
      list = this.inRegion(region)
        .filter((resource) => resource.kind === kind && resource.record.compartmentId === compartmentId)
        .sort((a, b) => Number(sortKey(a) > sortKey(b)) - Number(sortKey(a) < sortKey(b)));
      this.lists.set(key, list);
    }
    return list as Resource<K>[];
  }

  /**
   * With one state, the resource stays in it. With several it passes through them in order:
   * `setState(instance, 'STOPPING', 'STOPPED')`, `setState(loadBalancer, 'DELETING', GONE)`.
   */
  setState(resource: Resource, ...states: [string, ...string[]]): void {
    this.enter(resource, states, this.now());
  }

  /** Replaces the values of one metric, oldest first, one for each interval up to now. `[]` gives no points. */
  setMetric(resource: Resource, metric: string, values: number[]): void {
    resource.metrics[metric] = values;
  }

  /** Counts a read that has just returned the resource's state. */
  countRead(resource: Resource): void {
    const transition = this.transitions.get(resource);
    if (transition && --transition.readsLeft === 0) this.enter(resource, transition.next, this.now());
  }

  private enter(resource: Resource, [state, ...next]: string[], time: number): void {
    this.transitions.delete(resource);
    if (state === GONE) {
      this.remove(resource);
      return;
    }
    resource.record.lifecycleState = state;
    resource.stoppedAt = isStopped(state) ? (resource.stoppedAt ?? time) : undefined;
    if (next.length) {
      this.transitions.set(resource, { next, readsLeft: TRANSITION_READS, endsAt: time + TRANSITION_MS });
    }
  }

  private endExpiredStates(): void {
    // `enter` adds the following transition at the end of the map, so this loop visits it too.
    for (const [resource, { next, endsAt }] of this.transitions) {
      if (endsAt <= this.now()) this.enter(resource, next, endsAt);
    }
  }
}

const isStopped = (state?: string) => state === 'STOPPED' || state === 'TERMINATED';
