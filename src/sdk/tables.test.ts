import { kyrSdkIndex } from '.';
import { routesOf } from './common';
import { type ModelRows, modelRowsOf } from './common/models';

const packages = Object.entries(Object.getOwnPropertyDescriptors(kyrSdkIndex))
  .filter(([, { get }]) => get)
  .map(([key]) => [key, kyrSdkIndex[key as 'core']] as const);

/** The models that a row's words name: "icmpOptions:IcmpOptions rules:Rule[]" names two. */
const named = (list = '') =>
  list
    .split(' ')
    .map((word) => word.replace(/^.*:|\[\]|\{\}/g, ''))
    .filter((word) => /^[A-Z]/.test(word));

test.each(packages)('%s: every name in a row leads to a row', (_, service) => {
  const rows: ModelRows = modelRowsOf(service.models);
  const references = Object.values(rows).flatMap((row) =>
    typeof row === 'string' ? [] : [...named(row.holds), ...Object.values(row.to ?? {})],
  );
  for (const member of Object.values(service)) {
    for (const { row } of routesOf(member)) references.push(...named(row.takes), ...named(row.gives));
  }
  expect(references.filter((model) => !Object.hasOwn(rows, model))).toEqual([]);
});

const { core, datacatalog, loganalytics, logging } = kyrSdkIndex;

test.each([
  ['Blockstorage', 60, 110, 11],
  ['Compute', 82, 180, 21],
  ['ComputeManagement', 31, 57, 9],
  ['VirtualNetwork', 226, 388, 40],
] as const)('core is whole: %s', (service, operations, members, waits) => {
  const Client = core[`${service}Client`];
  const Waiter = core[`${service}Waiter`];
  expect(routesOf(Client)).toHaveLength(operations);
  expect(Object.getOwnPropertyNames(Object.getPrototypeOf(Client.prototype))).toHaveLength(members);
  expect(Object.getOwnPropertyNames(Waiter.prototype).filter((name) => name !== 'constructor')).toHaveLength(
    waits,
  );
});

test('so are its models, and the enumerations of the larger packages', () => {
  expect([Object.keys(core.models).length, Object.keys(core.requests).length]).toEqual([484, 56]);
  const sizes = (requests: object) => {
    const enumerations = Object.values(requests).flatMap((request) => Object.values<object>(request));
    return [Object.keys(requests).length, enumerations.length, enumerations.flatMap(Object.keys).length];
  };
  expect([datacatalog, loganalytics, logging].map(({ requests }) => sizes(requests))).toEqual([
    [54, 112, 708],
    [46, 104, 264],
    [6, 13, 27],
  ]);
});
