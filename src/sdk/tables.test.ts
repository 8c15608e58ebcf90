import { kyrSdkIndex } from '.';
import { routesOf } from './common';
import { type ModelRows, modelRowsOf } from './common/models';

const packages = Object.entries(Object.getOwnPropertyDescriptors(kyrSdkIndex))
  .filter(([, { get }]) => get)
  .map(([key]) => [key, kyrSdkIndex[key as 'core']] as const);

/** The model names in a row's list: "icmpOptions:IcmpOptions rules:Rule[]" has two. */
const modelNamesIn = (list = '') =>
  list
    .split(' ')
    .map((word) => word.replace(/^.*:|\[\]|\{\}/g, ''))
    .filter((word) => /^[A-Z]/.test(word));

test.each(packages)('%s: every model that a row refers to exists', (_, service) => {
  const rows: ModelRows = modelRowsOf(service.models);
  const references = Object.values(rows).flatMap((row) =>
    typeof row === 'string' ? [] : [...modelNamesIn(row.holds), ...Object.values(row.to ?? {})],
  );
  for (const member of Object.values(service)) {
    for (const { row } of routesOf(member))
      references.push(...modelNamesIn(row.takes), ...modelNamesIn(row.gives));
  }
  expect(references.filter((model) => !Object.hasOwn(rows, model))).toEqual([]);
});

/** A package's totals, summed over its clients and waiters. */
function totalsOf(service: { models?: object; requests?: object }) {
  const prototypes = (suffix: string): object[] =>
    Object.entries(service).flatMap(([name, member]) =>
      name.endsWith(suffix) && typeof member === 'function' ? [member.prototype] : [],
    );
  const count = (objects: object[], pattern: RegExp) =>
    objects.flatMap(Object.getOwnPropertyNames).filter((name) => pattern.test(name)).length;
  const rows = Object.values(modelRowsOf(service.models ?? {}));
  const subtypes = rows.flatMap((row) => (typeof row === 'string' ? [] : Object.values(row.to ?? {})));
  const routes = Object.values(service).flatMap(routesOf);
  const methods = count(
    prototypes('Client').map(Object.getPrototypeOf),
    /^(?!(endpoint|logger|region|regionId|createWaiters|getWaiters)$)/,
  );
  return {
    models: rows.length,
    subtypes: new Set(subtypes).size,
    operations: routes.length,
    pagers: methods - routes.length,
    waiterMethods: count(prototypes('Waiter'), /^for/),
    requests: Object.keys(service.requests ?? {}).length,
  };
}

// Package, models, subtypes among them, operations, paging methods, waiter methods, request namespaces.
test.each([
  ['cims', 48, 6, 8, 8, 0, 0],
  ['core', 484, 67, 399, 312, 81, 56],
  ['database', 273, 35, 257, 196, 179, 35],
  ['databasemanagement', 188, 22, 79, 0, 4, 40],
  ['dataflow', 33, 0, 24, 12, 4, 3],
  ['devops', 303, 137, 84, 0, 13, 19],
  ['dns', 77, 13, 51, 44, 7, 9],
  ['dts', 36, 0, 36, 8, 6, 5],
  ['keymanagement', 48, 2, 41, 16, 4, 0],
  ['opsi', 96, 0, 100, 0, 0, 38],
  ['sentrel', 317, 43, 192, 64, 25, 43],
  ['servicemanagerproxy', 7, 0, 2, 0, 0, 0],
  ['waas', 83, 6, 72, 80, 6, 12],
] as const)(
  '%s has the expected totals',
  (key, models, subtypes, operations, pagers, waiterMethods, requests) => {
    expect(totalsOf(kyrSdkIndex[key])).toEqual({
      models,
      subtypes,
      operations,
      pagers,
      waiterMethods,
      requests,
    });
  },
);

test.each([
  ['database', 35, 64, 129],
  ['datacatalog', 54, 112, 708],
  ['loganalytics', 46, 104, 264],
  ['logging', 6, 13, 27],
  ['opsi', 38, 63, 247],
] as const)('%s has %i request namespaces with %i enumerations of %i members', (key, ...totals) => {
  const requests: object[] = Object.values(kyrSdkIndex[key].requests);
  const enumerations = requests.flatMap((request) => Object.values<object>({ ...request }));
  expect([requests.length, enumerations.length, enumerations.flatMap(Object.keys).length]).toEqual(totals);
});
