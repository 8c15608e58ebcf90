import { constructMapping } from './compartments';

test('builds the tree with the tenancy first and orphans on the top level', () => {
  const item = (name: string, compartmentId?: string) => ({ id: name, name, compartmentId });
  const listed = [
    item('web', 'production'),
    item('sandbox', 'tenancy'),
    item('Archive', 'deleted-parent'),
    item('production', 'tenancy'),
    item('Database', 'production'),
    item('itself', 'itself'),
  ];
  const tree = constructMapping(listed, { id: 'tenancy', name: 'northwind' });
  const outline = (nodes = tree): unknown[] =>
    nodes.map(({ name, children }) => (children?.length ? { [name]: outline(children) } : name));
  expect(outline()).toEqual([
    'northwind',
    'Archive',
    'itself',
    { production: ['Database', 'web'] },
    'sandbox',
  ]);
  expect(tree[0]).not.toHaveProperty('children');
});
