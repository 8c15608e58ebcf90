/*
 * Checks the codecs and namespaces built by `defineModels` and `defineRequests`, and the spelling
 * rules of `memberName`. The codec cases share one small table in which `Tree` nests `Leaf` and
 * the polymorphic `Branch`. Each of these cases runs through both codec directions, and nulls in
 * the input show which codecs were reached.
 */
import { defineModels, defineRequests } from './define';
import { memberName } from './words';

// Capitals inside mixed-case text survive, while a word written all in capitals is lowered after
// its first letter. A letter that follows digits is capitalised again, so `24HR` gives `24Hr`.
test.each([
  ['TIMECREATED', 'Timecreated'],
  ['timeCreated', 'TimeCreated'],
  ['TIME_CREATED', 'TimeCreated'],
  ['SAML2', 'Saml2'],
  ['LAST_24HR', 'Last24Hr'],
  ['TLS_V1_2', 'TlsV12'],
  ['EXTERNAL-PDB', 'ExternalPdb'],
  ['sampleDataSizeInMBs', 'SampleDataSizeInMBs'],
  ['VcnLocalPlusInternet', 'VcnLocalPlusInternet'],
])('the member for "%s" is %s', (text, member) => expect(memberName(text)).toBe(member));

const models = defineModels({
  Tree: { holds: 'Leaf branches:Branch[] byName:Leaf{}', Season: 'SPRING LATE_SUMMER UNKNOWN_VALUE' },
  Branch: { holds: 'Leaf', by: 'kind', to: { thick: 'ThickBranch', thin: 'ThinBranch' } },
  ThickBranch: { holds: 'rings:Ring[]' },
  ThinBranch: {},
  Leaf: { holds: 'Ring' },
  Ring: {},
  Colour: 'RED UNKNOWN_VALUE',
});

/** A null `ring` becomes undefined, which shows that the `Leaf` codec ran. */
const leaf = { ring: null, own: 1 };
/**
 * `toStrictEqual` tells an undefined member from a missing one, so `ring` has to be present here.
 */
const decodedLeaf = { ring: undefined, own: 1 };

test.each<[string, keyof typeof models, unknown, unknown]>([
  ['members that the row does not list are copied', 'Ring', { a: null, b: [{}] }, { a: null, b: [{}] }],
  [
    'a single model, an array and a map of models',
    'Tree',
    { leaf, branches: [{ leaf }, null], byName: { __proto__: null, a: leaf } },
    { leaf: decodedLeaf, branches: [{ leaf: decodedLeaf }, null], byName: { a: decodedLeaf } },
  ],
  [
    'empty containers stay empty',
    'Tree',
    { leaf: {}, branches: [], byName: {} },
    { leaf: {}, branches: [], byName: {} },
  ],
  ['no discriminator', 'Branch', { kind: '', rings: 0 }, { kind: '', rings: 0 }],
  [
    "a subtype converts the base's members and its own",
    'Branch',
    { kind: 'thick', leaf, rings: null },
    { kind: 'thick', leaf: decodedLeaf, rings: undefined },
  ],
  [
    'a subtype codec called directly',
    'ThickBranch',
    { kind: 'thick', leaf, rings: [{}] },
    { kind: 'thick', leaf: decodedLeaf, rings: [{}] },
  ],
  ['a plain model turns a missing record into an empty one', 'Ring', undefined, {}],
  ['a value that is not an object', 'Branch', 'text', 'text'],
  ['an enumeration', 'Colour', 'UNLISTED', 'UNLISTED'],
])('codecs: %s', (_, model, record, result) => {
  // Compared again after both calls, to prove that the codecs work on copies. A null overwritten
  // in place would vanish from this text, since JSON omits undefined members.
  const before = JSON.stringify(record);
  expect(models[model].getJsonObj(record)).toStrictEqual(result);
  expect(models[model].getDeserializedJsonObj(record)).toStrictEqual(result);
  expect(JSON.stringify(record)).toBe(before);
});

test('an unknown discriminator throws, even one named like an Object.prototype member', () => {
  // `THICK` shows that case matters. `constructor` is inherited by the `to` object, so a lookup
  // without the own-property test would find a function and miss this error.
  for (const kind of ['THICK', 'constructor']) {
    expect(() => models.Tree.getDeserializedJsonObj({ branches: [{ kind }] })).toThrow(
      `Unknown value for: ${kind}`,
    );
  }
});

test('namespaces expose enumerations and discriminator constants, and are cached', () => {
  expect(models.Tree.Season).toEqual({
    Spring: 'SPRING',
    LateSummer: 'LATE_SUMMER',
    UnknownValue: 'UNKNOWN_VALUE',
  });
  expect(models.Colour.Red).toBe('RED');
  // A partial match, because the namespace also carries its codec functions.
  expect(models.ThickBranch).toMatchObject({ kind: 'thick' });
  expect(models.Tree).toBe(models.Tree);
  expect(defineRequests({ ListRequest: { SortBy: 'NAME' } }).ListRequest).toEqual({
    SortBy: { Name: 'NAME' },
  });
});
