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
